-- After the first victory: what a land is good for, where to go next, and with whom.
local Tutorial = require("Tutorial.lua")

local SALTMARSH_GATE, COPPER_HOLLOW, SLINGERS = 100001, 100002, 111002

local function showSlingers(guide)
  guide:enter(Tutorial.menuButton.troop)
  guide:focus { "UI_Com_Troop_UnitFormula|" .. SLINGERS, size = { 700, 168 } }
  guide:say { "Slingers! When I am gone, drag them onto a free place of the grid, and press Recruit all.", from = "farLeft" }
end

return Tutorial.lesson {
  leads = function(guide)
    local player = Tutorial.player()
    guide:show(Tutorial.land(SALTMARSH_GATE), {
      "A free land works for you. On its left you collect what it makes, on its right the wounded are cured.",
    })
    if not player.m_kAsset_WorldArea:GetAreaEntry(COPPER_HOLLOW) then
      guide:show(Tutorial.land(COPPER_HOLLOW), {
        "Copper Hollow is next. It will not fall to tongs alone, so fill your ranks first.",
        "The dots tell how hard a land is; past ten, its star grows nobler. An open lock at the left edge leads to a new land.",
      })
    end
    if player.m_kAsset_Formula:IsDiscoverFormula(SLINGERS) and not player.m_kAsset_Troop:HaveUnitTypeID(SLINGERS) then
      showSlingers(guide)
    end
  end,
}

-- After the first victory: what a land is good for, where to go next, and with whom.
local Tutorial = require("Tutorial.lua")

local SALTMARSH_GATE, COPPER_HOLLOW, SLINGERS = 100001, 100002, 111002

local function showLand(guide, area, line)
  local land = Tutorial.land(area)
  guide:moveCameraTo(land)
  guide:focus(land)
  guide:say { line, from = "farLeft" }
end

local function showSlingers(guide)
  guide:enter(Tutorial.menuButton.troop)
  guide:focus { "UI_Com_Troop_UnitFormula|" .. SLINGERS, size = { 700, 168 } }
  guide:say { "Slingers! When I am gone, drag them onto a free place of the grid, and press Recruit all.", from = "farLeft" }
end

return Tutorial.lesson {
  leads = function(guide)
    local player = Tutorial.player()
    showLand(guide, SALTMARSH_GATE, "A free land works for you. On its left you collect what it makes, on its right the wounded are cured.")
    if not player.m_kAsset_WorldArea:GetAreaEntry(COPPER_HOLLOW) then
      showLand(guide, COPPER_HOLLOW, "Copper Hollow is next. It will not fall to tongs alone, so fill your ranks first.")
    end
    if player.m_kAsset_Formula:IsDiscoverFormula(SLINGERS) and not player.m_kAsset_Troop:HaveUnitTypeID(SLINGERS) then
      showSlingers(guide)
    end
  end,
}

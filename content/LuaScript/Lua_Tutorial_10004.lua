-- The troop grows, after the first victory.
local Tutorial = require("Tutorial.lua")

local SLINGERS = 111002

return Tutorial.lesson {
  leads = function(guide)
    local player = Tutorial.player()
    guide:say { "A free land! It works for you now: come by and collect what it makes." }
    if not player.m_kAsset_Formula:IsDiscoverFormula(SLINGERS) or player.m_kAsset_Troop:HaveUnitTypeID(SLINGERS) then return end
    guide:say { "And it has taught us slingers. The next land will not fall to tongs alone." }
    guide:enter(Tutorial.menuButton.troop)
    guide:focus { "UI_Com_Troop_UnitFormula|" .. SLINGERS, size = { 690, 156 } }
    guide:say { "Drag them onto a free place of the grid. Then press Recruit all to fill the ranks.", from = "farLeft" }
  end,
}

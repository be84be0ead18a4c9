-- Looking after units, with the first meal or magic circle.
local Tutorial = require("Tutorial.lua")

local Item = LC_Helper.ItemType
local CELLS_IN_VIEW = 8

-- As the screen lists them when it opens.
local function listedUnits()
  local Race = LC_Helper.UnitRaceType
  local units = {}
  for race = Race.URT_CREATURE_BEGIN + 1, Race.URT_CREATURE_END - 1 do
    for rank = 1, 3 do
      for _, unit in ipairs(LC_Helper.GetUnitTypeIDListByRaceAndRank(race, rank)) do
        if Tutorial.player().m_kAsset_Formula:IsDiscoverFormula(unit) then units[#units + 1] = unit end
      end
    end
  end
  table.sort(units)
  return units
end

-- Battles alone take a unit to its limit soon, and then a meal is wasted on it.
local function canGrow(unit)
  local value, stars = UnitAttributeType.UAT_MAX_HP, LC_Helper.GetUnitCapacityLevelFromAssets(unit)
  return LC_Helper.GetUnitAttributeFromAssets(unit, value) < LC_Helper.GetUnitAttributeCeil(unit, stars, value)
end

local function firstThatCanGrow(units)
  for place = 1, math.min(#units, CELLS_IN_VIEW) do
    if canGrow(units[place]) then return units[place] end
  end
end

return Tutorial.lesson {
  isUseful = function() return Tutorial.holds(Item.IT_FOOD) or Tutorial.holds(Item.IT_MAGIC_CIRCLE) end,
  opens = { "UISYS_UNITPACK" },
  leads = function(guide)
    guide:say { "You have soldiers. It would be polite to know them, and wise to feed them." }
    guide:open()
    guide:enter(Tutorial.menuButton.unitPack)
    local units = listedUnits()
    local hungry = firstThatCanGrow(units)
    if hungry ~= units[1] then guide:say { "MAX! These have reached their limit, and no meal makes them stronger." } end
    if hungry and hungry ~= units[1] then guide:click { "UI_Com_UnitPack_UnitFormula|" .. hungry, size = { 276, 118 } } end
    guide:focus { "m_kPage_UnitFormulaDetail/m_kUINode/m_kBtn_ShowItemList", size = { 590, 100 }, offset = { -158, 0 } }
    guide:say {
      "Feed one a meal, and all of its kind grow stronger, up to their limit. A magic circle lets them evolve beyond it.",
      "The stronger they are, the finer they want to eat: a plain dish weakens a veteran.",
    }
  end,
}

-- The three rebellions that every field can have. The rebels are of the area's race, and the same at every try.
local Battle = require("Battle.lua")

local CAMPS, BARRACKS, SIEGE = 1, 2, 3

-- Rebels who come a few at a time are of tougher stuff than those who wait in camps.
local function toughen(battle) battle:scaleRates(Battle.ARMY, 1.1) end

local plans = {
  [CAMPS] = {},
  [BARRACKS] = { destroy = { "West", "North", "East" }, init = toughen },
  [SIEGE] = {
    guard = { "Guild" },
    waves = { { "West" }, { "East" }, { "West" }, { "West", "East" }, first = 8, every = 35 },
    init = toughen,
  },
}

local function army(battle)
  local host = battle.host
  local area = host:GetWorldAreaData()
  local row = LC_DBManager.Instance().m_kCSVRebelDifficultConfig:GetEntryPtr(area.m_iRebelDifficultConfigID)
  local note = "Rebellion " .. host.m_iMapLogicID
  if area.m_kRebelMapLogicScriptInitData ~= note then
    -- Most melee units can't reach flyers, so these come only where nobody has to kill them.
    local types = Battle.drawTypes(host:GetWorldAreaConfig()._iRaceType, row, host.m_iMapLogicID == BARRACKS)
    area.m_iRebelRandomUnitTypeID_1, area.m_iRebelRandomUnitTypeID_2, area.m_iRebelRandomUnitTypeID_3 = table.unpack(types)
    area.m_kRebelMapLogicScriptInitData = note
  end
  return { area.m_iRebelRandomUnitTypeID_1, area.m_iRebelRandomUnitTypeID_2, area.m_iRebelRandomUnitTypeID_3 }, row
end

return Battle.new(function(host)
  local plan = plans[host.m_iMapLogicID]
  plan.army = army
  return plan
end)

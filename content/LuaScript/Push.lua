-- The push challenge: stone against stone. The towers only stand in the way.
local Battle = require("Battle.lua")

local SECONDS_BETWEEN_URGINGS = 1
local SIGHT = 5.5  -- a little less than that of any fighter
local ANY = -1
local Faction, Tag = LC_Helper.FactionType, LC_Helper.UnitTagType

local function living(battle, faction, tag)
  local list, units = battle.unitList, {}
  LC_ActorManager_Unit.Instance():GetUnitsByCondition(list, ANY, faction, ANY, tag, false)
  for i = 1, list:Count() do units[i] = list:Get(i - 1) end
  return units
end

local function seesAny(unit, places)
  local here = unit:Position()
  for _, place in ipairs(places) do
    if (place.x - here.x) ^ 2 + (place.z - here.z) ^ 2 < SIGHT ^ 2 then return true end
  end
end

-- A bought unit is sent off only once. Stopped by a fight or a crowd, it would stand there for ever.
local function urgeOn(battle)
  if battle.time < battle.urgeAt then return end
  battle.urgeAt = battle.time + SECONDS_BETWEEN_URGINGS
  local goal, foes = battle:object("EnemyStone"):object():worldPosition(), {}
  for i, foe in ipairs(living(battle, Faction.FT_ENEMY_LOCAL, ANY)) do foes[i] = foe:Position() end
  for _, unit in ipairs(living(battle, Faction.FT_FRIEND_LOCAL, Tag.UTT_UNIT_TROOP)) do
    local stands = not unit.m_kMovement:NeedMoving() and not unit:IsInSkill()
    if stands and not seesAny(unit, foes) then unit.m_kMovement:SetTargetLocation(goal) end
  end
end

return Battle.new {
  destroy = { "EnemyStone" },
  guard = { "MyStone" },

  army = function(battle)
    local level = battle.host:DifficultID()
    local row = LC_DBManager.Instance().m_kCSVChallengePushConfig:GetEntryPtr(level)
    return Battle.drawTypes(Battle.raceOfLevel(level), row, false), row
  end,

  -- Money comes no faster at higher levels, and buys fewer units of a higher rank.
  init = function(battle)
    local rank = battle:eliteRank()
    battle:scaleRates(Battle.BUILDINGS, rank ^ -0.7)
    battle:scaleRates(Battle.ARMY, rank ^ -0.3)
    battle.unitList, battle.urgeAt = LA_Helper.CreateHostUnitList(), 0
  end,

  update = urgeOn,
}

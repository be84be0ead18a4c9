-- The endless challenge: each level sends its army in three pushes, through the gates in turn.
local Battle = require("Battle.lua")

local GATES = { "North", "East", "South", "West" }
local PUSHES, SECONDS_BETWEEN_PUSHES = 3, 5
local SECONDS_UNTIL_COUNTED = 6  -- the count of the living is up to five seconds old
local SECONDS_OF_LEVEL = 45

local level, row, types, startedAt, pushes
local gate = 0

local function startLevel(battle, number)
  battle.host:ReloadDifficultConfig(number)
  level, startedAt, pushes = battle.host:DifficultID(), battle.time, 0
  row = LC_DBManager.Instance().m_kCSVChallengeEndlssConfig:GetEntryPtr(level)
  types = Battle.drawTypes(Battle.raceOfLevel(level), row, false)
end

local function push(battle)
  pushes, gate = pushes + 1, gate % #GATES + 1
  battle:setArmy(types, row)
  battle:changeCounts(function(count) return count * pushes // PUSHES - count * (pushes - 1) // PUSHES end)
  battle:send(GATES[gate])
end

local function isLevelOver(battle, seconds)
  local isCounted = seconds >= (PUSHES - 1) * SECONDS_BETWEEN_PUSHES + SECONDS_UNTIL_COUNTED
  return seconds >= SECONDS_OF_LEVEL or (isCounted and battle.host:AliveEnemyCount() == 0)
end

return Battle.new {
  start = function(battle) startLevel(battle, 1) end,

  update = function(battle)
    local seconds = battle.time - startedAt
    if pushes < PUSHES then
      if seconds >= pushes * SECONDS_BETWEEN_PUSHES then push(battle) end
    elseif isLevelOver(battle, seconds) then
      startLevel(battle, level + 1)
    end
  end,
}

-- The push challenge: stone against stone. The towers only stand in the way.
local Battle = require("Battle.lua")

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
  end,
}

-- The push challenge: stone against stone. The towers only stand in the way.
local Battle = require("Battle.lua")

local PAID_PART_OF_PRICE = 0.25  -- as other battles pay in cash

-- When the stone falls, not for the victory: who gives up is given that too.
local function payForStone(battle)
  if battle.isPaid or battle:object("EnemyStone"):CurrentStateType() ~= LC_MFO.StateType.ST_END then return end
  battle.isPaid = true
  local cash, token = Vec4XType.VT_CASH, CashType.CT_CHALLENGE_COIN
  local price = battle.row._iPrice * PAID_PART_OF_PRICE
  local tokens = UT_Helper.NewVec4Int(cash, token, 0, math.floor(price / LC_Helper.GetVecTypePrice(cash, token)))
  LC_Helper.RewardVec4(tokens)
  battle.host:AddPickedReward(tokens)
end

return Battle.new {
  destroy = { "EnemyStone" },
  guard = { "MyStone" },

  army = function(battle)
    local level = battle.host:DifficultID()
    battle.row = LC_DBManager.Instance().m_kCSVChallengePushConfig:GetEntryPtr(level)
    return Battle.drawTypes(Battle.raceOfLevel(level), battle.row, false), battle.row
  end,

  -- Money comes no faster at higher levels, and buys fewer units of a higher rank.
  init = function(battle)
    local factor = battle:eliteRank() ^ -0.45
    battle:scaleRates(Battle.BUILDINGS, factor)
    battle:scaleRates(Battle.ARMY, factor)
  end,

  update = payForStone,
}

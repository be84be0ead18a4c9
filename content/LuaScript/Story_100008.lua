-- Whisper Bazaar: three of five cages have to be opened in time. Once the first is, word goes round, and guards leave
-- their posts to look for the troop. Any sooner, they would lead a troop without orders from cage to cage.
local SHARE_THAT_LISTENS = 0.3

local whisper

return require("Battle.lua").story {
  rescue = 3,
  destroy = { "WestTower", "EastTower" },
  init = function(battle) whisper = battle.host:object():findClass("LC_FightAction_SeduceEnemy") end,
  update = function(battle)
    whisper.m_fSeduceRate = battle:get("RescueNPCFromCage_SuccessCount") > 0 and SHARE_THAT_LISTENS or 0
  end,
}

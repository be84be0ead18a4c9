-- Glass Steppe: four gates wake by themselves, one after the other. Then they take turns, each ending that of the one before.
local GATES = { "NorthWest", "SouthEast", "NorthEast", "SouthWest" }
local TURNS = { 106, 126, 146, 164, 182, 198 }  -- seconds of the fight, which the time spent on the brief does not shorten
local SECONDS_TO_STEP_OUT = 8

return require("Battle.lua").story {
  guard = { "WestStone", "EastStone" },
  lastEnemiesAt = TURNS[#TURNS] + SECONDS_TO_STEP_OUT,
  init = function(battle) battle.turn = 1 end,
  update = function(battle)
    if battle.time < (TURNS[battle.turn] or math.huge) then return end
    battle:send(GATES[(battle.turn - 1) % #GATES + 1])
    battle.turn = battle.turn + 1
  end,
}

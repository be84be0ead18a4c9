-- Lantern Hill: the cage is hidden in the wood, and the beasts beside the way to it.
local isMistLifted = false

-- From what the guide shows, for as long as he speaks.
local function liftMist(battle)
  if battle.paused == isMistLifted then return end
  isMistLifted = battle.paused
  battle:send(isMistLifted and "LiftMist" or "DropMist")
end

return require("Battle.lua").story { rescue = 1, awaits = { "FernAmbush", "CageAmbush" }, update = liftMist }

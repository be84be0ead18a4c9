-- A hero's skills, in the first battle.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inFight,
  guide = Tutorial.wizard,
  says = {
    "I'm too old to fight, but not too old to help.",
    "My skills are down there. Pick one, then touch the place where it should land.",
    "They cost energy. It comes back by itself, like most of my hair did not.",
  },
  opens = { "UISYS_FIGHTHERO" },
  quiet = true,  -- the panel announces itself
}

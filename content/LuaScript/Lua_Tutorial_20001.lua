-- Orders in the first battle.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100001),
  guide = Tutorial.bat,
  says = {
    "Psst! Down here are the tags of your troop. Touch one to call its soldiers.",
    "Then touch the ground, and they walk there. Touch a foe, and they do the other thing.",
    "Hold your finger down to make them stand their ground.",
  },
}

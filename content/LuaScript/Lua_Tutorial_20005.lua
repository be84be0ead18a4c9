-- Waves in the Silver Arcade.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100006),
  guide = Tutorial.bat,
  says = {
    "They come in waves, like bad smells.",
    "Keep your troop together and your energy for the big ones.",
  },
}

-- Achievements.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10010,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.bat,
  says = {
    "People talk about you. I kept a list.",
    "Each line on it is worth a reward, and enough of them make the world's magic grow.",
  },
  opens = { "UISYS_ACHIVEMENT" },
}

-- Stronger heroes.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10007,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "Every area you free gives back some of its magic force.",
    "Spend it on our skills. Changed your mind? Take it back, I won't be hurt.",
  },
  opens = { "UISYS_HERO" },
}

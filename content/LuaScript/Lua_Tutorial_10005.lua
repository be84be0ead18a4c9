-- Finding new units.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10004,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "Time for some real alchemy!",
    "Every formula leads to the next one. Set the metals in the right order and somebody new walks out of the furnace.",
    "If nobody does, you have still learned something. That is called research.",
  },
  opens = { "UISYS_UNITLAB" },
}

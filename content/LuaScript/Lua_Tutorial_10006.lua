-- Sorting items.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10005,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "Your pockets rattle. Let's have a look.",
    "Take apart what you don't need, or turn three of a kind into something better.",
  },
  opens = { "UISYS_ITEMPACK" },
}

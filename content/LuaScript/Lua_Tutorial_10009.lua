-- The sketch book.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10008,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "So many formulas! Somebody should write them down.",
    "Somebody did. The sketch book shows all that you know, and how much is still missing.",
  },
  opens = { "UISYS_SKETCHBOOK" },
  quiet = true,  -- the banner has no sign for the book
}

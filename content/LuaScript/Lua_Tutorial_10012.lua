-- The end of the lessons.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10011,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "That is all I can teach you. The rest you will have to find out.",
    "Mind the fumes.",
  },
  opens = { "UISYS_CHAT", "UISYS_RANK" },
  quiet = true,                                      -- there is nothing to show there yet
}

-- The arena.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10009,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.bat,
  says = {
    "Too quiet around here? The arena never is.",
    "Stand wave after wave, win tokens, trade them for things that are hard to find.",
  },
  opens = { "UISYS_CHALLENGE" },
}

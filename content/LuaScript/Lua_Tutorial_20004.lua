-- Escort at Mercury Wharf.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100005),
  guide = Tutorial.bat,
  says = {
    "He wants to go home, and he won't wait for you.",
    "Stay close to him. He has never met a fight he didn't walk into.",
  },
}

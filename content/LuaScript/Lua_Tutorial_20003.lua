-- The cage on Lantern Hill.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100003),
  guide = Tutorial.bat,
  says = {
    "There is a cage on this hill, and somebody in it calls for salt.",
    "Break it open. And don't ask how he got in there.",
  },
}

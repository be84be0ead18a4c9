-- Buildings in Copper Hollow.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100002),
  guide = Tutorial.bat,
  says = {
    "See the tents? As long as they stand, somebody keeps coming out of them.",
    "Tear them down first, then count heads.",
  },
}

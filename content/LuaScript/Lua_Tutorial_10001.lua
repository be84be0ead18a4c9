-- The first look at the world.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inWorld,
  guide = Tutorial.wizard,
  says = {
    "There you are! I was about to start without you.",
    "This is the world before anybody stirs it. We will stir it.",
    "Above is what you own, below is what you can do. More of it opens as we go.",
  },
  opens = { "MAINWORLD_UI" },
}

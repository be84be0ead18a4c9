-- The troop.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10001,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "Eleven militia are waiting at the door. They brought their own tongs.",
    "Give them a place in your troop. A battle without one is a short battle.",
  },
  opens = { "UISYS_TROOP" },
}

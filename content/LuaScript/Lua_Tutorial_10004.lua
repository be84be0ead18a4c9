-- Looking after units.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10003,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "You have soldiers now. It would be polite to know them.",
    "Here you see what they can do, and you can feed them. Well fed is half won.",
  },
  opens = { "UISYS_UNITPACK" },
}

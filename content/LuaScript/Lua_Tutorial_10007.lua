-- Making items.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  after = 10006,
  canStart = Tutorial.inMainMenu,
  guide = Tutorial.wizard,
  says = {
    "Hungry soldiers are slow soldiers, so we cook.",
    "One element, two metals, a steady hand. It becomes a meal, or a magic circle.",
    "Or burnt mud. Everybody starts with burnt mud.",
  },
  opens = { "UISYS_ITEMLAB" },
}

-- Waves in the Silver Arcade.
local Tutorial = require("Tutorial.lua")

local GATE = { size = { 280, 280 }, offset = { 0, 30 } }

return Tutorial.advice {
  area = 100006,
  greeting = "Here they come in waves, like bad smells.",
  leads = function(guide)
    guide:show(Tutorial.onField("Temple", { size = { 340, 300 }, offset = { 0, 20 } }), { "The first wave waits at the temple until you knock." })
    guide:show(Tutorial.onField("East", GATE), {
      "Four more follow, out of three gates like this one. Keep your energy for those that come from two sides.",
    })
  end,
  atTheTroop = { "Call them all. Hold your finger on the ground, and they go there and stand fast." },
}

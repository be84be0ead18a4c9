-- The mist and the cage on Lantern Hill. The battle lifts the mist from both places while the guide speaks.
local Tutorial = require("Tutorial.lua")

return Tutorial.advice {
  area = 100003,
  greeting = "Dark, isn't it? Borrow my eyes for a moment.",
  leads = function(guide)
    guide:show(Tutorial.onField("Cage", { size = { 260, 260 }, offset = { 0, 40 } }), {
      "Somebody in this cage calls for salt. Break it open, and don't ask how he got in there.",
    })
    guide:show(Tutorial.onField("Lantern_1", { size = { 220, 240 }, offset = { 0, 40 } }), {
      "Lanterns like this one lead to him, all around the hill. Walk up to one, and it keeps the mist away.",
    })
  end,
  atTheTroop = { "Into the mist your hero can aim nothing but the lens, so call them all and let them go first." },
}

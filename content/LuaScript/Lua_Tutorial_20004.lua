-- Escort at Mercury Wharf.
local Tutorial = require("Tutorial.lua")

return Tutorial.advice {
  area = 100005,
  greeting = "Today you are a nursemaid.",
  leads = function(guide)
    guide:show(Tutorial.onField("Portal", { size = { 280, 280 }, offset = { 0, 40 } }), {
      "This portal is the only way out of the wharf.",
    })
    guide:show(Tutorial.onField("Apprentice", { size = { 200, 200 }, offset = { 0, 30 } }), {
      "And this apprentice will walk there, along the whole quay. Once I am gone, he won't wait for you.",
    })
  end,
  atTheTroop = {
    "Hold your finger on the ground, and your soldiers go there and stand fast.",
    "Call them all, and stay close to him. He has never met a fight he didn't walk into.",
  },
}

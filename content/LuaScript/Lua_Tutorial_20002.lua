-- Buildings in Copper Hollow.
local Tutorial = require("Tutorial.lua")

local TENT = { size = { 280, 300 }, offset = { 0, 30 } }

return Tutorial.advice {
  area = 100002,
  greeting = "Psst! I flew ahead. Come and see.",
  leads = function(guide)
    guide:show(Tutorial.onField("WestTent", TENT), { "As long as this tent stands, somebody keeps coming out of it." })
    guide:show(Tutorial.onField("EastTent", TENT), {
      "And it has a twin. First beat those who guard it: who is sent at a tent strikes nobody else.",
    })
  end,
  atTheTroop = {
    "When some have fallen, a coin shows on their tag. Touch it, and it buys a new soldier.",
    "And think twice before you retreat: only the winner can cure his fallen and keep the loot.",
    "Call them all, keep them together, and send them at the nearest foe. The rails lead to both tents.",
  },
}

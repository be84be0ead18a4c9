-- Orders in the first battle.
local Tutorial = require("Tutorial.lua")

local tag = { "m_kGrid_TroopTagList/UI_Com_FightTroop_TroopTag_Default|/m_kUINode", size = { 124, 148 } }

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100001),
  guide = Tutorial.bat,
  leads = function(guide)
    guide:focus(tag)
    guide:say { "Psst! Down here is the tag of your soldiers. A touch on it calls them.", from = "farLeft" }
    guide:click(tag)
    guide:wait(0.5)
    guide:say {
      "They listen. Touch the ground, and they walk there. Touch a foe at his feet, and they do the other thing.",
      "The foe camps further up the road. Drag the ground to look around.",
      from = "farLeft",
    }
  end,
}

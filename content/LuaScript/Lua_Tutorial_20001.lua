-- Orders in the first battle.
local Tutorial = require("Tutorial.lua")

local tag = { "m_kGrid_TroopTagList/UI_Com_FightTroop_TroopTag_Default|/m_kUINode", size = { 124, 148 } }
local firstCamp = Tutorial.onField("Militia", { size = { 340, 290 }, offset = { 0, 16 } })

return Tutorial.new {
  canStart = Tutorial.inStoryOf(100001),
  guide = Tutorial.bat,
  leads = function(guide)
    guide:focus(tag)
    guide:say { "Psst! Down here is the tag of your soldiers. A touch on it calls them.", from = "farLeft" }
    guide:click(tag)
    guide:wait(0.5)
    guide:say {
      "They listen. Touch the ground, and they walk there. Touch a foe, and they do the other thing.",
      "The round sign above their tag is a trick of their own. Touch it, then the place for it.",
      from = "farLeft",
    }
    guide:show(firstCamp, { "The first of three camps. The little map shows all foes in red; touch it to look there." })
    guide:show(Tutorial.troopOnField, { "Back to ours. Send them up the road, and drag the ground to follow them." })
  end,
}

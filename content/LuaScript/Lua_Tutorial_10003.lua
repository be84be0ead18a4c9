-- A hero's skills, in the first battle, after the orders.
local Tutorial = require("Tutorial.lua")

local inFirstBattle = Tutorial.inStoryOf(100001)

return Tutorial.new {
  canStart = function() return Tutorial.inFight() and (Tutorial.isComplete(20001) or not inFirstBattle()) end,
  opens = { "UISYS_FIGHTHERO" },
  leads = function(guide)
    guide:open { quietly = true }  -- the panel announces itself
    guide:wait(0.5)
    guide:focus { "UI_Sys_FightHero|/Holder/Body", size = { 214, 476 } }
    guide:say {
      "Your hero helps from here. When you meet the foe, pick a skill, then touch the place where it should land.",
      "The fire burns foes, the heart heals friends, the star calls for help, and the glass sees through mist.",
      "Skills cost energy. It comes back by itself, like most of my hair did not. Now off you go!",
      from = "right",
    }
  end,
}

-- Stronger heroes, with the first hero level.
local Tutorial = require("Tutorial.lua")

return Tutorial.lesson {
  isUseful = function() return LC_Helper.GetFightHeroLevel() > 1 end,
  opens = { "UISYS_HERO" },
  leads = function(guide)
    guide:say { "Every land you free gives back some of its magic force, and your hero has learned to use more of it." }
    guide:open()
    guide:enter { "m_kNode_Func/m_kNode_WorldMagicForce", size = { 204, 72 } }
    guide:focus { "m_kNode_SkillDetail/Levels", size = { 560, 256 } }
    guide:say { "Tap the next level of a skill to learn it. Changed your mind? Reset gives it all back.", from = "farLeft" }
  end,
}

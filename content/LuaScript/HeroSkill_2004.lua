-- Fool's Gold.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.buff { onto = HeroSkill.foes, shownBy = HeroSkill.spark }

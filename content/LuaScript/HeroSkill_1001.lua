-- Rain of Embers.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.waves { onto = HeroSkill.foes, shownBy = HeroSkill.ember }

-- Balm of Salts.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.waves { onto = HeroSkill.friends, shownBy = HeroSkill.glow }

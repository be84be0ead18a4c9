-- Iron Draught.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.buff { onto = HeroSkill.friends, shownBy = HeroSkill.glow }

-- Calling Circle.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.summon { ring = 0.6, room = 0 }

-- Sentry Tower.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.summon { ring = 0, room = 0.5 }

-- Far-seeing Lens. Its radius counts as all sight does, in steps of 2.
local HeroSkill = require("HeroSkill.lua")

local eye  -- the last one: the cooldown outlasts it

-- No other place would do, so the hero steps back.
local function refuse()
  LC_UnitSelector.Instance():CancelExecuteHeroSkill()
  return HeroSkill.refuse("There is no mist here")
end

local skill = HeroSkill.new(function(settings, point)
  if not FogOfWar.Instance().EnableFogOfWar then return refuse() end
  eye = UT_PrefabPoolManager.Instance():Alloc(PrefabType.PT_LOGIC, "HeroSkill_FOWEye", nil, true)
  if not eye then return false end
  eye:setWorldPosition(point)
  eye:findClass("LC_HeroSkill_Func_FOWEye"):StartRevealer(settings.Radius, settings.Time, 0)
  return true
end)

-- It belongs to no scene, and would hover over the next one.
function skill:EndHeroSkill(level)
  if eye and eye:on() then eye:findClass("LC_HeroSkill_Func_FOWEye"):StartRevealer(0, 0, 0) end
end

return skill

-- Far-seeing Lens. Its radius counts cells of the fog.
local HeroSkill = require("HeroSkill.lua")

return HeroSkill.new(function(settings, point)
  local eye = UT_PrefabPoolManager.Instance():Alloc(PrefabType.PT_LOGIC, "HeroSkill_FOWEye", nil, true)
  if not eye then return false end
  eye:setWorldPosition(point)
  eye:findClass("LC_HeroSkill_Func_FOWEye"):StartRevealer(settings.Radius, settings.Time, 0)
  return true
end)

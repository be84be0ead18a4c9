-- What the heroes' skills have in common. Each maker gives the table that a skill's file returns:
--
--   local HeroSkill = require("HeroSkill.lua")
--   return HeroSkill.waves { onto = HeroSkill.foes, shownBy = HeroSkill.ember }
--
-- The numbers come from the skill's row, for its level: "Radius=1.6;Count=2" is self.settings.Radius and .Count.
-- The hero is no unit, so only effects that need no source can be used.
local HeroSkill = { foes = 2000, friends = 1000, spark = 20010102, glow = 20010103, ember = 20010109 }

local waveInterval = 0.6
local nobody = 0

local function now() return UT_TimeManager.Instance():GetProcessTime() end

-- The player hears why nothing happens, and the hero goes on waiting for a place.
function HeroSkill.refuse(reason)
  LC_MessageManager.Instance():PushMessage(LC_MessageManager.MessageType.MT_WARNING, reason)
  return false
end

-- The living units of a faction group whose bodies reach into the circle.
local function unitsAround(point, radius, group)
  local found = {}
  for _, unit in ipairs(LC_ActorManager_Unit.Instance():GetAllUnits()) do
    local place, reach = unit:Position(), radius + unit:Radius()
    local inside = (place.x - point.x) ^ 2 + (place.z - point.z) ^ 2 < reach ^ 2
    if inside and not unit:Dead() and unit:FactionType() // 1000 * 1000 == group then found[#found + 1] = unit end
  end
  return found
end

-- A skill that does one thing at the point; cast(settings, point) says whether it did.
function HeroSkill.new(cast)
  local skill = {}
  function skill:InitHeroSkill(level, text)
    self.settings = {}
    for key, value in text:gmatch("(%w+)=([^;]+)") do self.settings[key] = tonumber(value) end
  end
  function skill:StartHeroSkill(level, point) return cast(self.settings, point) end
  function skill:UpdateHeroSkill(level) end
  function skill:EndHeroSkill(level) end
  return skill
end

-- Count waves of Effect, the first at once, each on those who are then within Radius.
function HeroSkill.waves(kind)
  local coming = {}

  local function strike(settings, point)
    for _, unit in ipairs(unitsAround(point, settings.Radius, kind.onto)) do
      LC_SkillHelper.DoSkillEffect(point, nil, unit, settings.Effect)
      LC_SkillHelper.DoSkillEffect(point, nil, unit, kind.shownBy)
    end
  end

  local skill = HeroSkill.new(function(settings, point)
    for wave = 1, settings.Count - 1 do table.insert(coming, { time = now() + wave * waveInterval, point = point }) end
    strike(settings, point)
    return true
  end)
  function skill:UpdateHeroSkill(level)
    while coming[1] and coming[1].time <= now() do strike(self.settings, table.remove(coming, 1).point) end
  end
  function skill:EndHeroSkill(level) coming = {} end
  return skill
end

-- Buff for Time on the creatures within Radius: bosses and buildings take none. It is not cast on nobody.
function HeroSkill.buff(kind)
  return HeroSkill.new(function(settings, point)
    local anyTookIt = false
    for _, unit in ipairs(unitsAround(point, settings.Radius, kind.onto)) do
      if LC_Helper.IsRace_Creature(unit:Race()) then
        unit:ActiveBuff(settings.Buff, nobody, settings.Time, false)
        LC_SkillHelper.DoSkillEffect(point, nil, unit, kind.shownBy)
        anyTookIt = true
      end
    end
    return anyTookIt or HeroSkill.refuse("It works on nobody here")
  end)
end

-- Count units of UnitTypeID in a ring around the point, at Rank and Rate, for Time. The point needs room on open ground.
function HeroSkill.summon(kind)
  return HeroSkill.new(function(settings, point)
    if not LC_Helper.IsOpenGround(point, kind.room) then return HeroSkill.refuse("There is no room here") end
    local config = LC_Helper.UnitSpawnConfig()
    config.m_eAttributeMode = LC_Helper.UnitSpawnConfig.AttributeMode.AM_MANUL_RANK_AND_ATTRIBUTERATE
    config.m_iManul_AttributeRank = settings.Rank
    config.m_iManul_AttributeRate = settings.Rate
    config.m_eFactionType = LC_Helper.FactionType.FT_FRIEND_LOCAL
    config.m_eTagType = LC_Helper.UnitTagType.UTT_UNIT_REINFORCE
    config.m_fLifeTime = settings.Time

    local anyAppeared = false
    for i = 1, settings.Count do
      local angle = 2 * math.pi * i / settings.Count
      local place = Vec3(point.x + kind.ring * math.cos(angle), point.y, point.z + kind.ring * math.sin(angle))
      if LC_Helper.SpawnUnit(settings.UnitTypeID, config, place) then anyAppeared = true end
    end
    return anyAppeared
  end)
end

return HeroSkill

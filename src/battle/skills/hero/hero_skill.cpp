/*
 * Binds a hero skill to its Lua script and passes the stages of the skill's life on to it through
 * _call, which puts the script's table and the level before the other arguments. InitHeroSkill
 * must come first, since it fetches the functions that the rest call. A failed call or
 * EndHeroSkill drops the table and the functions, and later calls then do nothing.
 */
#include "battle/skills/hero/hero_skill.h"

#include "core/debug/debug.h"
#include "core/scripts/lua_manager.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_HeroSkill)

// The function is held by value: what it does may end the fight, and release the script.
template<class... A>
platform::ScriptValues LC_HeroSkill::_call(platform::ScriptFunction kFunction, const A&... kArguments) {
  if (!kFunction) return {};
  platform::ScriptValues kResults = kFunction.call(m_kLuaScriptTable, m_iHeroSkillLevel, kArguments...);
  if (kResults.failed()) _releaseScript();
  return kResults;
}

void LC_HeroSkill::InitHeroSkill(int iHeroSkillTypeID, int iHeroSkillLevel, const std::string& kLuaFileName) {
  m_iHeroSkillTypeID = iHeroSkillTypeID;
  m_iHeroSkillLevel = iHeroSkillLevel;
  m_kLuaFileName = kLuaFileName;
  // shared_from_this() needs a shared_ptr that already owns the skill, so this cannot run from a
  // constructor.
  m_kLuaScriptTable = LA_LuaManager::Instance()->BindScript(m_kLuaFileName, shared_from_this());
  m_kLuaFunction_InitHeroSkill = m_kLuaScriptTable.get("InitHeroSkill").function();
  m_kLuaFunction_StartHeroSkill = m_kLuaScriptTable.get("StartHeroSkill").function();
  m_kLuaFunction_UpdateHeroSkill = m_kLuaScriptTable.get("UpdateHeroSkill").function();
  m_kLuaFunction_EndHeroSkill = m_kLuaScriptTable.get("EndHeroSkill").function();

  const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(iHeroSkillTypeID, iHeroSkillLevel);
  if (!kRow) return GS_Debug::LogError("Can 't find hero skill config ", iHeroSkillTypeID, " ", iHeroSkillLevel);
  _call(m_kLuaFunction_InitHeroSkill, kRow->_kSkillLevelConfig);
}

bool LC_HeroSkill::StartHeroSkill(platform::Vec3 kPosition) {
  // The script's first return value decides whether the cast counts.
  return _call(m_kLuaFunction_StartHeroSkill, kPosition)[0].flag();
}

void LC_HeroSkill::UpdateHeroSkill() { _call(m_kLuaFunction_UpdateHeroSkill); }

void LC_HeroSkill::EndHeroSkill() {
  _call(m_kLuaFunction_EndHeroSkill);
  _releaseScript();
}

// Empty functions make _call return early. Releasing twice does no harm, as when the script's end
// function fails and EndHeroSkill releases again.
void LC_HeroSkill::_releaseScript() {
  m_kLuaScriptTable = {};
  m_kLuaFunction_InitHeroSkill = {};
  m_kLuaFunction_StartHeroSkill = {};
  m_kLuaFunction_UpdateHeroSkill = {};
  m_kLuaFunction_EndHeroSkill = {};
}

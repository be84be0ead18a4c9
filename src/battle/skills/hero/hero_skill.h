// One of the hero's skills during a fight: a script, at one level. The script returns a table with the functions
// InitHeroSkill(level, settings), StartHeroSkill(level, point), UpdateHeroSkill(level) and EndHeroSkill(level).
//
// A function that the script lacks is not called. After its first error the script is left alone, and the skill can
// no longer be cast.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/scripts/scripts.h"

#include <memory>
#include <string>

class LC_HeroSkill : public std::enable_shared_from_this<LC_HeroSkill> {
public:
  void InitHeroSkill(int iHeroSkillTypeID, int iHeroSkillLevel, const std::string& kLuaFileName);
  bool StartHeroSkill(platform::Vec3 kPosition);  // whether the script has cast it
  void UpdateHeroSkill();
  void EndHeroSkill();  // lets go of the script

  int SkillTypeID() const { return m_iHeroSkillTypeID; }
  int SkillLevel() const { return m_iHeroSkillLevel; }

private:
  template<class... A> platform::ScriptValues _call(platform::ScriptFunction kFunction, const A&... kArguments);
  void _releaseScript();

  int m_iHeroSkillTypeID = 0, m_iHeroSkillLevel = 0;
  std::string m_kLuaFileName;
  platform::ScriptTable m_kLuaScriptTable;
  platform::ScriptFunction m_kLuaFunction_InitHeroSkill, m_kLuaFunction_StartHeroSkill, m_kLuaFunction_UpdateHeroSkill,
    m_kLuaFunction_EndHeroSkill;

  BOOST_DESCRIBE_CLASS(LC_HeroSkill, (), (SkillTypeID, SkillLevel), (), ())
};

// The registry of skill effects: one object for each row of their table, made at start-up. A faulty row is logged and
// makes no effect.
#pragma once

#include "battle/skills/effects/skill_effect.h"
#include "core/tables/unit_tables.h"
#include "platform/ground/objects/routine.h"

#include <memory>
#include <string_view>
#include <unordered_map>

class LC_SkillEffectManager {
public:
  static LC_SkillEffectManager* Instance();
  void Init();                    // all at once, for the tools
  platform::Routine InitAsync();  // ten effects each frame
  bool AddSkillEffect(const CF_SkillEffectConfig::DataEntry& kRow);

  LC_SkillEffect_Base* FindSkillEffect(int iEffectTypeID) const;
  static std::unique_ptr<LC_SkillEffect_Base> _createSkillEffect(std::string_view kEffectType);  // in any letter case

private:
  std::unordered_map<int, std::unique_ptr<LC_SkillEffect_Base>> m_kSkillEffectMap;
};

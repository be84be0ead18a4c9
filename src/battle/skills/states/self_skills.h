// Skills that need no target: they run at once, where the unit stands, and do not turn it.
#pragma once

#include "battle/skills/states/skill_base.h"

// A key with areas strikes the units in them. One without acts on the unit itself, as often as the skill's limit says,
// each time at another point nearby: that is where a summoned creature appears.
class LC_Skill_Self : public LC_Skill_Base {
public:
  std::string_view GetSkillDescript() const override;

  float m_fEffectRadius = 0.5f;

protected:
  void _begin() override;
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Self, (LC_Skill_Base), (m_fEffectRadius), (), ())
};

// A trap at each socket.
class LC_Skill_Self_PlaceTrigger : public LC_Skill_Self {
public:
  AIPendingType GetAIPendingType() const override { return APT_ONE_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Self_PlaceTrigger, (LC_Skill_Self), (), (), ())
};

// Looks at a condition of the battle once a second, and tells whether there is anything new to write about it: texts
// with colour tags are too long to be built without allocating.
#pragma once

#include "core/shared/time_manager.h"
#include "maps/fight_components/fight_condition.h"

#include <optional>
#include <utility>

class UI_ConditionWatch {
public:
  void Start();                                           // the first look, a second later, counts as a change
  bool Changed(const LC_FightConditionBase* kCondition);  // in each frame; never for none

private:
  UT_Timer m_kTimer;
  std::optional<std::pair<LC_FightConditionBase::ConditionStatus, LC_FightConditionBase::Numbers>> m_kSeen;
};

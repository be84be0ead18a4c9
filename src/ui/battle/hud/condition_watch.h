// Looks at a condition of the battle once a second, and tells whether there is anything new to write about it: texts
// with colour tags are too long to be built without allocating.
#pragma once

#include "core/shared/time_manager.h"

#include <array>
#include <cstdint>
#include <optional>

class LC_FightConditionBase;

class UI_ConditionWatch {
public:
  void Start();                                           // the first look, a second later, counts as a change
  bool Changed(const LC_FightConditionBase* kCondition);  // in each frame; never for none

private:
  using Numbers = std::array<int64_t, 4>;
  static Numbers _numbersOf(const LC_FightConditionBase& kCondition);

  UT_Timer m_kTimer;
  std::optional<std::pair<int, Numbers>> m_kSeen;  // with its status
};

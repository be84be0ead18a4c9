#include "ui/battle/hud/condition_watch.h"

#include <utility>

void UI_ConditionWatch::Start() {
  m_kTimer.Init(1);
  m_kSeen.reset();
}

bool UI_ConditionWatch::Changed(const LC_FightConditionBase* kCondition) {
  if (!m_kTimer.IsExpire() || !kCondition) return false;
  const std::pair kNow{kCondition->GetConditionStatus(), kCondition->TextNumbers()};
  return std::exchange(m_kSeen, kNow) != kNow;
}

// For what may happen only every so often, where the time of its last turn is kept by hand and not in a UT_Timer.
#pragma once

#include "core/shared/time_manager.h"

// False while the last turn is less than so many seconds of process time ago.
inline bool TakeTurn(double& fLastTime, float fSeconds) {
  const double fNow = UT_TimeManager::ProcessTime();
  if (fNow < fLastTime + fSeconds) return false;
  fLastTime = fNow;
  return true;
}

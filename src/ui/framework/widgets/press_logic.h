// What the press widgets share: telling a double click from two clicks, a press that lasts, and a pause in which
// nothing can be spent.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/ground/objects/routine.h"
#include "platform/ground/system/singles.h"

#include <functional>

// Two clicks at most half a second apart are a double click. A lone first click is forgotten after a second.
class ClickPair {
public:
  void Record();  // a click, on the process clock
  bool Judge();   // whether the pair is a double click; ends the pair
  void Update();  // each frame
  void Forget() { m_fFirstPressTime = m_fSecondPressTime = 0; }

private:
  double m_fFirstPressTime = 0, m_fSecondPressTime = 0;  // 0: none
};

// A quick second tap must not spend what the player has not seen yet. When the chosen kind has run out, its list goes
// on to the next by itself; other buttons pay for a surprise, or come to rest under the finger. So all that spend stay
// dim for a second then, or until the player chooses something.
class SpendingPause {  // single<SpendingPause>()
public:
  void Begin() { m_fBeginTime = UT_TimeManager::ProcessTime(), m_bLasts = true; }
  void End() { m_bLasts = false; }
  bool Lasts();

private:
  double m_fBeginTime = 0;
  bool m_bLasts = false;
};

class LongPress {
public:
  void Begin(platform::Component& kHost, float fSeconds, std::function<void()> kThen);
  void Cancel() { m_kWaiting.stop(); }

private:
  platform::RoutineRef m_kWaiting;
};

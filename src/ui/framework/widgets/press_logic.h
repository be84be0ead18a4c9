// What the press widgets share: telling a double click from two clicks, a press that lasts, and a series of taps.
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
  float m_fFirstPressTime = 0, m_fSecondPressTime = 0;  // 0: none
};

// Taps in quick succession all mean what the first of them meant: when a list chooses its next row by itself, the
// finger on "Evolve" does not know that yet. Some of them may miss the button while the new choice comes in.
class TapSeries {  // single<TapSeries>()
public:
  bool Means(int iChosenID);      // at each tap that spends the choice
  void End() { m_iMeantID = 0; }  // at each tap that chooses: the player knows what comes next

private:
  float m_fLastTapTime = 0;
  int m_iMeantID = 0;  // 0: whatever the next tap finds
};

class LongPress {
public:
  void Begin(platform::Component& kHost, float fSeconds, std::function<void()> kThen);
  void Cancel() { m_kWaiting.stop(); }

private:
  platform::RoutineRef m_kWaiting;
};

/*
 * Times presses on the process clock. Record fills the first and then the second time of a pair,
 * Judge consumes a full pair, and Update drops a lone click that has waited too long.
 */
#include "ui/framework/widgets/press_logic.h"

#include <cmath>

namespace {

constexpr float fMostBetween = 0.5f, fForgetAfter = 1, fSpendingPause = 1;

// Takes the callback by value, so the coroutine keeps its own through the wait.
platform::Routine WaitAndCall(float fSeconds, std::function<void()> kThen) {
  co_await platform::seconds(fSeconds);
  kThen();
}

}  // namespace

void ClickPair::Record() {
  (m_fFirstPressTime <= 0 ? m_fFirstPressTime : m_fSecondPressTime) = UT_TimeManager::ProcessTime();
}

// Clicks at 10.0 and 10.4 are a double click, at 10.0 and 10.7 not; a lone first click stays.
bool ClickPair::Judge() {
  if (m_fFirstPressTime <= 0 || m_fSecondPressTime <= 0) return false;
  const bool bDouble = m_fSecondPressTime - m_fFirstPressTime <= fMostBetween;
  Forget();
  return bDouble;
}

void ClickPair::Update() {
  if (m_fFirstPressTime <= 0 || m_fSecondPressTime > 0) return;
  if (std::abs(UT_TimeManager::ProcessTime() - m_fFirstPressTime) > fForgetAfter) Forget();
}

bool SpendingPause::Lasts() {
  m_bLasts = m_bLasts && UT_TimeManager::ProcessTime() < m_fBeginTime + fSpendingPause;
  return m_bLasts;
}

void LongPress::Begin(platform::Component& kHost, float fSeconds, std::function<void()> kThen) {
  // Ends the earlier wait, so one object has at most one pending.
  Cancel();
  m_kWaiting = platform::start(kHost, WaitAndCall(fSeconds, std::move(kThen)));
}

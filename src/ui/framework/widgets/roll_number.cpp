/*
 * Rolls a number to its target in steps. Change works out the step and starts a routine; the
 * routine calls _step, which moves the number and has SetNumber slide in the digits that differ. A
 * place has two labels, the shown and the standby, which swap roles at a slide. Index 0 is the
 * units.
 */
#include "ui/framework/widgets/roll_number.h"

#include "core/debug/debug.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>
#include <cmath>

using namespace platform;

PLATFORM_CLASS(UI_Com_RollNumber)

void UI_Com_RollNumber::created() {
  if (m_kNumbers.empty() || m_kUnactiveNumbers.empty()) {
    GS_Debug::Log("[JumpingNumberTextComponent] 还未设置Text组件!");
    return;
  }
  m_kNumberSize = m_kNumbers[0]->area().size();
}

void UI_Com_RollNumber::SetValue(int iValue) {
  // Compared with the target, not the number shown, so repeating a value does not restart its
  // roll.
  if (iValue != m_iToNumber) Change(m_iCurNumber, iValue);
}

void UI_Com_RollNumber::Change(int from, int to) {
  if (m_bIsJumping && from == m_iFromNumber && to == m_iToNumber) return;
  const int64_t iWay = int64_t(to) - from;
  const bool bSameWay = (iWay > 0 && m_iDifferent > 0) || (iWay < 0 && m_iDifferent < 0);
  // A roll prolonged in its own direction goes on from where it is: at 40 on the way from 0 to
  // 100, Change(100, 150) keeps 40 and counts the difference from 0.
  if (!m_bIsJumping || from != m_iToNumber || !bSameWay) m_iCurNumber = m_iFromNumber = from;
  m_iToNumber = to;
  m_iDifferent = static_cast<int>(std::clamp<int64_t>(int64_t(to) - m_iFromNumber, INT32_MIN, INT32_MAX));

  if (m_fDuration > 0 && m_fRollingDuration > 0) {
    // 0 to 95 in 1 second with steps of 0.1 gives 9.5, rounded up to 10 a step.
    m_iSpeed = cut<int>(std::ceil(static_cast<float>(m_iDifferent) / (m_fDuration * (1 / m_fRollingDuration))));
    // A small fall such as -0.5 rounds up to 0, and a step of 0 would never arrive.
    if (m_iSpeed == 0) m_iSpeed = m_iDifferent < 1 ? -1 : 1;
  } else {
    m_iSpeed = m_iDifferent == 0 ? -1 : m_iDifferent;  // all in one step
  }
  SetNumber(m_iCurNumber, false);
  m_bIsJumping = true;
  m_kRolling.stop();
  m_kRolling = start(*this, _roll(this));
}

Routine UI_Com_RollNumber::_roll(Ref<UI_Com_RollNumber> kSelf) {
  for (;;) {
    kSelf->_step();
    // The completion event may have destroyed the component, so the reference is tested first.
    if (!kSelf || !kSelf->m_bIsJumping) co_return;
    co_await seconds(kSelf->m_fRollingDuration);
  }
}

void UI_Com_RollNumber::_step() {
  const int64_t iNext = int64_t(m_iCurNumber) + m_iSpeed;
  // Stops exactly at the target; the 64-bit sum cannot overflow near the ends of int.
  m_iCurNumber =
    static_cast<int>(m_iSpeed > 0 ? std::min<int64_t>(iNext, m_iToNumber) : std::max<int64_t>(iNext, m_iToNumber));
  SetNumber(m_iCurNumber, true);
  if (m_iCurNumber != m_iToNumber) return;
  m_bIsJumping = false;
  m_kOnComplete.fire();
}

void UI_Com_RollNumber::SetNumber(int v, bool isTween) {
  std::string kDigits = toText(v);
  std::reverse(kDigits.begin(), kDigits.end());
  // Brings earlier slides to their end before the labels are used again.
  for (MotionRef& kSlide : m_kTweenerList) kSlide.complete();
  m_kTweenerList.clear();
  for (size_t i = 0; i < m_kNumbers.size(); ++i) {
    // Places beyond the number show 0: 42 on four labels reads 0042.
    const std::string kDigit(1, i < kDigits.size() ? kDigits[i] : '0');
    if (isTween && i < m_kUnactiveNumbers.size()) _slide(i, kDigit);
    else m_kNumbers[i]->text = kDigit;
  }
}

void UI_Com_RollNumber::_slide(size_t i, const std::string& kDigit) {
  Label &kShown = *m_kNumbers[i], &kStandby = *m_kUnactiveNumbers[i];
  WidgetRect &kOut = *rectOf(kShown.object()), &kIn = *rectOf(kStandby.object());
  // Counting up, the new digit comes from below and the old leaves at the top; counting down, the
  // reverse.
  const float fHeight = m_iSpeed >= 1 ? m_kNumberSize.y : -m_kNumberSize.y;
  kStandby.text = kDigit;
  kIn.place.y = -fHeight;
  kOut.place = {kIn.place.x, 0, kOut.place.z};
  if (kShown.text == kDigit) return;
  // The delay is taken off the length, so places finish together: at 0.2 a step and 0.05 delay,
  // index 2 waits 0.1 and slides 0.1.
  const float fDelay = static_cast<float>(i) * m_fDelay, fLength = std::max(m_fRollingDuration - fDelay, 0.0f);
  m_kTweenerList.push_back(placeAxisTo(kOut, Axis::Y, fHeight, fLength).delay(fDelay));
  m_kTweenerList.push_back(placeAxisTo(kIn, Axis::Y, 0, fLength).delay(fDelay));
  // The label sliding in is now the shown one, which the next step must compare and move out.
  std::swap(m_kNumbers[i], m_kUnactiveNumbers[i]);
}

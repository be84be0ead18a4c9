// A counter whose digits slide past like those of an odometer. No screen uses it. Slot 0 holds the ones; each has a
// standby text that slides in while the shown one slides out.
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/ground/objects/routine.h"
#include "platform/motion/motion.h"
#include "platform/widgets/label.h"

#include <vector>

class UI_Com_RollNumber : public platform::Component {
public:
  void Change(int from, int to);  // continues a roll in the same direction that ends at `from`
  int value() const { return m_iToNumber; }
  void SetValue(int iValue);
  float duration() const { return m_fDuration; }
  void SetDuration(float fDuration) { m_fDuration = fDuration; }
  platform::Event<>& OnComplete() { return m_kOnComplete; }
  int Shown() const { return m_iCurNumber; }

  std::vector<platform::Ref<platform::Label>> m_kNumbers, m_kUnactiveNumbers;
  float m_fDuration = 1.5f;          // of a whole roll, in seconds
  float m_fRollingDuration = 0.05f;  // between two steps, and of one slide
  float m_fDelay = 0.008f;           // for each slot, so that higher digits follow
  platform::Event<> m_kOnComplete;
  void created() override;
  BOOST_DESCRIBE_CLASS(UI_Com_RollNumber, (platform::Component),
                       (m_kNumbers, m_kUnactiveNumbers, m_fDuration, m_fRollingDuration, m_fDelay, m_kOnComplete,
                        Change, value, SetValue),
                       (), ())

private:
  static platform::Routine _roll(platform::Ref<UI_Com_RollNumber> kSelf);
  void _step();
  void SetNumber(int v, bool isTween);
  void _slide(size_t i, const std::string& kDigit);
  platform::Vec2 m_kNumberSize;
  int m_iCurNumber = 0, m_iFromNumber = 0, m_iToNumber = 0;
  int m_iSpeed = 0, m_iDifferent = 0;
  bool m_bIsJumping = false;
  std::vector<platform::MotionRef> m_kTweenerList;
  platform::RoutineRef m_kRolling;
};

// Lifts the fog around its object for a while, and then returns the object to the logic pool. A hero's script takes
// it from there, places it and starts it in one go: an eye that was not started goes back in the next frame.
#pragma once

#include "battle/units/fog/fog_of_war.h"

#include <optional>

class LC_HeroSkill_Func_FOWEye : public platform::Component {
public:
  void StartRevealer(float fRevealerRadius, float fLifeTime, float fDelayRevealTime);  // there is no delay
  void frame() override;

private:
  void _stopRevealer();

  float m_fStartRevealerTime = 0;
  float m_fLifeTime = 0;
  std::optional<Revealer> m_kFOWRevealer;

  BOOST_DESCRIBE_CLASS(LC_HeroSkill_Func_FOWEye, (platform::Component), (StartRevealer), (), ())
};

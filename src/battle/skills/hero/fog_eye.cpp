#include "battle/units/fog/fog_of_war.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/motion.h"

#include <optional>

// Lifts the fog around its object for a while, and then returns the object to the logic pool. A hero's script takes
// it from there, places it and starts it in one go: an eye that was not started goes back in the next frame.
class LC_HeroSkill_Func_FOWEye : public platform::Component {
public:
  void StartRevealer(float fRevealerRadius, float fLifeTime, float fDelayRevealTime);  // there is no delay
  void frame() override;

private:
  void _stopRevealer();

  double m_fStartRevealerTime = 0;
  float m_fLifeTime = 0;
  std::optional<Revealer> m_kFOWRevealer;

  BOOST_DESCRIBE_CLASS(LC_HeroSkill_Func_FOWEye, (platform::Component), (StartRevealer), (), ())
};

PLATFORM_CLASS(LC_HeroSkill_Func_FOWEye)

void LC_HeroSkill_Func_FOWEye::StartRevealer(float fRevealerRadius, float fLifeTime, float) {
  constexpr float UP_VISION = 1;
  platform::killMotions(object());
  _stopRevealer();
  m_kFOWRevealer = Revealer{fRevealerRadius, FogOfWar::PLAYER_FACTION, UP_VISION, object()};
  FogOfWar::RegisterRevealer(*m_kFOWRevealer);
  m_fLifeTime = fLifeTime;
  m_fStartRevealerTime = UT_TimeManager::ProcessTime();
}

void LC_HeroSkill_Func_FOWEye::frame() {
  if (UT_TimeManager::ProcessTime() <= m_fStartRevealerTime + m_fLifeTime) return;
  _stopRevealer();
  UT_PrefabPoolManager::Instance()->Dealloc(PT_LOGIC, &object());
}

void LC_HeroSkill_Func_FOWEye::_stopRevealer() {
  if (m_kFOWRevealer) FogOfWar::UnRegisterRevealer(*m_kFOWRevealer);
  m_kFOWRevealer.reset();
}

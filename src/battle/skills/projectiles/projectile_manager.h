// Keeps the projectiles in flight: advances each once a frame and returns the finished ones to their pool.
//
// Projectiles hang on no scene, so they would outlive their battle: every end of a battle calls DestroyAllProjectile.
// That may happen in the middle of a hit, since a death can end the fight.
#pragma once

#include "platform/ground/objects/component.h"

#include <vector>

class LC_Projectile_Base;

class LC_ProjectileManager : public platform::Component {
public:
  static LC_ProjectileManager* Instance();

  void AddProjectile(LC_Projectile_Base& kProjectile);
  void DestroyAllProjectile();  // without any hit, effect or sound
  const std::vector<platform::Ref<LC_Projectile_Base>>& GetAllProjectiles() const { return m_kProjectileList; }

  void frame() override;

private:
  std::vector<platform::Ref<LC_Projectile_Base>> m_kProjectileList;  // in the order added
  std::vector<platform::Ref<LC_Projectile_Base>> m_kUpdateTempList;  // those on their way back to the pool
  unsigned m_uiClearings = 0;                                        // how often all were destroyed

  BOOST_DESCRIBE_CLASS(LC_ProjectileManager, (platform::Component), (Instance, DestroyAllProjectile), (), ())
};

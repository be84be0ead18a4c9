/*
 * Holds the projectiles in flight between launch and pool. Each frame first updates them in the
 * order added, then moves the finished ones to a second list and returns those to the pool.
 * Updates can add projectiles or clear the whole list, so the walk guards against both.
 */
#include "battle/skills/projectiles/projectile_manager.h"

#include "battle/skills/projectiles/projectile_base.h"
#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_ProjectileManager)

using platform::Ref;

namespace {

void ReturnToPool(std::vector<Ref<LC_Projectile_Base>>& kProjectiles) {
  for (LC_Projectile_Base* kProjectile : kProjectiles)
    if (kProjectile) UT_PrefabPoolManager::Instance()->Dealloc(PT_PROJECTILE, &kProjectile->object());
  kProjectiles.clear();
}

}  // namespace

LC_ProjectileManager* LC_ProjectileManager::Instance() {
  return FindManager<LC_ProjectileManager>("LC_ProjectileManager");
}

void LC_ProjectileManager::AddProjectile(LC_Projectile_Base& kProjectile) { m_kProjectileList.push_back(kProjectile); }

void LC_ProjectileManager::DestroyAllProjectile() {
  // Tells a walk in progress that its list has been emptied.
  ++m_uiClearings;
  ReturnToPool(m_kProjectileList);
}

void LC_ProjectileManager::frame() {
  // What is launched during the walk waits for the next frame. A hit that ends the fight ends the walk.
  const double fNow = UT_TimeManager::ProcessTime();
  const unsigned uiClearings = m_uiClearings;
  // The walk goes by index because a launch may make the vector grow and move its elements, which
  // would break iterators.
  const size_t uiCount = m_kProjectileList.size();
  for (size_t i = 0; i < uiCount; ++i) {
    LC_Projectile_Base* kProjectile = m_kProjectileList[i];
    if (!kProjectile) continue;
    kProjectile->UpdateLogic(fNow);
    // After a clearing the count no longer fits the list and this projectile is back in the pool,
    // so neither may be touched.
    if (m_uiClearings != uiClearings) return;
    kProjectile->UpdateFogCover();
  }

  // The finished ones leave; the others keep their order.
  std::erase_if(m_kProjectileList, [this](const Ref<LC_Projectile_Base>& kProjectile) {
    // References that have become empty are dropped here too.
    if (kProjectile && !kProjectile->NeedDelete()) return false;
    m_kUpdateTempList.push_back(kProjectile);
    return true;
  });
  ReturnToPool(m_kUpdateTempList);
}

#include "battle/skills/guidance/missile_nav.h"

#include "battle/skills/projectiles/missile.h"
#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/game_clock.h"

PLATFORM_CLASS(UT_MissileNav_ProNav)

using platform::Vec3;

void UT_MissileNav_ProNav::created() { m_kMissile = object().find<LC_Projectile_Missile>(); }

void UT_MissileNav_ProNav::Init() {
  m_fElapsedTime = 0;
  m_kLos = {};
}

void UT_MissileNav_ProNav::frame() {
  if (!m_kMissile || m_kMissile->TargetLocation() == Vec3{}) return;
  const float fStep = platform::frameTime();
  m_fElapsedTime += fStep;
  if (m_fElapsedTime < m_fDelay) return;

  // Of the line's change only the part across it counts.
  const Vec3 kPreviousLos = m_kLos;
  m_kLos = m_kMissile->TargetLocation() - object().worldPosition();
  const Vec3 kLosDelta = UT_Math::ProjectVectorOnPlane(normalised(m_kLos), m_kLos - kPreviousLos);

  Vec3 kHeading = m_kLos * fStep + kLosDelta * m_fNavigationalConstant;
  if (m_bAdvancedMode) kHeading += m_kDesiredRotation * (0.5f * m_fNavigationalConstant * fStep);
  m_kDesiredRotation = kHeading;
  if (normalised(kHeading) != Vec3{}) m_kMissile->Rotate(platform::lookAlong(kHeading, object().upAxis()));
}

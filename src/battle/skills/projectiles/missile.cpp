/*
 * Drives a body that flies by thrust. While its first target can be found, each update moves the
 * aim point along with it, then pushes the body along its nose. Steering is left to the guidance
 * beside it, which gets the aim point here and turns the body through Rotate. A contact after the
 * arming time ends the flight in a blast.
 */
#include "battle/skills/projectiles/missile.h"

#include "battle/skills/guidance/missile_nav.h"
#include "battle/units/actor/actor.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "presentation/ground/area_shapes.h"

PLATFORM_CLASS(LC_Projectile_Missile)

void LC_Projectile_Missile::created() {
  m_kRigidbody = object().find<platform::Body>();
  if (!m_kRigidbody) m_kRigidbody = object().add<platform::Body>();
}

void LC_Projectile_Missile::Init() {
  LC_Projectile_Base::Init();
  m_kRigidbody->stopMotion();
  m_fElapsedTime = 0;
  m_kTargetLocation = GetFirstLockedLocation();
  // Must follow the base Init, which clears this flag. Launched without a location, it is finished
  // before its first push.
  m_bNeedDelete = m_kLogicData.m_kConfig_LockedLocations.empty();
  if (auto* kGuidance = object().find<UT_MissileNav_ProNav>()) kGuidance->Init();
}

void LC_Projectile_Missile::UpdateLogic(double fCurrentTime) {
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  // When the target can no longer be found, the last aim point stays and the flight goes on
  // towards it.
  if (const LC_Actor_Unit* kTarget = GetFirstLockedTarget()) m_kTargetLocation = kTarget->object().worldPosition();
  m_fElapsedTime += platform::frameTime();
  const float fPush = m_fDelay <= m_fElapsedTime ? m_fForce * m_fThrottle : m_fInitialImpulse;
  m_kRigidbody->push(object().forwardAxis() * fPush, platform::Push::Acceleration);
}

void LC_Projectile_Missile::contactBegan(platform::Collider& kOther) {
  constexpr float ARMING_TIME = 0.4f;
  constexpr int MAX_SOUND_COUNT = 5;
  if (m_bNeedDelete || _age() < ARMING_TIME) return;
  if (!_isGround(kOther) && !_livingUnit(kOther)) return;
  _explode({"Missile",
            m_kExplosiveGfxResName,
            {&m_kExplosiveAudioResName, 1},
            m_kExplosiveCollision,
            m_iMaxEffectUnitCount,
            MAX_SOUND_COUNT});
}

float LC_Projectile_Missile::MaxSpeed() const {
  // Force over drag, less what one physics step adds: force 50, drag 2 and a step of 0.02 give 25
  // - 1 = 24. The throttle is left out, and the drag must not be zero.
  return m_fForce / m_kRigidbody->drag - platform::Physics::step * m_fForce;
}

void LC_Projectile_Missile::Rotate(platform::Quat desiredRotation) {
  // At 90 degrees a second, a frame of 0.02 seconds allows 1.8 degrees.
  const float fMaxTurn = m_fMaxRotation * platform::frameTime();
  object().setWorldRotation(platform::turnTowards(object().worldRotation(), desiredRotation, fMaxTurn));
}

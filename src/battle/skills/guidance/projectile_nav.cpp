/*
 * Steers a projectile's body by replacing its velocity at timed intervals. The kinds call _start
 * when switched on, which looks up the body and sets the timer; frame() then waits for that timer
 * and hands a velocity to _push. The Z kind keeps a second clock to change sides.
 */
#include "battle/skills/guidance/projectile_nav.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

PLATFORM_CLASS(UT_ProjectileNav_Base)
PLATFORM_CLASS(UT_ProjectileNav_Accelerate)
PLATFORM_CLASS(UT_ProjectileNav_Circuit)
PLATFORM_CLASS(UT_ProjectileNav_Z)

using platform::Vec3;

void UT_ProjectileNav_Base::_start(float fTimerInterval) {
  m_kRigidbodyCom = object().find<platform::Body>();
  if (m_kRigidbodyCom) m_kRigidbodyCom->stopMotion();
  m_kTimer_Update.Init(fTimerInterval);
}

// The stop discards the speed of earlier pushes, so they do not add up.
void UT_ProjectileNav_Base::_push(Vec3 kVelocity) {
  if (!m_kRigidbodyCom) return;
  m_kRigidbodyCom->stopMotion();
  m_kRigidbodyCom->push(kVelocity, platform::Push::Speed);
}

void UT_ProjectileNav_Accelerate::frame() {
  if (m_kTimer_Update.IsExpire()) _push(object().forwardAxis() * m_fAccelerationForce);
}

void UT_ProjectileNav_Circuit::switchedOn() {
  _start(m_fNavInterval);
  const bool bToTheRight = platform::gameRandom().real(0, 1) < 0.5f;
  // Fixed in world space here, so later turns of the object do not bend the drift.
  m_kCircuitDir = bToTheRight ? object().rightAxis() : -object().rightAxis();
}

void UT_ProjectileNav_Circuit::frame() {
  if (m_kTimer_Update.IsExpire()) _push(m_kCircuitDir * m_fCircuitForce);
}

void UT_ProjectileNav_Z::switchedOn() {
  constexpr float LOOK_INTERVAL = 0.1f;
  _start(LOOK_INTERVAL);
  m_bLastForceAxis = platform::gameRandom().real(0, 1) <= 0.5f;
  m_fLastForceAxisStartTime = 0;
  m_fLastNavTime = 0;
}

void UT_ProjectileNav_Z::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  const double fNow = UT_TimeManager::ProcessTime();
  // With a start time of 0, a process time above m_fZForceIntervalTime flips the drawn side at the
  // first look; it is random all the same.
  if (fNow > m_fLastForceAxisStartTime + m_fZForceIntervalTime) _startSwitchForceAxis(fNow);
  if (m_fLastNavTime > 0 && fNow <= m_fLastNavTime + m_fNavInterval) return;
  m_fLastNavTime = fNow;
  _push(object().rightAxis() * (m_bLastForceAxis ? m_fZForce : -m_fZForce));
}

void UT_ProjectileNav_Z::_startSwitchForceAxis(double fNow) {
  m_bLastForceAxis = !m_bLastForceAxis;
  m_fLastForceAxisStartTime = fNow;
  // Makes a push due in this same look, so the new side need not wait for m_fNavInterval.
  m_fLastNavTime = 0;
}

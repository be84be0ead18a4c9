// Components that now and then set the velocity of the body on their object: ahead, to one side, or from side to side.
// That motion adds to the projectile's own. They start anew whenever they are switched on, which the pool does before
// the launch has turned the object.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/battlefield/body.h"

class UT_ProjectileNav_Base : public platform::Component {
public:
  float m_fNavInterval = 0.05f;

protected:
  void _start(float fTimerInterval);
  void _push(platform::Vec3 kVelocity);  // in place of the velocity that the body had

  platform::Ref<platform::Body> m_kRigidbodyCom;
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(UT_ProjectileNav_Base, (platform::Component), (m_fNavInterval), (), ())
};

// Ahead. No projectile of the game has one.
class UT_ProjectileNav_Accelerate : public UT_ProjectileNav_Base {
public:
  void switchedOn() override { _start(m_fNavInterval); }
  void frame() override;

  float m_fAccelerationForce = 0.02f;

  BOOST_DESCRIBE_CLASS(UT_ProjectileNav_Accelerate, (UT_ProjectileNav_Base), (m_fAccelerationForce), (), ())
};

// Drifts to one side, which it draws at its start.
class UT_ProjectileNav_Circuit : public UT_ProjectileNav_Base {
public:
  void switchedOn() override;
  void frame() override;

  float m_fCircuitForce = 0.02f;

private:
  platform::Vec3 m_kCircuitDir;  // in the world

  BOOST_DESCRIBE_CLASS(UT_ProjectileNav_Circuit, (UT_ProjectileNav_Base), (m_fCircuitForce), (), ())
};

class UT_ProjectileNav_Z : public UT_ProjectileNav_Base {
public:
  void switchedOn() override;
  void frame() override;

  float m_fZForce = 0.02f;
  float m_fZForceIntervalTime = 1;  // between two changes of side

private:
  void _startSwitchForceAxis(double fNow);

  bool m_bLastForceAxis = false;  // to the right
  double m_fLastForceAxisStartTime = 0;
  double m_fLastNavTime = 0;  // 0: a push is due

  BOOST_DESCRIBE_CLASS(UT_ProjectileNav_Z, (UT_ProjectileNav_Base), (m_fZForce, m_fZForceIntervalTime), (), ())
};

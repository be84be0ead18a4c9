// A body that is pushed along its nose, and turned by a guidance component beside it. It bursts on the ground and on
// any living unit, also on a friend, whom the blast then spares.
#pragma once

#include "battle/skills/projectiles/projectile_base.h"
#include "platform/battlefield/body.h"

class LC_Projectile_Missile : public LC_Projectile_Base {
public:
  void Init() override;
  void UpdateLogic(double fCurrentTime) override;
  void created() override;
  void contactBegan(platform::Collider& kOther) override;

  // For its guidance.
  platform::Vec3 TargetLocation() const { return m_kTargetLocation; }
  void SetTargetLocation(platform::Vec3 kLocation) { m_kTargetLocation = kLocation; }
  platform::Vec3 Velocity() const { return m_kRigidbody->velocity; }
  float MaxSpeed() const;
  float RotationRate() const { return 360 / m_fMaxRotation; }
  bool IsAccelerating() const { return m_fThrottle != 0 && m_fDelay < m_fElapsedTime; }
  void Rotate(platform::Quat desiredRotation);  // as far as it can in this frame

  std::string m_kExplosiveGfxResName;
  std::string m_kExplosiveAudioResName;
  float m_fForce = 50;
  float m_fMaxRotation = 90;    // degrees a second
  float m_fInitialImpulse = 0;  // pushes until the delay is over
  float m_fDelay = 0;
  float m_fThrottle = 1;
  platform::Ref<RD_ShapeHelperBase> m_kExplosiveCollision;
  int m_iMaxEffectUnitCount = 0;

private:
  platform::Ref<platform::Body> m_kRigidbody;
  float m_fElapsedTime = 0;
  platform::Vec3 m_kTargetLocation;

  BOOST_DESCRIBE_CLASS(LC_Projectile_Missile, (LC_Projectile_Base),
                       (m_kExplosiveGfxResName, m_kExplosiveAudioResName, m_fForce, m_fMaxRotation, m_fInitialImpulse,
                        m_fDelay, m_fThrottle, m_kExplosiveCollision, m_iMaxEffectUnitCount),
                       (), ())
};

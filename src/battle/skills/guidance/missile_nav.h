// Proportional navigation for the missile on the same object: it turns the nose by how the line of sight to the
// target drifts, so that it flies to where the target will be.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

class LC_Projectile_Missile;

class UT_MissileNav_ProNav : public platform::Component {
public:
  void Init();  // by the missile, at its start
  void created() override;
  void frame() override;

  float NavigationalConstant() const { return m_fNavigationalConstant; }
  void SetNavigationalConstant(float fConstant) { m_fNavigationalConstant = fConstant; }
  bool UseAdvancedMode() const { return m_bAdvancedMode; }
  void SetUseAdvancedMode(bool bAdvanced) { m_bAdvancedMode = bAdvanced; }
  float Delay() const { return m_fDelay; }
  void SetDelay(float fDelay) { m_fDelay = fDelay; }

  bool m_bAdvancedMode = false;  // the previous heading damps the new one
  float m_fDelay = 0;            // before it begins to steer
  float m_fNavigationalConstant = 5;

private:
  platform::Vec3 m_kLos;  // the line of sight
  platform::Vec3 m_kDesiredRotation;
  platform::Ref<LC_Projectile_Missile> m_kMissile;
  float m_fElapsedTime = 0;

  BOOST_DESCRIBE_CLASS(UT_MissileNav_ProNav, (platform::Component),
                       (m_bAdvancedMode, m_fDelay, m_fNavigationalConstant), (), ())
};

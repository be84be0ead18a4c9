// Projectiles that are thrown at a point. They follow a curve, faster on its way down, and run out straight beyond its
// end. Only a contact ends the flight properly, so they need ground below them.
#pragma once

#include "battle/skills/projectiles/projectile_base.h"
#include "platform/motion/authored_motion.h"

#include <array>

// Hits the first unit that it may affect, or sticks in the ground for a while.
class LC_Projectile_ParabolaArrow : public LC_Projectile_Base {
public:
  std::string_view GetDescript() const override;
  void Init() override;
  void ReUse() override;
  void UpdateLogic(double fCurrentTime) override;
  void contactBegan(platform::Collider& kOther) override;
  void switchedOff() override { _pauseTween(); }
  const std::array<platform::Vec3, 4>& ControlPoints() const { return m_kMoveCP; }

  float m_fFlyHeightScale = 0.2f;                                   // of the distance
  platform::MayBeNone<platform::AuthoredMotion> m_kTweenAnimation;  // played in flight
  float m_fStickOnTerrainDeltaHeight = 0;
  std::vector<std::string> m_kCollideGroundAudioResNameList;

protected:
  void _stopOnGround();

  bool m_bStop = false;
  platform::Vec3 m_kFlewFrom;  // in the last frame

private:
  void _planCurve(platform::Vec3 kFrom, platform::Vec3 kTo);
  void _fly();
  void _flyOn(float fStep);
  void _pauseTween();

  std::array<platform::Vec3, 4> m_kMoveCP;
  float m_fT = 0;  // 1 at the curve's end
  float m_fTotalMoveTime = 0;
  double m_fStopTime = 0;

  BOOST_DESCRIBE_CLASS(LC_Projectile_ParabolaArrow, (LC_Projectile_Base),
                       (m_fFlyHeightScale, m_kTweenAnimation, m_fStickOnTerrainDeltaHeight,
                        m_kCollideGroundAudioResNameList),
                       (), ())
};

class LC_Projectile_ParabolaBomb : public LC_Projectile_ParabolaArrow {
public:
  std::string_view GetDescript() const override;
  void contactBegan(platform::Collider& kOther) override;

  std::string m_kExplosiveGfxResName;
  std::vector<std::string> m_kExplosiveAudioResNameList;
  bool m_bCanHitUnit = false;  // otherwise it flies through units
  platform::Ref<RD_ShapeHelperBase> m_kExplosiveCollision;
  int m_iMaxEffectUnitCount = 0;

private:
  platform::Vec3 _whereItPassed(const LC_Actor_Unit& kUnit) const;

  BOOST_DESCRIBE_CLASS(LC_Projectile_ParabolaBomb, (LC_Projectile_ParabolaArrow),
                       (m_kExplosiveGfxResName, m_kExplosiveAudioResNameList, m_bCanHitUnit, m_kExplosiveCollision,
                        m_iMaxEffectUnitCount),
                       (), ())
};

// Harms nobody itself: where it comes down it plants a trap, and hands its effects on to that.
class LC_Projectile_ParabolaTrigger : public LC_Projectile_ParabolaArrow {
public:
  std::string_view GetDescript() const override;
  void contactBegan(platform::Collider& kOther) override;

  bool m_bDeleteOnStop = false;
  bool m_bCollideByUnit = false;
  std::string m_kTriggerResourceName;
  float m_fTriggerScale = 0;
  float m_fTriggerLifeTime = 0;
  bool m_bShowExplosive = false;
  std::string m_kExplosiveGfxResName;
  std::vector<std::string> m_kExplosiveAudioResNameList;

private:
  void _plantTrigger(platform::Vec3 kPoint);

  BOOST_DESCRIBE_CLASS(LC_Projectile_ParabolaTrigger, (LC_Projectile_ParabolaArrow),
                       (m_bDeleteOnStop, m_bCollideByUnit, m_kTriggerResourceName, m_fTriggerScale, m_fTriggerLifeTime,
                        m_bShowExplosive, m_kExplosiveGfxResName, m_kExplosiveAudioResNameList),
                       (), ())
};

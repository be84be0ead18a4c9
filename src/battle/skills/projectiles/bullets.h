// Projectiles that fly straight or chase a unit, and the link, which reaches all its targets at once.
#pragma once

#include "battle/skills/projectiles/projectile_base.h"
#include "presentation/models/animation_name.h"

// Flies the way its socket pointed and hits whom it touches.
class LC_Projectile_FreeBullet : public LC_Projectile_Base {
public:
  std::string_view GetDescript() const override { return "纯直线子弹，不需要锁定对象和地点。"; }
  void Init() override;
  void UpdateLogic(double fCurrentTime) override;
  void contactBegan(platform::Collider& kOther) override;

  bool m_bPenetrate = false;  // it flies on after a hit

private:
  double m_fLastUpdateTime = 0;

  BOOST_DESCRIBE_CLASS(LC_Projectile_FreeBullet, (LC_Projectile_Base), (m_bPenetrate), (), ())
};

// Bursts on the ground, or on a unit that it may affect. No unit of the game throws one: it would not clear a hump.
class LC_Projectile_FreeBomb : public LC_Projectile_FreeBullet {
public:
  void contactBegan(platform::Collider& kOther) override;

  std::string m_kExplosiveGfxResName;
  std::vector<std::string> m_kExplosiveAudioResNameList;
  platform::Ref<RD_ShapeHelperBase> m_kExplosiveCollision;
  int m_iMaxEffectUnitCount = 0;

  BOOST_DESCRIBE_CLASS(LC_Projectile_FreeBomb, (LC_Projectile_FreeBullet),
                       (m_kExplosiveGfxResName, m_kExplosiveAudioResNameList, m_kExplosiveCollision,
                        m_iMaxEffectUnitCount),
                       (), ())
};

// Never misses: it hits its target when the time for the way is up, wherever the target has gone meanwhile.
class LC_Projectile_StraightBullet : public LC_Projectile_Base {
public:
  std::string_view GetDescript() const override;
  void Init() override;
  void ReUse() override;
  void UpdateLogic(double fCurrentTime) override;

  bool m_bMoveAlong = false;  // otherwise it stays at its socket

private:
  float m_fTotalMoveTime = 0;
  platform::Vec3 m_kMoveStartPosition, m_kMovePath;

  BOOST_DESCRIBE_CLASS(LC_Projectile_StraightBullet, (LC_Projectile_Base), (m_bMoveAlong), (), ())
};

// Chases its target, and hits whoever gets in the way. Walls stop it.
class LC_Projectile_TraceBullet : public LC_Projectile_Base {
public:
  std::string_view GetDescript() const override;
  void Init() override;
  void UpdateLogic(double fCurrentTime) override;
  void contactBegan(platform::Collider& kOther) override;

  bool m_bOrientAlong = false;

protected:
  virtual void _doTraceOnTarget(LC_Actor_Unit& kDstUnit) { _directHit(kDstUnit); }

private:
  void _arriveAt(LC_Actor_Unit& kUnit);
  void _advance(float fDistance);

  double m_fLastUpdateTime = 0;
  platform::Vec3 m_kMoveDir{1, 1, 1};

  BOOST_DESCRIBE_CLASS(LC_Projectile_TraceBullet, (LC_Projectile_Base), (m_bOrientAlong), (), ())
};

class LC_Projectile_TraceBomb : public LC_Projectile_TraceBullet {
public:
  std::string m_kExplosiveGfxResName;
  std::string m_kExplosiveAudioResName;
  platform::Ref<RD_ShapeHelperBase> m_kExplosiveCollision;
  int m_iMaxEffectUnitCount = 0;

protected:
  void _doTraceOnTarget(LC_Actor_Unit& kDstUnit) override;

  BOOST_DESCRIBE_CLASS(LC_Projectile_TraceBomb, (LC_Projectile_TraceBullet),
                       (m_kExplosiveGfxResName, m_kExplosiveAudioResName, m_kExplosiveCollision, m_iMaxEffectUnitCount),
                       (), ())
};

// A beam from its socket through its targets. It hits them once, and follows them for the rest of its life.
class LC_Projectile_LinkBullet : public LC_Projectile_Base {
public:
  std::string_view GetDescript() const override { return "连接性子弹，多个目标"; }
  void Init() override;
  void UpdateLogic(double fCurrentTime) override;
  void OnLifeEnd() override;
  void switchedOff() override;

  platform::Ref<RD_Gfx> m_kVisibleData_Gfx;  // its link dummies are the anchors
  AnimationName m_eGfxAnimName = AnimationName::GFX_1;

private:
  bool _isInFog() const override;
  void _updateLinkDummy();
  void _hitAllTargets();

  bool m_bDoEffect = false;

  BOOST_DESCRIBE_CLASS(LC_Projectile_LinkBullet, (LC_Projectile_Base), (m_kVisibleData_Gfx, m_eGfxAnimName), (), ())
};

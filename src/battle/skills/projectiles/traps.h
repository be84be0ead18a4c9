// Projectiles that lie still and strike again and again until their life is over. The first strike starts at once;
// each hits a little after its start, so the hit time must stay below the step.
#pragma once

#include "battle/skills/projectiles/projectile_base.h"
#include "presentation/models/animation_name.h"

class RD_VisibleBase;

// Strikes the units in its areas.
class LC_Projectile_Trigger : public LC_Projectile_Base {
public:
  std::string_view GetDescript() const override { return "普通陷阱，不能移动，定期触发效果"; }
  void Init() override;
  void ReUse() override;
  void UpdateLogic(double fCurrentTime) override;
  void switchedOff() override;

  platform::MayBeNone<RD_VisibleBase> m_kVisibleData;
  platform::MayBeNone<RD_Gfx> m_kVisibleData_Gfx;
  AnimationName m_eTriggerAnimName = AnimationName::GFX_1;
  float m_fTriggerStepTime = 0;
  float m_fTriggerHitTime = 0;
  std::vector<platform::Ref<RD_ShapeHelperBase>> m_kTriggerCollisionList;
  int m_iMaxEffectUnitCount = 0;

protected:
  virtual void _doTriggerEffect();

private:
  void _startNewTrigger(double fCurrentTime);

  double m_fLastStartTriggerTime = 0;
  bool m_bStarted = false;
  bool m_bWaitTriggerEffect = false;

  BOOST_DESCRIBE_CLASS(LC_Projectile_Trigger, (LC_Projectile_Base),
                       (m_kVisibleData, m_kVisibleData_Gfx, m_eTriggerAnimName, m_fTriggerStepTime, m_fTriggerHitTime,
                        m_kTriggerCollisionList, m_iMaxEffectUnitCount),
                       (), ())
};

// Applies its effects to nobody, at as many points around it as its limit says: it suits summons.
class LC_Projectile_Trigger_Summoner : public LC_Projectile_Trigger {
public:
  std::string_view GetDescript() const override;

  float m_fSummonerRadius = 0;

protected:
  void _doTriggerEffect() override;

  BOOST_DESCRIBE_CLASS(LC_Projectile_Trigger_Summoner, (LC_Projectile_Trigger), (m_fSummonerRadius), (), ())
};

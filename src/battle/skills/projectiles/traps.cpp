/*
 * Runs traps in a cycle of start and hit. An update starts a strike, which plays the animation and
 * notes the time; a later update, once the hit time has passed, applies the effect once. The plain
 * trap strikes the units in its areas, while the summoning one replaces only that last step and
 * applies its effects at random points.
 */
#include "battle/skills/projectiles/traps.h"

#include "battle/skills/effects/area_strike.h"
#include "core/debug/debug.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/effects/gfx.h"
#include "presentation/ground/area_shapes.h"
#include "presentation/models/visible.h"

PLATFORM_CLASS(LC_Projectile_Trigger)
PLATFORM_CLASS(LC_Projectile_Trigger_Summoner)

void LC_Projectile_Trigger::ReUse() {
  LC_Projectile_Base::ReUse();
  m_fLastStartTriggerTime = 0;
  // Makes the first update start a strike without waiting for a step to pass.
  m_bStarted = false;
  m_bWaitTriggerEffect = false;
}

void LC_Projectile_Trigger::Init() {
  LC_Projectile_Base::Init();
  if (m_kLogicData.m_kConfig_LockedLocations.size() != 1) return GS_Debug::LogError("Trigger Have Error Logic Data");
  if (m_kVisibleData) m_kVisibleData->Init();
  if (!m_kVisibleData_Gfx) return;
  m_kVisibleData_Gfx->Init();
  m_kVisibleData_Gfx->Active();
}

void LC_Projectile_Trigger::switchedOff() { _endGfx(m_kVisibleData_Gfx); }

void LC_Projectile_Trigger::UpdateLogic(double fCurrentTime) {
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  // With a step of 3 and a hit time of 1, a strike started at 10 hits from 11 on, and the next
  // starts after 13. A hit time of 4 would never be reached at a steady frame rate, since each new
  // start moves the hit further away.
  if (!m_bStarted || fCurrentTime > m_fLastStartTriggerTime + m_fTriggerStepTime) _startNewTrigger(fCurrentTime);

  // No registry knows this effect, and it only moves when it is played.
  if (m_kVisibleData_Gfx) m_kVisibleData_Gfx->PlayAnimation(m_eTriggerAnimName, /*bForce=*/false);

  if (!m_bWaitTriggerEffect || fCurrentTime < m_fLastStartTriggerTime + m_fTriggerHitTime) return;
  // Cleared so that a strike hits once, not on each update until the next start.
  m_bWaitTriggerEffect = false;
  _doTriggerEffect();
}

void LC_Projectile_Trigger::_startNewTrigger(double fCurrentTime) {
  if (m_kVisibleData) m_kVisibleData->PlayAnimation(m_eTriggerAnimName, /*bForce=*/true);
  m_fLastStartTriggerTime = fCurrentTime;
  m_bStarted = true;
  m_bWaitTriggerEffect = true;
}

void LC_Projectile_Trigger::_doTriggerEffect() { _strikeAreas(m_kTriggerCollisionList, m_iMaxEffectUnitCount); }

std::string_view LC_Projectile_Trigger_Summoner::GetDescript() const {
  return "召唤区陷阱，不能移动，定期触发效果。\n触发效果无目标对象, 是在一定范围内随机选择地点";
}

void LC_Projectile_Trigger_Summoner::_doTriggerEffect() {
  LC_Actor_Unit* kOwner = _owner();
  if (!kOwner) return;
  // The limit counts points here, not units; at zero nothing happens.
  for (int i = 0; i < m_iMaxEffectUnitCount; ++i) {
    const float fRadius = platform::gameRandom().real(0, m_fSummonerRadius);
    const platform::Vec3 kPoint = LC_SkillHelper::ScatterOnGround(object().worldPosition(), fRadius);
    LC_SkillHelper::DoSkillEffects(kPoint, *kOwner, nullptr, m_kLogicData.m_kConfig_SkillEffectIDs);
  }
}

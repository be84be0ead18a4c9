/*
 * Runs a skill as a timed state of its unit and gives the derived skills their common tools. A
 * start clears the marks of the previous run, begins the cooldown and, if the actor's current
 * request fits, turns the unit and plays its animation. Each update compares the state's time with
 * the key list and then with the loop controls, and both send due keys through _fireKey to the
 * virtual _notifyKeyEvent. A derived skill can answer that event with the strike and launch
 * helpers, which take their numbers from the TimeKey.
 */
#include "battle/skills/states/skill_base.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/skills/projectiles/projectile_base.h"
#include "battle/skills/skill_pending_entry.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/complaints.h"
#include "presentation/ground/area_shapes.h"

#include <algorithm>

PLATFORM_CLASS(LC_Skill_Base::TimeKey)
PLATFORM_CLASS(LC_Skill_Base::TimeKeyLoopControl)
PLATFORM_CLASS(LC_Skill_Base)

using platform::Vec3;

// ---- The state

void LC_Skill_Base::Init() {
  LC_State_ActorBase::Init();
  // A last use of 0 reads as never used in GetSkillLeftCD, so a new life begins without a
  // cooldown.
  m_fLastUseSkillTime = m_fLastPrepareMoveTime = 0;
}

void LC_Skill_Base::StateStart(LC_StateMachine_Base&, double fCurrentTime, float) {
  m_fLastPrepareMoveTime = 0;
  m_bLastPrepareIsBlock = false;
  // The search for due keys begins one past this index, so -1 makes key 0 the first candidate of
  // the new run.
  m_iUsedKeyIndex = -1;
  m_kActor->EnableBiggerMass(true);
  _movement().Stop();
  for (TimeKeyLoopControl& kLoop : m_kConfig_TimeKeyLoopControlList) kLoop.m_fLastLoopTime = 0;
  // Set before the request is checked, so the cooldown runs even when the request does not fit and
  // _begin is left out.
  m_fLastUseSkillTime = fCurrentTime;
  if (_checkSkillPendingEntry(_request())) _begin();
}

void LC_Skill_Base::_begin() {
  _stopAndFace(m_kSkillLockedLocation);
  RD_VisibleBase* kLook = m_kActor->GetVisibleData();
  if (kLook && m_kActor->IsSeen()) _flipAndPlay(*kLook, m_eSkillAnimName);
}

LC_State_Base::StateProcessResult LC_Skill_Base::StateProcess(LC_StateMachine_Base&, double, float,
                                                              float fStateProcessTime) {
  // Keys go before the length test, so a key that falls due in the very update that ends the skill
  // still fires.
  _fireTimeKeys(fStateProcessTime);
  _fireLoopKeys(fStateProcessTime);
  return m_fConfig_SkillLength < fStateProcessTime ? PROCESS_FINISH : PROCESS_CANFINISH;
}

void LC_Skill_Base::_fireTimeKeys(float fStateTime) {
  // One slow update can fire several keys: with times 0.2, 0.5 and 0.9, an update at 0.6 fires
  // keys 0 and 1, and the next search starts at 2. This relies on ascending times, because the
  // index moves past whatever lies before a fired key.
  for (int i = m_iUsedKeyIndex + 1; i < std::ssize(m_kConfig_TimeKeyList); ++i) {
    if (fStateTime < m_kConfig_TimeKeyList[i].m_fTime) continue;
    _fireKey(i);
    m_iUsedKeyIndex = i;
  }
}

void LC_Skill_Base::_fireLoopKeys(float fStateTime) {
  for (TimeKeyLoopControl& kLoop : m_kConfig_TimeKeyLoopControlList) {
    if (fStateTime < kLoop.m_fStartLoopTime) continue;
    if (fStateTime > kLoop.m_fEndLoopTime) return;
    // The last loop time is 0 at the start, so the first firing also waits for one interval: start
    // 0.5 with interval 1 fires at 1, not at 0.5. Later firings count from the actual update, so a
    // late one pushes back those that follow.
    if (fStateTime < kLoop.m_fLastLoopTime + kLoop.m_fLoopInterval) continue;
    _fireKey(kLoop.m_iTimeKeyIndex);
    kLoop.m_fLastLoopTime = fStateTime;
  }
}

void LC_Skill_Base::_fireKey(int iKeyIndex) {
  // Loop controls name their key by a number from the template, which may lie outside the list.
  if (iKeyIndex < 0 || iKeyIndex >= std::ssize(m_kConfig_TimeKeyList)) return _logOnce("Skill Loop Need Time Key ");
  // The key before may have ended the fight and sent the unit back to its pool.
  if (m_kActor->object().on()) _notifyKeyEvent(iKeyIndex);
}

// ---- The cooldown

bool LC_Skill_Base::IsInCD(double fCurrentTime, float fSkillCDRate) const {
  return GetSkillLeftCD(fCurrentTime, fSkillCDRate) > 0;
}

float LC_Skill_Base::GetSkillLeftCD(double fCurrentTime, float fSkillCDRate) const {
  if (m_fLastUseSkillTime <= 0) return 0;
  // The rate scales the whole cooldown: last use at 100, cooldown 8 and rate 0.5 give 104, so 3
  // are left at 101 and 0 from 104 on.
  const double fReadyTime = m_fLastUseSkillTime + m_fConfig_SkillCD * fSkillCDRate;
  return static_cast<float>(std::max(fReadyTime - fCurrentTime, 0.0));
}

// ---- What the kinds share

LC_Movement_Base& LC_Skill_Base::_movement() const { return *m_kActor->Movement(); }

const LC_SkillPendingEntry* LC_Skill_Base::_request() const { return m_kActor->GetExecuteSkillPendingEntry(); }

bool LC_Skill_Base::_checkSkillPendingEntry(const LC_SkillPendingEntry* kEntry) const {
  // The actor keeps the request of the skill it started last, so the type must match too, or a
  // skill would aim by another skill's request.
  if (kEntry && kEntry->m_eSkillStateType == m_eStateType) return true;
  GS_Debug::LogError("Skill Pending Entry Is Error");
  return false;
}

void LC_Skill_Base::_stopAndFace(Vec3 kPoint) const {
  _movement().Stop();
  _movement().FaceToLocation(kPoint, /*bFastFace=*/true);
}

void LC_Skill_Base::_strikeAreas(LC_Actor_Unit& kOwnerUnit, const TimeKey& kTimeKey) const {
  LC_SkillHelper::StrikeAreas(
    kOwnerUnit.Position(), kOwnerUnit,
    {kTimeKey.m_kColliderList, kTimeKey.m_kUnitFilterIDList, m_iMaxEffectUnitCount, kTimeKey.m_kEffectIDList});
}

ProjectileLaunch LC_Skill_Base::_launchOf(const TimeKey& kTimeKey) const {
  ProjectileLaunch kLaunch;
  kLaunch.m_kResourceName = kTimeKey.m_kProjectileResourceName;
  kLaunch.m_fScale = kTimeKey.m_fProjectileScale;
  kLaunch.m_uiOwnerID = m_kActor->m_uiID;
  kLaunch.m_fLifeTime = kTimeKey.m_fProjectileLifeTime;
  kLaunch.m_fMoveSpeed = kTimeKey.m_fProjectileMoveSpeed;
  kLaunch.m_kEffectIDs = kTimeKey.m_kEffectIDList;
  kLaunch.m_kUnitFilterIDs = kTimeKey.m_kUnitFilterIDList;
  return kLaunch;
}

bool LC_Skill_Base::_placeTrigger(const TimeKey& kTimeKey, Vec3 kPosition, Vec3 kAim) const {
  ProjectileLaunch kLaunch = _launchOf(kTimeKey);
  kLaunch.m_kPosition = kPosition;
  kLaunch.m_fMoveSpeed = 0;
  // This refers to the parameter itself, so the launch has to happen before the method returns.
  kLaunch.m_kLocations = {&kAim, 1};
  return kLaunch.Launch() != nullptr;
}

void LC_Skill_Base::_logOnce(std::string_view kFault) const {
  RD_Helper::LogErrorOnce(kFault, m_kActor->object().name + object().name);
}

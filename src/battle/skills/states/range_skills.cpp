#include "battle/skills/states/range_skills.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/skills/projectiles/projectile_base.h"
#include "battle/skills/skill_pending_entry.h"
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "core/helpers/lists.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

#include <algorithm>

PLATFORM_CLASS(LC_Skill_Range_LockLocation)
PLATFORM_CLASS(LC_Skill_Range_LockLocation_PlaceTrigger)
PLATFORM_CLASS(LC_Skill_Range_LockTarget)
PLATFORM_CLASS(LC_Skill_Range_LockTarget_Link)
PLATFORM_CLASS(LC_Skill_Range_LockTarget_Loop)
PLATFORM_CLASS(LC_Skill_Range_LockTarget_Multi)
PLATFORM_CLASS(LC_Skill_Range_LockTarget_PlaceTrigger)

using platform::SceneObject;
using platform::Vec3;
using TimeKey = LC_Skill_Base::TimeKey;

namespace {

constexpr float TRIGGER_SCATTER = 0.3f;

bool HasSockets(const TimeKey& kKey) {
  if (kKey.m_kProjectileSocketList.empty()) GS_Debug::LogError("Skill Range Need Project Socket");
  return !kKey.m_kProjectileSocketList.empty();
}

void LaunchFromAllSockets(ProjectileLaunch kLaunch, const TimeKey& kKey, std::span<const uint32_t> kTargetIDs,
                          std::span<const Vec3> kLocations) {
  kLaunch.m_kTargetIDs = kTargetIDs;
  kLaunch.m_kLocations = kLocations;
  for (const SceneObject* kSocket : kKey.m_kProjectileSocketList)
    if (!kLaunch.LaunchFrom(*kSocket)) return;
}

}  // namespace

// ---- Targets that wait for their turn

void SkillTargets::Fill(const LC_SkillPendingEntry* kRequest) {
  m_kTargetIDList.clear();
  m_kTargetLocationList.clear();
  if (!kRequest) return;
  m_kTargetIDList = kRequest->m_kSkillTargetUnitIDs;
  m_kTargetLocationList = kRequest->m_kSkillLocations;
}

SkillTargets::Target SkillTargets::Draw() const {
  const uint32_t uiID = UT_Helper::RandomPick(m_kTargetIDList);
  return {uiID, UT_Helper::RandomPick(m_kTargetLocationList)};
}

void SkillTargets::Remove(const Target& kTarget) {
  m_kTargetIDList.erase(std::ranges::find(m_kTargetIDList, kTarget.m_uiID));
  m_kTargetLocationList.erase(std::ranges::find(m_kTargetLocationList, kTarget.m_kLocation));
}

void SkillTargets::KeepNear(Vec3 kCentre, float fDistance, int iMaxCount) {
  const auto isFar = [&](Vec3 kPoint) { return distance(kPoint, kCentre) > fDistance; };
  std::erase_if(m_kTargetLocationList, isFar);
  std::erase_if(m_kTargetIDList, [&](uint32_t uiID) {
    const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(uiID);
    return !kUnit || isFar(kUnit->Position());
  });
  const size_t uiMaxCount = std::max(iMaxCount, 0);
  m_kTargetIDList.resize(std::min(m_kTargetIDList.size(), uiMaxCount));
  m_kTargetLocationList.resize(std::min(m_kTargetLocationList.size(), uiMaxCount));
}

// ---- At a point

std::string_view LC_Skill_Range_LockLocation::GetSkillDescript() const {
  return "远程程技能，锁定第1个目标点，到合适距离后触发技能。<color=red>时间帧上必须挂接投射物，</color>";
}

void LC_Skill_Range_LockLocation::_notifyKeyEvent(int iKeyIndex) {
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  if (!_checkSkillPendingEntry(_request()) || !HasSockets(kKey)) return;
  ProjectileLaunch kLaunch = _launchOf(kKey);
  for (const SceneObject* kSocket : kKey.m_kProjectileSocketList) {
    const platform::Vec2 kBias = platform::gameRandom().inDisc() * std::max(m_fLocationBiasRadius, 0.0f);
    const Vec3 kAim = m_kSkillLockedLocation + Vec3{kBias.x, 0, kBias.y};
    kLaunch.m_kLocations = {&kAim, 1};
    if (!kLaunch.LaunchFrom(*kSocket)) return;
  }
}

std::string_view LC_Skill_Range_LockLocation_PlaceTrigger::GetSkillDescript() const {
  return "远程程技能，锁定第1个目标位置，到合适距离后触发技能。\n"
         "<color=red>时间帧上必须挂接投射物。投射物为触发区，不能移动</color>\n<color=green>时间帧无需挂接投射位置</color>";
}

void LC_Skill_Range_LockLocation_PlaceTrigger::_notifyKeyEvent(int iKeyIndex) {
  if (!_checkSkillPendingEntry(_request())) return;
  const Vec3 kPlace = LC_SkillHelper::ScatterOnGround(m_kSkillLockedLocation, TRIGGER_SCATTER);
  _placeTrigger(m_kConfig_TimeKeyList[iKeyIndex], kPlace, kPlace);
}

// ---- At a unit

std::string_view LC_Skill_Range_LockTarget::GetSkillDescript() const {
  return "远程程技能，跟踪第1个目标，到合适距离后触发技能。<color=red>时间帧上必须挂接投射物，</color>";
}

void LC_Skill_Range_LockTarget::_notifyKeyEvent(int iKeyIndex) {
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  if (!_checkSkillPendingEntry(_request()) || !HasSockets(kKey)) return;
  LaunchFromAllSockets(_launchOf(kKey), kKey, _request()->m_kSkillTargetUnitIDs, {&m_kSkillLockedLocation, 1});
}

std::string_view LC_Skill_Range_LockTarget_PlaceTrigger::GetSkillDescript() const {
  return "远程程技能，跟踪第1个目标，到合适距离后触发技能。\n"
         "<color=red>时间帧上必须挂接投射物。投射物为触发区，不能移动</color>\n<color=green>时间帧无需挂接投射位置</color>";
}

void LC_Skill_Range_LockTarget_PlaceTrigger::_notifyKeyEvent(int iKeyIndex) {
  if (!_checkSkillPendingEntry(_request())) return;
  const Vec3 kPlace = LC_SkillHelper::ScatterOnGround(m_kSkillLockedLocation, TRIGGER_SCATTER);
  _placeTrigger(m_kConfig_TimeKeyList[iKeyIndex], kPlace, kPlace);
}

// ---- At several units

std::string_view LC_Skill_Range_LockTarget_Link::GetSkillDescript() const {
  return "远程连接性技能，同时对多个锁定对象起作用 \n<color=red>时间帧上必须挂接投射物，</color>";
}

void LC_Skill_Range_LockTarget_Link::_notifyKeyEvent(int iKeyIndex) {
  constexpr float EXTRA_REACH = 2;
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  if (!_checkSkillPendingEntry(_request()) || !HasSockets(kKey)) return;
  m_kTargets.Fill(_request());
  m_kTargets.KeepNear(m_kActor->Position(), m_fMaxDistance + EXTRA_REACH, m_iMaxEffectUnitCount);
  if (m_kTargets.Count() == 0) return;
  LaunchFromAllSockets(_launchOf(kKey), kKey, m_kTargets.m_kTargetIDList, m_kTargets.m_kTargetLocationList);
}

std::string_view LC_Skill_Range_LockTarget_Loop::GetSkillDescript() const {
  return "远程程技能，轮流对多个锁定对象起作用 \n<color=red>时间帧上必须挂接投射物，</color>";
}

void LC_Skill_Range_LockTarget_Loop::_begin() {
  LC_Skill_Range_LockTarget::_begin();
  m_kTargets.Fill(_request());
}

void LC_Skill_Range_LockTarget_Loop::_notifyKeyEvent(int iKeyIndex) {
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  if (!_checkSkillPendingEntry(_request()) || !HasSockets(kKey) || m_kTargets.Count() == 0) return;
  const SkillTargets::Target kTarget = m_kTargets.Draw();
  if (m_kTargets.Count() > 1) m_kTargets.Remove(kTarget);
  LaunchFromAllSockets(_launchOf(kKey), kKey, {&kTarget.m_uiID, 1}, {&kTarget.m_kLocation, 1});
}

std::string_view LC_Skill_Range_LockTarget_Multi::GetSkillDescript() const {
  return "远程程技能，同时对多个锁定对象起作用 \n<color=red>时间帧上必须挂接投射物，</color>";
}

void LC_Skill_Range_LockTarget_Multi::_notifyKeyEvent(int iKeyIndex) {
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  if (!_checkSkillPendingEntry(_request()) || !HasSockets(kKey)) return;
  m_kTargets.Fill(_request());
  ProjectileLaunch kLaunch = _launchOf(kKey);
  for (const SceneObject* kSocket : kKey.m_kProjectileSocketList) {
    if (m_kTargets.Count() == 0) return;
    const SkillTargets::Target kTarget = m_kTargets.Draw();
    m_kTargets.Remove(kTarget);
    kLaunch.m_kTargetIDs = {&kTarget.m_uiID, 1};
    kLaunch.m_kLocations = {&kTarget.m_kLocation, 1};
    if (!kLaunch.LaunchFrom(*kSocket)) return;
  }
}

/*
 * Carries out what a unit's behaviour tree decides: refreshing target lists, asking for skills,
 * walking and fleeing. Scans fill the unit's filter map, the skill task picks its targets from
 * there and hands a request to AddPendingSkill, and a separate task has the queue served. Walking
 * goes through the unit's movement, which gets a goal, a path or a stop. LC_Behavior_MoveTo stands
 * apart: it works on the tree's owner and variables and can keep running over several ticks.
 */
#include "battle/units/ai/actions.h"

#include "battle/skills/skill_pending_entry.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "core/helpers/lists.h"
#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(AI_Behavior_RescanTarget)
PLATFORM_CLASS(AI_Behavior_PendingSkill)
PLATFORM_CLASS(AI_Behavior_UpdatePendingSkill)
PLATFORM_CLASS(AI_Behavior_MoveAlong)
PLATFORM_CLASS(AI_Behavior_MoveStop)
PLATFORM_CLASS(AI_Behavior_ScareMove)
PLATFORM_CLASS(LC_Behavior_MoveTo)

namespace {

constexpr float HELPER_RESCAN_INTERVAL = 3, HELPER_SCAN_INTERVAL = 1;  // of the player's units outside the troop
constexpr float POINT_REACHED = 0.2f;
constexpr float SCARE_RADIUS = 3, SCARE_STEP = 1;
constexpr int SCARE_SWERVE = 60;  // degrees

double Now() { return UT_TimeManager::ProcessTime(); }
LC_ActorManager_Unit& Registry() { return *LC_ActorManager_Unit::Instance(); }

}  // namespace

// ---- Targets and skills

void AI_Behavior_RescanTarget::_setUp(LC_Actor_Unit& kUnit) {
  if (kUnit.FactionType() == FT_FRIEND_LOCAL && kUnit.TagType() != UTT_UNIT_TROOP) {
    m_fRescanInterval = HELPER_RESCAN_INTERVAL;
    m_fUpdateScanInterval = HELPER_SCAN_INTERVAL;
    // These units leave before any random draw. Their last scan time stays 0, which lets the first
    // scan run without waiting.
    return;
  }
  // A time in the future delays the first scan. At 100, with a draw of 1 and an interval of 3.5,
  // it is due after 104.5.
  m_fLastUpdateScanTime = Now() + gameRandom().real(0.2f, 2);
  // The draws are added to the intervals set in the tree, so running this twice on one task would
  // lengthen them again.
  m_fRescanInterval += gameRandom().real(0, 1);
  m_fUpdateScanInterval += gameRandom().real(0, 1);
}

bool AI_Behavior_RescanTarget::_succeeds(LC_Actor_Unit& kUnit) {
  const double fNow = Now();
  if (fNow > m_fLastRescanTime + m_fRescanInterval) {
    // This call only empties the lists; the scan has to wait for a later one.
    kUnit.UnitFilterMap().ClearAllUnitIDs();
    m_fLastRescanTime = fNow;
    return true;
  }
  if (m_fLastUpdateScanTime > 0 && fNow <= m_fLastUpdateScanTime + m_fUpdateScanInterval) return false;
  kUnit.UpdateUnitScanner(fNow);
  m_fLastUpdateScanTime = fNow;
  return true;
}

void AI_Behavior_PendingSkill::_setUp(LC_Actor_Unit&) {
  m_kCache_SkillPendingEntry = std::make_shared<LC_SkillPendingEntry>();
}

bool AI_Behavior_PendingSkill::_succeeds(LC_Actor_Unit& kUnit) {
  // Looked up until it is found and then kept as a plain pointer, so the skill must outlive this
  // task.
  if (!m_kCache_SkillBase) m_kCache_SkillBase = kUnit.GetSkill(m_eSkillType);
  if (!m_kCache_SkillBase) {
    GS_Debug::LogError("Condition Set Error");
    return false;
  }

  // A manual skill that the player would aim needs a target when the unit uses it by itself.
  LC_Skill_Base::AIPendingType eTargets = m_kCache_SkillBase->GetAIPendingType();
  const bool bAimsItself = m_eSkillType == LC_StateDefine::ST_SKILL_MANUL_1 && kUnit.AutoUseManulSkill();
  if (eTargets == LC_Skill_Base::APT_SELF && bAimsItself) eTargets = LC_Skill_Base::APT_ONE_LOCKED_TARGET;

  // Each case returns, so only a type without a case reaches the error below.
  switch (eTargets) {
    case LC_Skill_Base::APT_ONE_LOCKED_TARGET: _keepOneRandomTarget(kUnit); return _queueWithTargets(kUnit);
    case LC_Skill_Base::APT_ALL_LOCKED_TARGET: _collectTargets(kUnit); return _queueWithTargets(kUnit);
    case LC_Skill_Base::APT_SELF:
      _resetRequest();
      kUnit.AddPendingSkill(m_kCache_SkillPendingEntry);
      return true;
  }
  GS_Debug::LogError("Can't Pending Skill ", enumText(m_eSkillType));
  return false;
}

// Joins the lists of the skill's filter types in their order, then strikes out in turn those who
// are gone, those whom the order forbids and, for a unit that stays put, those out of reach.
void AI_Behavior_PendingSkill::_collectTargets(LC_Actor_Unit& kUnit) {
  m_kCache_TargetIDList.clear();
  for (LC_UnitFilterMap::FilterType eType : m_kCache_SkillBase->m_kSkillTargetFilterType)
    if (const std::vector<uint32_t>* kIDs = kUnit.UnitFilterMap().GetUnitIDListByFilterType(eType))
      m_kCache_TargetIDList.insert(m_kCache_TargetIDList.end(), kIDs->begin(), kIDs->end());
  // This must come first, for the tests below use what FindUnit returns without checking it.
  std::erase_if(m_kCache_TargetIDList, [](uint32_t uiID) { return !Registry().FindUnit(uiID); });

  const auto isOutOfReach = [&](uint32_t uiID) {
    return !m_kCache_SkillBase->Reaches(kUnit.Position(), *Registry().FindUnit(uiID));
  };
  // A request that waits for somebody to whom the unit may not go would hold up all others.
  const LC_AICommand_UnitBase* kOrder = kUnit.GetAICommand();
  // Uses the order unchecked, so it may run only when there is one.
  const auto isForbidden = [&](uint32_t uiID) {
    return isOutOfReach(uiID) && !kOrder->CanPrepareSkillMove(Registry().FindUnit(uiID)->Position());
  };
  if (kOrder) std::erase_if(m_kCache_TargetIDList, isForbidden);

  // Who holds a place, or gets no nearer to his foes, keeps to those whom he reaches from where he stands.
  const bool bStays = kOrder || kUnit.Movement()->IsHeldUp(/*fSentTime=*/0);
  // Of 4, 7 and 9 with only 7 in reach, 7 remains. With nobody in reach all three stay, so that
  // the list is not emptied. An empty list also passes all_of and is left alone.
  if (bStays && !std::ranges::all_of(m_kCache_TargetIDList, isOutOfReach))
    std::erase_if(m_kCache_TargetIDList, isOutOfReach);
}

// From the first of the skill's lists that holds anybody.
void AI_Behavior_PendingSkill::_keepOneRandomTarget(LC_Actor_Unit& kUnit) {
  // The shuffle reorders the unit's own lists, not copies. The order of the types holds: with
  // lists of 5, 8 and of 3, the choice falls on 5 or 8, and on 3 only if both are struck out.
  for (LC_UnitFilterMap::FilterType eType : m_kCache_SkillBase->m_kSkillTargetFilterType)
    if (std::vector<uint32_t>* kIDs = kUnit.UnitFilterMap().GetUnitIDListByFilterType(eType))
      UT_Helper::ShuffleList(*kIDs);
  _collectTargets(kUnit);
  // Resizing an empty list would invent a target with the ID 0.
  if (!m_kCache_TargetIDList.empty()) m_kCache_TargetIDList.resize(1);
}

bool AI_Behavior_PendingSkill::_queueWithTargets(LC_Actor_Unit& kUnit) {
  // Leaving before the reset keeps the request as it was when there is nobody to aim at.
  if (m_kCache_TargetIDList.empty()) return false;

  _resetRequest();
  for (uint32_t uiID : m_kCache_TargetIDList) {
    // Place and ID are added in pairs and so keep the same index. The place is where the target
    // stands now. FindUnit needs no test, as _collectTargets has just struck out the missing.
    m_kCache_SkillPendingEntry->AddSkillTargetLocation(Registry().FindUnit(uiID)->Position());
    m_kCache_SkillPendingEntry->AddSkillTargetUnitID(uiID);
  }
  kUnit.AddPendingSkill(m_kCache_SkillPendingEntry);
  return true;
}

void AI_Behavior_PendingSkill::_resetRequest() {
  // The queue is handed this same shared object, so a refill while it still waits there would
  // change the waiting request. The skill conditions prevent that through GetReadySkill, which
  // refuses a skill already pending.
  m_kCache_SkillPendingEntry->ReUse();
  m_kCache_SkillPendingEntry->m_eSkillStateType = m_eSkillType;
  m_kCache_SkillPendingEntry->m_fExpireTime = Now() + m_fPendingSkillValidTime;
}

bool AI_Behavior_UpdatePendingSkill::_succeeds(LC_Actor_Unit& kUnit) {
  if (Now() < m_fLastUpdateTime + m_fUpdateInterval) return false;
  m_fLastUpdateTime = Now();
  kUnit.UpdatePendingSkillList();
  return true;
}

// ---- Walking

bool AI_Behavior_MoveAlong::_isResting() const { return Now() < m_fStartRestTime + m_fRestInterval; }

void AI_Behavior_MoveAlong::start() {
  const std::vector<Ref<SceneObject>>& kPoints = variable(m_kMoveAlongPath).objects;
  if (!m_kUnitComponent || kPoints.empty()) return;
  if (_isResting()) return m_kUnitComponent->Movement()->Stop();

  size_t iNext = m_iLastPathPointID + 1;
  // With four points and the last one reached, the next index would be 4. Held to 3, it sends the
  // unit back to the last point; otherwise the path stays empty and no walk is ordered.
  if (m_bAlwaysMoveToEnd) iNext = std::min(iNext, kPoints.size() - 1);
  m_kPath.clear();
  for (size_t i = iNext; i < kPoints.size(); ++i)
    if (kPoints[i]) m_kPath.push_back(kPoints[i]->worldPosition());
  if (!m_kPath.empty()) m_kUnitComponent->Movement()->MoveAlong(m_kPath);
}

// Any point ahead counts as reached; those before it are passed over.
bool AI_Behavior_MoveAlong::_succeeds(LC_Actor_Unit& kUnit) {
  if (_isResting()) return true;
  const std::vector<Ref<SceneObject>>& kPoints = variable(m_kMoveAlongPath).objects;
  // Starts at 0 while no point has been reached. After the last point nothing is left to look at,
  // so standing there starts no new rest.
  for (int i = m_iLastPathPointID + 1; i < std::ssize(kPoints); ++i) {
    if (!kPoints[i] || UT_Math::ComputeLineLengthXY(kPoints[i]->worldPosition(), kUnit.Position()) >= POINT_REACHED)
      continue;
    m_iLastPathPointID = i;
    // From now on start() keeps the unit standing until the rest interval has passed.
    m_fStartRestTime = Now();
    kUnit.Movement()->Stop();
    break;
  }
  return true;
}

bool AI_Behavior_MoveStop::_succeeds(LC_Actor_Unit& kUnit) {
  kUnit.Movement()->Stop();
  return true;
}

bool AI_Behavior_ScareMove::_succeeds(LC_Actor_Unit& kUnit) {
  if (kUnit.Dead()) return false;
  const Vec3 kHere = kUnit.Position();
  m_kNearbyUnits.clear();
  Registry().LockInShape_NoGC(UT_Shape_Circle(kHere, SCARE_RADIUS), m_kNearbyUnits);
  // Takes the first match in the order of the list, which need not be the nearest foe.
  const auto kThreat = std::ranges::find_if(m_kNearbyUnits, [&](const LC_Actor_Unit* kOther) {
    return !kOther->Dead() && !CheckFactionFriendShip(kUnit.FactionType(), kOther->FactionType());
  });
  if (kThreat == m_kNearbyUnits.end()) return false;

  // Requests are dropped only once there is somebody to flee from.
  kUnit.ClearPendingSkill();
  const Quat kSwerve = fromAxis({0, 1, 0}, static_cast<float>(gameRandom().whole(-SCARE_SWERVE, SCARE_SWERVE)));
  // With the foe at (2, 0, 0), the unit at the origin and no swerve, the goal is (-1, 0, 0). A
  // swerve of at most 60 degrees still leaves half the step leading straight away.
  kUnit.Movement()->SetTargetLocation(kHere + kSwerve * normalised(kHere - (*kThreat)->Position()) * SCARE_STEP);
  return true;
}

TaskResult LC_Behavior_MoveTo::tick() {
  const SceneObject* kTarget = variable(m_kMoveToTarget).object;
  if (!kTarget) return TaskResult::Failure;
  const Vec3 kGoal = kTarget->worldPosition();
  if (UT_Math::ComputeLineLengthXY(owner().worldPosition(), kGoal) < variable(m_fMinDistance).number)
    return TaskResult::Success;

  const auto* kActor = owner().find<LC_ActorBase>();
  if (!kActor) return TaskResult::Failure;
  // The goal is set anew at each tick, so the actor follows a target that moves.
  kActor->Movement()->SetTargetLocation(kGoal);
  return TaskResult::Running;
}

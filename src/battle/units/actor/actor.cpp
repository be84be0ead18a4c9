/*
 * Drives an actor's regular update and turns its queue of skill requests into running skill
 * states. Init prepares the state machine and collects its skills, and the later lookups by state
 * type search that collection, so it has to run first. UpdatePendingSkillList puts the head
 * request to its skill, which lets it wait, drops it or takes it. A taken request is stored as the
 * executing one before the machine is switched, because the skill reads its target from there.
 */
#include "battle/units/actor/actor.h"

#include "battle/skills/skill_pending_entry.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/movement/movement.h"
#include "battle/units/states/actor_state.h"
#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "platform/battlefield/behaviour_tree.h"
#include "platform/battlefield/body.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/models/avatar.h"

#include <algorithm>

PLATFORM_CLASS(LC_ActorBase)

namespace {

constexpr float UNSEEN_UPDATE_INTERVAL = 1;
// Leaves the configured cooldown unscaled, so 8 stays 8.
constexpr float PLAIN_CD_RATE = 1;

// The predicate reads through the entry without a test, so the queue must not hold null requests.
auto AsksFor(LC_StateDefine::StateType eStateType) {
  return [=](const LC_ActorBase::SkillRequest& kEntry) { return kEntry->m_eSkillStateType == eStateType; };
}

}  // namespace

void LC_ActorBase::Init() {
  LC_LogicObjectBase::Init();
  // Init runs again for each life of a pooled object, so the old pointers go first, or each skill
  // would be listed twice.
  m_kSkills.clear();
  if (m_kStateMachine) {
    m_kStateMachine->InitStateMachine();
    for (const auto& kState : m_kStateMachine->m_kStateBaseList)
      if (auto* kSkill = dynamic_cast<LC_Skill_Base*>(kState.get())) m_kSkills.push_back(kSkill);
  }
  if (m_kMovement) {
    m_kMovement->Init();
    // Copied once, after the movement's own Init; a later change of its speeds does not reach
    // these copies.
    m_fMoveSpeed_Walk = m_kMovement->WalkSpeed();
    m_fMoveSpeed_Run = m_kMovement->RunSpeed();
  }
  _forgetLastLife();
}

void LC_ActorBase::ReUse() {
  LC_LogicObjectBase::ReUse();
  _forgetLastLife();
}

void LC_ActorBase::_forgetLastLife() {
  ClearPendingSkill();
  m_bInView = true;
  // In view but not revealed means not seen, so a new life begins with the sparse updates until
  // m_bIsReveal is set.
  m_bIsReveal = false;
}

void LC_ActorBase::UpdateLogic() {
  const double fNow = UT_TimeManager::ProcessTime();
  // An unseen actor last updated at 10 is passed over at 10.3 and updated again from 11 on, while
  // a seen one goes through on each call.
  if (!IsSeen() && fNow < m_fLastUpdateLogicTime + UNSEEN_UPDATE_INTERVAL) return;
  m_fLastUpdateLogicTime = fNow;
  // The machine goes before the movement, so a stop or a goal that a state sets already counts in
  // the same update.
  if (m_kStateMachine) m_kStateMachine->UpdateMachine(fNow);
  if (m_kMovement) m_kMovement->UpdateMovement(IsSeen());
  if (IsSeen() && m_kAvatar) m_kAvatar->UpdateVisibleData();
}

LC_Movement_Base* LC_ActorBase::Movement() const { return m_kMovement; }
LC_StateMachine_ActorBase* LC_ActorBase::StateMachine() const { return m_kStateMachine; }
platform::Body* LC_ActorBase::RigidBody() const { return m_kRigidBody; }
platform::TreeRunner* LC_ActorBase::AIRunner() const { return m_kAIRunner; }
platform::Vec3 LC_ActorBase::Position() const { return object().worldPosition(); }

LC_StateDefine::StateType LC_ActorBase::CurrentStateType() const {
  return m_kStateMachine ? m_kStateMachine->CurrentStateType() : LC_StateDefine::ST_NONE;
}

bool LC_ActorBase::IsInSkill() const {
  const StateType eStateType = CurrentStateType();
  // Relies on the order of the enum: a skill state placed outside this range would not count as
  // one.
  return eStateType >= LC_StateDefine::ST_SKILL_1 && eStateType <= LC_StateDefine::ST_SKILL_MANUL_3;
}

// ---- Skills

bool LC_ActorBase::HaveSkill(StateType eStateType) const {
  return m_kStateMachine && m_kStateMachine->FindState(eStateType);
}

LC_Skill_Base* LC_ActorBase::GetSkill(StateType eStateType) const {
  // Finds only states collected as skills, so the answer can be null where HaveSkill says true for
  // some other state.
  const auto kFound = std::ranges::find(m_kSkills, eStateType, &LC_Skill_Base::m_eStateType);
  return kFound == m_kSkills.end() ? nullptr : *kFound;
}

LC_Skill_Base* LC_ActorBase::_getSkillOrLog(StateType eStateType) const {
  LC_Skill_Base* kSkill = GetSkill(eStateType);
  if (!kSkill) GS_Debug::LogError("Can't Find Skill ", platform::enumText(eStateType));
  return kSkill;
}

bool LC_ActorBase::IsSkillInCD(StateType eStateType) const {
  const LC_Skill_Base* kSkill = _getSkillOrLog(eStateType);
  // A missing skill is logged and counts as not cooling down; GetSkillLeftCD likewise answers 0
  // for it.
  return kSkill && kSkill->IsInCD(UT_TimeManager::ProcessTime(), PLAIN_CD_RATE);
}

float LC_ActorBase::GetSkillLeftCD(StateType eStateType) const {
  const LC_Skill_Base* kSkill = _getSkillOrLog(eStateType);
  return kSkill ? kSkill->GetSkillLeftCD(UT_TimeManager::ProcessTime(), PLAIN_CD_RATE) : 0;
}

// ---- The queue of requests

void LC_ActorBase::AddPendingSkill(SkillRequest kEntry) { m_kPendingSkills.push_back(std::move(kEntry)); }

void LC_ActorBase::RemovePendingSkill(StateType eStateType) {
  const auto kFound = std::ranges::find_if(m_kPendingSkills, AsksFor(eStateType));
  if (kFound != m_kPendingSkills.end()) m_kPendingSkills.erase(kFound);
}

bool LC_ActorBase::IsPendingSkill(StateType eStateType) const {
  return std::ranges::any_of(m_kPendingSkills, AsksFor(eStateType));
}

// Its way has ended, and not where it was sent. Whoever was stopped has no goal any more, and whoever slides or lies on
// the ground is not on his way.
bool LC_ActorBase::_isStuckOnItsWay() const {
  // A unit that ended 0.3 from its goal has arrived, one that ended 0.8 away is stuck. The length
  // is the one ComputeLineLengthXY gives.
  constexpr float NEAR_ITS_GOAL = 0.5f;
  return m_kMovement && !m_kMovement->NeedMoving() && !LC_Helper::CheckUnitStateHold(CurrentStateType()) &&
         UT_Math::ComputeLineLengthXY(Position(), m_kMovement->TargetLocation()) > NEAR_ITS_GOAL;
}

// Requests for manual skills are valid for long, and a unit that waits does not fight. Whoever was held up, as by a
// comrade, sets out anew, but not for ever.
bool LC_ActorBase::_goesInVain(LC_SkillPendingEntry& kRequest, LC_Skill_Base& kSkill) const {
  constexpr int MOST_ENDS_OF_WAY = 3;
  if (LC_Helper::IsSkillState(kRequest.m_eSkillStateType) || !_isStuckOnItsWay()) return false;
  kSkill.SetOutAnew();
  // The count lives in the request. The first two failed ways only make the skill choose a goal
  // again, and the third answers true so that the caller gives up.
  return ++kRequest.m_iEndsOfWay >= MOST_ENDS_OF_WAY;
}

void LC_ActorBase::UpdatePendingSkillList() {
  if (m_kPendingSkills.empty()) return;
  const double fNow = UT_TimeManager::ProcessTime();
  // A copy of the shared pointer, not a reference: the request must outlive its removal from the
  // queue and the clearing below.
  const SkillRequest kHead = m_kPendingSkills.front();

  // The skill decides about a request that is still valid.
  LC_Skill_Base* kSkill = fNow > kHead->m_fExpireTime ? nullptr : GetSkill(kHead->m_eSkillStateType);
  // Has to come before the skill is asked, since SetOutAnew affects the goal chosen in that very
  // question.
  const bool bInVain = kSkill && _goesInVain(*kHead, *kSkill);
  const int iAnswer = kSkill ? kSkill->PrepareExecuteSkill(*kHead) : LC_Skill_Base::PREPARE_DROP;
  // Going in vain only overrules a wait. If the skill answers PREPARE_EXECUTE on the third failed
  // way, the request is still carried out.
  if (iAnswer == LC_Skill_Base::PREPARE_WAIT && !bInVain) return;
  m_kPendingSkills.erase(m_kPendingSkills.begin());
  // Covers both a drop (-1) and an abandoned wait (0). The next request is not asked until the
  // following call.
  if (iAnswer < LC_Skill_Base::PREPARE_EXECUTE) return;

  // A blow that it had in mind before would cut short what the player has asked for.
  if (!LC_Helper::IsSkillState(kHead->m_eSkillStateType)) ClearPendingSkill();

  // It starts anew even when it is running.
  m_kExecuteSkillPendingEntry = kHead;
  // The machine needs no null test here: only a skill can answer PREPARE_EXECUTE, and skills are
  // collected only from a machine.
  m_kStateMachine->FixCurrentState(kHead->m_eSkillStateType, fNow, /*bForce=*/true);
}

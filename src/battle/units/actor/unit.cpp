/*
 * Carries a unit through its life, from the reset for a new spawn to leaving the registry. Init
 * clears what the former life left, InitLogicData fills in what depends on the unit's type,
 * InitVisibleData makes the look and StartBorn sets the state machine going. From then on
 * UpdateLogic drives buffs, the current command, the lifetime and the visibility, while punches
 * and contacts act on the rigid body between updates. Units with solid models also take their
 * steps and turns from their animations.
 */
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_sight.h"
#include "battle/units/scanning/scanners.h"
#include "battle/units/states/unit_states.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"
#include "platform/battlefield/behaviour_tree.h"
#include "platform/battlefield/body.h"
#include "platform/battlefield/collider.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/models/avatar.h"
#include "presentation/models/visible.h"
#include "presentation/models/visible_effects.h"

#include <algorithm>

PLATFORM_CLASS(LC_Actor_Unit)
PLATFORM_CLASS(LC_Actor_Unit_3D)

using namespace LC_Helper;
using platform::Vec3;

namespace {
constexpr float BIGGER_MASS_FACTOR = 3;
constexpr float UP_VISION = 0.3f;
constexpr float MIN_FALLING_TIME = 0.2f;  // before it, the ground that a knocked-down unit touches is the one it leaves
}  // namespace

// ---- A new life

void LC_Actor_Unit::Init() {
  LC_ActorBase::Init();
  m_iGridIndex = -1;
  m_eLogicObjectType = LC_UNIT;
  // Init makes each unit neutral, so its real side has to be set after this and before
  // InitVisibleData and EnableFOWRevealer, which both read it.
  m_eFactionType = FT_NEUTRAL_LOCAL;
  m_eTagType = UTT_UNIT_FUNC;
  _initBody();
  DisableFOWRevealer();

  m_bIsDead = false;
  // A lifetime of 0 means no limit, as UpdateLogic checks only positive ones.
  m_fStartDeadTime = m_fLifeTime = 0;
  m_fSpawnTime = UT_TimeManager::ProcessTime();
  m_iLastDamageSrcUnitTypeID = 0;
  m_uiLastDamageSrcUnitID = INVALID_ID;
  m_kTauntAduioResNameList = m_kDeadAduioResNameList = {};

  m_iAttributeLevel = 1;
  m_iAttributeBaseRate = 0;
  // No EndLogic is called for buffs left from the former life, so their attribute sources and
  // skill flags are cleared here directly.
  m_kAttributeMap.ReUse();
  m_kBuffMap.clear();
  m_uiSkillBuffFlags = 0;

  m_kUnitFilterMap.ReUse();
  // The scanners share one filter map, which is why it is reset once before them and not by each.
  for (const auto& kScanner : m_kUnitScannerList) kScanner->Init(this, &m_kUnitFilterMap);
  ClearAICommand();
  if (m_kAIRunner) m_kAIRunner->startAnew();
  _initTalking();
}

void LC_Actor_Unit::_initBody() {
  // Punches and InitLogicData change the body, so its switches go back to their defaults here.
  // Height and radius come from the collider; the radius later sets how high a fallen unit lies.
  m_kVisibleDataCollider->trigger = false;
  m_fHeight = m_kVisibleDataCollider->height;
  m_fRadius = m_kVisibleDataCollider->radius;
  if (m_kMovement) m_kMovement->SetRadius(m_fRadius);
  m_kRigidBody->falls = false;
  m_kRigidBody->immovable = false;
  m_kRigidBody->stopMotion();
}

// Needs m_iUnitTypeID to be set and Init to have run, since Init would empty the sound lists again
// and make a building movable. Without a row for the type it changes nothing.
void LC_Actor_Unit::InitLogicData() {
  const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(m_iUnitTypeID, "Can't Load UnitConfig ");
  if (!kRow) return;
  m_eModelType = static_cast<RD_Helper::ModelType>(kRow->_iModelType);
  m_iRace = kRow->_iRaceType;
  m_eMoveMode = static_cast<UnitMoveMode>(kRow->_iMoveMode);
  m_fMass = kRow->_fMass;
  m_fCorpseRemainTime = kRow->_fCorpseRemainTime;
  m_kTauntAduioResNameList = SoundCell(kRow->_kTauntAudio);
  m_kDeadAduioResNameList = SoundCell(kRow->_kDeadAudio);
  m_bCanAutoTalk = Tables().m_kCSVUnitTalkConfig.ContainsID(m_iUnitTypeID);
  m_bAutoUseManualSkill = true;

  if (m_kMovement) {
    m_kMovement->m_bComputePlanDirToCamera = m_eModelType != RD_Helper::VT_3D;
    if (m_eMoveMode == UMM_AIR) m_kMovement->SetFlyHeight(LC_Movement_Base::FLY_HEIGHT);
    m_kMovement->SetMoveMode(m_eMoveMode);
  }
  m_kRigidBody->immovable = IsRace_Building(m_iRace) || m_iRace == URT_OTHER_BUILDING;
  // m_fMass keeps the plain value; the body's own mass may be raised for a time and is restored
  // from it.
  m_kRigidBody->mass = m_fMass;

  _initSkillCD(LC_StateDefine::ST_SKILL_1, kRow->_kAutoSkillConfig_1);
  _initSkillCD(LC_StateDefine::ST_SKILL_2, kRow->_kAutoSkillConfig_2);
  _initSkillCD(LC_StateDefine::ST_SKILL_3, kRow->_kAutoSkillConfig_3);
  _initSkillCD(LC_StateDefine::ST_SKILL_MANUL_1, kRow->_kManulSkillConfig_1);
}

void LC_Actor_Unit::_initSkillCD(StateType eStateType, const std::string& kSkillConfig) {
  // An INVALID_STRING cell means that the type has no such skill, which is no error. A cell
  // without CD leaves the skill's cooldown as it was.
  if (kSkillConfig == INVALID_STRING) return;
  LC_Skill_Base* kSkill = _getSkillOrLog(eStateType);
  if (!kSkill) return;
  CellValues kValues(kSkillConfig);
  if (kValues.Has("CD")) kSkill->m_fConfig_SkillCD = kValues.Float("CD");
}

// The look stays hidden until an update finds the unit revealed.
void LC_Actor_Unit::InitVisibleData() {
  if (!m_kAvatar) return;
  m_kAvatar->CreateVisibleData(m_eFactionType);
  m_kAvatar->ChangeAvatar(RD_Avatar_Base::AET_BORN);
  m_kAvatar->HideVisibleData();
  _refreshHPBarVisibility();
  // Comes after CreateVisibleData, because without visible data StartVisibleEffect returns at
  // once.
  StartVisibleEffect(RD_VisibleEffectBase::ET_BORN);
}

void LC_Actor_Unit::UnInitVisibleData() {
  if (m_kAvatar) m_kAvatar->DestoryVisibleData();
}

void LC_Actor_Unit::StartVisibleEffect(int eEffectType) {
  RD_VisibleBase* kVisible = GetVisibleData();
  if (!kVisible) return;

  // A burst is not hidden with the model: it would show where a unit fell in the fog.
  const bool bFellUnseen = m_bIsDead && IsHiddenByFog(*this);
  for (RD_VisibleEffectBase* kEffect : m_kVisbleEffectList) {
    // Only the one-shot bursts are left out; other effects of the same type still start.
    if (bFellUnseen && dynamic_cast<RD_VisibleEffect_PlayGfxOnce*>(kEffect)) continue;
    if (kEffect->m_eEffectType == eEffectType) kEffect->StartEffect(kVisible);
  }
}

void LC_Actor_Unit::StartBorn() {
  if (!m_kStateMachine) return;
  // A birth state is optional: a unit whose machine has none begins in idle.
  const bool bHasBirth = m_kStateMachine->FindState(LC_StateDefine::ST_ACTOR_BORN) != nullptr;
  m_kStateMachine->StartMachine(bHasBirth ? LC_StateDefine::ST_ACTOR_BORN : LC_StateDefine::ST_ACTOR_IDLE,
                                UT_TimeManager::ProcessTime());
}

void LC_Actor_Unit::EnableFOWRevealer(float fRevealerRadius) {
  if (m_eFactionType != FT_FRIEND_LOCAL) return;
  // The old revealer is taken out first, so a second call changes the radius instead of leaving
  // two registered.
  DisableFOWRevealer();
  m_kFOWRevealer = std::make_shared<Revealer>(fRevealerRadius, FogOfWar::PLAYER_FACTION, UP_VISION, &object());
  FogOfWar::RegisterRevealer(*m_kFOWRevealer);
}

void LC_Actor_Unit::DisableFOWRevealer() {
  // The fog was given the revealer by reference, so it has to let go before the reset may destroy
  // it.
  if (m_kFOWRevealer) FogOfWar::UnRegisterRevealer(*m_kFOWRevealer);
  m_kFOWRevealer.reset();
}

// Units are returned, not destroyed; but one that goes with its scene or with the run leaves no trace either.
void LC_Actor_Unit::destroyed() {
  LC_ActorManager_Unit& kRegistry = *LC_ActorManager_Unit::Instance();
  // The id alone is not enough: it may be invalid by now or belong to another unit, which must
  // stay registered.
  if (kRegistry.FindUnit(m_uiID) == this) kRegistry._unregisterUnit(*this);
}

// ---- The update

void LC_Actor_Unit::UpdateLogic() {
  // Settled before the rest, since the avatar is shown or hidden by this answer further down.
  m_bIsReveal = !IsHiddenByFog(*this);
  LC_ActorBase::UpdateLogic();

  const double fNow = UT_TimeManager::ProcessTime();
  m_kUnitFilterMap.UpdateLogic(fNow);
  _updateAllBuffLogic(fNow);
  _updateAICommand(fNow);
  // A unit spawned at 100 with a lifetime of 15 dies at the first update after 115.
  if (m_fLifeTime > 0 && fNow > m_fSpawnTime + m_fLifeTime) SetHP(0);
  _updateAvatarVisibility();
  if (IsSeen()) _updateTalking(fNow);
}

void LC_Actor_Unit::_updateAICommand(double fCurrentTime) {
  // While the state holds the unit, its command is kept and waits. It is cleared only once its own
  // update returns false.
  if (!m_kCurrentAICommand || CheckUnitStateHold(CurrentStateType())) return;
  if (!m_kCurrentAICommand->UpdateLogic(*this, fCurrentTime)) ClearAICommand();
}

void LC_Actor_Unit::_updateAvatarVisibility() {
  if (!m_kAvatar) return;
  // Showing and hiding happen only when the two disagree, not at every update; the HP bar is
  // refreshed each time.
  const bool bShown = m_kAvatar->IsVisible();
  if (m_bIsReveal && !bShown) m_kAvatar->ShowVisibleData();
  if (!m_bIsReveal && bShown) m_kAvatar->HideVisibleData();
  _refreshHPBarVisibility();
}

void LC_Actor_Unit::UpdateUnitScanner(double fCurrentTime) {
  for (const auto& kScanner : m_kUnitScannerList) kScanner->UpdateScanner(fCurrentTime);
}

bool LC_Actor_Unit::HaveScannerTarget() const {
  return std::ranges::any_of(m_kUnitScannerList, [](const auto& kScanner) { return kScanner->HaveFilterTarget(); });
}

bool LC_Actor_Unit::HasFighterInReach() const {
  return std::ranges::any_of(m_kUnitScannerList, [](const auto& kScanner) { return kScanner->HasFighterInReach(); });
}

// ---- Who it is

UnitMoveMode LC_Actor_Unit::MoveMode() const {
  // The mode in effect may differ from the one in the table: an underground unit counts as on the
  // ground during a skill, and a flying one while a buff forbids flight. m_eMoveMode itself stays,
  // so the old mode returns by itself.
  if (m_eMoveMode == UMM_UNDERGROUND && IsInSkill()) return UMM_GROUND;
  if (m_eMoveMode == UMM_AIR && HaveSkillBuffFlag(LC_SkillHelper::SBF_CANT_FLY)) return UMM_GROUND;
  return m_eMoveMode;
}

bool LC_Actor_Unit::CanSelect() const {
  if (m_bIsDead || m_eFactionType != FT_FRIEND_LOCAL) return false;
  return IsRace_Creature(m_iRace) || IsRace_Boss(m_iRace) || m_iRace == URT_OTHER_CREATURE;
}

// ---- Its body

float LC_Actor_Unit::DynamicMass() const { return m_kRigidBody->mass; }

void LC_Actor_Unit::EnableBiggerMass(bool bEnable) {
  // Both ways start from m_fMass, so repeated calls do not pile up: a mass of 2 becomes 6, stays 6
  // when enabled again and returns to 2.
  m_kRigidBody->mass = bEnable ? m_fMass * BIGGER_MASS_FACTOR : m_fMass;
}

void LC_Actor_Unit::PunchDown(Vec3 kForce) { _punch(LC_StateDefine::ST_ACTOR_PUNCHDOWN, kForce); }
void LC_Actor_Unit::PunchBack(Vec3 kForce) { _punch(LC_StateDefine::ST_ACTOR_PUNCHBACK, kForce); }

void LC_Actor_Unit::_punch(StateType eStateType, Vec3 kForce) {
  // A unit whose machine lacks the state is not pushed at all.
  if (!m_kStateMachine || !m_kStateMachine->FindState(eStateType)) return;
  m_kMovement->Stop();
  // The force points away from the blow, so the unit turns to face where it came from.
  m_kMovement->FaceToDir(-kForce, /*bFastFace=*/true);

  // The state comes first: the end of the other kind of push would take the impulse away again.
  m_kStateMachine->FixCurrentState(eStateType, UT_TimeManager::ProcessTime(), /*bForce=*/false);
  m_kRigidBody->stopMotion();
  // Only a punch down switches falling on; _landAfterPunchDown switches it off at the ground.
  m_kRigidBody->falls = eStateType == LC_StateDefine::ST_ACTOR_PUNCHDOWN;
  // The mass is reset before the push, because an impulse is divided by it: 12 gives a mass of 2 a
  // speed of 6, but only 2 if it were still tripled.
  m_kRigidBody->mass = m_fMass;
  m_kRigidBody->push(kForce, platform::Push::Impulse);
}

void LC_Actor_Unit::contactBegan(platform::Collider& kOther) {
  if (!m_kStateMachine) return;
  const int iLayer = kOther.object().layer;
  // The dead zone also removes the corpse at once, instead of letting it lie for its remaining
  // time.
  if (iLayer == RD_Helper::SL_DEADZONE) {
    SetHP(0);
    DeleteCorpse();
  } else if (iLayer == RD_Helper::SL_TERRAIN || iLayer == RD_Helper::SL_TERRAIN_DECORATION) {
    _landAfterPunchDown();
  }
}

void LC_Actor_Unit::_landAfterPunchDown() {
  if (CurrentStateType() != LC_StateDefine::ST_ACTOR_PUNCHDOWN) return;
  if (m_kStateMachine->GetCurrentStateProcessTime() <= MIN_FALLING_TIME) return;
  // Falling and motion end before the height is set, or the body would drift on from it. The
  // height grows with the unit's radius.
  m_kRigidBody->falls = false;
  m_kRigidBody->stopMotion();
  m_kMovement->FixTerrainHeight(LC_State_UnitPunchDown::LYING_HEIGHT * m_fRadius);
}

// ---- Solid models

void LC_Actor_Unit_3D::InitVisibleData() {
  LC_Actor_Unit::InitVisibleData();
  RD_VisibleBase* kVisible = GetVisibleData();
  if (!kVisible) return;
  // Each animation counts its offsets from its own start, so the last one is forgotten here;
  // otherwise the first step would also take back the whole way of the animation before.
  kVisible->m_kBeginPlayAnimCallBack = [this](AnimationName) { m_kLastAnimationTranslate = {}; };
  kVisible->m_kAnimTranslateCallBack = [this](Vec3 kOffset, float fPhase) {
    _onAnimTranslate_3DModel(kOffset, fPhase);
  };
  kVisible->m_kAnimRotationCallBack = [this](Vec3 kAngles) {
    object().setWorldRotation(platform::fromAngles(kAngles));
  };
}

// The offsets count from the start of their animation: z is ahead of the unit, x to its right.
void LC_Actor_Unit_3D::_onAnimTranslate_3DModel(Vec3 kTranslate, float /*fPhase*/) {
  // The exchange stores the new offset and returns the old one, leaving just the difference: 0.5
  // followed by 0.8 moves the unit by 0.3.
  const Vec3 kStep = kTranslate - std::exchange(m_kLastAnimationTranslate, kTranslate);
  const Vec3 kAhead = m_kMovement->CurrentForwardDir();
  // A quarter turn about the y axis: ahead (0, 0, 1) gives right (1, 0, 0).
  const Vec3 kRight{kAhead.z, kAhead.y, -kAhead.x};
  m_kMovement->SetCurrentLocation(m_kMovement->CurrentLocation() + kAhead * kStep.z + kRight * kStep.x);
}

#include "battle/units/movement/movement.h"

#include "battle/units/actor/actor.h"
#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "platform/battlefield/physics.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/run.h"
#include "presentation/render_helper.h"

#include <algorithm>
#include <cmath>

PLATFORM_CLASS(LC_Movement_Base)
PLATFORM_CLASS(LC_Movement_NavPath)
PLATFORM_CLASS(LC_Movement_Tower)

using platform::normalised;
using platform::Vec3;

namespace {
constexpr float PUNCH_BACK_DEACCEL = 4;
constexpr Vec3 FLY_HEIGHT_STEP{0.2f, 0, 0.2f};

// Whether the lower end of a body that stands there reaches so far into a dead zone that no push can save it.
bool IsInDeadZone(Vec3 kPlace, float fRadius) {
  constexpr float DEPTH = 0.1f;
  std::vector<platform::Ref<platform::Collider>> kZones;
  platform::single<platform::Physics>().inSphere(kPlace + Vec3{0, fRadius, 0}, fRadius - DEPTH,
                                                 RD_Helper::MaskOf(RD_Helper::SL_DEADZONE), kZones);
  return !kZones.empty();
}
}  // namespace

// It faces as a new object does, not as its last life did.
void LC_Movement_Base::Init() {
  object().setRotation({});
  m_kCurrentForwardDir = {};
  m_iPlanDirToCamera = 0;
}

void LC_Movement_Base::ReUse() {
  m_kCurrentLocation = m_kTargetLocation = {};
  m_kCurrentForwardDir = {0, 0, 1};
  m_bIsMoving = m_bStopped = m_bPunchBack = false;
  m_fMoveSpeed = m_fRotateSpeed = m_fRadius = m_fPunchBackSpeed = 0;
  m_fPunchBackDeaccel = PUNCH_BACK_DEACCEL;
}

void LC_Movement_Base::SetCurrentLocation(Vec3 kLocation) {
  m_kCurrentLocation = kLocation;
  object().setPosition(kLocation);
}

void LC_Movement_Base::FixTerrainHeight(float fYDelta) { SetCurrentLocation(_aboveTerrain(fYDelta)); }

Vec3 LC_Movement_Base::_aboveTerrain(float fYDelta) const {
  const Vec3 kPlace = object().worldPosition();
  const float fHeight = RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z) + m_fStickOnTerrainDeltaHeight + fYDelta;
  return {kPlace.x, fHeight, kPlace.z};
}

void LC_Movement_Base::SetTargetLocation(Vec3 kLocation) {
  m_kTargetLocation = kLocation;
  m_bStopped = false;
}

void LC_Movement_Base::Stop() {
  m_kCurrentLocation = m_kTargetLocation = object().position();
  m_bStopped = true;
}

void LC_Movement_Base::SetCurrentForwardDir(Vec3 kDir) {
  m_kCurrentForwardDir = normalised(kDir);
  if (m_kCurrentForwardDir == Vec3{}) return;
  object().face(m_kCurrentForwardDir);
  UpdateMovement(/*bInView=*/true);
}

void LC_Movement_Base::SetTargetForwardDir(Vec3 kDir) { m_kTargetForwardDir = normalised(kDir); }

void LC_Movement_Base::FaceToLocation(Vec3 kTargetLocation, bool bFastFace) {
  if (m_bCanRotate) FaceToDir(kTargetLocation - m_kCurrentLocation, bFastFace);
}

void LC_Movement_Base::FaceToDir(Vec3 kTargetDir, bool bFastFace) {
  const Vec3 kOnGround{kTargetDir.x, 0, kTargetDir.z};
  if (bFastFace) SetCurrentForwardDir(kOnGround);
  SetTargetForwardDir(bFastFace ? Vec3{} : kOnGround);
}

void LC_Movement_Base::SetFaceAngle(float fAngle, bool bFastFace) {
  const float fRadians = platform::radians(fAngle);
  FaceToDir({std::sin(fRadians), 0, std::cos(fRadians)}, bFastFace);
}

float LC_Movement_Base::GetFaceAngle() const { return object().worldRotation().angles().y; }

void LC_Movement_Base::PunchBack(Vec3 kPunchBackLocation, float fStartSpeed, float fDecalSpeed) {
  m_bPunchBack = true;
  m_kPunchBackLocation = kPunchBackLocation;
  m_fPunchBackSpeed = fStartSpeed;
  m_fPunchBackDeaccel = fDecalSpeed;
  SetMoveSpeed(fStartSpeed);
}

void LC_Movement_Base::_updatePlanDirToCamera(Vec3 kForward) {
  if (m_bComputePlanDirToCamera && platform::length(kForward) > 0.1f)
    m_iPlanDirToCamera = UT_Math::Compute2DPlanDirToCamera(kForward);
}

// ---- Along paths

// The place of its last life may lie beyond this field.
void LC_Movement_NavPath::Init() {
  LC_Movement_Base::Init();
  LC_Movement_Base::SetCurrentLocation({});
}

void LC_Movement_NavPath::UpdateMovement(bool bInView) {
  m_kCurrentLocation = object().position();
  _noteStep();
  if (bInView) _updatePlanDirToCamera(object().forwardAxis());
  m_kWalker->inView = bInView;
}

// Spawns scatter, and summons and grabs do not look where they put a unit.
void LC_Movement_NavPath::SetCurrentLocation(Vec3 kLocation) {
  LC_Movement_Base::SetCurrentLocation(platform::single<platform::Walking>().footing(*m_kWalker, kLocation));
  m_kPlacedAt = CurrentLocation();
  m_kWalker->resetClock();
}

// Whoever was thrown into shallow water, or over it, is back on the ground that he left. In the deep he drowns.
void LC_Movement_NavPath::FixTerrainHeight(float fYDelta) {
  const Vec3 kPlace = _aboveTerrain(fYDelta);
  const Vec3 kFooting = platform::single<platform::Walking>().footing(*m_kWalker, kPlace, m_kPlacedAt);
  const bool bStays = kFooting == kPlace || m_kActorUnitComponent->Dead() || IsInDeadZone(kPlace, Radius());
  LC_Movement_Base::SetCurrentLocation(bStays ? kPlace : kFooting);
  m_kWalker->resetClock();
}

void LC_Movement_NavPath::SetTargetLocation(Vec3 kLocation) {
  if (m_kActorUnitComponent->HaveSkillBuffFlag(LC_SkillHelper::SBF_DIZZ)) return;
  LC_Movement_Base::SetTargetLocation(kLocation);
  m_kLastTargetLocation = kLocation;
  m_kWalker->moveTo(kLocation);
}

void LC_Movement_NavPath::_noteStep() {
  constexpr float STEP = 0.7f;  // less is no more than being jostled
  const bool bGotOn = UT_Math::ComputeLineLengthXY(m_kCurrentLocation, m_kLastStepAt) > STEP;
  const LC_Actor_Unit& kUnit = *m_kActorUnitComponent;
  const bool bMayWalk = kUnit.CanObey() && !LC_Helper::CheckUnitStateHold(kUnit.CurrentStateType());
  if (!bGotOn && bMayWalk) return;
  m_kLastStepAt = m_kCurrentLocation;
  m_fLastStepTime = UT_TimeManager::ProcessTime();
}

// Out of view, units take their steps seldom.
bool LC_Movement_NavPath::IsHeldUp(double fSentTime) const {
  constexpr float PATIENCE = 1.5f, PATIENCE_OUT_OF_VIEW = 4;
  const float fPatience = m_kWalker->inView ? PATIENCE : PATIENCE_OUT_OF_VIEW;
  return UT_TimeManager::ProcessTime() > std::max(fSentTime, m_fLastStepTime) + fPatience;
}

std::optional<Vec3> LC_Movement_NavPath::NextMoveLocation() const { return m_kWalker->nextNode(); }

Vec3 LC_Movement_NavPath::NearestReachable(Vec3 kLocation) const {
  return platform::single<platform::Walking>().footing(*m_kWalker, kLocation, object().position());
}

void LC_Movement_NavPath::MoveAlong(const std::vector<Vec3>& kPath) { m_kWalker->follow(kPath); }

void LC_Movement_NavPath::Stop() {
  LC_Movement_Base::Stop();
  m_kWalker->stop();
}

void LC_Movement_NavPath::PushOut() {
  constexpr float THROUGH_A_LARGE_TROOP = 8;
  m_kWalker->mayShoveFor(THROUGH_A_LARGE_TROOP);
}

bool LC_Movement_NavPath::NeedMoving() const { return m_kWalker->hasPath() || !m_kWalker->stopped(); }

void LC_Movement_NavPath::EnablePathFinding(bool bEnable) { m_kWalker->enable(bEnable); }
bool LC_Movement_NavPath::IsEnablePathFinding() const { return m_kWalker->live(); }

// A small step goes with the change of height.
void LC_Movement_NavPath::SetFlyHeight(float fHeight) {
  SetTargetLocation(object().position() + FLY_HEIGHT_STEP);
  m_kWalker->setHeightOffset(fHeight);
}

void LC_Movement_NavPath::SetMoveMode(LC_Helper::UnitMoveMode eMoveMode) {
  m_kWalker->modes = static_cast<uint32_t>(eMoveMode);
}

void LC_Movement_NavPath::SetTargetForwardDir(Vec3 kDir) {
  LC_Movement_Base::SetTargetForwardDir(kDir);
  m_kWalker->stop();
}

void LC_Movement_NavPath::SetMoveSpeed(float fSpeed) {
  LC_Movement_Base::SetMoveSpeed(fSpeed);
  m_kWalker->preferredSpeed = fSpeed;
}

void LC_Movement_NavPath::SetRadius(float fRadius) {
  LC_Movement_Base::SetRadius(fRadius);
  m_kWalker->radius = fRadius;
}

float LC_Movement_NavPath::RotateSpeed() const { return m_kWalker->maxTurn; }
void LC_Movement_NavPath::SetRotateSpeed(float fSpeed) { m_kWalker->maxTurn = fSpeed; }
float LC_Movement_NavPath::Radius() const { return m_kWalker->radius; }
float LC_Movement_NavPath::WalkSpeed() const { return m_kWalker->walkSpeed; }
float LC_Movement_NavPath::RunSpeed() const { return m_kWalker->runSpeed; }

// ---- Standing for ever

// What it remembers may be of its last life, on another terrain.
void LC_Movement_Tower::Init() {
  LC_Movement_Base::Init();
  m_bPlaced = false;
}

void LC_Movement_Tower::SetCurrentLocation(Vec3 kLocation) {
  if (std::exchange(m_bPlaced, true) && UT_Math::IsPostionEqual(kLocation, m_kCurrentLocation)) return;
  m_fTerrainHeight = RD_Helper::GetTerrainHeight(kLocation.x, kLocation.z) + m_fStickOnTerrainDeltaHeight;
  LC_Movement_Base::SetCurrentLocation({kLocation.x, m_fTerrainHeight, kLocation.z});
}

void LC_Movement_Tower::SetCurrentForwardDir(Vec3 kDir) { m_kCurrentForwardDir = normalised(kDir); }

void LC_Movement_Tower::UpdateMovement(bool) {
  m_kCurrentLocation = object().position();
  _updatePlanDirToCamera(m_kCurrentForwardDir);
}

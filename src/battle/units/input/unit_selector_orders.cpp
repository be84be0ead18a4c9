#include "battle/units/input/unit_selector.h"

#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/unit_look.h"
#include "battle/units/input/tap_orders.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/scanning/scanners.h"
#include "core/helpers/lists.h"
#include "core/helpers/shapes.h"
#include "online/services/report_manager.h"
#include "platform/battlefield/physics.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/effects/gfx_manager.h"
#include "presentation/models/figure.h"
#include "presentation/render_helper.h"
#include "ui/framework/ui_manager.h"

#include <limits>

using namespace platform;
using namespace LC_Helper;
using Order = LC_AICommand_UnitBase;

namespace {

constexpr float RAY_LENGTH = 1000;
constexpr float ENEMY_PICK_RADIUS = 0.3f, BESIDE_THE_FALLEN = 1.5f;
constexpr float MOVE_SCATTER = 0.5f;
constexpr float OWN_PLACE_RADIUS = 0.1f;  // a hold point nearer to the origin than this is no point
constexpr float TAUNT_CHANCE = 0.3f;
constexpr float SIGN_LIFE_TIME = 2;
constexpr int MOST_TAP_SOUNDS = 3, MOST_ORDER_SOUNDS = 2;
constexpr Color FLASH_OF_TARGET{0.6f, 0.6f, 0, 1}, FLASH_OF_ATTACKER{0.6f, 0.6f, 0.6f, 1};

// What tells the player that an order was taken.
struct OrderSign {
  Order::AICommandType eType;
  std::string_view kEffect, kSound;
};
constexpr OrderSign ORDER_SIGNS[] = {{Order::ACT_UNIT_STOP, "Fx_AICommand_Stop", ""},
                                     {Order::ACT_UNIT_MOVE, "FX_PickGround", ""},
                                     {Order::ACT_UNIT_HOLD, "Fx_AICommand_Hold", "UE_AICommand_Hold"},
                                     {Order::ACT_UNIT_ATTACK, "Fx_AICommand_Attack", "UE_AICommand_Attack"}};

void ShowOrderSign(Order::AICommandType eType, Vec3 kPosition) {
  for (const OrderSign& kSign : ORDER_SIGNS) {
    if (kSign.eType != eType) continue;
    RD_Helper::ShowGfxAt(kSign.kEffect, kPosition, SIGN_LIFE_TIME);
    if (!kSign.kSound.empty()) PlayEffectSound(kSign.kSound, MOST_ORDER_SOUNDS);
  }
}

std::optional<Hit> RayFromScreen(Vec2 kScreenPosition, RD_Helper::SceneLayer eLayer) {
  const Camera* kCamera = mainCamera();
  if (!kCamera) return std::nullopt;
  const Ray kRay = kCamera->rayThrough(kScreenPosition);
  return single<Physics>().ray(kRay.from, kRay.direction, RAY_LENGTH, RD_Helper::MaskOf(eLayer));
}

// Those whom the player sees.
bool IsShownEnemy(const LC_Actor_Unit* kUnit) {
  return kUnit && !kUnit->Dead() && IsLookShown(*kUnit) && IsInFactionGroup(kUnit->FactionType(), FGT_ENEMY);
}

std::vector<LC_Actor_Unit*> LivingEnemiesAt(Vec3 kPoint, float fRadius = ENEMY_PICK_RADIUS) {
  std::vector<Ref<Collider>> kColliders;
  single<Physics>().inSphere(kPoint, fRadius, RD_Helper::MaskOf(RD_Helper::SL_UNITS), kColliders);
  std::vector<LC_Actor_Unit*> kEnemies;
  for (const Collider* kCollider : kColliders)
    if (auto* kUnit = kCollider->object().find<LC_Actor_Unit>(); IsShownEnemy(kUnit)) kEnemies.push_back(kUnit);
  return kEnemies;
}

std::vector<LC_Actor_Unit*> FlyingEnemiesAt(Vec3 kPoint) {
  std::vector<LC_Actor_Unit*> kEnemies = LivingEnemiesAt(kPoint);
  std::erase_if(kEnemies, [](const LC_Actor_Unit* kUnit) { return kUnit->MoveMode() != UMM_AIR; });
  return kEnemies;
}

// To where it meets the card; endless when it passes by.
float LengthTo(const Card& kCard, const Ray& kRay) {
  const Mat4 kIntoCard = kCard.object().worldMatrix().inverse();
  const Vec3 kFrom = kIntoCard.point(kRay.from), kDirection = kIntoCard.direction(kRay.direction);
  const float fLength = -kFrom.z / kDirection.z;
  const Vec3 kMet = kFrom + kDirection * fLength;
  return kCard.area().holds({kMet.x, kMet.y}) ? fLength : std::numeric_limits<float>::infinity();
}

// The foremost of those whose figure is drawn there, before the ground. Whoever strikes leans and leaps far out of the
// place where he stands, so his body tells nothing.
LC_Actor_Unit* ShownEnemyTouched(Vec2 kScreenPosition, float fWayToGround) {
  const Ray kRay = mainCamera()->rayThrough(kScreenPosition);
  LC_Actor_Unit* kTouched = nullptr;
  float fNearest = fWayToGround;
  for (LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    const Card* kFigure = IsShownEnemy(kUnit) ? FigureOf(kUnit->object()) : nullptr;
    if (!kFigure) continue;
    const float fLength = LengthTo(*kFigure, kRay);
    if (fLength >= fNearest) continue;
    kTouched = kUnit;
    fNearest = fLength;
  }
  return kTouched;
}

// The tapped ground tells who is meant, but a head is drawn before the ground behind it, and a flyer far from the
// ground below him. Right under the finger both hide whoever stands behind them. Else a tap beside a flyer's figure, or
// on the disc below him, means him when it can mean nobody on the ground.
std::vector<LC_Actor_Unit*> EnemiesMeantBy(Vec2 kScreenPosition, Vec3 kPoint) {
  const Vec3 kToCamera = mainCamera()->object().worldPosition() - kPoint;
  std::vector<LC_Actor_Unit*> kEnemies = LivingEnemiesAt(kPoint);
  LC_Actor_Unit* kTouched = ShownEnemyTouched(kScreenPosition, length(kToCamera));
  if (kTouched && !std::ranges::count(kEnemies, kTouched)) return {kTouched};
  if (kEnemies.empty()) kEnemies = FlyingEnemiesAt(kPoint + kToCamera * (LC_Movement_Base::FLY_HEIGHT / kToCamera.y));
  if (kEnemies.empty()) kEnemies = FlyingEnemiesAt(kPoint + Vec3{0, LC_Movement_Base::FLY_HEIGHT, 0});
  return kEnemies;
}

std::vector<LC_Actor_Unit*> ShownEnemiesOf(const std::vector<uint32_t>& kUnitIDs) {
  std::vector<LC_Actor_Unit*> kEnemies;
  for (uint32_t uiUnitID : kUnitIDs)
    if (LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID); IsShownEnemy(kUnit)) kEnemies.push_back(kUnit);
  return kEnemies;
}

// Or is about to: no order binds him, and he knows of a foe. His mind forgets its foes now and then, but not his blow.
bool IsFighting(LC_Actor_Unit* kUnit) {
  if (kUnit->HasFighterInReach()) return true;
  const LC_UnitFilterMap& kTargets = kUnit->UnitFilterMap();
  return !kUnit->GetAICommand() && (kTargets.GetUnitIDCountByFilerType(LC_UnitFilterMap::FT_ENEMY_GROUND) > 0 ||
                                    kTargets.GetUnitIDCountByFilerType(LC_UnitFilterMap::FT_ENEMY_AIR) > 0);
}

// Not all can stand on one point.
Vec3 OwnPointAt(Vec3 kPoint) {
  const Vec2 kScatter = gameRandom().inDisc() * MOVE_SCATTER;
  return kPoint + Vec3{kScatter.x, 0, kScatter.y};
}

// Whoever is busy with his manual skill, or lies on the ground, is set going by the order when he is free again.
void SendTo(LC_Actor_Unit& kUnit, Vec3 kPoint, std::shared_ptr<Order> kOrder) {
  for (LC_UnitScanner_Base* kScanner : kUnit.GetUnitScannerList()) kScanner->ClearManulUnit();
  kUnit.ClearPendingSkill();
  kUnit.Movement()->PushOut();
  if (!CheckUnitStateHold(kUnit.CurrentStateType())) kUnit.Movement()->SetTargetLocation(kPoint);
  kUnit.SetAICommand(std::move(kOrder));
}

void OrderHold(LC_Actor_Unit& kUnit, Vec3 kPoint) {
  if (length(kPoint) < OWN_PLACE_RADIUS) {
    kPoint = kUnit.Position();
  } else {
    const Vec3 kScatter = gameRandom().inBall();
    kPoint += {kScatter.x, 0, kScatter.z};
  }
  SendTo(kUnit, kPoint, std::make_shared<LC_AICommand_UnitHold>(kPoint));
}

// While his blow cools down he forgets where he was sent before, and comes as near as he must to strike.
void GoWithinReach(LC_Actor_Unit& kUnit, const LC_Actor_Unit& kTarget) {
  constexpr float WELL_WITHIN = 0.9f;
  kUnit.Movement()->Stop();
  const LC_Skill_Base* kBlow = kUnit.GetSkill(LC_StateDefine::ST_SKILL_1);
  if (!kBlow || CheckUnitStateHold(kUnit.CurrentStateType())) return;
  const Vec3 kWay = kTarget.Position() - kUnit.Position();
  const float fTooFar = length(kWay) - WELL_WITHIN * kBlow->ReachOf(kTarget);
  if (fTooFar > 0) kUnit.Movement()->SetTargetLocation(kUnit.Position() + normalised(kWay) * fTooFar);
}

void OrderStop(LC_Actor_Unit& kUnit, std::shared_ptr<Order> kOrder) {
  kUnit.ClearPendingSkill();
  kUnit.Movement()->Stop();
  kUnit.SetAICommand(std::move(kOrder));
}

const UI_Base* HeroSkillExecutor() { return UI_Manager::Instance()->GetUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR); }

void ReportHeroSkill(int iSkillTypeID) {
  const std::vector<UT_ReportManager::Parameter> kParameters{{"HeroSkillTypeID", iSkillTypeID}};
  UT_ReportManager::Instance()->ReportEventAsync_ToFireBase("UseHeroSkill", kParameters);
  UT_ReportManager::Instance()->ReportEventAsync_ToTalkingData("UseHeroSkill", kParameters);
}

}  // namespace

// Whoever cannot strike the target goes along with the others, but not out of a fight. While his blow cools down, an
// aimed skill comes first.
void OrderAttack(LC_Actor_Unit& kUnit, const LC_Actor_Unit& kTarget) {
  for (LC_UnitScanner_Base* kScanner : kUnit.GetUnitScannerList()) kScanner->AddManulUnit(kTarget, /*bForce*/ true);
  kUnit.ClearAICommand();
  if (kUnit.HasFighterInReach() && !kUnit.GetSkill(LC_StateDefine::ST_SKILL_1)->StrikesFoes(kTarget.MoveMode())) return;
  const bool bIsBusy = kUnit.IsInSkill() || kUnit.IsPendingSkill(LC_StateDefine::ST_SKILL_MANUL_1);
  if (!kUnit.ManulPendingAttackSkill(kTarget) && !bIsBusy) GoWithinReach(kUnit, kTarget);
}

void OrderMove(LC_Actor_Unit& kUnit, Vec3 kPoint) {
  kUnit.UnitFilterMap().ClearAllUnitIDs();
  SendTo(kUnit, kPoint, std::make_shared<LC_AICommand_UnitMove>(kPoint));
}

std::optional<Vec3> LC_UnitSelector::_terrainAt(Vec2 kScreenPosition) {
  const std::optional<Hit> kHit = RayFromScreen(kScreenPosition, RD_Helper::SL_TERRAIN);
  return kHit ? std::optional(kHit->point) : std::nullopt;
}

// ---- Taps

std::vector<uint32_t> LC_UnitSelector::EnemiesUnder(Vec2 kScreenPosition) const {
  const std::optional<Vec3> kPoint = HaveSelectUnit() ? _terrainAt(kScreenPosition) : std::nullopt;
  if (!kPoint) return {};
  const std::vector<LC_Actor_Unit*> kEnemies = EnemiesMeantBy(kScreenPosition, *kPoint);
  if (kEnemies.empty()) return _enemiesJustFallenAt(*kPoint);
  std::vector<uint32_t> kUnitIDs;
  for (const LC_Actor_Unit* kEnemy : kEnemies) kUnitIDs.push_back(kEnemy->m_uiID);
  return kUnitIDs;
}

void LC_UnitSelector::OnUnitDead(const LC_Actor_Unit& kUnit) {
  if (!IsLookShown(kUnit) || !IsInFactionGroup(kUnit.FactionType(), FGT_ENEMY)) return;
  constexpr float REACTION_TIME = 0.3f;
  const double fNow = UT_TimeManager::ProcessTime();
  std::erase_if(m_kFallenEnemies, [fNow](const FallenEnemy& kFallen) { return fNow >= kFallen.m_fMeantUntil; });
  m_kFallenEnemies.push_back({kUnit.m_uiID, kUnit.Position(), kUnit.Radius(), kUnit.Height(), fNow + REACTION_TIME});
}

// Those whom the player may still have aimed at: they stood on the line of sight, above the ground that it meets.
std::vector<uint32_t> LC_UnitSelector::_enemiesJustFallenAt(Vec3 kPoint) const {
  constexpr float BESIDE_HIS_BODY = 0.35f;
  const Vec3 kToCamera = mainCamera()->object().worldPosition() - kPoint;
  std::vector<uint32_t> kUnitIDs;
  for (const FallenEnemy& kFallen : m_kFallenEnemies) {
    if (UT_TimeManager::ProcessTime() >= kFallen.m_fMeantUntil) continue;
    const float fHead = kFallen.m_kPlace.y + kFallen.m_fHeight - kPoint.y;
    const Vec3 kAtHead = kPoint + kToCamera * (fHead / kToCamera.y);
    const UT_Shape_Circle kPlace{kFallen.m_kPlace, kFallen.m_fRadius + BESIDE_HIS_BODY};
    if (UT_Math::TestLineCircleCollision({kPoint.x, kPoint.z}, {kAtHead.x, kAtHead.z}, kPlace))
      kUnitIDs.push_back(kFallen.m_uiID);
  }
  return kUnitIDs;
}

void LC_UnitSelector::OnTapGesture(Vec2 kScreenPosition, const std::vector<uint32_t>& kPressedEnemyIDs) {
  PlayEffectSound("UE_PickTerrain", MOST_TAP_SOUNDS);
  if (!HaveSelectUnit() && !m_kHeroSkillEntry.WaitSkillLocation()) return;
  const std::optional<Vec3> kPoint = _terrainAt(kScreenPosition);
  if (!kPoint) return;

  const UI_Base* kExecutor = HeroSkillExecutor();
  if (m_kHeroSkillEntry.WaitSkillLocation() && kExecutor) {
    m_kHeroSkillEntry.m_kTappedPoint = kPoint;
    return _castHeroSkill();
  }
  if (kExecutor && kExecutor->IsVisible()) return;
  if (m_kUnitManulSkillEntry.Valide()) return _pickSkillTarget(*kPoint);
  if (_pickEnemy(kScreenPosition, *kPoint, kPressedEnemyIDs)) return;

  // A walk to a foe who has just fallen would take the troop out of the fight.
  const bool bFoeHasFallen = !kPressedEnemyIDs.empty() && std::ranges::none_of(kPressedEnemyIDs, FindLivingUnit);
  if (bFoeHasFallen && std::ranges::any_of(LivingSelectUnits(), IsFighting)) return;
  _pickTerrain(*kPoint);
}

// At the tapped point, as soon as the executor stands. What can't be cast there waits for another one.
void LC_UnitSelector::_castHeroSkill() {
  if (!m_kHeroSkillEntry.m_kTappedPoint) return;
  const UI_Base* kExecutor = HeroSkillExecutor();
  if (!kExecutor || kExecutor->IsPlayAnimation()) return;
  const Vec3 kPoint = *std::exchange(m_kHeroSkillEntry.m_kTappedPoint, std::nullopt);
  const int iSkillTypeID = m_kHeroSkillEntry.HeroSkillTypeID();
  if (!LC_HeroSkillManager::Instance()->UseSkill(iSkillTypeID, kPoint)) return;
  ReportHeroSkill(iSkillTypeID);
  UI_Manager::Instance()->UnLoadUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR);
  m_kHeroSkillEntry.ReUse();
}

// False when no enemy is meant, or nobody is there to attack him. Whoever falls under the finger leaves those beside
// him to be attacked.
bool LC_UnitSelector::_pickEnemy(Vec2 kScreenPosition, Vec3 kPoint, const std::vector<uint32_t>& kPressedEnemyIDs) {
  std::vector<LC_Actor_Unit*> kEnemies = ShownEnemiesOf(kPressedEnemyIDs);
  if (kEnemies.empty()) kEnemies = EnemiesMeantBy(kScreenPosition, kPoint);
  if (kEnemies.empty() && !kPressedEnemyIDs.empty()) kEnemies = LivingEnemiesAt(kPoint, BESIDE_THE_FALLEN);
  if (kEnemies.empty()) return false;
  for (LC_Actor_Unit* kEnemy : kEnemies)
    RD_Helper::PlaySkeletonTintAnim_1Time(kEnemy->GetVisibleData(), FLASH_OF_TARGET, 0.8f);

  const std::vector<LC_Actor_Unit*> kAttackers = LivingSelectUnits();
  if (kAttackers.empty()) return false;
  for (LC_Actor_Unit* kUnit : kAttackers) OrderAttack(*kUnit, *UT_Helper::RandomPick(kEnemies));
  OnAICommandToAllSelectUnit(std::make_shared<LC_AICommand_UnitAttack>(INVALID_ID), kPoint);
  return true;
}

// When all have used the skill meanwhile, the tap comes too late and means nothing.
void LC_UnitSelector::_pickSkillTarget(Vec3 kPoint) {
  bool bSkillUsed = false;
  for (LC_Actor_Unit* kUnit : LivingSelectUnits()) bSkillUsed |= _releaseAimedSkill(*kUnit, OwnPointAt(kPoint));
  m_kUnitManulSkillEntry.ReUse();
  if (!bSkillUsed) return;
  _countUnitSkillUse();
  ShowOrderSign(Order::ACT_UNIT_MOVE, kPoint);
}

void LC_UnitSelector::_pickTerrain(Vec3 kPoint) {
  for (LC_Actor_Unit* kUnit : LivingSelectUnits()) OrderMove(*kUnit, OwnPointAt(kPoint));
  if (lookRandom().real(0, 1) < TAUNT_CHANCE) PlayAllUnitsTauntAudio();
  PlayAllUnitsMoveAudio();
  ShowOrderSign(Order::ACT_UNIT_MOVE, kPoint);
}

void LC_UnitSelector::OnDoubleTapGesture(Vec2 kScreenPosition) {
  const std::optional<Hit> kHit = RayFromScreen(kScreenPosition, RD_Helper::SL_UNITS);
  const LC_Actor_Unit* kUnit = kHit ? kHit->object->find<LC_Actor_Unit>() : nullptr;
  if (kUnit && kUnit->CanSelect()) m_kEvent_DoubleClickOnUnit.fire(kUnit->m_uiID);
}

// ---- Orders to the whole selection

void LC_UnitSelector::OnAICommandToAllSelectUnit(const std::shared_ptr<Order>& kAICommand, Vec3 kGfxLocation) {
  const Order::AICommandType eType = kAICommand->m_eCommandType;
  for (LC_Actor_Unit* kUnit : LivingSelectUnits()) {
    if (eType == Order::ACT_UNIT_STOP) OrderStop(*kUnit, kAICommand);
    if (eType == Order::ACT_UNIT_HOLD)
      OrderHold(*kUnit, static_cast<LC_AICommand_UnitHold&>(*kAICommand).HoldPosition());
    if (eType == Order::ACT_UNIT_ATTACK)
      RD_Helper::PlaySkeletonTintAnim_1Time(kUnit->GetVisibleData(), FLASH_OF_ATTACKER, 0.4f);
  }
  ShowOrderSign(eType, kGfxLocation == Vec3{} ? GetSelectionCenterPos() : kGfxLocation);
}

// ---- The long press

void LC_UnitSelector::StartHoldUnits(Vec2 kScreenPosition) {
  if (!HaveSelectUnit()) return;
  if (m_iSelectionGfxID < 1)
    m_iSelectionGfxID = RD_Helper::ShowGfx("FX_UnitSelector_Circle", {}, RD_Helper::ENDLESS_GFX, m_kGfxRootNode);
  OnDragGesture(kScreenPosition);
  ResetSkillEntries();
}

void LC_UnitSelector::OnDragGesture(Vec2 kScreenPosition) {
  if (const std::optional<Vec3> kPoint = _terrainAt(kScreenPosition)) m_kGfxRootNode->setWorldPosition(*kPoint);
}

void LC_UnitSelector::EndHoldUnits() {
  _removeHoldMarker();
  if (!HaveSelectUnit()) return;
  ResetSkillEntries();
  const Vec3 kPoint = m_kGfxRootNode->worldPosition();
  OnAICommandToAllSelectUnit(std::make_shared<LC_AICommand_UnitHold>(kPoint), kPoint);
  PlayAllUnitsTauntAudio();
}

void LC_UnitSelector::_removeHoldMarker() {
  if (m_iSelectionGfxID > 0) RD_GfxManager::Instance()->UnRegisterGfx(m_iSelectionGfxID);
  m_iSelectionGfxID = 0;
}

void LC_UnitSelector::CancelAimingAndHold() {
  ResetSkillEntries();
  _destroyAllGuides();
  _removeHoldMarker();
}

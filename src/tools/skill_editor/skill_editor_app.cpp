/*
 * Puts units of either side on the field and applies AI switches, buffs, effects and orders to
 * them. Every spawn takes its config from ConfigOfSide and its place from _spawnPoint; what
 * appears on the left, corpses aside, goes on to SelectSpawned. Later actions find their units in
 * two ways: those for a side filter the unit manager's list by faction, those for the selection
 * ask the unit selector. The class keeps no list of its own, so whatever the manager and the
 * selector hold at that moment decides who is reached.
 */
#include "tools/skill_editor/skill_editor_app.h"

#include "battle/skills/damage_and_effects.h"
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/device/performance_manager.h"
#include "core/helpers/manager.h"
#include "core/helpers/math_helper.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/audio_manager.h"

using LC_Helper::UnitSpawnConfig;
using platform::Vec3;

PLATFORM_CLASS(SkillEditorAPP)

namespace {

// In ten-thousandths: 4000 of 10000 is the 40 % at which every unit fights.
constexpr int ATTRIBUTE_RATE = 4000;
constexpr int FLASH_EFFECT = 20010104;
constexpr Vec3 ABOVE_THE_GROUND{0, 1, 0}, BESIDE_THE_UNIT{-0.1f, 0, 0};
constexpr float ENDLESS = -1;
constexpr float CIRCLE_RADIUS = 2;

LC_ActorManager_Unit& Units() { return *LC_ActorManager_Unit::Instance(); }
LC_UnitSelector& Selector() { return *LC_UnitSelector::Instance(); }

UnitSpawnConfig ConfigOfSide(bool bLeft) {
  return {.m_eAttributeMode = UnitSpawnConfig::AM_MANUL_ATTRIBUTERATE,
          .m_iManul_AttributeRate = ATTRIBUTE_RATE,
          .m_eFactionType = FactionOfSide(bLeft),
          .m_eTagType = LC_Helper::UTT_UNIT_TROOP};
}

// A copy: the registry's own list changes when units go.
UnitList UnitsOfSide(bool bLeft) {
  UnitList kUnits = Units().GetAllUnits();
  // Faction is the only test, so dead units stay in the list, and a unit of some third faction
  // belongs to neither side.
  std::erase_if(kUnits, [bLeft](const LC_Actor_Unit* kUnit) { return kUnit->FactionType() != FactionOfSide(bLeft); });
  return kUnits;
}

// Adds to the selection without clearing it, so a second spawn joins the first. The statics and
// the sound follow the loop, once for the whole batch.
void SelectSpawned(const std::vector<uint32_t>& kUnitIDs, int iUnitTypeID) {
  for (const uint32_t uiUnitID : kUnitIDs) Selector().AddSelectUnit(Units().FindUnit(uiUnitID));
  Selector().UpdateSelectionStatics();
  Selector().PlayUnitSelectAudio(iUnitTypeID);
}

}  // namespace

SkillEditorAPP* SkillEditorAPP::Instance() { return FindManager<SkillEditorAPP>("SkillEditorApp"); }

void SkillEditorAPP::_onStart() {
  FogOfWar::CloseFogOfWar();
  UT_PerformanceManager::Instance()->SetGraphicLevel(UT_PerformanceManager::GL_UTRAL);
  AD_AudioManager::Instance()->SetVolumeByChannel(AD_AudioManager::ACT_SFX, 1);
}

// ---- Spawning

void SkillEditorAPP::SpawnUnit(int iUnitTypeID, bool bLeft, int) { _spawnOne(iUnitTypeID, bLeft, ConfigOfSide(bLeft)); }

void SkillEditorAPP::SpawnBuildingAndBoss(int iUnitTypeID, bool bLeft, int) {
  UnitSpawnConfig kConfig = ConfigOfSide(bLeft);
  // Only the mode and the rank change; the rate from ConfigOfSide stays in the config.
  kConfig.m_eAttributeMode = UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE;
  kConfig.m_iManul_AttributeRank = 1;
  _spawnOne(iUnitTypeID, bLeft, kConfig);
}

int SkillEditorAPP::SpawnTroop(int iUnitTypeID, bool bLeft, int, int iCapacityLevel) {
  const auto* kCapacity = LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(iUnitTypeID, iCapacityLevel);
  if (!kCapacity) return 0;
  // The spawn point is drawn once, so the whole troop shares one scattered point instead of
  // getting one for each unit.
  const auto kUnitIDs =
    LC_Helper::SpawnUnits(iUnitTypeID, ConfigOfSide(bLeft), kCapacity->_iUnitCount, _spawnPoint(bLeft));
  if (bLeft) SelectSpawned(kUnitIDs, iUnitTypeID);
  return kCapacity->_iUnitCount;
}

void SkillEditorAPP::AddCorpse(int iUnitTypeID, bool bLeft) {
  LC_Actor_Unit* kUnit = LC_Helper::SpawnUnit(iUnitTypeID, ConfigOfSide(bLeft), _spawnPoint(bLeft));
  if (!kUnit) return;
  // The AI goes off before the HP drops to 0. Unlike the other spawns this one is not selected,
  // even on the left.
  LC_Helper::SwitchUnitAI(*kUnit, /*bOpen=*/false);
  kUnit->SetHP(0);
}

void SkillEditorAPP::_spawnOne(int iUnitTypeID, bool bLeft, const UnitSpawnConfig& kConfig) const {
  const LC_Actor_Unit* kUnit = LC_Helper::SpawnUnit(iUnitTypeID, kConfig, _spawnPoint(bLeft));
  if (kUnit && bLeft) SelectSpawned({kUnit->m_uiID}, iUnitTypeID);
}

// Both rally points must be set in the scene, as they are followed without a test. The random
// offset may also point downwards, which the lift of 1 makes up for.
Vec3 SkillEditorAPP::_spawnPoint(bool bLeft) const {
  const Vec3 kRallyPoint = (bLeft ? m_kRallyPoint_Left : m_kRallyPoint_Right)->worldPosition();
  return kRallyPoint + platform::gameRandom().inBall() + ABOVE_THE_GROUND;
}

// ---- A whole side

void SkillEditorAPP::SwitchUnitAI(bool bLeft, bool bOpenAI) {
  for (LC_Actor_Unit* kUnit : UnitsOfSide(bLeft)) LC_Helper::SwitchUnitAI(*kUnit, bOpenAI);
}

void SkillEditorAPP::ClearUnits(bool bLeft) {
  // Destroying changes the manager's list, so the loop walks the copy, which lives until the loop
  // ends.
  for (const LC_Actor_Unit* kUnit : UnitsOfSide(bLeft)) Units().DestroyUnit(kUnit->m_uiID);
}

void SkillEditorAPP::ActiveBuff(int iButtTypeID, bool bLeft) {
  for (LC_Actor_Unit* kUnit : UnitsOfSide(bLeft))
    kUnit->ActiveBuff(iButtTypeID, LC_Helper::INVALID_ID, ENDLESS, /*bForce=*/false);
}

// ---- The selection

void SkillEditorAPP::Btn_SelectUnitFunc_PunchDown(int iSkillEffectID) {
  for (LC_Actor_Unit* kUnit : Selector().LivingSelectUnits()) {
    const Vec3 kPosition = kUnit->Position() + BESIDE_THE_UNIT;
    LC_SkillHelper::DoSkillEffect(kPosition, nullptr, kUnit, iSkillEffectID);
    // The flash is a skill effect of its own, played at the same point whichever effect was asked
    // for.
    LC_SkillHelper::DoSkillEffect(kPosition, nullptr, kUnit, FLASH_EFFECT);
  }
}

void SkillEditorAPP::Btn_AICommand_Hold() {
  for (LC_Actor_Unit* kUnit : Selector().LivingSelectUnits())
    kUnit->SetAICommand(std::make_shared<LC_AICommand_UnitHold>(kUnit->Position()));
}

// The tapped unit is only the centre and may be of either side. With left units at distances 1.5,
// 2 and 2.1, the first two are selected. If none is near, the empty list still clears the
// selection; an unknown ID leaves it as it was.
void SkillEditorAPP::OnDoubleClickOnUnit(uint32_t uiUnitID) {
  const LC_Actor_Unit* kTapped = Units().FindUnit(uiUnitID);
  if (!kTapped) return;
  std::vector<uint32_t> kNear;
  for (const LC_Actor_Unit* kUnit : UnitsOfSide(LEFT_SIDE))
    if (!kUnit->Dead() && UT_Math::ComputeLineLengthXY(kUnit->Position(), kTapped->Position()) <= CIRCLE_RADIUS)
      kNear.push_back(kUnit->m_uiID);
  onEvent_SelectUnitsInCircle(kNear);
}

void SkillEditorAPP::onEvent_SelectUnitsInCircle(const std::vector<uint32_t>& kUnitIDList) {
  Selector().ClearSelectUnits();
  for (const uint32_t uiUnitID : kUnitIDList) {
    LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID);
    // Units added before this one stay selected: of 5, 6 and 7 with 6 dead, only 5 is.
    if (!kUnit) return;
    Selector().AddSelectUnit(kUnit);
  }
}

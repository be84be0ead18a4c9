/*
 * Steers units through their scanners, giving them main targets or a longer sight. Two of the
 * actions work on a timer: they list the living targets afresh, then go through the units and hand
 * the targets out. The third answers spawn events instead. InitAction must come before the
 * updates, since it sets the timer's interval.
 */
#include "maps/fight_components/steering_actions.h"

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/scanning/scanners.h"
#include "core/helpers/lists.h"
#include "maps/fight/unit_census.h"
#include "maps/fight/unit_event.h"
#include "maps/objects/mfo.h"
#include "platform/ground/description/class_registration.h"

using namespace LC_Helper;

PLATFORM_CLASS(LC_FightAction_AIMainTarget)
PLATFORM_CLASS(LC_FightAction_AIMainTarget::TargetConfigEntry)
PLATFORM_CLASS(LC_FightAction_SeduceEnemy)
PLATFORM_CLASS(LC_FightAction_ModifyUnitScanDistance)

namespace {

constexpr float SECONDS_BETWEEN_RETARGETS = 10, SECONDS_BETWEEN_SEDUCTIONS = 30;

// Empties the list first, so nothing from the last round remains. Null objects and those without a
// living unit are left out, and the order of the objects is kept.
void ListShownUnits(const std::vector<platform::Ref<LC_MFO>>& kObjects, UnitList& kResult) {
  kResult.clear();
  for (const LC_MFO* kObject : kObjects)
    if (LC_Actor_Unit* kUnit = kObject ? FindLivingUnit(kObject->VisibleUnitID()) : nullptr) kResult.push_back(kUnit);
}

void SetMainTarget(const LC_Actor_Unit& kUnit, const LC_Actor_Unit& kTarget) {
  for (const auto& kScanner : kUnit.GetUnitScannerList()) kScanner->SetMainTargetUnit(kTarget);
}

}  // namespace

// ---- Main targets

void LC_FightAction_AIMainTarget::TargetConfigEntry::UpdateAliveMainTargets() {
  ListShownUnits(m_kMainTargetMFOList, m_kAliveMainTargetList);
  // The front unit becomes the target. Unshuffled, that is the first living one in the configured
  // order: if the first of three has fallen, the second takes over at the next update.
  if (m_bRandomTarget) UT_Helper::ShuffleList(m_kAliveMainTargetList);
}

void LC_FightAction_AIMainTarget::InitAction(LC_MapLogic_FightBase* kMapLogic) {
  LC_FightActionBase::InitAction(kMapLogic);
  m_kTimer_Update.Init(SECONDS_BETWEEN_RETARGETS);
}

const LC_FightAction_AIMainTarget::TargetConfigEntry* LC_FightAction_AIMainTarget::_getTargetConfigEntry(
  FactionType eFaction, UnitTagType eTag) const {
  // Faction and tag must both match, and the first such entry wins. A later duplicate is not
  // tried, even when the first has no living target.
  for (const TargetConfigEntry& kEntry : m_kTargetConfigList)
    if (kEntry.m_eUnitFactionType == eFaction && kEntry.m_eUnitTagType == eTag) return &kEntry;
  return nullptr;
}

void LC_FightAction_AIMainTarget::UpdateAction() {
  if (!m_kTimer_Update.IsExpire()) return;
  // The lists are renewed once before the loop, so units of one entry get the same target in a
  // round, even a random one.
  for (TargetConfigEntry& kEntry : m_kTargetConfigList) kEntry.UpdateAliveMainTargets();
  for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    if (kUnit->Dead()) continue;
    const TargetConfigEntry* kEntry = _getTargetConfigEntry(kUnit->FactionType(), kUnit->TagType());
    // Where no target lives, the unit's scanners are left as they are.
    if (kEntry && !kEntry->m_kAliveMainTargetList.empty())
      SetMainTarget(*kUnit, *kEntry->m_kAliveMainTargetList.front());
  }
}

// ---- Seduction

void LC_FightAction_SeduceEnemy::InitAction(LC_MapLogic_FightBase* kMapLogic) {
  LC_FightActionBase::InitAction(kMapLogic);
  m_kTimer_Update.Init(SECONDS_BETWEEN_SEDUCTIONS);
}

void LC_FightAction_SeduceEnemy::UpdateAction() {
  if (!m_kTimer_Update.IsExpire()) return;
  if (m_bUnitSeduce) ListLivingUnits({.iFactionGroupType = FGT_FRIEND}, m_kAliveSeduceTargetList);
  else ListShownUnits(m_kSeduceMFOList, m_kAliveSeduceTargetList);
  // Leaves before any enemy is touched, and keeps RandomPick from an empty list.
  if (m_kAliveSeduceTargetList.empty()) return;

  ListLivingUnits({.iFactionType = FT_ENEMY_LOCAL}, m_kEffectUnitList);
  for (const LC_Actor_Unit* kEnemy : m_kEffectUnitList) {
    // Drawn for each enemy anew in every round. At a rate of 0.3 about three of ten are lured,
    // each to its own random pick; for the rest ClearManulUnit is called, also if they were lured
    // before.
    if (platform::gameRandom().real(0, 1) <= m_fSeduceRate)
      SetMainTarget(*kEnemy, *UT_Helper::RandomPick(m_kAliveSeduceTargetList));
    else
      for (const auto& kScanner : kEnemy->GetUnitScannerList()) kScanner->ClearManulUnit();
  }
}

// ---- Sight

void LC_FightAction_ModifyUnitScanDistance::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_SPAWN_UNIT) return;
  // Works on units as they spawn; those already on the field keep their sight. The unit may no
  // longer be alive when the event arrives, hence the null check.
  const LC_Actor_Unit* kUnit = FindLivingUnit(UnitEvent(kEvent).m_uiUnitID);
  if (!kUnit || !IsInFactionGroup(kUnit->FactionType(), m_eUnitFactionGruop)) return;
  for (const auto& kScanner : kUnit->GetUnitScannerList()) kScanner->SetAdditionScanDistance(m_fAdditionScanDistance);
}

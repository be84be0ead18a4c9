#include "battle/units/input/unit_selector.h"

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "core/helpers/manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"
#include "presentation/render_helper.h"

#include <algorithm>

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(LC_UnitSelector)

namespace {

LC_Actor_Unit* FindUnit(uint32_t uiUnitID) { return LC_ActorManager_Unit::Instance()->FindUnit(uiUnitID); }

int TroopKeyOf(const LC_Actor_Unit& kUnit) {
  switch (kUnit.TagType()) {
    case UTT_UNIT_TROOP: return kUnit.m_iUnitTypeID;
    case UTT_UNIT_REINFORCE:
    case UTT_UNIT_FUNC: return LC_UnitSelector::REINFORCE_KEY;
    default: return 0;
  }
}

}  // namespace

LC_UnitSelector* LC_UnitSelector::Instance() { return FindManager<LC_UnitSelector>("LC_UnitSelector"); }

void LC_UnitSelector::frame() {
  _castHeroSkill();
  if (_dropOneLostUnit()) return;
  _updateSelectionCenter();
  _updateGuides();
}

// ---- The selection

void LC_UnitSelector::AddSelectUnit(LC_Actor_Unit* kUnit) {
  if (!kUnit || IsSelectUnit(kUnit->m_uiID)) return;
  m_kSelectUnitIDs.push_back(kUnit->m_uiID);
  RD_Helper::PlayScaleTintAnim_1Time(&kUnit->object(), 1.3f, 0.5f);
}

bool LC_UnitSelector::IsSelectUnit(uint32_t uiUnitID) const {
  return std::ranges::find(m_kSelectUnitIDs, uiUnitID) != m_kSelectUnitIDs.end();
}

std::vector<LC_Actor_Unit*> LC_UnitSelector::LivingSelectUnits() const {
  std::vector<LC_Actor_Unit*> kUnits;
  for (uint32_t uiUnitID : m_kSelectUnitIDs)
    if (LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID)) kUnits.push_back(kUnit);
  return kUnits;
}

bool LC_UnitSelector::_dropOneLostUnit() {
  const auto kLost = std::ranges::find_if(m_kSelectUnitIDs, [](uint32_t uiUnitID) {
    const LC_Actor_Unit* kUnit = FindUnit(uiUnitID);
    return !kUnit || !kUnit->CanSelect();
  });
  if (kLost == m_kSelectUnitIDs.end()) return false;
  m_kSelectUnitIDs.erase(kLost);
  UpdateSelectionStatics();
  return true;
}

void LC_UnitSelector::UpdateSelectionStatics() {
  m_kSelectUnitTypeMap.clear();
  for (uint32_t uiUnitID : m_kSelectUnitIDs)
    if (const LC_Actor_Unit* kUnit = FindUnit(uiUnitID)) ++m_kSelectUnitTypeMap[kUnit->m_iUnitTypeID];
}

void LC_UnitSelector::SetSelectTroopUnitTypeIDList(std::shared_ptr<const TroopKeys> kKeys) {
  m_kSelectTroopUnitTypeIDList = std::move(kKeys);
}

void LC_UnitSelector::OnSpawnUnit(LC_Actor_Unit& kUnit) {
  if (!m_kSelectTroopUnitTypeIDList || kUnit.FactionType() != FT_FRIEND_LOCAL) return;
  if (std::ranges::count(*m_kSelectTroopUnitTypeIDList, TroopKeyOf(kUnit))) AddSelectUnit(&kUnit);
}

// ---- Its centre

// With nobody selected it is that of the troop: whoever is bought appears there.
void LC_UnitSelector::_updateSelectionCenter() {
  Vec3 kSum;
  int iCount = 0;
  const auto kCount = [&](const LC_Actor_Unit* kUnit) {
    if (!kUnit || kUnit->Dead()) return;
    kSum += kUnit->Position();
    ++iCount;
  };
  for (uint32_t uiUnitID : m_kSelectUnitIDs) kCount(FindUnit(uiUnitID));
  if (!HaveSelectUnit())
    for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits())
      if (kUnit->FactionType() == FT_FRIEND_LOCAL && kUnit->TagType() == UTT_UNIT_TROOP) kCount(kUnit);
  if (iCount == 0) return;
  const Vec3 kMean = kSum / static_cast<float>(iCount);
  m_kSelectionCenter->setWorldPosition({kMean.x, RD_Helper::GetTerrainHeight(kMean.x, kMean.z), kMean.z});
}

void LC_UnitSelector::FocusSelectionCenter() {
  _updateSelectionCenter();
  LC_WorldManager::GameCamera()->JumpTo(*m_kSelectionCenter);
}

bool LC_UnitSelector::FollowSelectionCenter() const { return LC_WorldManager::GameCamera()->IsFollowing(); }

void LC_UnitSelector::SetFollowSelectionCenter(bool) {
  if (LC_WorldManager::GameCamera()->IsFollowing()) LC_WorldManager::GameCamera()->EndFollow();
  else LC_WorldManager::GameCamera()->Follow(m_kSelectionCenter);
}

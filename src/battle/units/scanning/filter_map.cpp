#include "battle/units/scanning/filter_map.h"

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"

namespace {
constexpr float PRUNE_INTERVAL = 2;
constexpr size_t USUAL_LIST_SIZE = 10;
}  // namespace

void LC_UnitFilterMap::ReUse() {
  m_fLastUpdateTime = 0;
  for (IDList& kList : m_kUnitIDFilterMap) {
    kList.m_bPresent = true;
    kList.m_kIDs.clear();
    kList.m_kIDs.reserve(USUAL_LIST_SIZE);
  }
}

void LC_UnitFilterMap::UpdateLogic(double fCurrentTime) {
  if (fCurrentTime < m_fLastUpdateTime + PRUNE_INTERVAL) return;
  m_fLastUpdateTime = fCurrentTime;
  const LC_ActorManager_Unit& kRegistry = *LC_ActorManager_Unit::Instance();
  for (size_t eType = 0; eType < m_kUnitIDFilterMap.size(); ++eType) {
    const bool bOfCorpses = eType == FT_ENEMY_CORPSE || eType == FT_FRIEND_CORPSE;
    std::erase_if(m_kUnitIDFilterMap[eType].m_kIDs, [&](uint32_t uiUnitID) {
      const LC_Actor_Unit* kUnit = kRegistry.FindUnit(uiUnitID);
      return !kUnit || (kUnit->Dead() && !bOfCorpses);
    });
  }
}

std::vector<uint32_t>* LC_UnitFilterMap::GetUnitIDListByFilterType(FilterType eType) {
  IDList& kList = m_kUnitIDFilterMap.at(eType);
  return kList.m_bPresent ? &kList.m_kIDs : nullptr;
}

int LC_UnitFilterMap::GetUnitIDCountByFilerType(FilterType eType) const {
  return static_cast<int>(m_kUnitIDFilterMap.at(eType).m_kIDs.size());
}

void LC_UnitFilterMap::AddUnitIDToFilterMap(FilterType eType, uint32_t uiUnitID) {
  IDList& kList = m_kUnitIDFilterMap.at(eType);
  kList.m_bPresent = true;
  kList.m_kIDs.push_back(uiUnitID);
}

void LC_UnitFilterMap::ClearUnitIDFromFilterMap(FilterType eType) {
  IDList& kList = m_kUnitIDFilterMap.at(eType);
  kList.m_bPresent = false;
  kList.m_kIDs.clear();
}

void LC_UnitFilterMap::ClearAllUnitIDs() {
  for (int eType = FT_ENEMY_GROUND; eType <= FT_FRIEND_CORPSE; ++eType)
    ClearUnitIDFromFilterMap(static_cast<FilterType>(eType));
}

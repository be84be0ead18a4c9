/*
 * Translates a UnitCondition into the arguments of the unit registry and the spawn queue. Corpses
 * are left out of both the count and the list of living units, and units still waiting show up
 * only in CountQueuedUnits.
 */
#include "maps/fight/unit_census.h"

#include "battle/units/registry/unit_spawn_manager.h"

int CountLivingUnits(const UnitCondition& kWhich) {
  return LC_ActorManager_Unit::Instance()->GetUnitsCountByCondition(
    kWhich.iUnitTypeID, kWhich.iFactionType, kWhich.iFactionGroupType, kWhich.iTagType, /*bIncludeCorpse=*/false);
}

int CountQueuedUnits(const UnitCondition& kWhich) {
  const LC_UnitSpawnManager* kQueue = LC_UnitSpawnManager::Instance();
  // Without a queue nothing can be waiting, so the answer is zero.
  if (!kQueue) return 0;
  return kQueue->GetWaitSpawnUnitCountWithCondition(kWhich.iUnitTypeID, kWhich.iFactionType, kWhich.iFactionGroupType,
                                                    kWhich.iTagType);
}

void ListLivingUnits(const UnitCondition& kWhich, UnitList& kResult) {
  LC_ActorManager_Unit::Instance()->GetUnitsByCondition(kResult, kWhich.iUnitTypeID, kWhich.iFactionType,
                                                        kWhich.iFactionGroupType, kWhich.iTagType,
                                                        /*bIncludeCorpse=*/false);
}

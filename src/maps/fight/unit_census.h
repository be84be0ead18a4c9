// The rules of a battle ask for units by naming only what matters: CountLivingUnits({.iFactionGroupType = FGT_FRIEND}).
#pragma once

#include "battle/units/registry/unit_registry.h"

int CountLivingUnits(const UnitCondition& kWhich);
int CountQueuedUnits(const UnitCondition& kWhich);                     // that wait to appear
void ListLivingUnits(const UnitCondition& kWhich, UnitList& kResult);  // empties the list first

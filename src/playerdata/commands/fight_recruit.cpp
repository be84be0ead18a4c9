/*
 * Places a bought unit at the centre of the current selection; without a unit selector nothing
 * appears.
 */
#include "playerdata/commands/fight_recruit.h"

#include "battle/units/input/unit_selector.h"
#include "maps/fight_components/troop_actions.h"

void SpawnRecruitInFight(int iUnitTypeID) {
  if (const LC_UnitSelector* kSelector = LC_UnitSelector::Instance())
    SpawnBoughtUnit(iUnitTypeID, kSelector->GetSelectionCenterPos());
}

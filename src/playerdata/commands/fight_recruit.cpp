#include "playerdata/commands/fight_recruit.h"

// Units can't be spawned yet: the command pays and records all the same, as it does when a spawn fails.
void SpawnRecruitInFight(int /*iUnitTypeID*/) {}

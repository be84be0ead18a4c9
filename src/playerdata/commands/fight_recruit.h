// A unit bought in the middle of a battle appears among those that the player has selected. Not yet:
// nothing can be spawned before there are battles.
#pragma once

void SpawnRecruitInFight(int iUnitTypeID);

// A unit bought in the middle of a battle appears among those that the player has selected.
#pragma once

void SpawnRecruitInFight(int iUnitTypeID);

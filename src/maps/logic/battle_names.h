// The names under which the parts of a battle leave values for each other: in the description of its scene, in game
// events, and in the runtime variables that the map script and the map objects write and the conditions read.
#pragma once

#include <string_view>

namespace SceneKey {
constexpr std::string_view WORLD_AREA_ID = "WorldAreaID";  // also of the events about an area
constexpr std::string_view PUSH_LEVEL = "DifficultID";
constexpr std::string_view DUNGEON_RACE = "DungeonRaceType";
constexpr std::string_view DUNGEON_DIFFICULTY = "DungeonDifficultID";
constexpr std::string_view DEBUG_REBEL_LOGIC = "Debug_RebelMapLogicIndex";  // counted from 1
constexpr std::string_view DEBUG_REBEL_DIFFICULTY = "Debug_RebelDifficultConfigID";
}  // namespace SceneKey

namespace EventKey {
constexpr std::string_view UNIT_TYPE = "unittypeid";
constexpr std::string_view UNIT_FACTION = "unitfactiontype";
constexpr std::string_view UNIT_TAG = "unittagtype";
constexpr std::string_view UNIT_ID = "unitid";  // unsigned
constexpr std::string_view KILLER_TYPE = "damagesrcunittypeid";
constexpr std::string_view KILLER_ID = "damagesrcunitid";  // unsigned
constexpr std::string_view REBEL_DIFFICULTY = "RebelDifficultID";
}  // namespace EventKey

namespace BattleVariable {
constexpr std::string_view ENEMIES_TO_COME = "EnemyUnit_WaitSpawnCount";
constexpr std::string_view ENEMY_BUILDINGS = "EnemyBuilding_TotalCount";
constexpr std::string_view ENEMY_BUILDINGS_LEFT = "EnemyBuilding_LeftCount";
constexpr std::string_view MY_BUILDINGS = "MyBuilding_TotalCount";
constexpr std::string_view MY_BUILDINGS_LEFT = "MyBuilding_LeftCount";
constexpr std::string_view WAVES = "EnemyWave_TotalCount";
constexpr std::string_view CURRENT_WAVE = "EnemyWave_CurrentCount";
constexpr std::string_view ESCORT_UNIT_TYPE = "EscortNPCToPortal_UnitTypeID";
constexpr std::string_view ESCORT_NEEDED = "EscortNPCToPortal_SuccessTotalCount";
constexpr std::string_view ESCORT_ARRIVED = "EscortNPCToPortal_SuccessCount";
constexpr std::string_view ESCORT_WAITING = "EscortNPCToPortal_WaitRescueNPCCount";
constexpr std::string_view RESCUE_UNIT_TYPE = "RescueNPCFromCage_UnitTypeID";
constexpr std::string_view RESCUE_NEEDED = "RescueNPCFromCage_SuccessTotalCount";
constexpr std::string_view RESCUED = "RescueNPCFromCage_SuccessCount";
constexpr std::string_view GUARDED_UNIT_TYPE = "GuardUnit_UnitTypeID";
}  // namespace BattleVariable

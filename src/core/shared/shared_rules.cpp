/*
 * Answers questions on factions, races, root units and daylight from plain integers, without any
 * state of its own. The faction rules all rest on the thousands of the number, so the value of a
 * new faction alone decides its group. The unit list and the race of a world area come from the
 * game tables instead.
 */
#include "core/shared/shared_rules.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_ENUM(LC_Helper::FactionType)
PLATFORM_ENUM(LC_Helper::UnitRaceType)
PLATFORM_ENUM(LC_Helper::UnitTagType)
PLATFORM_ENUM(LC_Helper::UnitMoveMode)
PLATFORM_ENUM(LC_Helper::MapLogicType)
PLATFORM_FUNCTIONS(LC_Helper, GetUnitTypeIDListByRaceAndRank, GetWorldAreaRaceType, IsRace_Creature)

namespace LC_Helper {

FactionGroupType GetFactionGroupType(int eFactionType) {
  // Integer division drops the last three digits: 2103 / 1000 * 1000 gives 2000, which is
  // FGT_ENEMY.
  return static_cast<FactionGroupType>(eFactionType / 1000 * 1000);
}
bool IsInFactionGroup(int eFactionType, FactionGroupType eFactionGroupType) {
  return GetFactionGroupType(eFactionType) == eFactionGroupType;
}
bool IsSameFactionGroup(int eFactionTypeA, int eFactionTypeB) { return eFactionTypeA / 1000 == eFactionTypeB / 1000; }

bool CheckFactionFriendShip(int eFactionTypeA, int eFactionTypeB) {
  return IsInFactionGroup(eFactionTypeA, FGT_NEUTRAL) || IsInFactionGroup(eFactionTypeB, FGT_NEUTRAL) ||
         IsSameFactionGroup(eFactionTypeA, eFactionTypeB);
}

FactionGroupType ComputeHostileFactionGroupType(int eFactionType) {
  if (IsInFactionGroup(eFactionType, FGT_FRIEND)) return FGT_ENEMY;
  if (IsInFactionGroup(eFactionType, FGT_ENEMY)) return FGT_FRIEND;
  // Neutral factions end here too, as they have no opposite side.
  GS_Debug::LogError("FactionGroupType Compute Error");
  return FGT_NEUTRAL;
}

// Both bounds are markers and not races: 1 to 6 pass, 0 and 7 do not.
bool IsRace_Creature(int iRace) { return URT_CREATURE_BEGIN < iRace && iRace < URT_CREATURE_END; }
bool IsRace_Building(int iRace) { return URT_BUILDING_BEGIN < iRace && iRace < URT_BUILDING_END; }
bool IsRace_Boss(int iRace) { return iRace == URT_BOSS; }

bool IsRootUnitTypeID(int iUnitTypeID) {
  // RUID_UNDEAD_2 has no label because it equals RUID_UNDEAD_1, and a switch cannot hold one value
  // twice.
  switch (iUnitTypeID) {
    case RUID_HUMAN_1:
    case RUID_HUMAN_2:
    case RUID_HUMAN_3:
    case RUID_ORC_1:
    case RUID_ORC_2:
    case RUID_UNDEAD_1:
    case RUID_WILD_1:
    case RUID_WILD_2:
    case RUID_DEVIL_1:
    case RUID_DEVIL_2:
    case RUID_FANTANSTIC_1:
    case RUID_FANTANSTIC_2: return true;
    default: return false;
  }
}

std::vector<int> GetUnitTypeIDListByRaceAndRank(int eRaceType, int iRank) {
  std::vector<int> ids;
  for (const auto& unit : Tables().m_kCSVUnitConfig)
    if (unit._iRank == iRank && (eRaceType < 1 || unit._iRaceType == eRaceType)) ids.push_back(unit._iID);
  return ids;
}

UnitRaceType GetWorldAreaRaceType(int iWorldAreaID) {
  const auto* area = Tables().m_kCSVWorldAreaConfig.NeedEntry(iWorldAreaID, "Can't find world area config ");
  // IsRace_Creature rejects this fallback of 0, but GetUnitTypeIDListByRaceAndRank takes it as any
  // race.
  return area ? static_cast<UnitRaceType>(area->_iRaceType) : URT_CREATURE_BEGIN;
}

bool IsDayLight(int64_t iWorldDayMinutes) {
  const int64_t hour = iWorldDayMinutes / 60;
  // The whole hour of sunset counts: minute 1319 is hour 21 and still day, 1320 is hour 22 and
  // night.
  return WORLD_DAY_HOUR_SUNRISE <= hour && hour <= WORLD_DAY_HOUR_SUNSET;
}

}  // namespace LC_Helper

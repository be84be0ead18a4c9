// LC_Helper is the toolbox of the game's logic. This is its shared part: limits, enums and the rules on factions,
// races and root units. Each folder reopens the namespace for the rules of its own subject.
//
// Table columns and saved data hold these enums as plain integers, so they convert to int by themselves.
#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <string_view>
#include <vector>

namespace LC_Helper {

constexpr uint32_t INVALID_ID = 0;                                          // of no object
constexpr std::string_view INVALID_STRING = "xx";                           // an empty text cell of the tables
constexpr uint32_t SYSTEM_ID = 1;                                           // the system as a damage source
constexpr uint32_t ID_MIN_ACTOR_UNIT = 100000, ID_MAX_ACTOR_UNIT = 200000;  // the upper end is excluded
constexpr uint32_t ID_MIN_DROP = 300000, ID_MAX_DROP = 400000;

constexpr int UNIT_ATTRIBUTE_MAX_LEVEL = 20;
constexpr int UNIT_CAPACITY_MAX_LEVEL = 5;
constexpr int UNIT_TROOP_GRID_SIZE_X = 5, UNIT_TROOP_GRID_SIZE_Y = 5;
constexpr int UNIT_TROOP_SLOT_MIN_COUNT = 5;
constexpr int UNIT_TROOP_SLOT_MAX_COUNT = 16;  // cells of a troop shape's mask, 4 x 4
constexpr int UNIT_MORALE_MAX_VALUE = 500;

constexpr int CHALLENGE_ENDLESS_MAX_LEVEL = 30;
constexpr int CHALLENGE_ENDLESS_UNITTROOP_MAX_COUNT = 10;
constexpr int CHALLENGE_PUSH_UNITTROOP_MAX_COUNT = 10;
constexpr int CHALLENGE_PUSH_MAX_LEVEL = 100;
constexpr int CHALLENGE_SHOP_CONTENT_MAX_COUNT = 14;
constexpr int CHALLENGE_ENDLESS_MAX_TICKET = 5, CHALLENGE_PUSH_MAX_TICKET = 3;  // after a daily refresh
constexpr int REBEL_MAX_DIFFICULT_LEVEL = 30;

constexpr int MAX_UNIT_COUNT_IN_FIGHT = 350;                           // barracks spawn no more from here on
constexpr int WORLD_DAY_HOUR_SUNRISE = 8, WORLD_DAY_HOUR_SUNSET = 21;  // both are daylight
constexpr int SCENE_CHUNK_WIDTH = 10;                                  // of one dungeon chunk, in world units
constexpr int HERO_MAX_SKILL_COUNT = 4;
constexpr int HERO_MAX_LEVEL = 10;  // of heroes and of their skills
constexpr int HERO_MAX_MAGIC_ENERGY = 100;
constexpr int MAX_3D_AUDIO_DISTANCE = 5;
constexpr uint64_t MARKET_CASH_BASE_COUNT = 10;  // moved by one trade

// The side a unit fights for; the thousands are its group.
enum FactionType : int {
  FT_FRIEND_LOCAL = 1010,
  FT_FRIEND_NET_1 = 1101,
  FT_FRIEND_NET_2,
  FT_FRIEND_NET_3,
  FT_FRIEND_NET_4,
  FT_FRIEND_NET_5,
  FT_FRIEND_NET_6,
  FT_FRIEND_NET_7,
  FT_FRIEND_NET_8,
  FT_ENEMY_LOCAL = 2010,
  FT_ENEMY_NET_1 = 2101,
  FT_ENEMY_NET_2,
  FT_ENEMY_NET_3,
  FT_ENEMY_NET_4,
  FT_ENEMY_NET_5,
  FT_ENEMY_NET_6,
  FT_ENEMY_NET_7,
  FT_ENEMY_NET_8,
  FT_NEUTRAL_LOCAL = 3010
};
BOOST_DESCRIBE_ENUM(FactionType, FT_FRIEND_LOCAL, FT_FRIEND_NET_1, FT_FRIEND_NET_2, FT_FRIEND_NET_3, FT_FRIEND_NET_4,
                    FT_FRIEND_NET_5, FT_FRIEND_NET_6, FT_FRIEND_NET_7, FT_FRIEND_NET_8, FT_ENEMY_LOCAL, FT_ENEMY_NET_1,
                    FT_ENEMY_NET_2, FT_ENEMY_NET_3, FT_ENEMY_NET_4, FT_ENEMY_NET_5, FT_ENEMY_NET_6, FT_ENEMY_NET_7,
                    FT_ENEMY_NET_8, FT_NEUTRAL_LOCAL)

enum FactionGroupType : int { FGT_FRIEND = 1000, FGT_ENEMY = 2000, FGT_NEUTRAL = 3000 };
BOOST_DESCRIBE_ENUM(FactionGroupType, FGT_FRIEND, FGT_ENEMY, FGT_NEUTRAL)

// Of a unit, item, formula, hero or world area.
enum UnitRaceType : int {
  URT_CREATURE_BEGIN = 0,
  URT_CREATURE_HUMAN,
  URT_CREATURE_ORC,
  URT_CREATURE_UNDEAD,
  URT_CREATURE_WILD,
  URT_CREATURE_DEVIL,
  URT_CREATURE_FANTANSTIC,
  URT_CREATURE_END,
  URT_BUILDING_BEGIN = 100,
  URT_BUILDING_BARRACKS,
  URT_BUILDING_TOWER,
  URT_BUILDING_PSTONE,
  URT_BUILDING_END,
  URT_BOSS = 200,
  URT_OTHER_CREATURE = 300,
  URT_OTHER_BUILDING = 400,
  URT_MAGICCIRCLE_BEGIN = 1000,
  URT_MAIGCCIRCLE_SOIL,
  URT_MAIGCCIRCLE_AIR,
  URT_MAIGCCIRCLE_WATER,
  URT_MAIGCCIRCLE_FIRE,
  URT_MAGICCIRCLE_END,
  URT_MAX_COUNT
};
BOOST_DESCRIBE_ENUM(UnitRaceType, URT_CREATURE_BEGIN, URT_CREATURE_HUMAN, URT_CREATURE_ORC, URT_CREATURE_UNDEAD,
                    URT_CREATURE_WILD, URT_CREATURE_DEVIL, URT_CREATURE_FANTANSTIC, URT_CREATURE_END,
                    URT_BUILDING_BEGIN, URT_BUILDING_BARRACKS, URT_BUILDING_TOWER, URT_BUILDING_PSTONE,
                    URT_BUILDING_END, URT_BOSS, URT_OTHER_CREATURE, URT_OTHER_BUILDING, URT_MAGICCIRCLE_BEGIN,
                    URT_MAIGCCIRCLE_SOIL, URT_MAIGCCIRCLE_AIR, URT_MAIGCCIRCLE_WATER, URT_MAIGCCIRCLE_FIRE,
                    URT_MAGICCIRCLE_END, URT_MAX_COUNT)

// Where the unit tree starts. The undead have one root, shown in both of their places.
enum UnitLabRootUnitTypeID : int {
  RUID_NONE = 0,
  RUID_HUMAN_1 = 111001,
  RUID_HUMAN_2 = 111002,
  RUID_HUMAN_3 = 111003,
  RUID_ORC_1 = 112001,
  RUID_ORC_2 = 112002,
  RUID_UNDEAD_1 = 113001,
  RUID_UNDEAD_2 = 113001,
  RUID_WILD_1 = 114001,
  RUID_WILD_2 = 114002,
  RUID_DEVIL_1 = 115001,
  RUID_DEVIL_2 = 115002,
  RUID_FANTANSTIC_1 = 116001,
  RUID_FANTANSTIC_2 = 116002
};

enum KingdomID : int {
  KT_NONE = 0,
  KT_HUMAN = 100000,
  KT_ORC = 200000,
  KT_UNDEAD = 300000,
  KT_WILD = 400000,
  KT_DEVIL = 500000,
  KT_FANTANSTIC = 600000
};

enum UnitMoveMode : int { UMM_NONE = 0, UMM_GROUND = 2, UMM_AIR = 4, UMM_UNDERGROUND = 8, UMM_INVISIBLE = 16 };
BOOST_DESCRIBE_ENUM(UnitMoveMode, UMM_NONE, UMM_GROUND, UMM_AIR, UMM_UNDERGROUND, UMM_INVISIBLE)

// The part a unit plays in a fight.
enum UnitTagType : int {
  UTT_UNIT_NONE = 0,
  UTT_UNIT_TROOP = 1,
  UTT_UNIT_REINFORCE = 2,
  UTT_UNIT_FUNC = 3,
  UTT_UNIT_ALLIANCE_1 = 11,
  UTT_UNIT_ALLIANCE_2,
  UTT_UNIT_ALLIANCE_3,
  UTT_UNIT_ALLIANCE_4,
  UTT_UNIT_ALLIANCE_5,
  UTT_BUILDING = 100
};
BOOST_DESCRIBE_ENUM(UnitTagType, UTT_UNIT_NONE, UTT_UNIT_TROOP, UTT_UNIT_REINFORCE, UTT_UNIT_FUNC, UTT_UNIT_ALLIANCE_1,
                    UTT_UNIT_ALLIANCE_2, UTT_UNIT_ALLIANCE_3, UTT_UNIT_ALLIANCE_4, UTT_UNIT_ALLIANCE_5, UTT_BUILDING)

enum MapLogicType : int {
  MT_NONE = 0,
  MT_MAINMAP = 1,
  MT_STORY = 100,
  MT_REBEL = 101,
  MT_CHALLENGE_ENDLESS = 200,
  MT_CHALLENGE_PUSH = 201,
  MT_DUNGEON = 300
};
BOOST_DESCRIBE_ENUM(MapLogicType, MT_NONE, MT_MAINMAP, MT_STORY, MT_REBEL, MT_CHALLENGE_ENDLESS, MT_CHALLENGE_PUSH,
                    MT_DUNGEON)

enum ItemType : int { IT_FOOD = 10, IT_ELEMENT = 20, IT_MAGIC_CIRCLE = 30 };
BOOST_DESCRIBE_ENUM(ItemType, IT_FOOD, IT_ELEMENT, IT_MAGIC_CIRCLE)

enum BuffType : int { BT_NONE = 0, BT_POSITIVE = 1, BT_NEGATIVE = 2 };

// What an owned world area offers.
enum WorldAreaFuncType : int {
  WFT_NONE = 0,
  WFT_MARKET = 200,
  WFT_ADVERTISEMENT = 300,
  WFT_RESPAWN = 400,
  WFT_SECRET_SHOP = 600,
  WFT_MINIGAME_SACRIFICE = 700,
  WFT_MINIGAME_DICE = 800,
  WFT_MINIGAME_SLOTMACHINE = 900,
  WFT_DUNGEON = 1000
};
BOOST_DESCRIBE_ENUM(WorldAreaFuncType, WFT_NONE, WFT_MARKET, WFT_ADVERTISEMENT, WFT_RESPAWN, WFT_SECRET_SHOP,
                    WFT_MINIGAME_SACRIFICE, WFT_MINIGAME_DICE, WFT_MINIGAME_SLOTMACHINE, WFT_DUNGEON)

// The battle group of a troop unit.
enum FightTroopMarshalType : int { FTMT_NONE, FTMT_1, FTMT_2, FTMT_3, FTMT_MAX_COUNT };

enum HeroSkillCategory : int { HSC_MAGIC = 1, HSC_SUMMON, HSC_BUILDING, HSC_SHOWTIME };

enum AchivementQuality : int { AQ_COPPER = 1, AQ_SILVER, AQ_GOLD };

enum LogicObjectType : int { LC_UNIT = 1, LC_DROP, LT_MAX_COUNT };

FactionGroupType GetFactionGroupType(int eFactionType);
bool IsInFactionGroup(int eFactionType, FactionGroupType eFactionGroupType);
bool IsSameFactionGroup(int eFactionTypeA, int eFactionTypeB);
bool CheckFactionFriendShip(int eFactionTypeA, int eFactionTypeB);  // neutral is everybody's friend
FactionGroupType ComputeHostileFactionGroupType(int eFactionType);

bool IsRace_Creature(int iRace);  // units that the player can own
bool IsRace_Building(int iRace);
bool IsRace_Boss(int iRace);
bool IsRootUnitTypeID(int iUnitTypeID);

std::vector<int> GetUnitTypeIDListByRaceAndRank(int eRaceType, int iRank);  // a race below 1: any; table order
UnitRaceType GetWorldAreaRaceType(int iWorldAreaID);

bool IsDayLight(int64_t iWorldDayMinutes);  // minutes of the world clock's day

template<class E> constexpr int CastEnumToInt(E eEnum) { return static_cast<int>(eEnum); }

}  // namespace LC_Helper

// Rows of the game-data tables about money, items, formulas, loot, areas, difficulties and achievements. The fields
// are the columns, in their order.
//
// Prices are on one scale shared by everything. Contents are lists of "kind type sub-key count", parted by bars.
#pragma once

#include <boost/describe.hpp>
#include <string>

// A kind of cash.
struct CF_CashConfig {
  struct DataEntry {
    int _iID = 0;  // Protocol CashType
    std::string _kName;
    std::string _kDescript;
    BOOST_DESCRIBE_CLASS(DataEntry, (), (_iID, _kName, _kDescript), (), ())
  };
};

// What one piece of a content is worth that has no row of its own.
struct CF_PriceConfig {
  struct DataEntry {
    int _iID = 0;        // only a number; the two types are the key
    std::string _kName;  // unread
    int _iMainType = 0;  // Vec4XType
    int _iSubType = 0;
    float _fPrice = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (), (_iID, _kName, _iMainType, _iSubType, _fPrice), (), ())
  };
};

// Food, elements and magic circles.
struct CF_ItemConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;
    std::string _kAliasName;  // on detail pages and in the secret shop
    std::string _kDescript;
    std::string _kIconPath;  // in atlas "ItemIcon"
    int _iItemType = 0;      // LC_Helper::ItemType
    int _iRaceType = 0;      // the element: 1001 to 1004
    int _iRank = 0;
    float _fPrice = 0;                      // of one item, and the budget of a food's effects
    std::string _kDecompositeContent;       // what taking apart can give; the counts are not used
    int _iEvolveItemTypeID = 0;             // 0: none
    std::string _kItemFood_PositiveEffect;  // property=weight
    int _iEatStandardMC = 0;                // stronger units profit less
    float _fEatPriceScale_Human = 0;        // these six are not in the order of the races
    float _fEatPriceScale_Orc = 0;
    float _fEatPriceScale_Wild = 0;
    float _fEatPriceScale_Devil = 0;
    float _fEatPriceScale_Undead = 0;
    float _fEatPriceScale_Fantanstic = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kAliasName, _kDescript, _kIconPath, _iItemType, _iRaceType, _iRank, _fPrice,
                          _kDecompositeContent, _iEvolveItemTypeID, _kItemFood_PositiveEffect, _iEatStandardMC,
                          _fEatPriceScale_Human, _fEatPriceScale_Orc, _fEatPriceScale_Wild, _fEatPriceScale_Devil,
                          _fEatPriceScale_Undead, _fEatPriceScale_Fantanstic),
                         (), ())
  };
};

// How a unit is researched and recruited, or an item composed. The id is that of what comes out.
struct CF_FormulaConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;
    std::string _kDescript;
    int _iRootFormulaID = 0;  // the first of its family; 0 for items
    int _iFormulaType = 0;    // 200 unit, 300 item
    int _iFormulaRaceType = 0;
    int _iFormulaRank = 0;
    int _iPreFormulaID = 0;                 // unit formula that must be known; 0: a root
    std::string _kPreUnitAttributeRequest;  // property=minimum of that unit; xx: none
    int _iMagicCircleItemTypeID = 0;        // consumed by evolving the unit
    std::string _kSephirotPath;             // cash types of the nodes to set, in order
    std::string _kCompositeCost;            // contents for one piece; xx: cannot be composed
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kDescript, _iRootFormulaID, _iFormulaType, _iFormulaRaceType, _iFormulaRank,
                          _iPreFormulaID, _kPreUnitAttributeRequest, _iMagicCircleItemTypeID, _kSephirotPath,
                          _kCompositeCost),
                         (), ())
  };
};

// A package of loot. Its price is shared among the cells that are used.
struct CF_DropConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;       // unread
    std::string _kContents1;  // key=value settings; xx: unused
    std::string _kContents2;
    std::string _kContents3;
    std::string _kContents4;
    BOOST_DESCRIBE_CLASS(DataEntry, (), (_iID, _kName, _kContents1, _kContents2, _kContents3, _kContents4), (), ())
  };
};

// Chests: sets of drops with their weights, for every race and for one.
struct CF_RewardConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;                // unread
    std::string _kChestConfig_Common;  // weight=drop|drop;..
    std::string _kChestConfig_Human;   // the same; xx: none
    std::string _kChestConfig_Orc;
    std::string _kChestConfig_Undead;
    std::string _kChestConfig_Wild;
    std::string _kChestConfig_Devil;
    std::string _kChestConfig_Fantanstic;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kChestConfig_Common, _kChestConfig_Human, _kChestConfig_Orc,
                          _kChestConfig_Undead, _kChestConfig_Wild, _kChestConfig_Devil, _kChestConfig_Fantanstic),
                         (), ())
  };
};

// An area of the world map.
struct CF_WorldAreaConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;                // unread
    int _iTalkIDBeforeStoryFight = 0;  // 0: none
    int _iTalkIDAfterStoryFight = 0;
    std::string _kStoryFightEnemyConfig;  // Model=;CameraPos=;CameraRot=
    int _iRaceType = 0;
    std::string _kSceneResName;             // the battle scene
    std::string _kWorldAreaFunc;            // FuncType=WFT_..;FuncID=; xx: none
    float _fAutoProductPrice = 0;           // worth of an hour's production
    int _iAutoProduct_TimeLimit = 0;        // hours that pile up
    std::string _kAutoProduct_ContentList;  // possible products; the counts are not used
    int _iRebelCDInHour = 0;                // before the area can rebel again
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _iTalkIDBeforeStoryFight, _iTalkIDAfterStoryFight, _kStoryFightEnemyConfig,
                          _iRaceType, _kSceneResName, _kWorldAreaFunc, _fAutoProductPrice, _iAutoProduct_TimeLimit,
                          _kAutoProduct_ContentList, _iRebelCDInHour),
                         (), ())
  };
};

// The battle that frees a world area; the id is the area's.
struct CF_StoryDifficultConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kDescript;  // unread
    int _iDifficultLevel = 0;
    int _iStandardMC = 0;      // troop strength it is made for
    int _iNeedMagicForce = 0;  // of the world, to be open
    int _iGiveMagicForce = 0;
    int _iPrice = 0;                   // worth of the reward
    std::string _kVictoryFixReward;    // contents of every win
    std::string _kUnitTypeIDs;         // the three enemy types, for the map script
    std::string _kUnitsConfig_Minor;   // Rank=;Rate=;Count=
    std::string _kUnitsConfig_Normal;  // the same
    std::string _kUnitsConfig_Elite;   // the same
    int _iVictoryAttributeEXP = 0;
    int _iVictoryHeroEXP = 0;
    int _iVictoryOtherRewardConfigID = 0;  // row of the rewards
    int _iDropRewardConfigID = 0;
    std::string _kCreatureDropConfig;  // Price=;Rate=
    std::string _kBuildingDropConfig;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kDescript, _iDifficultLevel, _iStandardMC, _iNeedMagicForce, _iGiveMagicForce, _iPrice,
                          _kVictoryFixReward, _kUnitTypeIDs, _kUnitsConfig_Minor, _kUnitsConfig_Normal,
                          _kUnitsConfig_Elite, _iVictoryAttributeEXP, _iVictoryHeroEXP, _iVictoryOtherRewardConfigID,
                          _iDropRewardConfigID, _kCreatureDropConfig, _kBuildingDropConfig),
                         (), ())
  };
};

// The ladder of rebellions.
struct CF_RebelDifficultConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;                // unread
    int _iStandardMC = 0;              // troop strength it is made for
    std::string _kUnitFormulaRank;     // ranks of the unit types: minor|normal|elite
    std::string _kUnitsConfig_Minor;   // Rank=;Rate=;Count=
    std::string _kUnitsConfig_Normal;  // the same
    std::string _kUnitsConfig_Elite;   // the same
    int _iDifficultLevel = 0;
    int _iPrice = 0;  // worth of the reward
    int _iVictoryAttributeEXP = 0;
    int _iVictoryHeroEXP = 0;
    int _iVictoryOtherRewardConfigID = 0;  // row of the rewards
    int _iDropRewardConfigID = 0;
    std::string _kCreatureDropConfig;  // Price=;Rate=
    std::string _kBuildingDropConfig;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _iStandardMC, _kUnitFormulaRank, _kUnitsConfig_Minor, _kUnitsConfig_Normal,
                          _kUnitsConfig_Elite, _iDifficultLevel, _iPrice, _iVictoryAttributeEXP, _iVictoryHeroEXP,
                          _iVictoryOtherRewardConfigID, _iDropRewardConfigID, _kCreatureDropConfig,
                          _kBuildingDropConfig),
                         (), ())
  };
};

// The ladder of dungeons.
struct CF_DungeonDifficultConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;                // unread
    int _iStandardMC = 0;              // troop strength it is made for
    std::string _kMapSize;             // smallest and largest size in chunks
    std::string _kUnitFormulaRank;     // ranks of the unit types: minor|normal|elite
    std::string _kUnitsConfig_Minor;   // Rank=;Rate=;Count=
    std::string _kUnitsConfig_Normal;  // the same
    std::string _kUnitsConfig_Elite;   // the same
    int _iPrice = 0;                   // worth of its chests
    int _kVictoryAttributeEXP = 0;     // unread; a number all the same
    int _iRewardConfigID = 0;          // row of the rewards, for what drops
    std::string _kCreatureDropConfig;
    std::string _kBuildingDropConfig;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _iStandardMC, _kMapSize, _kUnitFormulaRank, _kUnitsConfig_Minor,
                          _kUnitsConfig_Normal, _kUnitsConfig_Elite, _iPrice, _kVictoryAttributeEXP, _iRewardConfigID,
                          _kCreatureDropConfig, _kBuildingDropConfig),
                         (), ())
  };
};

// A wave of the endless challenge; the id is its level.
struct CF_ChallengeEndlessConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;                // unread
    int _iStandardMC = 0;              // unread
    std::string _kUnitFormulaRank;     // ranks of the unit types: minor|normal|elite
    std::string _kUnitsConfig_Minor;   // Rank=;Rate=;Count=
    std::string _kUnitsConfig_Normal;  // the same
    std::string _kUnitsConfig_Elite;   // the same
    int _iDifficultLevel = 0;          // unread
    int _iPrice = 0;                   // worth of the reward
    int _iVictoryAttributeEXP = 0;
    int _iVictoryHeroEXP = 0;
    int _iVictoryRewardChallengeCoin = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _iStandardMC, _kUnitFormulaRank, _kUnitsConfig_Minor, _kUnitsConfig_Normal,
                          _kUnitsConfig_Elite, _iDifficultLevel, _iPrice, _iVictoryAttributeEXP, _iVictoryHeroEXP,
                          _iVictoryRewardChallengeCoin),
                         (), ())
  };
};

// A level of the push challenge, for its map script.
struct CF_ChallengePushConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;  // unread
    int _iStandardMC = 0;
    std::string _kUnitFormulaRank;     // ranks of the unit types: minor|normal|elite
    std::string _kUnitsConfig_Minor;   // Rank=;Rate=;Count=
    std::string _kUnitsConfig_Normal;  // the same
    std::string _kUnitsConfig_Elite;   // the same
    int _iDifficultLevel = 0;
    int _iPrice = 0;
    int _iVictoryAttributeEXP = 0;
    int _iVictoryCapacityEXP = 0;
    std::string _kBuildingDropChestConfig;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _iStandardMC, _kUnitFormulaRank, _kUnitsConfig_Minor, _kUnitsConfig_Normal,
                          _kUnitsConfig_Elite, _iDifficultLevel, _iPrice, _iVictoryAttributeEXP, _iVictoryCapacityEXP,
                          _kBuildingDropChestConfig),
                         (), ())
  };
};

// An achievement.
struct CF_AchivementConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;
    std::string _kIconPath;  // in atlas "SymbolIcon"
    std::string _kDescript;
    std::string _kProtoType;  // the kind, by name
    std::string _kConfig;     // key=value settings of the kind
    int _iRank = 0;
    int _iQuality = 0;         // LC_Helper::AchivementQuality
    std::string _kReward;      // contents; xx: none
    int _iIntegralReward = 0;  // points
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kIconPath, _kDescript, _kProtoType, _kConfig, _iRank, _iQuality, _kReward,
                          _iIntegralReward),
                         (), ())
  };
};

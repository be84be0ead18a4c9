// Rows of the game-data tables about units, combat and heroes. The fields are the columns, in their order.
//
// Texts are packed cells (core/tables/cell_text.h). "xx" is an empty one. "unread": a note for people.
#pragma once

#include <boost/describe.hpp>
#include <string>

// A unit type: creatures, buildings, people, bosses.
struct CF_UnitConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;
    std::string _kAliasName;  // in the sketch book and on casualty lists
    std::string _kDescript;
    std::string _kResPath;      // visible model
    std::string _kIconPath;     // in atlas "CharIcon"
    int _iModelType = 0;        // 0 solid, 1 a paper figure with two facings, 2 with four, 3 with eight
    float _fSkeletonScale = 0;  // unread
    float _fMass = 0;
    int _iRenderSortLayer = 0;  // unread
    int _iMoveMode = 0;         // LC_Helper::UnitMoveMode
    int _iRaceType = 0;         // LC_Helper::UnitRaceType
    int _iRank = 0;             // 1 to 9
    float _fPrice = 0;          // of one unit
    int _iTroopShape = 0;       // row of the troop shapes
    std::string _kMoveAudio;    // sounds between bars; xx: none
    std::string _kSelectAudio;
    std::string _kTauntAudio;
    std::string _kDeadAudio;
    float _fCorpseRemainTime = 0;     // seconds
    std::string _kKeyCodeDefine;      // unread
    std::string _kAutoSkillConfig_1;  // CD=;Icon=;AttributeType=;ElementType=;TargetType=;AntiAir=
    std::string _kAutoSkillConfig_2;
    std::string _kAutoSkillConfig_3;
    std::string _kManulSkillConfig_1;  // the same with IconBack=
    int _iBaseCapacityCount = 0;       // for the generator of the level tables, like the next
    float _fPerLevelCapacityCount = 0;
    float _fCapacityRate = 0;          // scales what a spawner keeps alive
    float _fAttributeSPRation_HP = 0;  // shares of the rank's standard
    float _fAttributeSPRation_ATT_MELEE = 0;
    float _fAttributeSPRation_ATT_RANGE = 0;
    float _fAttributeSPRation_ATT_MAGIC = 0;
    float _fAttributeSPRation_DEF_MELEE = 0;
    float _fAttributeSPRation_DEF_RANGE = 0;
    float _fAttributeSPRation_DEF_MAGIC = 0;
    int _iElementResist_ICE = 0;  // 0 to 10
    int _iElementResist_FIRE = 0;
    int _iElementResist_THUNDER = 0;
    int _iElementResist_POISON = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kAliasName, _kDescript, _kResPath, _kIconPath, _iModelType, _fSkeletonScale,
                          _fMass, _iRenderSortLayer, _iMoveMode, _iRaceType, _iRank, _fPrice, _iTroopShape, _kMoveAudio,
                          _kSelectAudio, _kTauntAudio, _kDeadAudio, _fCorpseRemainTime, _kKeyCodeDefine,
                          _kAutoSkillConfig_1, _kAutoSkillConfig_2, _kAutoSkillConfig_3, _kManulSkillConfig_1,
                          _iBaseCapacityCount, _fPerLevelCapacityCount, _fCapacityRate, _fAttributeSPRation_HP,
                          _fAttributeSPRation_ATT_MELEE, _fAttributeSPRation_ATT_RANGE, _fAttributeSPRation_ATT_MAGIC,
                          _fAttributeSPRation_DEF_MELEE, _fAttributeSPRation_DEF_RANGE, _fAttributeSPRation_DEF_MAGIC,
                          _iElementResist_ICE, _iElementResist_FIRE, _iElementResist_THUNDER, _iElementResist_POISON),
                         (), ())
  };
};

// How the attributes of a creature grow: one row for each type and attribute level, 1 to 20.
struct CF_UnitAttributeLevelUp {
  struct DataEntry {
    int _iID = 0;
    std::string _kDescript;  // unread
    int _iUnitTypeID = 0;
    int _iAttributeLevel = 0;
    int _iNeedEXP = 0;  // in all, never deducted
    int _iMaxHP_Base = 0;
    int _iAtt_Physics_Melee_Base = 0;
    int _iAtt_Physics_Range_Base = 0;
    int _iAtt_Magic_Base = 0;
    int _iDef_Physics_Melee_Base = 0;
    int _iDef_Physics_Range_Base = 0;
    int _iDef_Magic_Base = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kDescript, _iUnitTypeID, _iAttributeLevel, _iNeedEXP, _iMaxHP_Base,
                          _iAtt_Physics_Melee_Base, _iAtt_Physics_Range_Base, _iAtt_Magic_Base,
                          _iDef_Physics_Melee_Base, _iDef_Physics_Range_Base, _iDef_Magic_Base),
                         (), ())
  };
};

// The standard body of a rank, which all strength is measured by: level 0 of ranks 1 to 9.
struct CF_UnitAttributeStandard {
  struct DataEntry {
    int _iID = 0;
    std::string _kDescript;  // unread
    int _iRank = 0;
    int _iAttributeLevel = 0;
    int _iStandard_MaxHP = 0;
    int _iStandard_Att_Physics_Melee = 0;
    int _iStandard_Att_Physics_Range = 0;
    int _iStandard_Att_Magic = 0;
    int _iStandard_Def_Physics_Melee = 0;
    int _iStandard_Def_Physics_Range = 0;
    int _iStandard_Def_Magic = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kDescript, _iRank, _iAttributeLevel, _iStandard_MaxHP, _iStandard_Att_Physics_Melee,
                          _iStandard_Att_Physics_Range, _iStandard_Att_Magic, _iStandard_Def_Physics_Melee,
                          _iStandard_Def_Physics_Range, _iStandard_Def_Magic),
                         (), ())
  };
};

// How many units of a type can be held and how far they grow: one row for each type and level, 1 to 5.
struct CF_UnitCapacityLevelUp {
  struct DataEntry {
    int _iID = 0;
    std::string _kDescript;  // unread
    int _iUnitTypeID = 0;
    int _iCapacityLevel = 0;
    int _iNeedEXP = 0;    // in all, never deducted
    int _iUnitCount = 0;  // units of the type that the player can hold
    int _iMaxHP_Ceil = 0;
    int _iAtt_Physics_Melee_Ceil = 0;
    int _iAtt_Physics_Range_Ceil = 0;
    int _iAtt_Magic_Ceil = 0;
    int _iDef_Physics_Melee_Ceil = 0;
    int _iDef_Physics_Range_Ceil = 0;
    int _iDef_Magic_Ceil = 0;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kDescript, _iUnitTypeID, _iCapacityLevel, _iNeedEXP, _iUnitCount, _iMaxHP_Ceil,
                          _iAtt_Physics_Melee_Ceil, _iAtt_Physics_Range_Ceil, _iAtt_Magic_Ceil,
                          _iDef_Physics_Melee_Ceil, _iDef_Physics_Range_Ceil, _iDef_Magic_Ceil),
                         (), ())
  };
};

// The cells that a unit covers on the troop grid.
struct CF_TroopShapeConfig {
  struct DataEntry {
    int _iID = 0;
    int _iSlotCount = 0;
    int _iShapeDec = 0;  // bit p covers column p % 4 and row p / 4
    BOOST_DESCRIBE_CLASS(DataEntry, (), (_iID, _iSlotCount, _iShapeDec), (), ())
  };
};

// Who can be the target of a skill or an effect: whom no condition excludes.
struct CF_UnitFilterConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;  // unread
    bool _bExclude_Self = false;
    bool _bExclude_NotSelf = false;
    bool _bExclude_MoveMode_Ground = false;
    bool _bExclude_NotMoveMode_Ground = false;
    bool _bExclude_MoveMode_Fly = false;
    bool _bExclude_NotMoveMode_Fly = false;
    bool _bExclude_Corpse = false;
    bool _bExclude_NotCorpse = false;  // the living, and corpses that cannot be used
    bool _bExclude_Friend = false;
    bool _bExclude_NotFriend = false;
    std::string _kExclude_RaceTypes;  // races between bars; xx: no test
    std::string _kExclude_NotRaceTypes;
    std::string _kExclude_UnitTypeIDs;
    std::string _kExclude_NotUnitTypeIDs;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _bExclude_Self, _bExclude_NotSelf, _bExclude_MoveMode_Ground,
                          _bExclude_NotMoveMode_Ground, _bExclude_MoveMode_Fly, _bExclude_NotMoveMode_Fly,
                          _bExclude_Corpse, _bExclude_NotCorpse, _bExclude_Friend, _bExclude_NotFriend,
                          _kExclude_RaceTypes, _kExclude_NotRaceTypes, _kExclude_UnitTypeIDs, _kExclude_NotUnitTypeIDs),
                         (), ())
  };
};

// What units of a type say by themselves: lines parted by ";".
struct CF_UnitTalkConfig {
  struct DataEntry {
    int _iID = 0;        // the unit type
    std::string _kName;  // unread
    std::string _kFriendTalkContent_DayLight;
    std::string _kFriendTalkContent_DayDark;
    std::string _kEnemyTalkContent_DayLight;
    std::string _kEnemyTalkContent_DayDark;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kFriendTalkContent_DayLight, _kFriendTalkContent_DayDark,
                          _kEnemyTalkContent_DayLight, _kEnemyTalkContent_DayDark),
                         (), ())
  };
};

// What lasts on a unit for a while.
struct CF_BuffConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kDescript;  // unread
    int _iBuffType = 0;      // LC_Helper::BuffType
    int _iLevel = 0;
    std::string _kProtoType;   // the kind, by name
    std::string _kParameters;  // key=value settings of the kind
    std::string _kIconPath;    // in atlas "MiscIcon"
    std::string _kGfxConfig;   // effect|node|whole seconds; xx: none
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kDescript, _iBuffType, _iLevel, _kProtoType, _kParameters, _kIconPath, _kGfxConfig),
                         (), ())
  };
};

// What a skill does at the moment it hits.
struct CF_SkillEffectConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;          // unread
    std::string _kEffectType;    // the kind, by name
    std::string _kEffectConfig;  // key=value settings of the kind
    BOOST_DESCRIBE_CLASS(DataEntry, (), (_iID, _kName, _kEffectType, _kEffectConfig), (), ())
  };
};

// A hero who leads the troop.
struct CF_HeroConfig {
  struct DataEntry {
    int _iID = 0;
    std::string _kName;
    std::string _kDescript;  // unread
    std::string _kIconPath;  // in atlas "CharIcon"
    std::string _kUIModelRes;
    int _iRace = 0;
    int _iRank = 0;
    std::string _kModelPath;     // unread
    std::string _kSkillCastGfx;  // effect at the target of a cast
    std::string _kSkillTypeIDs;  // skills between bars
    std::string _kEXPConfig;     // ten totals between bars, one for each level
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _kName, _kDescript, _kIconPath, _kUIModelRes, _iRace, _iRank, _kModelPath,
                          _kSkillCastGfx, _kSkillTypeIDs, _kEXPConfig),
                         (), ())
  };
};

// One level of a hero's skill: 0 to 10 for each skill.
struct CF_HeroSkillConfig {
  struct DataEntry {
    int _iID = 0;  // only a number; skill and level are the key
    int _iSkillTypeID = 0;
    int _iSkillLevel = 0;
    std::string _kName;  // unread
    std::string _kDescript;
    std::string _kIconPath;  // in atlas "SkillIcon"
    int _iSkillType = 0;     // unread
    bool _bShowCastGfx = false;
    bool _bCanUsedInFOW = false;     // may aim into the mist
    int _iLevelUpCost = 0;           // magic force
    int _iCostMagic = 0;             // energy for one cast
    int _iCD = 0;                    // seconds
    std::string _kSkillConfig;       // Lua script
    std::string _kSkillLevelConfig;  // handed to the script as it is
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (_iID, _iSkillTypeID, _iSkillLevel, _kName, _kDescript, _kIconPath, _iSkillType, _bShowCastGfx,
                          _bCanUsedInFOW, _iLevelUpCost, _iCostMagic, _iCD, _kSkillConfig, _kSkillLevelConfig),
                         (), ())
  };
};

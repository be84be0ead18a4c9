/*
 * Builds a player for tests, either on a small set of tables made here in code or on the whole
 * game's data. Each helper fills the tables for one subject, and SmallTables joins them into a set
 * whose rows refer to each other by number. The constructor hands the tables to the game's
 * singletons and loads the player's records only after that. SavedState turns those records into
 * bytes that can be compared.
 */
#include "harness/player_run.h"

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/scripts/lua_manager.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/time_manager.h"
#include "core/tables/game_data_lookup.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/scene_object.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_sections.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/tutorials/tutorial_manager.h"

namespace {

// One unit takes 27 rows: itself, the formula that shares its number, 20 attribute levels and 5
// capacity levels. iPre is the number of the formula that comes before, 0 for a root.
void AddUnit(LC_DBManager& kTables, int iID, int iRank, int iPre, const std::string& kPath, const std::string& kCost) {
  CF_UnitConfig::DataEntry kUnit;
  kUnit._iID = iID;
  kUnit._kName = kUnit._kAliasName = "Unit " + std::to_string(iID);
  kUnit._iRaceType = 1;
  kUnit._iRank = iRank;
  kUnit._iMoveMode = 2;
  kUnit._fPrice = 10;
  // Both shapes named here, 1 and 4, have their rows in SmallTables; another number would need a
  // row there too.
  kUnit._iTroopShape = iRank == 1 ? 1 : 4;
  kUnit._fAttributeSPRation_HP = kUnit._fAttributeSPRation_ATT_MELEE = kUnit._fAttributeSPRation_DEF_MELEE = 1;
  kTables.m_kCSVUnitConfig.Store(kUnit);

  CF_FormulaConfig::DataEntry kFormula;
  kFormula._iID = iID;
  kFormula._kName = kUnit._kName;
  kFormula._iFormulaType = 200;
  kFormula._iFormulaRaceType = 1;
  kFormula._iFormulaRank = iRank;
  kFormula._iPreFormulaID = iPre;
  kFormula._kPreUnitAttributeRequest = "xx";
  kFormula._iMagicCircleItemTypeID = 231001;
  kFormula._kSephirotPath = kPath;
  kFormula._kCompositeCost = kCost;
  kTables.m_kCSVFormulaConfig.Store(kFormula);

  for (int iLevel = 1; iLevel <= 20; ++iLevel) {
    CF_UnitAttributeLevelUp::DataEntry kRow;
    // The level takes the last two digits, so 111001 at level 20 has row 11100120. Rows of
    // different units cannot meet while there are fewer than 100 levels.
    kRow._iID = iID * 100 + iLevel;
    kRow._iUnitTypeID = iID;
    kRow._iAttributeLevel = iLevel;
    kRow._iNeedEXP = (iLevel - 1) * (iLevel + 2) * 25;  // 0, 100, 250, 450 ...
    // Grows from 51 at level 1 to 70 at level 20, which just equals the lowest ceiling below, 60 +
    // 10 at capacity level 1. Steeper growth would put the base above that ceiling.
    kRow._iMaxHP_Base = kRow._iAtt_Physics_Melee_Base = kRow._iDef_Physics_Melee_Base = 50 + iLevel;
    kRow._iDef_Physics_Range_Base = kRow._iDef_Magic_Base = 40;
    kTables.m_kCSVUnitAttributeLevelUp.Store(kRow);
  }
  for (int iLevel = 1; iLevel <= 5; ++iLevel) {
    CF_UnitCapacityLevelUp::DataEntry kRow;
    kRow._iID = iID * 10 + iLevel;
    kRow._iUnitTypeID = iID;
    kRow._iCapacityLevel = iLevel;
    kRow._iNeedEXP = (iLevel - 1) * 25;
    // 30, 40, 50, 60 and 70 units; the 30 of level 1 is what the header promises to tests.
    kRow._iUnitCount = 20 + 10 * iLevel;
    kRow._iMaxHP_Ceil = kRow._iAtt_Physics_Melee_Ceil = kRow._iDef_Physics_Melee_Ceil = kRow._iDef_Physics_Range_Ceil =
      kRow._iDef_Magic_Ceil = 60 + 10 * iLevel;
    kTables.m_kCSVUnitCapacityLevelUp.Store(kRow);
  }
}

// Stores an item and a formula under the same number, also when kCost is "xx". iEvolved is stored
// as it comes, so the caller has to add the row that it names, as 221002 is added for 221001.
void AddItem(LC_DBManager& kTables, int iID, int iType, int iRace, float fPrice, int iEvolved, const std::string& kFood,
             const std::string& kCost) {
  CF_ItemConfig::DataEntry kItem;
  kItem._iID = iID;
  kItem._kName = kItem._kAliasName = "Item " + std::to_string(iID);
  kItem._iItemType = iType;
  kItem._iRaceType = iRace;
  kItem._iRank = 1;
  kItem._fPrice = fPrice;
  kItem._kDecompositeContent = "100 1 0 1|100 2 0 1|100 3 0 1|100 21 0 1";
  kItem._iEvolveItemTypeID = iEvolved;
  kItem._kItemFood_PositiveEffect = kFood;
  kItem._iEatStandardMC = 3000;
  kItem._fEatPriceScale_Human = kItem._fEatPriceScale_Orc = kItem._fEatPriceScale_Wild = kItem._fEatPriceScale_Devil =
    kItem._fEatPriceScale_Undead = kItem._fEatPriceScale_Fantanstic = 1;
  kTables.m_kCSVItemConfig.Store(kItem);

  CF_FormulaConfig::DataEntry kFormula;
  kFormula._iID = iID;
  kFormula._kName = kItem._kName;
  kFormula._iFormulaType = 300;
  kFormula._iFormulaRaceType = iRace;
  kFormula._iFormulaRank = 1;
  kFormula._kPreUnitAttributeRequest = kFormula._kSephirotPath = "xx";
  kFormula._kCompositeCost = kCost;
  kTables.m_kCSVFormulaConfig.Store(kFormula);
}

void AddPrices(LC_DBManager& kTables) {
  int iID = 0;
  // Rows are numbered from 1 in the order of the calls, so a price put in the middle shifts the
  // numbers of all after it.
  const auto Add = [&](int iMain, int iSub, float fPrice) {
    kTables.m_kCSVPriceConfig.Store({++iID, "", iMain, iSub, fPrice});
  };
  for (int iCash : {CT_SALT, CT_SULFUR, CT_ACID, CT_COIN}) Add(VT_CASH, iCash, 1);
  for (int iCash : {CT_WATER, CT_FIRE, CT_SOIL, CT_AIR}) Add(VT_CASH, iCash, 2);
  // Steps by number from CT_LEAD to CT_SILVER, and so takes in whatever enumerators have values
  // between them.
  for (int iCash = CT_LEAD; iCash <= CT_SILVER; ++iCash) Add(VT_CASH, iCash, 2);
  Add(VT_CASH, CT_CHALLENGE_COIN, 5);
  Add(VT_ATTRIBUTE_EXP, 0, 0.25f);
  Add(VT_CAPACITY_EXP, 0, 1);
  Add(VT_UNIT_MORALE, 0, 0.5f);
  for (int iType : {0, 1, 2, 3, 4, 5, 6, 10, 11, 21, 22, 23, 24}) Add(VT_ATTRIBUTE, iType, 2);
  for (int iRank = 1; iRank <= 10; ++iRank) Add(VT_UNIT_ATTRIBUTE_VALUE_SCALE, iRank, 1);
}

void AddHeroes(LC_DBManager& kTables) {
  for (int iHero : {10001, 10002}) {
    CF_HeroConfig::DataEntry kHero;
    kHero._iID = iHero;
    kHero._kName = "Hero " + std::to_string(iHero);
    kHero._iRace = 1;
    kHero._iRank = 3;
    // Hero 10001 gets skills 1001 and 1002, hero 10002 gets 2001 and 2002. The same numbers go
    // into the hero's text and into the skill rows below, and the two must agree.
    const int iFirstSkill = iHero == 10001 ? 1001 : 2001;
    kHero._kSkillTypeIDs = std::to_string(iFirstSkill) + "|" + std::to_string(iFirstSkill + 1);
    kHero._kEXPConfig = "0|100|300|600|1000|1600|2500|4000|6500|10000";
    kTables.m_kCSVHeroConfig.Store(kHero);
    for (int iSkill : {iFirstSkill, iFirstSkill + 1})
      for (int iLevel = 0; iLevel <= 10; ++iLevel) {
        CF_HeroSkillConfig::DataEntry kSkill;
        kSkill._iID = iSkill * 100 + iLevel;
        kSkill._iSkillTypeID = iSkill;
        kSkill._iSkillLevel = iLevel;
        kSkill._kName = "Skill " + std::to_string(iSkill);
        // Costs 0 at levels 0 and 1, 2 at level 2 and 18 at level 10. Without the case for level 0
        // the formula would give -2.
        kSkill._iLevelUpCost = iLevel > 0 ? 2 * (iLevel - 1) : 0;
        kSkill._iCostMagic = 20;
        kSkill._iCD = 10;
        kTables.m_kCSVHeroSkillConfig.Store(kSkill);
      }
  }
}

void AddAreas(LC_DBManager& kTables) {
  for (int iArea : {100001, 100002, 100003, 100005}) {
    CF_WorldAreaConfig::DataEntry kArea;
    kArea._iID = iArea;
    kArea._kName = "Area " + std::to_string(iArea);
    kArea._iRaceType = 1;
    kArea._kWorldAreaFunc = "xx";
    kArea._fAutoProductPrice = 2;
    kArea._iAutoProduct_TimeLimit = 24;
    kArea._kAutoProduct_ContentList = "100 1 0 1|100 21 0 1";
    kArea._iRebelCDInHour = 12;
    kTables.m_kCSVWorldAreaConfig.Store(kArea);
    // The story row takes the number of its area, so that one number finds both.
    CF_StoryDifficultConfig::DataEntry kStory;
    kStory._iID = iArea;
    kStory._iDifficultLevel = 1;
    kStory._iStandardMC = 2500;
    kStory._iGiveMagicForce = iArea == 100001 ? 5 : 8;
    kStory._iPrice = 300;
    kStory._kVictoryFixReward = "2000 111102 0 1";
    kTables.m_kCSVStoryDifficultConfig.Store(kStory);
  }
}

void AddDrops(LC_DBManager& kTables) {
  const std::string kCash = "Type=100;CashType=MainCash", kItem = "Type=300;ItemType=10|20|30;MinRank=1;MaxRank=3";
  for (int iDrop : {10003, 20001, 40204, 50202, 60204})
    kTables.m_kCSVDropConfig.Store({iDrop, "", iDrop == 20001 ? kCash : kItem, "xx", "xx", "xx"});
  CF_RewardConfig::DataEntry kReward;
  kReward._iID = 101;
  // The drops named in these lists, 40204 and 20001, have their rows from the loop above; a new
  // number here needs one as well.
  kReward._kChestConfig_Common = "3=40204|20001;1=20001";
  kReward._kChestConfig_Human = "2=20001|40204";
  kReward._kChestConfig_Orc = kReward._kChestConfig_Undead = kReward._kChestConfig_Wild = kReward._kChestConfig_Devil =
    kReward._kChestConfig_Fantanstic = "xx";
  kTables.m_kCSVRewardConfig.Store(kReward);
}

void UseTheGamesData() {
  LC_DBManager::LoadDBAssetSync();
  LC_DBHelper::Instance().Init();
  // A pool manager is copied from its template only when there is none yet. The copy has to make
  // itself the instance, because Init is called on that without a test.
  if (!UT_PrefabPoolManager::Instance())
    platform::copyObject(*platform::load<platform::ObjectTemplate>("Managers/UT_PrefabPoolManager"));
  UT_PrefabPoolManager::Instance()->Init();
  LA_LuaManager::Instance()->Init();
  LC_AchivementManager::Instance()->Init();
}

// The list is built once, and without scripts there is nothing to teach.
void SkipTutorials() {
  LC_Asset_Tutorial& kRecord = Player().m_kAsset_Tutorial;
  // The marks on 10001 to 10012 and 20001 to 20012 are there for the manager to read. So
  // LoadDataFromAsset stands between them and ReUse.
  for (int i = 1; i <= 12; ++i) {
    kRecord.SetTutorialComplete(10000 + i, true);
    kRecord.SetTutorialComplete(20000 + i, true);
  }
  LC_TutorialManager::Instance()->LoadDataFromAsset();
  kRecord.ReUse();
}

}  // namespace

// Makes a new set at each call, so a test can change its own without touching another's.
std::shared_ptr<LC_DBManager> SmallTables() {
  auto kTables = std::make_shared<LC_DBManager>();
  kTables->m_kCSVTroopShapeConfig.Store({1, 1, 1});
  kTables->m_kCSVTroopShapeConfig.Store({4, 4, 51});  // a square of 2 x 2
  AddUnit(*kTables, 111001, 1, 0, "xx", "100 1 0 6|100 2 0 4");
  AddUnit(*kTables, 111102, 2, 111001, "21|22|23", "100 1 0 8|100 3 0 6");
  AddItem(*kTables, 211002, LC_Helper::IT_FOOD, 1001, 25, 0, "MAX_HP=1;DEF_MAGIC=0.5",
          "300 221001 0 1|100 21 0 2|100 22 0 2");
  AddItem(*kTables, 221001, LC_Helper::IT_ELEMENT, 1001, 20, 221002, "xx", "xx");
  AddItem(*kTables, 221002, LC_Helper::IT_ELEMENT, 1001, 60, 0, "xx", "xx");
  AddItem(*kTables, 223001, LC_Helper::IT_ELEMENT, 1003, 20, 0, "xx", "xx");
  AddItem(*kTables, 231001, LC_Helper::IT_MAGIC_CIRCLE, 1001, 25, 0, "xx", "300 221001 0 1|100 23 0 2|100 24 0 2");
  // The race follows from the number: 211001 gives 1001 + 0 / 1000 = 1001, 212001 gives 1002, and
  // 214001 gives 1004.
  for (int iFailure : {211001, 212001, 213001, 214001})
    AddItem(*kTables, iFailure, LC_Helper::IT_FOOD, 1001 + (iFailure - 211001) / 1000, 5, 0, "MAX_HP=1", "xx");
  CF_UnitAttributeStandard::DataEntry kStandard;
  kStandard._iID = kStandard._iRank = 9;
  kStandard._iStandard_MaxHP = kStandard._iStandard_Att_Physics_Melee = kStandard._iStandard_Att_Physics_Range =
    kStandard._iStandard_Att_Magic = kStandard._iStandard_Def_Physics_Melee = kStandard._iStandard_Def_Physics_Range =
      kStandard._iStandard_Def_Magic = 300;
  kTables->m_kCSVUnitAttributeStandard.Store(kStandard);
  AddPrices(*kTables);
  AddHeroes(*kTables);
  AddAreas(*kTables);
  AddDrops(*kTables);
  return kTables;
}

// The base class is built first, so the run stands before player is bound to the asset manager,
// whose instance must exist by then. kChange is called only for the small tables; with wholeGame
// it is ignored.
PlayerRun::PlayerRun(const std::function<void(LC_DBManager&)>& kChange, TestSetup kSetup)
  : TestRun(kSetup), player(*LC_AssetManager::Instance()) {
  GS_Debug::EnableLog(true);
  if (!UT_TimeManager::Instance()) platform::makeObject("Clock").add<UT_TimeManager>();
  LC_MessageManager::Instance()->Init();
  player.Init();
  if (kSetup.wholeGame) {
    UseTheGamesData();
  } else {
    auto kTables = SmallTables();
    // Comes before CreateInstance and Init, so that whatever these take from the tables already
    // holds the changes.
    if (kChange) kChange(*kTables);
    LC_DBManager::CreateInstance(kTables);
    LC_DBHelper::Instance().Init();
    SkipTutorials();
  }
  player.StandAlone_LoadAssets();
  LC_AchivementManager::Instance()->LoadDataFromAsset();
  // Drops what the setup itself has logged, so that a test starts with an empty log.
  forgetLog();
}

// Each section writes its part of the player into one message, and the encoded bytes come back as
// a string that can be compared with ==. They may include zeros, so go by its size and not by a
// terminator.
std::string PlayerRun::SavedState() const {
  Protocol::MG_Assets_Data kState;
  for (const AssetSection& kSection : AssetSections()) kSection.Save(player, kState);
  const auto kBytes = EncodeMessage(kState);
  return {kBytes->begin(), kBytes->end()};
}

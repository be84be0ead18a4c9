#include "tools/content_check/table_check.h"

#include "core/tables/game_data.h"
#include "harness/folders.h"
#include "harness/test_run.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <algorithm>

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class GameTables : public testing::Test {
protected:
  TestRun run{{.wholeGame = true}};
  const TableFiles sound = ReadTableFiles(sourceFolder() / "content/tables");

  static auto FindRow(TableFile& file, const std::string& id) {
    return std::find_if(file.rows.begin(), file.rows.end(), [&](const auto& row) { return row[0] == id; });
  }
  static size_t ColumnOf(const std::string& table, std::string_view name) {
    LC_DBManager tables;
    for (const GameTableBase* each : tables.Tables())
      for (size_t i = 0; i < each->RowClass().fields.size(); ++i)
        if (each->Name() == table && each->RowClass().fields[i].name == name) return i;
    throw std::runtime_error(table + " has no column " + std::string(name));
  }
};

TEST_F(GameTables, keepEveryRule) { EXPECT_THAT(CheckTables(sound), IsEmpty()); }

TEST_F(GameTables, withABrokenCellAreRefusedByFileRowAndColumn) {
  struct Case {
    std::string table, row, column, value, words;
  };
  const Case cases[] = {
    // every table
    {"CashConfig", "21", "_kDescript", "Heavy  with hope.", "a blank too many"},
    {"UnitConfig", "111102", "_iID", "111104", "the id stands twice"},
    // units and their growth
    {"UnitConfig", "111104", "_iRank", "12", "12 is not from 1 to 9"},
    {"UnitConfig", "111104", "_iRaceType", "200", "creatures have ids below 200000"},
    {"UnitConfig", "111104", "_iMoveMode", "3", ""},
    {"UnitConfig", "111104", "_kName", "Salt, Knight", "a comma"},
    {"UnitConfig", "111104", "_fAttributeSPRation_HP", "0", "0 is not above 0"},
    {"UnitConfig", "111104", "_iElementResist_ICE", "11", ""},
    {"UnitConfig", "111104", "_fCorpseRemainTime", "0.5", ""},
    {"UnitConfig", "111104", "_iTroopShape", "9", "is no row of TroopShapeConfig"},
    {"UnitConfig", "111104", "_kIconPath", "Char_1", "atlas CharIcon has no sprite Char_1"},
    {"UnitConfig", "111104", "_kResPath", "Unit_1", "the unit pool has no unit Unit_1"},
    {"UnitConfig", "111104", "_iMoveMode", "4", "needs LC_State_UnitCantFly"},
    {"UnitConfig", "111104", "_kDeadAudio", "UE_Unit_Dead_1|UE_Sigh", "there is no Sounds/Effects/UE_Sigh.ogg"},
    {"UnitConfig", "111104", "_kAutoSkillConfig_1", "xx", "1 skills of m_eStateType=\"ST_SKILL_1\" instead of 0"},
    {"UnitConfig", "111104", "_kAutoSkillConfig_1", "CD=1.5;Icon=Skill_ST", "AttributeType is missing"},
    {"UnitConfig", "111104", "_kAutoSkillConfig_2",
     "CD=0;Icon=Skill_ST;AttributeType=UAT_ATT_MAGIC;ElementType=DET_NONE;TargetType=1;AntiAir=0",
     "the unit has no attack of this kind"},
    {"TroopShapeConfig", "5", "_iSlotCount", "4", "is not the number of cells"},
    {"TroopShapeConfig", "5", "_iShapeDec", "14", "no cell lies in the first column"},
    {"UnitAttributeLevelUp", "2", "_iNeedEXP", "0", "rises from level to level"},
    {"UnitAttributeLevelUp", "2", "_iAttributeLevel", "1", "the level stands twice"},
    {"UnitAttributeLevelUp", "1", "_iMaxHP_Base", "999", "above the ceiling of capacity level 1"},
    {"UnitAttributeStandard", "9", "_iStandard_Att_Magic", "0", ""},
    {"UnitCapacityLevelUp", "1", "_iUnitCount", "10", "a new game gives 11"},
    {"UnitCapacityLevelUp", "2", "_iMaxHP_Ceil", "1", "falls with the level"},
    {"UnitTalkConfig", "113001", "_kEnemyTalkContent_DayDark", "My hour.;", "a line is empty"},
    // skills
    {"SkillEffectConfig", "20010101", "_kEffectConfig", "Gfx=Fx_Hit_Blade;Audio=UE_Hit_Bald;Color=1 1 1",
     "UE_Hit_Bald"},
    {"SkillEffectConfig", "20010502", "_kEffectConfig", "MaxMass=4;PunchForce=3", "1 parts instead of 2"},
    {"SkillEffectConfig", "20010701", "_kEffectConfig", "UnitTypeID=200001;UnitLifeTime=20", "is not a creature"},
    {"SkillEffectConfig", "20011401", "_kEffectConfig", "BuffTypeID=500101;Time=8;Probability=0", ""},
    {"BuffConfig", "500207", "_kParameters",
     "DamageType=DT_MAGIC;DamageElementType=DET_POISON;DamageRate=0.05;DamageStepTime=0.1;SkillEffectID=20010101",
     "0.3 seconds"},
    {"BuffConfig", "500102", "_kParameters", "DEF_MAGICK=0|3000", "is not an attribute's name"},
    {"BuffConfig", "500102", "_kGfxConfig", "Fx_Common_Bluff|head|2", "Fx_Common_Bluff"},
    {"BuffConfig", "500102", "_kProtoType", "Changeattribute", "there is no such kind"},
    {"UnitFilterConfig", "1", "_bExclude_NotCorpse", "1", "nobody passes this filter"},
    {"HeroConfig", "10001", "_kEXPConfig", "0|100|300|600|1000|1600|2500|4000|6500", "ten rising numbers"},
    {"HeroConfig", "10001", "_kUIModelRes", "UI_Hero_7", "there is no model UI_Hero_7"},
    {"HeroConfig", "10001", "_kSkillTypeIDs", "1001|1009", "1009 is no skill"},
    {"HeroSkillConfig", "100101", "_iLevelUpCost", "2", "the first level costs nothing"},
    {"HeroSkillConfig", "100305", "_kSkillLevelConfig", "UnitTypeID=7;Count=4", "is not a row of UnitConfig"},
    // economy
    {"PriceConfig", "1", "_fPrice", "0", "0 is not above 0"},
    {"ItemConfig", "213002", "_kDecompositeContent", "300 223003 0 1", "more than a third"},
    {"ItemConfig", "213002", "_kItemFood_PositiveEffect", "ATT_SPEED=1", "is not something that food can raise"},
    {"ItemConfig", "223001", "_iEvolveItemTypeID", "213002", ""},
    {"FormulaConfig", "111104", "_iPreFormulaID", "112001", "is no unit formula of the same race"},
    {"FormulaConfig", "111104", "_iRootFormulaID", "0", "is not that of the unit before"},
    {"FormulaConfig", "113205", "_iPreFormulaID", "113102", "begins a second side line"},
    {"FormulaConfig", "113205", "_iPreFormulaID", "113001", "runs through unit 113102: let it follow that one"},
    {"FormulaConfig", "111104", "_kSephirotPath", "27|27", "different metals"},
    {"FormulaConfig", "111104", "_kPreUnitAttributeRequest", "MAX_HP=9999", "more than the unit before can reach"},
    {"FormulaConfig", "111104", "_kCompositeCost", "100 1 0 36|100 2 0 17", "is worth 53 and the unit 54"},
    {"FormulaConfig", "111104", "_kCompositeCost", "100 1 0 54",
     "needs two contents, for which the troop's list has room"},
    {"FormulaConfig", "213002", "_kCompositeCost", "300 223001 0 1|100 25 0 2|100 25 0 2",
     "twice its rank of two metals"},
    {"DropConfig", "30001", "_kContents4", "Type=300;ItemType=20;MinRank=8;MaxRank=9", "no item matches"},
    {"DropConfig", "30001", "_kContents1", "Type=100;CashType=Cash", "is not MainCash"},
    {"RewardConfig", "102", "_kChestConfig_Common", "0=20001", "is not a number above 0"},
    {"RewardConfig", "102", "_kChestConfig_Human", "2=40204|20001", "is no cash"},
    // the world
    {"WorldAreaConfig", "100009", "_kSceneResName", "Scene_Area_Nowhere", "is no scene of the package"},
    {"WorldAreaConfig", "100009", "_kSceneResName", "Scene_Area_Marsh", "the story of one area only"},
    {"WorldAreaConfig", "100012", "_iID", "199999", "Scenes/Scene_MainMap.xml has this m_iWorldAreaID"},
    {"WorldAreaConfig", "100009", "_iTalkIDAfterStoryFight", "990", "there is no Talk/Talk_990.xml"},
    {"WorldAreaConfig", "100006", "_kWorldAreaFunc", "FuncType=WFT_MARKET;FuncID=1", "another area has this function"},
    {"WorldAreaConfig", "100002", "_kAutoProduct_ContentList", "100 200 0 0", "has no count"},
    {"StoryDifficultConfig", "100002", "_iNeedMagicForce", "999", "the areas before it give only"},
    {"StoryDifficultConfig", "100002", "_kUnitsConfig_Elite", "Rank=1;Count=3", "Rate is missing"},
    {"StoryDifficultConfig", "100002", "_iDropRewardConfigID", "999", "is no row of RewardConfig"},
    {"RebelDifficultConfig", "12", "_iStandardMC", "99999", "is not below that of the next step"},
    {"DungeonDifficultConfig", "3", "_kMapSize", "3 2", "a smallest and a largest size"},
    {"DungeonDifficultConfig", "3", "_iRewardConfigID", "0", "is no row of RewardConfig"},
    {"ChallengeEndlessConfig", "2", "_iVictoryRewardChallengeCoin", "1", "falls from level to level"},
    {"AchivementConfig", "1002", "_kConfig", "Count=999", "can never be reached"},
    {"AchivementConfig", "1041", "_kConfig", "UnitID=116209;Count=10", "no battle of the story has this enemy"},
    {"AchivementConfig", "1002", "_kProtoType", "AT_UNLOCK_AREA", "there is no such kind"}};
  for (const Case& broken : cases) {
    TableFiles files = sound;
    TableFile& file = files[broken.table];
    const auto row = FindRow(file, broken.row);
    ASSERT_NE(row, file.rows.end()) << broken.table << " " << broken.row;
    (*row)[ColumnOf(broken.table, broken.column)] = broken.value;
    const std::string id = broken.column == "_iID" ? broken.value : broken.row;
    EXPECT_THAT(CheckTables(files), Contains(testing::AllOf(StartsWith(broken.table + ".csv:"),
                                                            HasSubstr(": row " + id + ", " + broken.column + ": "),
                                                            HasSubstr(broken.words))))
      << broken.table << " " << broken.row << " " << broken.column << "=" << broken.value;
  }
}

TEST_F(GameTables, withoutARowThatIsAskedForAreRefused) {
  struct Case {
    std::string table, row, fault;
  };
  const Case cases[] = {
    {"UnitConfig", "200002", "UnitConfig.csv: row 200002: is missing"},
    {"FormulaConfig", "116209", "FormulaConfig.csv: unit 116209: has no formula"},
    {"UnitCapacityLevelUp", "5", "UnitCapacityLevelUp.csv: unit 111001: lacks the levels 5"},
    {"UnitAttributeStandard", "9", "UnitAttributeStandard.csv: rank 9, level 0: is missing"},
    {"PriceConfig", "12", "PriceConfig.csv: 100 25: has no price"},
    {"HeroSkillConfig", "100305", "HeroSkillConfig.csv: skill 1003: lacks the levels 5"},
    {"StoryDifficultConfig", "100012", ": row 100012, _iID: has no row in StoryDifficultConfig"},
    {"WorldAreaConfig", "100006", "WorldAreaConfig.csv: _kWorldAreaFunc: no area has WFT_MINIGAME_SLOTMACHINE"},
    {"ChallengePushConfig", "100", "ChallengePushConfig.csv: row 100: is missing"}};
  for (const Case& missing : cases) {
    TableFiles files = sound;
    TableFile& file = files[missing.table];
    const auto row = FindRow(file, missing.row);
    ASSERT_NE(row, file.rows.end()) << missing.table << " " << missing.row;
    file.rows.erase(row);
    EXPECT_THAT(CheckTables(files), Contains(HasSubstr(missing.fault)));
  }
}

TEST_F(GameTables, withAFormulaThatNoLandGivesAreRefused) {
  TableFiles files = sound;
  const size_t rewards = ColumnOf("StoryDifficultConfig", "_kVictoryFixReward");
  std::erase_if(files["StoryDifficultConfig"].rows,
                [&](const auto& land) { return land[rewards].find("2000 112001 ") != std::string::npos; });
  EXPECT_THAT(CheckTables(files),
              Contains(HasSubstr(": row 112001, _iPreFormulaID: the player can never discover it")));
}

}  // namespace

// Rules on the world and its battles: areas, ladders of difficulty, challenges, achievements.
#include "tools/content_check/table_check_row.h"

#include "core/shared/protocol_enums.h"
#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_area.h"
#include "platform/ground/description/element.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/system/files.h"

#include <algorithm>
#include <limits>
#include <map>
#include <set>

using namespace LC_Helper;

namespace {

using Area = CF_WorldAreaConfig::DataEntry;
using Story = CF_StoryDifficultConfig::DataEntry;
using Achivement = CF_AchivementConfig::DataEntry;

constexpr int highestDifficulty = 30;
constexpr size_t productCells = 5;  // of the ring from which the player picks

const KeyRules& ChestRules() {
  static const KeyRules rules{{"Price", Rules::aboveZero}, {"Rate", Rules::share}};
  return rules;
}

// The enemy columns that the map scripts read.
template<class Row> void CheckEnemies(RowCheck& row, const Row& battle) {
  static const KeyRules rules{{"Rank", Rules::wholeAboveZero},
                              {"Rate", Rules::wholeAboveZero},
                              {"Count", Rules::whole}};
  for (const std::string* units :
       {&battle._kUnitsConfig_Minor, &battle._kUnitsConfig_Normal, &battle._kUnitsConfig_Elite})
    row.Keys(*units, rules);
  if constexpr (requires { battle._kUnitFormulaRank; })
    row.Require(row.Ids(battle._kUnitFormulaRank, Rules::wholeAboveZero).size() == 3, &battle._kUnitFormulaRank,
                "needs the ranks minor|normal|elite");
}

template<class Row> void CheckDrops(RowCheck& row, const Row& battle, const int& reward) {
  row.Require(battle._iPrice > 0, &battle._iPrice, "is not above 0");
  row.Require(row.Tables().m_kCSVRewardConfig.ContainsID(reward), &reward, "is no row of RewardConfig");
  for (const std::string* chest : {&battle._kCreatureDropConfig, &battle._kBuildingDropConfig})
    if (!IsEmptyCell(*chest)) row.Keys(*chest, ChestRules());
}

template<class Row> void CheckSpoils(RowCheck& row, const Row& battle) {
  row.InRange(battle._iDifficultLevel, 1, highestDifficulty);
  row.Require(row.Tables().m_kCSVRewardConfig.ContainsID(battle._iVictoryOtherRewardConfigID),
              &battle._iVictoryOtherRewardConfigID, "is no row of RewardConfig");
  CheckDrops(row, battle, battle._iDropRewardConfigID);
}

// Those that the main map shows. Without its place there nobody reaches a land.
std::set<int> AreasOfTheMap() {
  std::set<int> areas;
  const auto scene = platform::load<platform::SceneFile>("Scenes/Scene_MainMap");
  if (!scene) return areas;
  for (const platform::Prototype& root : scene->roots)
    for (const LC_MapLogic_MainMap* map : root->findBelow<LC_MapLogic_MainMap>(/*alsoOff=*/true))
      for (const auto& area : map->m_kWorldAreaList)
        if (area) areas.insert(area->m_iWorldAreaID);
  return areas;
}

void CheckTalk(RowCheck& row, const int& talk) { row.RequireFile("Talk/Talk_" + std::to_string(talk) + ".xml", &talk); }

void CheckArea(RowCheck& row, const Area& area, std::map<std::string, int>& functions) {
  row.Require(row.Tables().m_kCSVStoryDifficultConfig.ContainsID(area._iID), &area._iID,
              "has no row in StoryDifficultConfig");
  row.InRange(area._iRaceType, URT_CREATURE_HUMAN, URT_CREATURE_FANTANSTIC);
  row.Require(platform::fileExists(platform::packageFolder() + "/Scenes/" + area._kSceneResName + ".xml"),
              &area._kSceneResName, "is no scene of the package");
  CheckTalk(row, area._iTalkIDBeforeStoryFight);
  CheckTalk(row, area._iTalkIDAfterStoryFight);
  const KeyValues enemy =
    row.Keys(area._kStoryFightEnemyConfig,
             {{"Model", Rules::text}, {"CameraPos", Rules::threeNumbers}, {"CameraRot", Rules::threeNumbers}});
  if (const auto* model = enemy.find("Model"))
    row.RequireFile("Models/" + model->front() + ".xml", &area._kStoryFightEnemyConfig);
  if (!IsEmptyCell(area._kWorldAreaFunc)) {
    const KeyValues keys =
      row.Keys(area._kWorldAreaFunc,
               {{"FuncType", {IsNameOf<WorldAreaFuncType>, "an area function"}}, {"FuncID", Rules::wholeAboveZero}});
    if (const auto* function = keys.find("FuncType"))
      row.Require(++functions[function->front()] == 1, &area._kWorldAreaFunc, "another area has this function");
  }

  row.Above(area._fAutoProductPrice, 0);
  row.Require(area._iAutoProduct_TimeLimit > 0, &area._iAutoProduct_TimeLimit, "is not above 0");
  row.Require(area._iRebelCDInHour > 0, &area._iRebelCDInHour, "is not above 0");
  const auto products = row.Contents(area._kAutoProduct_ContentList);
  row.Require(products.size() <= productCells, &area._kAutoProduct_ContentList,
              "the player can pick from five products");
  const float worth = static_cast<float>(area._iAutoProduct_TimeLimit) * area._fAutoProductPrice;
  for (const auto& price : row.Tables().m_kCSVPriceConfig)
    for (const CheckedContent& product : products)
      row.Require(price._iMainType != product.kind || price._iSubType != product.type || worth >= price._fPrice,
                  &area._kAutoProduct_ContentList, price._kName + " costs more than the area ever produces");
}

void CheckAreas(TableCheck& all) {
  const auto& areas = all.tables.m_kCSVWorldAreaConfig;
  std::map<std::string, int> functions;
  std::map<std::string, int> scenes;
  const std::set<int> shown = AreasOfTheMap();
  ForEachRow(all, areas, [&](RowCheck& row, const Area& area) {
    CheckArea(row, area, functions);
    row.Require(shown.contains(area._iID), &area._iID,
                "no <copy of=\"Maps/Area\" name=\"m_kWorldAreaList_...\"> of Scenes/Scene_MainMap.xml has this "
                "m_iWorldAreaID, or another has the same name");
    row.Require(++scenes[area._kSceneResName] == 1, &area._kSceneResName, "a scene plays the story of one area only");
  });
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<WorldAreaFuncType>>([&](auto function) {
    if (function.value != WFT_NONE && !functions.contains(function.name))
      all.Fault(areas, "_kWorldAreaFunc", "no area has " + std::string(function.name));
  });
  if (areas.Count() < 4) all.Fault(areas, "rows", "rebellions need four areas");
  // Owning these raises the notices of the market and of rewarded videos.
  for (const auto& [id, function] : {std::pair{100003, "WFT_ADVERTISEMENT"}, {100005, "WFT_MARKET"}})
    if (const Area* area = areas.GetEntryPtr(id))
      RowCheck(all, areas, area)
        .Require(area->_kWorldAreaFunc.find(function) != std::string::npos, &area->_kWorldAreaFunc,
                 "must be " + std::string(function));
}

void CheckStory(RowCheck& row, const Story& story) {
  row.Require(row.Tables().m_kCSVWorldAreaConfig.ContainsID(story._iID), &story._iID, "has no row in WorldAreaConfig");
  for (const CheckedContent& reward : row.Contents(story._kVictoryFixReward))
    row.Require(reward.kind != VT_UNIT, &story._kVictoryFixReward,
                "a unit reward fills its type up whatever the count");
  row.Ids(story._kUnitTypeIDs, Rules::creature);
  row.Require(UT_Helper::ParseStringList(story._kUnitTypeIDs).size() == 3, &story._kUnitTypeIDs,
              "needs three enemy types");
  CheckEnemies(row, story);
  CheckSpoils(row, story);
}

// With the magic force of the areas alone, all of them can be freed.
void CheckMagicForce(TableCheck& all) {
  const auto& stories = all.tables.m_kCSVStoryDifficultConfig;
  std::vector<const Story*> byNeed;
  for (const Story& story : stories) byNeed.push_back(&story);
  std::stable_sort(byNeed.begin(), byNeed.end(),
                   [](const Story* a, const Story* b) { return a->_iNeedMagicForce < b->_iNeedMagicForce; });
  int force = 0;
  for (const Story* story : byNeed) {
    RowCheck(all, stories, story)
      .Require(story->_iNeedMagicForce <= force, &story->_iNeedMagicForce,
               "the areas before it give only " + std::to_string(force));
    force += story->_iGiveMagicForce;
  }
}

template<class Table> void CheckLadder(TableCheck& all, const GameTable<Table>& table) {
  std::map<int, int> strengths;
  for (const auto& step : table) strengths[step._iID] = step._iStandardMC;
  if (strengths.empty()) all.Fault(table, "rows", "a ladder needs one");
  ForEachRow(all, table, [&](RowCheck& row, const auto& step) {
    const auto next = strengths.upper_bound(step._iID);
    row.Require(next == strengths.end() || next->second > step._iStandardMC, &step._iStandardMC,
                "is not below that of the next step");
  });
}

void CheckDungeon(RowCheck& row, const CF_DungeonDifficultConfig::DataEntry& dungeon) {
  const auto size = UT_Helper::ParseIntList(dungeon._kMapSize, ' ');
  row.Require(size.size() == 2 && size[0] >= 1 && size[0] <= size[1] && size[1] <= 9, &dungeon._kMapSize,
              "needs a smallest and a largest size from 1 to 9");
  CheckEnemies(row, dungeon);
  CheckDrops(row, dungeon, dungeon._iRewardConfigID);
}

std::vector<int> Levels(int highest) {
  std::vector<int> levels;
  for (int level = 1; level <= highest; ++level) levels.push_back(level);
  return levels;
}

void CheckChallenges(TableCheck& all) {
  const auto& endless = all.tables.m_kCSVChallengeEndlssConfig;
  const auto& push = all.tables.m_kCSVChallengePushConfig;
  RequireRows(all, endless, Levels(CHALLENGE_ENDLESS_MAX_LEVEL));
  RequireRows(all, push, Levels(CHALLENGE_PUSH_MAX_LEVEL));
  ForEachRow(all, push, [](RowCheck& row, const auto& level) { CheckEnemies(row, level); });
  ForEachRow(all, endless, [&](RowCheck& row, const CF_ChallengeEndlessConfig::DataEntry& level) {
    row.InRange(level._iID, 1, CHALLENGE_ENDLESS_MAX_LEVEL);
    const auto* before = endless.GetEntryPtr(level._iID - 1);
    row.Require(!before || level._iVictoryRewardChallengeCoin >= before->_iVictoryRewardChallengeCoin,
                &level._iVictoryRewardChallengeCoin, "falls from level to level");
    CheckEnemies(row, level);
  });
}

template<class Table, class Test> int CountRows(const GameTable<Table>& table, Test test) {
  return static_cast<int>(std::count_if(table.begin(), table.end(), test));
}

// How often the goal of an achievement can be reached at all.
int ReachableCount(const LC_DBManager& tables, const Achivement& achivement, const KeyValues& keys) {
  const std::string& kind = achivement._kProtoType;
  const auto& formulas = tables.m_kCSVFormulaConfig;
  const auto isUnit = [](const auto& formula) { return formula._iFormulaType == VT_UNIT; };
  if (kind == "AT_UNLOCK_WORLD_AREA") return tables.m_kCSVWorldAreaConfig.Count();
  if (kind == "AT_DISCOVERED_FORMULA_UNIT" || kind == "AT_UNIT_ATT_MAX") return CountRows(formulas, isUnit);
  if (kind == "AT_DISCOVERED_FORMULA_ITEM")
    return CountRows(formulas,
                     [&](const auto& formula) { return !isUnit(formula) && !IsEmptyCell(formula._kCompositeCost); });
  if (const auto* rank = kind == "AT_HAVE_RANK_UNIT" ? keys.find("Rank") : nullptr)
    return CountRows(formulas, [&](const auto& formula) {
      return isUnit(formula) && formula._iFormulaRank == UT_Math::ParseInt(rank->front());
    });
  return std::numeric_limits<int>::max();
}

void CheckAchivement(RowCheck& row, const Achivement& achivement) {
  static const std::map<std::string, KeyRules, std::less<>> kinds = [] {
    std::map<std::string, KeyRules, std::less<>> rules;
    for (const char* counting : {"UNLOCK_WORLD_AREA", "KILL_ENEMY", "DESERTER", "VICTORY_WITH_TROOP", "USE_UNIT_SKILL",
                                 "DISCOVERED_FORMULA_UNIT", "DISCOVERED_FORMULA_ITEM", "UNIT_ATT_MAX",
                                 "RECRIUT_SOLDIER", "RECRIUT_SOLDIER_WITH_COIN", "USE_FOOD"})
      rules["AT_" + std::string(counting)] = {{"Count", Rules::wholeAboveZero}};
    rules["AT_DESTORY_UNIT"] = {{"UnitID", Rules::creature}, {"Count", Rules::wholeAboveZero}};
    rules["AT_HAVE_RANK_UNIT"] = {{"Rank", Rules::wholeAboveZero}, {"Count", Rules::wholeAboveZero}};
    rules["AT_GATHER_RACE_UNIT"] = {{"RaceType", {IsNameOf<UnitRaceType>, "a race's name"}}};
    return rules;
  }();
  row.RequireSprite(achivement._kIconPath, "SymbolIcon", &achivement._kIconPath);
  row.InRange(achivement._iQuality, AQ_COPPER, AQ_GOLD);
  row.Require(achivement._iIntegralReward > 0, &achivement._iIntegralReward, "is not above 0");
  if (!IsEmptyCell(achivement._kReward)) row.Contents(achivement._kReward);

  const auto kind = kinds.find(achivement._kProtoType);
  if (!row.Require(kind != kinds.end(), &achivement._kProtoType, "there is no such kind")) return;
  const KeyValues keys = row.Keys(achivement._kConfig, kind->second);
  if (const auto* count = keys.find("Count"))
    row.Require(UT_Math::ParseInt(count->front()) <= ReachableCount(row.Tables(), achivement, keys),
                &achivement._kConfig, "can never be reached");
  if (const auto* unit = keys.find("UnitID")) {
    const auto& stories = row.Tables().m_kCSVStoryDifficultConfig;
    row.Require(CountRows(stories,
                          [&](const Story& story) {
                            const auto enemies = UT_Helper::ParseStringList(story._kUnitTypeIDs);
                            return std::find(enemies.begin(), enemies.end(), unit->front()) != enemies.end();
                          }) > 0,
                &achivement._kConfig, "no battle of the story has this enemy");
  }
}

void CheckPointLevels(TableCheck& all) {
  const auto& achivements = all.tables.m_kCSVAchivementConfig;
  int total = 0, before = 0;
  for (const Achivement& achivement : achivements) total += achivement._iIntegralReward;
  const auto file = platform::load<platform::XmlFile>("Data/AchivementIntegralConfig");
  const platform::Element levels = file ? file->root.child("contentConfig") : platform::Element();
  for (const platform::Element& level : levels.children()) {
    const int points = UT_Math::ParseInt(level.attribute("AchivementIntegral"));
    if (points <= before || points > total)
      all.Fault(achivements, "_iIntegralReward",
                "point level " + std::to_string(points) + " does not lie between " + std::to_string(before) +
                  " and all " + std::to_string(total));
    before = points;
  }
  if (before == 0) all.Fault(achivements, "_iIntegralReward", "there are no point levels");
}

}  // namespace

void CheckBattleTables(TableCheck& all) {
  const LC_DBManager& tables = all.tables;
  std::vector<int> firstAreas;  // the test button of the main menu owns them
  for (int id = 100001; id <= 100008; ++id) firstAreas.push_back(id);
  RequireRows(all, tables.m_kCSVWorldAreaConfig, firstAreas);
  CheckAreas(all);
  ForEachRow(all, tables.m_kCSVStoryDifficultConfig, CheckStory);
  CheckMagicForce(all);

  CheckLadder(all, tables.m_kCSVRebelDifficultConfig);
  ForEachRow(all, tables.m_kCSVRebelDifficultConfig, [](RowCheck& row, const auto& rebel) {
    CheckEnemies(row, rebel);
    CheckSpoils(row, rebel);
  });
  CheckLadder(all, tables.m_kCSVDungeonDifficultConfig);
  ForEachRow(all, tables.m_kCSVDungeonDifficultConfig, CheckDungeon);
  CheckChallenges(all);

  ForEachRow(all, tables.m_kCSVAchivementConfig, CheckAchivement);
  CheckPointLevels(all);
}

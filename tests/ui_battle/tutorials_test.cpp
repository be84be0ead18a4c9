// The game's own tutorials on its own screens: they come when they are of use, and never hold the player captive.
#include "core/shared/game_event.h"
#include "core/tables/game_data.h"
#include "harness/game_server.h"
#include "harness/new_player.h"
#include "harness/random_finger.h"
#include "harness/random_play.h"
#include "online/server/network_manager.h"
#include "playerdata/rules/hero_rules.h"
#include "ui/meta/troop/troop_placing.h"
#include "ui/meta/unitpack/unit_pack_screen.h"

namespace {

using Switch = LC_Asset_Tutorial;
constexpr int MILITIA = 111001, SLINGERS = 111002, CLAY = 221001, PORRIDGE = 211002, FIRST_LAND = 100001;
constexpr int SWITCHES = 11;  // all but those of ranking and community, which the game does not have

LC_AssetManager& owner() { return *LC_AssetManager::Instance(); }
LC_TutorialManager& tutorials() { return *LC_TutorialManager::Instance(); }

void freeLands(int count) {
  for (int i = 0; i < count; ++i)
    if (!owner().m_kAsset_WorldArea.GetAreaEntry(FIRST_LAND + i))
      owner().m_kAsset_WorldArea.AddAreaEntry(FIRST_LAND + i);
  owner().m_kAsset_WorldArea.RecomputeWorldStatus();
}

void finishAllBut(const std::function<bool(int id)>& stays) {
  for (const auto& tutorial : tutorials().GetTutorialList())
    if (!stays(tutorial->TutorialID())) tutorials().Debug_CompleteTutorial(tutorial->TutorialID());
  LC_Asset_Achivement& counters = owner().m_kAsset_Achivement;
  counters.AddVariable("LessonsSinceBattle", -counters.GetVariable("LessonsSinceBattle"));
}

// ---- What the player has when a tutorial begins

void nothing() {}
void militiaPlaced() { PlaceOnFirstFreeSpot(MILITIA); }
void militiaDead() { owner().m_kAsset_Unit.ReduceUnitCount(MILITIA, owner().m_kAsset_Unit.GetUnitCount(MILITIA)); }
void oneLand() { freeLands(1); }

void slingersKnown() {
  freeLands(1);
  militiaPlaced();
  owner().m_kAsset_Formula.DiscoverFormula(SLINGERS);
}

void slingersPlaced() {
  slingersKnown();
  PlaceOnFirstFreeSpot(SLINGERS);
}

void someLoot() {
  freeLands(2);
  owner().m_kAsset_ItemPack.AddItem(CLAY, 3);
  owner().m_kAsset_ItemPack.AddItem(PORRIDGE, 1);
}

void militiaAtTheirLimit() {
  someLoot();
  owner().m_kAsset_Formula.DiscoverFormula(SLINGERS);
  owner().m_kAsset_Unit.AddUnitAttributeEXP(MILITIA, 240);
}

void heroLevel() {
  freeLands(1);
  owner().m_kAsset_Hero.AddFightHeroEXP(
    static_cast<int>(LC_Helper::GetHeroLevelMaxEXP(owner().m_kAsset_Hero.FightHeroTypeID(), 2)));
}

void landsAndNothingElse() {
  freeLands(4);
  militiaDead();
  for (const auto& cash : Tables().m_kCSVCashConfig)
    owner().m_kAsset_Cash.ReduceCash(cash._iID, owner().m_kAsset_Cash.GetCash(cash._iID));
}

void oneLandRisen() {
  freeLands(4);
  const auto land = owner().m_kAsset_WorldArea.GetAreaEntry(FIRST_LAND + 2);
  land->m_bIsRebel = true;
  land->m_iRebelDifficultConfigID = 1;
}

struct Case {
  const char* name;
  int tutorial;
  void (*prepare)();
  bool inBattle = false;
};
void PrintTo(const Case& row, std::ostream* out) { *out << row.name; }

constexpr Case CASES[] = {
  {"Welcome", 10001, nothing},
  {"Troop", 10002, nothing},
  {"TroopPlacedAlready", 10002, militiaPlaced},
  {"TroopWithoutSoldiers", 10002, militiaDead},
  {"TroopAfterTheVictory", 10002, oneLand},
  {"Orders", 20001, militiaPlaced, true},
  {"HeroSkills", 10003, militiaPlaced, true},
  {"Slingers", 10004, slingersKnown},
  {"SlingersPlacedAlready", 10004, slingersPlaced},
  {"UnitLab", 10005, oneLand},
  {"ItemLab", 10008, someLoot},
  {"UnitPack", 10006, someLoot},
  {"UnitPackOfVeterans", 10006, militiaAtTheirLimit},
  {"Hero", 10007, heroLevel},
  {"ItemPack", 10009, someLoot},
  {"Challenge", 10010, someLoot},
  {"Achievements", 10011, oneLand},
  {"SketchBook", 10012, someLoot},
  {"Rebellion", 20005, oneLandRisen},
};

struct GuidedRun : MainMapRun {
  NewPlayer player{*this};

  void logInAt(GameServer& server) {
    server.restartGame();
    server.answerAlongside();
    enterGame();
  }
  void enterGame() {
    ASSERT_TRUE(comesTo(LC_SceneManager::ST_LOGIN));
    ASSERT_TRUE(player.tap("m_kBtn_EnterGame") && comesTo(LC_SceneManager::ST_MAIN_MAP));
  }
  bool enterFirstBattle() { return player.callToBattle(FIRST_LAND) && player.startBattle() && player.closeBrief(); }
  bool giveUp() {
    LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_FIGHT_GIVEUP));
    return player.waitUntil([] { return UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT); });
  }
  bool isFree() {
    return tutorials().GetCurrentRunningTutorialID() == 0 &&
           !UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TUTORIAL);
  }

  // All that come before the map is left alone.
  std::vector<int> hearLessons() {
    std::vector<int> heard;
    while (player.waitUntil([] { return tutorials().GetCurrentRunningTutorialID() != 0; }, 4)) {
      heard.push_back(tutorials().GetCurrentRunningTutorialID());
      if (!player.hearGuide(heard.back()) || !player.backToMenu()) break;
    }
    return heard;
  }

  // Only that there was one counts here.
  void loseABattle() {
    ASSERT_TRUE(player.callToBattle(FIRST_LAND + owner().m_kAsset_WorldArea.GetAreaEntryCount()));
    ASSERT_TRUE(player.startBattle() && player.closeBrief() && giveUp() && player.leaveResult());
  }
};

using ATutorial = testing::TestWithParam<Case>;

// The player quits after no move, after one, after two, ... until the tutorial is over before he does.
TEST_P(ATutorial, LetsThePlayerGoWhereverHeQuitsAndComesBack) {
  constexpr int mostMoves = 16;
  const Case& row = GetParam();
  GuidedRun game;
  finishAllBut([&](int id) { return id == row.tutorial; });
  row.prepare();
  const auto isOver = [&] { return tutorials().IsTutorialComplete(row.tutorial); };
  for (int moves = 0; moves <= mostMoves && !isOver(); ++moves) {
    SCOPED_TRACE(moves);
    if (moves > 0) game.restartOnMainMap();
    ASSERT_TRUE((!row.inBattle || game.enterFirstBattle()) && game.player.awaitGuide(row.tutorial));
    for (int i = 0; i < moves && !isOver(); ++i) ASSERT_TRUE(game.player.followGuide());
    game.player.waitUntil(isOver, 0.8f);
    EXPECT_EQ(game.logged("Can't find button") + game.logged("Can't find drag node"), 0);
  }
  EXPECT_TRUE(isOver() && game.isFree());
  EXPECT_EQ(owner().m_kAsset_Tutorial.GetOpenedTutorialSwitchMap().size(), SWITCHES);
}

INSTANTIATE_TEST_SUITE_P(, ATutorial, testing::ValuesIn(CASES), testing::PrintToStringParamName());

bool isLesson(int id) { return id >= 10004 && id <= 10012; }

TEST(Lessons, WaitForAVictoryAndUntilTheyAreOfUse) {
  GuidedRun game;
  finishAllBut(isLesson);
  militiaPlaced();
  game.loseABattle();
  EXPECT_THAT(game.hearLessons(), testing::IsEmpty());
  slingersKnown();
  EXPECT_THAT(game.hearLessons(), testing::ElementsAre(10004, 10005));
  game.restartOnMainMap();
  EXPECT_THAT(game.hearLessons(), testing::IsEmpty()) << "a restart is no battle";
  game.loseABattle();
  EXPECT_THAT(game.hearLessons(), testing::ElementsAre(10011)) << "he has no item yet";
  owner().m_kAsset_ItemPack.AddItem(CLAY, 1);
  EXPECT_THAT(game.hearLessons(), testing::ElementsAre(10008));
}

TEST(Lessons, OpenEverythingTwoAtATimeEvenForAPauper) {
  constexpr int mostBattles = 6;
  GuidedRun game;
  finishAllBut(isLesson);
  militiaPlaced();
  const auto opened = [] { return owner().m_kAsset_Tutorial.GetOpenedTutorialSwitchMap().size(); };
  for (int battles = 0; battles < mostBattles; ++battles) {
    landsAndNothingElse();
    const int before = opened();
    game.hearLessons();
    EXPECT_LE(opened() - before, 2);
    if (opened() == SWITCHES) break;
    owner().m_kAsset_Unit.AddUnitCount(MILITIA, 1);
    game.loseABattle();
  }
  EXPECT_EQ(opened(), SWITCHES);
  EXPECT_EQ(game.logged("Can't find button"), 0);
}

TEST(TheLessonOnFeeding, EndsOnAUnitThatAMealMakesStronger) {
  GuidedRun game;
  finishAllBut([](int id) { return id == 10006; });
  militiaAtTheirLimit();
  ASSERT_TRUE(game.player.hearGuide(10006));
  EXPECT_EQ(game.screen<UI_Sys_UnitPack>(UI_SYSTEM_UNITPACK)->m_kPage_UnitFormulaDetail->FormulaID(), SLINGERS);
}

TEST(Lessons, DoNotComeBetweenAHastyPlayerAndHisBattle) {
  GuidedRun game;
  finishAllBut(isLesson);
  militiaPlaced();
  ASSERT_TRUE(game.player.callToBattle(FIRST_LAND));
  owner().m_kAsset_WorldArea.AddAreaEntry(FIRST_LAND + 1);  // now they are due
  game.wait(1);
  ASSERT_TRUE(game.player.startBattle());
  EXPECT_EQ(game.logged("Tutorial Start Success"), 0);
}

TEST(ANewGame, CanBeFollowedAfterAnyFidgeting) {
  for (const int seed : {1, 2, 3}) {
    SCOPED_TRACE(seed);
    GuidedRun game;
    RandomFinger(game, seed).play(25.0f * seed);
    while (const int running = tutorials().GetCurrentRunningTutorialID()) ASSERT_TRUE(game.player.hearGuide(running));
    // Between two tutorials he may have knocked at the gate himself; the guide then waits until he is back.
    ASSERT_TRUE(tutorials().IsTutorialComplete(10002) || findMainMenu(game));
    EXPECT_TRUE(game.isFree());
    EXPECT_TRUE(tutorials().IsTutorialComplete(10002));
    EXPECT_EQ(game.logged("Can't find button"), 0);
  }
}

// Two kinds of step that none of the game's own scripts has.
TEST(AScript, PlaysATalkAndHidesAScreen) {
  MainMapRun game(Show::Nothing, {{"LuaScript/Lua_Tutorial_20005.lua", R"(
    local Tutorial = require("Tutorial.lua")
    return Tutorial.new {
      canStart = Tutorial.inWorld,
      leads = function(guide)
        guide:add(LC_TutorialStep_HideUISys, { m_eUISysType = UIType.UI_SYSTEM_TUTORIAL })
        guide:add(LC_TutorialStep_ShowUITalk, { m_iTalkID = 11 })
      end,
    })"}});
  NewPlayer player(game);
  finishAllBut([](int id) { return id == 20005; });
  ASSERT_TRUE(player.waitUntil([] { return UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TALK); }));
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TUTORIAL));
  game.wait(10);
  EXPECT_EQ(tutorials().GetCurrentRunningTutorialID(), 20005);
  EXPECT_TRUE(player.hearTalk() && player.waitUntil([] { return tutorials().IsTutorialComplete(20005); }));
}

// ---- With a game server, which never hears of tutorials

bool isNet(NW_NetworkManager::NetState state) { return NW_NetworkManager::Instance()->GetNetState() == state; }

TEST(WithAServer, ANewPlayerIsLedIntoHisFirstBattle) {
  GuidedRun game;
  GameServer server(game);
  game.logInAt(server);
  ASSERT_TRUE(game.player.hearGuide(10001) && game.player.hearGuide(10002) && game.player.awaitBattle());
  EXPECT_EQ(server.bodiesTo("game/update_troop").size(), 1u);
  EXPECT_TRUE(game.player.closeBrief() && game.player.hearGuide(20001) && game.player.hearGuide(10003));
  EXPECT_TRUE(game.isFree());
  EXPECT_EQ(game.logged("Can't find button"), 0);
}

TEST(WithAServer, TheLessonsComeButNotThoseThatItListsAsHeard) {
  GuidedRun game;
  finishAllBut(isLesson);
  slingersKnown();
  freeLands(4);
  GameServer server(game);
  game.logInAt(server);
  std::vector<int> heard = game.hearLessons();
  for (int battles = 0; battles < 4; ++battles) {
    game.loseABattle();
    std::ranges::copy(game.hearLessons(), std::back_inserter(heard));
  }
  EXPECT_THAT(heard, testing::ElementsAre(10004, 10005, 10006, 10007, 10008, 10009, 10010, 10011, 10012));
  EXPECT_EQ(game.logged("Can't find button"), 0);
}

TEST(WithAServer, WhatTheGuideHasOpenedOutlastsABrokenLine) {
  GuidedRun game;
  game.expectError("Http Error");
  GameServer server(game);
  game.logInAt(server);
  ASSERT_TRUE(game.player.hearGuide(10001));
  server.close();
  ASSERT_TRUE(game.player.waitUntil([] { return isNet(NW_NetworkManager::CONNECTING); }));
  server.reopen();
  ASSERT_TRUE(game.player.waitUntil([&] { return server.bodiesTo("game/get_allassets").size() == 2; }));
  game.wait(1);
  ASSERT_TRUE(game.player.hearGuide(10002) && game.player.awaitBattle() && game.player.closeBrief());
  ASSERT_TRUE(game.player.hearGuide(20001) && game.player.hearGuide(10003));
  ASSERT_TRUE(game.giveUp() && game.player.leaveResult());
  EXPECT_TRUE(owner().m_kAsset_Tutorial.GetTutorialSwitch(Switch::TST_MAINWORLD_UI));
  EXPECT_TRUE(game.player.openFromMenu(UI_SYSTEM_TROOP));
}

TEST(WithAServer, WhoLosesItUnderTheGuideComesBackToAMenu) {
  GuidedRun game;
  for (const char* error : {"Http Error", "UI Sys Tutorial Not Show", "Tutorial Fail 10001"}) game.expectError(error);
  GameServer server(game);
  game.logInAt(server);
  ASSERT_TRUE(game.player.awaitGuide(10001));
  server.close();
  ASSERT_TRUE(game.player.waitUntil([] { return isNet(NW_NetworkManager::DISCONNECT); }, 30));
  server.reopen();
  game.wait(1);
  game.finger.tap({667, 375});
  game.enterGame();
  EXPECT_TRUE(game.player.waitForMenu() && game.player.hearGuide(10002) && game.player.awaitBattle());
}

// ---- In a battle

TEST(TheOrders, EndWhenTheBattleIsLostUnderThem) {
  GuidedRun game;
  finishAllBut([](int id) { return id == 20001; });
  militiaPlaced();
  ASSERT_TRUE(game.enterFirstBattle() && game.player.awaitGuide(20001));
  game.wait(2);
  ASSERT_TRUE(game.giveUp());
  EXPECT_TRUE(game.player.hearGuide(20001) && game.player.leaveResult() && game.isFree());
}

}  // namespace

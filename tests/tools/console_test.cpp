// The debug version: its commands, its console and its overlays.
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/input/unit_selector.h"
#include "core/tables/game_data.h"
#include "harness/fight_run.h"
#include "harness/folders.h"
#include "harness/recorded_services.h"
#include "harness/tapping_player.h"
#include "maps/objects/mfo.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/input.h"
#include "tools/console/console_helper.h"
#include "tools/console/console_screen.h"
#include "tools/overlays/game_status.h"
#include "tools/overlays/mfo_debug.h"
#include "tools/overlays/unit_monitor.h"
#include "ui/battle/hero/fight_hero.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// As the build's option packages it.
std::map<std::string, std::string> DebugVersion() {
  // Overrides the packaged scene with a copy in which this one attribute is turned on. If the
  // package has no such text, find gives npos and replace throws, so a package already built as a
  // debug version cannot pass unnoticed.
  constexpr std::string_view OFF = "m_bDebugVersion=\"false\"";
  std::string kScene = *readText(buildFolder() / "package/Scenes/GameMain.xml");
  return {{"Scenes/GameMain.xml", kScene.replace(kScene.find(OFF), OFF.size(), "m_bDebugVersion=\"true\"")}};
}

LC_Asset_WorldArea& World() { return Player().m_kAsset_WorldArea; }
void Send(const std::string& kLine) { LC_ConsoleHelper::SendConsoleCommand(kLine); }
bool Shown(UIType eType) { return UI_Manager::Instance()->IsShowUISystem(eType); }

// Their names are registered, so showing all screens asks for them.
void ExpectScreensThatDoNotExist(TestRun& run) {
  run.expectError("Can't Load UI UI_Sys_Rank");
  run.expectError("Can't Load UI UI_Sys_Chat");
}

// These readers return the same wide type and capture nothing, so they fit the plain function
// pointer in the table of cases. They ask the player anew at each call.
int64_t Salt() { return Player().m_kAsset_Cash.GetCash(CT_SALT); }
int64_t Mud() { return Player().m_kAsset_ItemPack.GetItemCount(211001); }
int64_t Areas() { return World().GetAreaEntryCount(); }
int64_t Rebellions() { return World().GetRebelAreaCount(); }
int64_t Minutes() { return World().m_ulWorldTotalTime; }
const auto& Militia() { return Player().m_kAsset_Unit.GetUnitEntryOrDefault(111001); }

TEST(ConsoleCommands, EachLineHasItsOutcomeInANewGame) {
  MainMapRun game;
  game.expectError("Not a cash amount");
  // Belongs to the line in the table that names area 7, which does not exist.
  game.expectError("Can't find worldarea config 7");
  Send("initdata 0");
  // Taken from a fresh game, these are the starting values to which the table adds.
  const int64_t iMud = Mud(), iAllAreas = Tables().m_kCSVWorldAreaConfig.Count();
  const int64_t iAreas = Areas();

  // Each case sends its lines to a new game and then reads one number. A new game has 200 salt, so
  // 500 more make 700. Lines with a doubled or leading space, a word too many, a capital letter, a
  // negative amount or no number at all have to leave the 200 alone. The three food lines make 7
  // together: 5 from the last, and 2 from the two before it.
  const struct {
    std::vector<std::string> lines;
    int64_t (*read)();
    // World time never falls below 0, and 90 - 30 leaves 60. An area freed at minute 90 has its
    // time moved back to 60 along with the clock, or it would have been freed in the future. State
    // 2 takes one area from the full count, while the unknown state 9 changes nothing.
    int64_t expected;
  } cases[] = {
    {{"addcash 1 500"}, Salt, 700},
    {{"addcash  1 500", " addcash 1 500", "addcash 1 500 2", "Addcash 1 500", "addcash 1 -5", "addcash 1 x", ""},
     Salt,
     200},
    {{"addallcash 5"}, Salt, 205},
    {{"addallcash 5"}, []() -> int64_t { return Player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN); }, 5},
    {{"addallcash 5", "cleandata"}, Salt, 200},
    {{"initdata 1"}, Mud, iMud + 40},
    {{"cleartutorial"}, []() -> int64_t { return Player().m_kAsset_Tutorial.GetCompleteTutorialIDList().size(); }, 17},
    {{"additem 211001 3"}, Mud, iMud + 3},
    {{"addallfood", "addallfood 0", "addallfood 5"}, Mud, iMud + 7},
    {{"discoverformula 111104"}, []() -> int64_t { return Player().m_kAsset_Formula.IsDiscoverFormula(111104); }, 1},
    {{"addformula 111104 3"}, []() -> int64_t { return Player().m_kAsset_Formula.GetFormulaResearchCount(111104); }, 3},
    {{"setallworldareastate 3"}, Areas, iAllAreas},
    {{"setallworldareastate 4"}, Rebellions, iAllAreas},
    {{"addworldtime 9", "setallworldareastate 1"}, Minutes, 0},
    {{"setallworldareastate 3", "setworldareastate 100002 2", "setworldareastate 100003 9"}, Areas, iAllAreas - 1},
    {{"setworldareastate 100002 4"}, Rebellions, 1},
    {{"setworldareastate 7 3"}, Areas, iAreas},
    {{"setallworldareastate 0", "addworldtime 90", "addworldtime -30"}, Minutes, 60},
    {{"addworldtime -99999999"}, Minutes, 0},
    {{"setallworldareastate 0", "addworldtime 90", "setworldareastate 100002 3", "addworldtime -30"},
     []() -> int64_t { return World().GetAreaEntry(100002)->m_ulLastLiberateWorldTime; },
     60},
    {{"addnotify 300 1 2 3 4"},
     []() -> int64_t { return Player().m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_ACHIVEMENT, 1, 2, 3, 4}); },
     1},
    {{"addnotify 300 1 2 3 4", "resetachivement"},
     []() -> int64_t { return Player().m_kAsset_Notify.GetNotifyListByType(LC_Asset_Notify::NT_ACHIVEMENT).size(); },
     0},
    {{"upgradeunit 111001"}, []() -> int64_t { return Militia().m_iUnitAttributeLevel; }, 20},
    {{"upgradeunit all"}, []() -> int64_t { return Militia().GetUnitAdditionAttribute(UAT_MAX_HP); }, 3},
    {{"addunitexp 7"}, []() -> int64_t { return Militia().m_iUnitCapacityEXP; }, 7},
    {{"setfightheroexp 77"}, []() -> int64_t { return Player().m_kAsset_Hero.GetFightHeroEntry()->m_uiHeroEXP; }, 77},
    {{"showtalk 12"}, []() -> int64_t { return Shown(UI_SYSTEM_TALK); }, 1},
  };
  for (const auto& each : cases) {
    // Begins anew, so that no case sees what the lines of another have done. The unit has to join
    // the troop after this.
    Send("initdata 0");
    Player().m_kAsset_Troop.AddUnitToTroop(2, 2, 111001);
    for (const std::string& kLine : each.lines) Send(kLine);
    EXPECT_EQ(each.read(), each.expected) << each.lines.back();
  }

  // The recorder takes the place of the community service and keeps the names of the calls, so the
  // command can be checked without reaching outside.
  const auto& kCommunity = Replace<RecordedCommunity>(OutsideServices::Instance().m_kCommunity);
  Send("showktplay");
  EXPECT_THAT(kCommunity.calls, testing::Contains("show"));
}

TEST(ConsoleCommands, ANewGameWithoutLessonsHasAllButtonsWhateverWasPlayedBefore) {
  MainMapRun game;
  Send("cleartutorial");
  LC_TutorialManager::Instance()->Init();  // as when such a game is loaded
  LC_TutorialManager::Instance()->LoadDataFromAsset();
  // The tutorial manager still holds what it loaded from a game with all lessons done. The new
  // game must not depend on that: its buttons are on and its lessons marked as complete by itself.
  Send("initdata 1");
  EXPECT_TRUE(Player().m_kAsset_Tutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_UNITPACK));
  EXPECT_TRUE(Player().m_kAsset_Tutorial.IsTutorialComplete(10001)) << "or it would begin after a restart";
}

TEST(ConsoleCommands, AScreenshotIsShared) {
  MainMapRun game(Show::Offscreen);
  const auto& kCommunity = Replace<RecordedCommunity>(OutsideServices::Instance().m_kCommunity);
  Send("sendscreenshot Title Text");
  // The picture is not ready when the command returns, so a few frames have to pass before the
  // service gets it.
  game.frames(4);
  EXPECT_THAT(kCommunity.calls, testing::Contains(testing::StartsWith("image ")));
}

TEST(DebugVersion, TheOrdinaryOneOffersNoWayToTheCommands) {
  MainMapRun game;
  Send("cleartutorial");
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
  EXPECT_FALSE(Shown(UI_SYSTEM_CONSOLE) || Shown(UI_SYSTEM_GAMESTATUS));
  // The button exists in the ordinary version too, but is switched off.
  EXPECT_FALSE(game.find("m_kBtnTest")->on());
}

TEST(DebugVersion, ALineBeforeTheGameHasStartedIsOnlyLogged) {
  TestRun run({.scene = "GameMain", .files = DebugVersion(), .wholeGame = true});
  GS_Debug::EnableLog(true);
  ASSERT_TRUE(run.framesUntil([&] { return run.find("m_kConsoleTxt") != nullptr; }));
  // Makes sure that the line is sent in the short time in which the console is up but the game is
  // not. The command then has to show in yellow without running.
  ASSERT_FALSE(GameMain::Instance()->GameInit());
  Send("initdata 1");
  EXPECT_THAT(run.find<Label>("m_kConsoleTxt")->text, HasSubstr("<color=yellow>initdata 1</color>"));
}

TEST(DebugVersion, TheConsoleKeepsTheNewestLinesAndRunsWhatIsTyped) {
  MainMapRun game(Show::Nothing, DebugVersion());
  TappingPlayer player(game);
  Send("cleartutorial");
  auto& kConsole = *game.screen<UI_Sys_Console>(UI_SYSTEM_CONSOLE);
  // The stamp is rounded and not cut, so from here on the seconds read 0:06.
  ASSERT_TRUE(game.framesUntil([] { return UT_TimeManager::ProcessTime() > 5.7f; }));
  for (char c = 'a'; c <= 'p'; ++c) GS_Debug::Log("line ", std::string(1, c));
  EXPECT_THAT(kConsole.m_kConsoleTxt->text, testing::StartsWith("[0:06]:line p\n[0:06]:line o\n"));
  // Sixteen lines were logged, newest first. The last is now b, so a has fallen out and fifteen
  // are kept.
  EXPECT_THAT(kConsole.m_kConsoleTxt->text, testing::EndsWith("line b\n"));

  player.tap(kConsole.m_kImage_BtnSwitch);
  player.tap(kConsole.m_kInputField);
  single<Input>().feedText("addcash 1 500");
  // Each change of the key gets a frame of its own, which makes two separate presses. The text
  // stays in the field after the first, so the second runs the line again: 200 + 2 * 500 = 1200.
  for (const bool bDown : {false, true, false, true, false}) {
    single<Input>().feedKey(Key::Return, bDown);
    game.frames(1);
  }
  EXPECT_EQ(Salt(), 1200);
  player.tap("m_kUINode/m_kContent/Clean");
  GS_Debug::Log("alone");
  // Each line ends with a line break, so one break means that nothing older survived the cleaning.
  EXPECT_EQ(std::ranges::count(kConsole.m_kConsoleTxt->text, '\n'), 1);

  auto& kRow =
    *UI_Manager::Instance()->LoadUIComponent("UI_Com_Console_ChatEntry")->object().find<UI_Com_Console_ChatEntry>();
  kRow.Init("A line of chat");
  game.frames(3);
  // The row follows its text, with 24 units of margin in all. The frames before this give the
  // layout time to settle.
  EXPECT_NEAR(rectOf(kRow.object())->size().x, kRow.m_kLabel_ChatText->preferredWidth() + 24, 1);
}

TEST(DebugVersion, HideAllSparesTheConsoleAndThenShowsEveryScreen) {
  MainMapRun game(Show::Nothing, DebugVersion());
  Send("cleartutorial");
  auto& kConsole = *game.screen<UI_Sys_Console>(UI_SYSTEM_CONSOLE);
  // The same button works both ways: the first call hides, the second shows all registered
  // screens. The console is spared, since it holds the button to undo it.
  kConsole.OnBtn_HideAllUI();
  EXPECT_TRUE(Shown(UI_SYSTEM_CONSOLE) && !Shown(UI_SYSTEM_GAMESTATUS));

  ExpectScreensThatDoNotExist(game);
  game.expectError("Not a Fight Map Logic");  // the battle's screens, over the main map
  kConsole.OnBtn_HideAllUI();
  EXPECT_TRUE(Shown(UI_SYSTEM_GAMESTATUS) && Shown(UI_SYSTEM_MFO_DEBUG));
  // With every screen open, five seconds of updates may bring no other errors than those
  // announced.
  game.wait(5);
}

TEST(DebugVersion, TheMainMapHasTheStatusAndTheTestButton) {
  MainMapRun game(Show::Offscreen, DebugVersion());
  TappingPlayer player(game);
  Send("cleartutorial");
  GS_Debug::SetDebugModel(true);  // as the splash of a debug version does
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TOPBAR);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
  player.tap("m_kBtnTest");
  std::vector<int> kOwned;
  for (const auto& [iAreaID, kArea] : World().GetDataEntries()) kOwned.push_back(iAreaID);
  // Beyond the check of the button, this fixes the order: the entries come by rising number.
  EXPECT_THAT(kOwned, ElementsAre(100001, 100002, 100003, 100004, 100005, 100006, 100007, 100008));

  auto& kStatus = *game.screen<UI_Sys_GameStatus>(UI_SYSTEM_GAMESTATUS);
  const LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  EXPECT_EQ(kStatus.m_kText_MaxMC->text, toText(kTroop.GetCurrentMC()) + "/" + toText(kTroop.GetMaxMC()));
  player.tap(game.screen<UI_Sys_Console>(UI_SYSTEM_CONSOLE)->m_kImage_BtnSwitch);
  game.expectError("Not a cash amount");
  Send("addallcash much");
  // Eighty letters without a space offer no place to break the line, so the console has to cope
  // with a word wider than itself.
  logMessage(LogKind::warning, "A word that is too long: " + std::string(80, 'x'));
  game.wait(1);
  game.look("tools_console");

  kStatus.OnBtn_Edge();
  // The panel slides to its place, so its position is only compared once it has come to rest.
  game.wait(0.6f);
  EXPECT_TRUE(kStatus.m_kNode_Maximize->object().on());
  EXPECT_FLOAT_EQ(kStatus.m_kUINode->place.y, 96.7f);
}

TEST(DebugVersion, ABattleHasTheInspectorAndTheMonitorAndIsWonByAWord) {
  FightRun game(Show::Offscreen, DebugVersion());
  TappingPlayer player(game);
  game.raiseTroop(2500);
  // The hero's skills have to be open before the battle, or the loop below would find no buttons
  // to test.
  game.player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
  game.player().m_kAsset_Hero.AddFightHeroEXP(3000);
  GS_Debug::SetDebugModel(true);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
  game.enter(Fight::story(100001));
  game.closeBrief();
  game.wait(2);
  game.look("tools_battle");
  // The overlays lie over the battle and must not cover the skill buttons.
  for (const auto& kSkill : game.screen<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO)->m_kComs_SkillEntry)
    EXPECT_TRUE(TappingPlayer::canReach(kSkill->m_kBtn_Skill->object()));

  auto& kInspector = *game.screen<UI_Sys_MFODebug>(UI_SYSTEM_MFO_DEBUG);
  SceneObject& kGroup = makeObject("Group").add<LC_MFO_Group>().object();
  kGroup.setPosition({-8, 0, -8});
  player.tap("UI_Sys_MFODebug|/Switch");
  // The inspector names the object at which the camera looks, so the test picks one by moving the
  // camera there.
  LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kGroup, /*bSnap=*/true);
  game.wait(1);
  EXPECT_EQ(kInspector.m_kLabel_MFOName->text, "Group");

  LC_MFO& kObject = *findFirst<LC_MFO_Single>();
  game.logic().m_kConfig_MFOEventList = {"A", "B"};
  // Events are counted by name and listed in the order of the configuration: A came twice and B
  // once. The no-break space keeps the two entries on one line.
  for (const char* kEvent : {"A", "B", "A"}) game.logic().NotifyMFOEvent(kEvent);
  game.screen<UI_Sys_Console>(UI_SYSTEM_CONSOLE)->OnBtn_Debug_CloseFOW();
  EXPECT_TRUE(FogOfWar::IsPositionRevealedByFaction(kObject.object().worldPosition(), FogOfWar::PLAYER_FACTION));
  LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kObject.object(), /*bSnap=*/true);
  game.wait(1);
  EXPECT_EQ(kInspector.m_kLabel_MFOName->text, kObject.object().name);
  EXPECT_THAT(kInspector.m_kLabel_MFORecvEvent->text, HasSubstr("(2)A\u00A0(1)B"));

  LC_Actor_Unit& kUnit = *game.troop().front();
  // The monitor shows the selected unit, so the selection has to hold this one alone before the
  // command is sent.
  LC_UnitSelector::Instance()->ClearSelectUnits();
  LC_UnitSelector::Instance()->AddSelectUnit(&kUnit);
  Send("unitmonitor");
  game.wait(0.7f);
  auto& kMonitor = *game.screen<UI_Sys_UnitMonitor>(UI_SYSTEM_UNITMONITOR);
  // The battle runs at a fifth of its speed while the monitor is open. Closing it has to bring
  // back speed 1, as checked below.
  EXPECT_EQ(gameSpeed(), 0.2f);
  EXPECT_EQ(kMonitor.m_kText_UnitFactionType->text, "FT_FRIEND_LOCAL");
  EXPECT_EQ(kMonitor.m_kText_Attribute_Def_Magic->text, toText(kUnit.GetUnitAttribute(UAT_DEF_MAGIC)));
  game.look("tools_overlays");
  player.tap("UI_Sys_UnitMonitor|/m_kUINode/Close");
  game.wait(0.7f);
  EXPECT_EQ(gameSpeed(), 1);
  EXPECT_FALSE(Shown(UI_SYSTEM_UNITMONITOR) || Shown(UI_SYSTEM_CONSOLE));

  Send("winfight");
  ASSERT_TRUE(game.comesToEnd());
  // A won battle gives the player the area, which had no entry if the battle is lost.
  EXPECT_NE(World().GetAreaEntry(100001), nullptr);
  game.leave();
  EXPECT_FALSE(game.screen<UI_Sys_MFODebug>(UI_SYSTEM_MFO_DEBUG)->m_kNode_Expand->on()) << "anew with each map logic";
}

TEST(DebugVersion, ABattleIsLostByAButtonAndStandsAllScreens) {
  FightRun game(Show::Nothing, DebugVersion());
  game.raiseTroop(2500);
  game.enter(Fight::story(100001));
  game.closeBrief();
  auto& kConsole = *game.screen<UI_Sys_Console>(UI_SYSTEM_CONSOLE);
  ExpectScreensThatDoNotExist(game);
  game.expectError("UI Logic Error");  // the result of a battle that is not decided
  // An odd number of calls: hide, show, hide. The two seconds after each let the screens open and
  // close for real in the middle of a battle.
  for (int i = 0; i < 3; ++i) {
    kConsole.OnBtn_HideAllUI();
    game.wait(2);
  }
  kConsole.OnBtn_Debug_Lose();
  ASSERT_TRUE(game.comesToEnd());
  // The defeat must not hand over the area.
  EXPECT_EQ(World().GetAreaEntry(100001), nullptr);
}

}  // namespace

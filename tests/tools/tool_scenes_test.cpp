// The skill editor with its emulator, and the battle test, in their own scenes.
#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "harness/pictures.h"
#include "harness/tables.h"
#include "harness/tapping_player.h"
#include "platform/ground/system/game_clock.h"
#include "platform/picture/stage.h"
#include "platform/picture/typefaces.h"
#include "platform/sound/voice.h"
#include "tools/battle_test/battle_test_app.h"
#include "tools/battle_test/battle_test_screen.h"
#include "tools/common/tool_widgets.h"
#include "tools/skill_editor/editor_page.h"
#include "tools/skill_editor/editor_screen.h"
#include "tools/skill_editor/emulator_page.h"
#include "tools/skill_editor/result_page.h"
#include "tools/skill_editor/skill_editor_app.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>

using namespace platform;
using testing::ElementsAre;
using Emulator = LC_SkillEditor_EmulatorProcess;

namespace {

constexpr int MILITIA = 111001, BRUTE = 112001, WOLF = 114001, HAWK = 114002;

// Painting stays off except for the single frame that look() keeps, so long stretches of play need
// no drawing. The constructor runs two frames before anything else, which gives the scene time to
// set up the objects that derived runs then search for.
struct ToolRun : TestRun {
  TappingPlayer player{*this};

  ToolRun(const char* kScene, Show eShow) : TestRun({.scene = kScene, .wholeGame = true, .show = eShow}) {
    single<Stage>().paints = false;
    frames(2);
    useRoundMilitia();
  }
  // Counts 45 frames to the second and adds one, so that cutting off the fraction does not end the
  // wait early: 1.1 s is 49.5 frames, cut to 49, and 50 are run.
  void wait(float fSeconds) { frames(static_cast<int>(fSeconds * 45) + 1); }
  void look(const std::string& kName) {
    single<Stage>().paints = true;
    frames(1);
    keepPicture(kName);
    single<Stage>().paints = false;
  }
};

// Corpses are in the list, so an empty side means that the dead are gone too, and a size counts
// the living and the fallen together.
UnitList Side(bool bLeft) {
  UnitList kUnits;
  LC_ActorManager_Unit::Instance()->GetUnitsByCondition(kUnits, 0, FactionOfSide(bLeft), 0, 0, /*bIncludeCorpse=*/true);
  return kUnits;
}

// Hands out a reference to the selector's own list, so each call shows the selection as it is at
// that moment.
const std::vector<uint32_t>& Selection() { return LC_UnitSelector::Instance()->GetAllSelectUnitIDs(); }

// The base has opened the scene before these references are bound, and they are bound in the order
// of their declaration: the page is reached through the screen and the emulator through the page.
// Reordering them would read a reference that is not yet set.
struct EditorRun : ToolRun {
  SkillEditorAPP& app = *SkillEditorAPP::Instance();
  UI_SkillEditor& screen = *findFirst<UI_SkillEditor>();
  UI_Page_SkillEditor_Emulator& page = *screen.m_kPage_Emulator;
  Emulator& emulator = page.Process();

  explicit EditorRun(Show eShow = Show::Nothing) : ToolRun("Scene_SkillEditor", eShow) {}

  // Taps the side's "None" button first, so marks from an earlier plan do not add to this one. The
  // loop runs over the cells and not over the wanted types: a type named twice still gets one tap,
  // and a type without a cell is passed over without a word.
  void mark(bool bLeft, const std::vector<int>& kTypeIDs) {
    player.tap(bLeft ? "None_Left" : "None_Right");
    for (const auto* kCell : screen.GetAllUnitEntry(bLeft))
      if (std::ranges::count(kTypeIDs, kCell->m_iUnitTypeID)) player.tap(kCell);
  }
  // The tab has to be open before its cells and buttons can be tapped, and Play comes last because
  // the matches are made from the marks set until then.
  void plan(const std::vector<int>& kLeft, const std::vector<int>& kRight) {
    player.tap("m_kEditorTypeTabGroup/Emulator");
    mark(LEFT_SIDE, kLeft);
    mark(RIGHT_SIDE, kRight);
    player.tap(page.m_kBtn_Play);
  }
  // Answers false when the time runs out first, so callers assert it before they read any result.
  bool finishes(float fSeconds) {
    return player.waitUntil([&] { return emulator.m_eCurrentStateType == Emulator::PST_FINISH; }, fSeconds);
  }
};

// Keeps the order of the cells and any repeats, which the ElementsAre checks rely on.
std::vector<int> TypesIn(const SceneObject& kGrid) {
  std::vector<int> kTypeIDs;
  for (const auto* kCell : kGrid.findBelow<UI_Com_SkillEditor_Emulator_UnitEntry>())
    kTypeIDs.push_back(kCell->m_iUnitTypeID);
  return kTypeIDs;
}

// ---- The editor

TEST(SkillEditor, SpawnsSelectsAndClearsBySide) {
  EditorRun run;
  // The same troop at capacity level 6 yields no unit at all, while level 1 yields a dozen; the
  // return value is the number spawned.
  EXPECT_EQ(run.app.SpawnTroop(MILITIA, LEFT_SIDE, 1, /*iCapacityLevel=*/6), 0);
  EXPECT_TRUE(Side(LEFT_SIDE).empty());
  EXPECT_EQ(run.app.SpawnTroop(MILITIA, LEFT_SIDE, 1, 1), 12);
  run.app.AddCorpse(MILITIA, LEFT_SIDE);
  run.app.SpawnUnit(BRUTE, RIGHT_SIDE, 1);
  // The twelve militia are selected by being spawned. Neither the corpse on their own side nor the
  // single brute on the right joins them.
  EXPECT_EQ(Selection().size(), 12u);
  // A copy of the pointers in order of spawning: 0 to 11 are the living militia, 12 is the corpse.
  // They must not be followed once ClearUnits has run.
  const UnitList kLeft = Side(LEFT_SIDE);
  EXPECT_EQ(kLeft[11]->HP(), 40);
  EXPECT_TRUE(kLeft[12]->Dead());

  // Of the three ids only the first ends up selected: neither the corpse nor the living unit named
  // after it.
  run.app.onEvent_SelectUnitsInCircle({kLeft[3]->m_uiID, kLeft[12]->m_uiID, kLeft[4]->m_uiID});
  EXPECT_THAT(Selection(), ElementsAre(kLeft[3]->m_uiID));
  // A double click on one of them widens the selection from one back to the whole dozen, still
  // without the corpse.
  LC_UnitSelector::Instance()->m_kEvent_DoubleClickOnUnit.fire(kLeft[0]->m_uiID);
  EXPECT_EQ(Selection().size(), 12u);

  run.app.ClearUnits(LEFT_SIDE);
  EXPECT_TRUE(Side(LEFT_SIDE).empty());
  EXPECT_EQ(Side(RIGHT_SIDE).size(), 1u);
}

TEST(SkillEditor, OnlyALeftTroopAnswersAndOnlyOnce) {
  EditorRun run;
  run.wait(3);
  const auto Voices = [&] { return std::ranges::count_if(run.app.object().findBelow<Voice>(), &Voice::playing); };
  run.app.SpawnTroop(MILITIA, RIGHT_SIDE, 1, 1);
  // No frame runs between this count and the next, so the difference comes from the left troop
  // alone: twelve militia, but one more voice.
  const auto iBefore = Voices();
  run.app.SpawnTroop(MILITIA, LEFT_SIDE, 1, 1);
  EXPECT_EQ(Voices(), iBefore + 1);
}

TEST(SkillEditor, ListsEveryTypeUnderItsRankAndSpawnsIt) {
  EditorRun run;
  const auto& kUnits = Tables().m_kCSVUnitConfig;
  for (int iRank = 0; iRank <= 9; ++iRank) {
    // The slider is set directly instead of being dragged, and the list is rebuilt from its value
    // during the next frame.
    run.screen.m_kSlider_UnitRank_Left->value = static_cast<float>(iRank);
    run.frames(1);
    // Rank 0 stands for all ranks but leaves the creatures out, while ranks 1 to 9 list exactly
    // their own rows, creatures included. A creature is therefore reached only through its rank.
    const auto IsListed = [&](const auto& kRow) {
      return iRank > 0 ? kRow._iRank == iRank : !LC_Helper::IsRace_Creature(kRow._iRaceType);
    };
    EXPECT_EQ(std::ssize(run.screen.GetAllUnitEntry(LEFT_SIDE)), std::count_if(kUnits.begin(), kUnits.end(), IsListed));
    for (auto* kCell : run.screen.GetAllUnitEntry(LEFT_SIDE)) {
      kCell->OnBtn_Select();
      run.screen.m_kPage_Editor->OnBtn_SpawnUnit(LEFT_SIDE);
      // The newest unit is the last in the list. Nothing is cleared between the cells, so the left
      // side grows into a crowd of all the listed types, which the long wait at the end sets in
      // motion.
      EXPECT_GT(Side(LEFT_SIDE).back()->HP(), 0) << kCell->m_iUnitTypeID;
    }
  }

  // Whatever they all do works without the rest of the game.
  run.app.SpawnTroop(BRUTE, RIGHT_SIDE, 1, 1);
  for (const auto& kRow : kUnits)
    if (LC_Helper::IsRace_Creature(kRow._iRaceType)) run.app.SpawnUnit(kRow._iID, RIGHT_SIDE, 1);
  run.screen.m_kPage_Editor->OnBtn_SwitchUnitAI(LEFT_SIDE);
  run.wait(20);
}

TEST(SkillEditor, ItsButtonsWorkOnTheSideAndOnTheSelection) {
  EditorRun run(Show::Offscreen);
  const UI_Page_SkillEditor_Editor& kPage = *run.screen.m_kPage_Editor;
  EXPECT_FALSE(kPage.m_kNode_SelectUnitFuncs->on());
  for (const char* kButton : {"Left/Troop", "Right/Troop", "Right/Corpse", "Left/Buff"})
    run.player.tap(std::string("m_kPage_Editor/m_kUINode/") + kButton);
  // Stays valid to the end of the test because the left side is not cleared. The buff has to reach
  // this unit and must not reach the right side.
  LC_Actor_Unit& kUnit = *Side(LEFT_SIDE).front();
  EXPECT_TRUE(kUnit.GetBuff(500101) && !Side(RIGHT_SIDE).front()->GetBuff(500101));
  run.wait(1);
  // No unit is tapped beforehand: spawning the left troop has already selected it, and that is
  // what makes these buttons appear.
  run.player.tap("m_kNode_SelectUnitFuncs/Hold");
  EXPECT_EQ(kUnit.GetAICommand()->m_eCommandType, LC_AICommand_UnitBase::ACT_UNIT_HOLD);

  run.player.tap(kPage.m_kBtn_ManulSkill);
  Finger(run).tap(Vec2{667, 375});  // where the charge is to go
  // A cooldown more than half full shows that the skill has just been used, and it keeps the
  // picture at a moment when the cooldown can be seen.
  EXPECT_TRUE(run.player.waitUntil([&] { return kPage.m_kBtn_ManulSkill->m_kImage_SkillCD->fill > 0.5f; }, 3));
  run.look("tools_editor");
  run.wait(2);
  run.player.tap("m_kNode_SelectUnitFuncs/Hard");
  // The height of the unit tells that the button has thrown it off the ground. It comes down
  // again, so it is watched for instead of being read once.
  EXPECT_TRUE(run.player.waitUntil([&] { return kUnit.Position().y > 0.2f; }, 1));
}

// ---- The emulator

TEST(Emulator, ScoresByTheShareOfTheWinnersThatIsLeft) {
  // Ten stand on each side, so the survivors read as tenths: 8 left score 4, 7 and 6 score 3, 4
  // scores 2, 3 scores 1, and 2 score no more than when nobody is left. A win of the right side
  // has a minus sign, as in 0 against 3, which is -1. More survivors than were spawned, 12 of 10,
  // still score 4.
  const std::array<int, 3> cases[] = {{8, 0, 4}, {7, 0, 3}, {6, 0, 3},  {4, 0, 2},   {3, 0, 1},
                                      {2, 0, 0}, {0, 0, 0}, {0, 3, -1}, {0, 10, -4}, {12, 0, 4}};
  for (const auto& [iLeft, iRight, iScore] : cases) {
    Emulator::EmulatorResult kMatch{.m_bFinish = true, .m_aiUnitSpawnCount{10, 10}, .m_aiUnitAliveCount{iLeft, iRight}};
    kMatch.ComputeFightResult();
    EXPECT_EQ(kMatch.m_iFightScore, iScore) << iLeft << " against " << iRight;
  }
  EXPECT_EQ(FormatSeconds(75.4f) + FormatSeconds(123.6f), "0:751:24");
}

TEST(Emulator, PlansByItsMode) {
  EditorRun run;
  // Writes each match as left type times ten plus right type, so 12 is type 1 against type 2. This
  // is readable only for ids of one digit, which will do here since none of these matches is
  // fought.
  const auto Plan = [&](const std::vector<int>& kTypeIDs) {
    run.emulator.Init(kTypeIDs, kTypeIDs, {1, 1}, {1, 1});
    std::vector<int> kPairs;
    for (const auto& kMatch : run.emulator.m_kEmulatorResultList)
      kPairs.push_back(kMatch.m_aiUnitTypeIDs[0] * 10 + kMatch.m_aiUnitTypeIDs[1]);
    return kPairs;
  };
  // A type named twice is planned once: the three entries give 2 x 2 matches and not 3 x 3.
  EXPECT_THAT(Plan({1, 2, 1}), ElementsAre(11, 12, 21, 22));
  // The fast mode plays each pair of different types once: 21 is dropped as the reverse of 12, and
  // so are 11 and 22. A single type therefore leaves nothing to play.
  run.emulator.SetEmulatorMode(Emulator::EM_FAST);
  EXPECT_THAT(Plan({1, 2}), ElementsAre(12));
  EXPECT_THAT(Plan({1}), ElementsAre());
  // An empty plan is over within the call to Play itself, for no frame is run before the check,
  // and time goes on at its usual speed.
  run.emulator.Play(5);
  EXPECT_EQ(run.emulator.m_eCurrentStateType, Emulator::PST_FINISH);
  EXPECT_EQ(gameSpeed(), 1);
}

TEST(Emulator, GradesATypeByItsScoresOnTheLeft) {
  constexpr int TIME_OUT = Emulator::EmulatorResult::TIME_OUT_SCORE;
  EditorRun run;
  // One type on the left against three on the right gives three matches, one for each score of a
  // case, in the same order.
  run.plan({MILITIA}, {MILITIA, BRUTE, WOLF});
  // The grade is not just the sum: 4, -2, 1 and 3, 0, 0 both add up to 3, yet one is a B and the
  // other a C. A time-out does not count with its huge number either: next to 3 and 2 it leaves an
  // A, and three of them give the lowest grade here.
  const std::pair<std::array<int, 3>, std::string> cases[] = {{{4, -2, 1}, "B"},
                                                              {{4, 4, 3}, "S"},
                                                              {{TIME_OUT, 3, 2}, "A"},
                                                              {{3, 0, 0}, "C"},
                                                              {{TIME_OUT, TIME_OUT, TIME_OUT}, "D"}};
  for (const auto& [kScores, kGrade] : cases) {
    run.page.OnBtn_Play();
    for (size_t i = 0; i < kScores.size(); ++i) {
      // The outcome is written in by hand instead of being fought out. The page then gets about a
      // second to notice the finished matches and grade them by itself.
      run.emulator.m_kEmulatorResultList[i].m_bFinish = true;
      run.emulator.m_kEmulatorResultList[i].m_iFightScore = kScores[i];
    }
    run.wait(1.1f);
    EXPECT_EQ(run.page.GetUnitEvaluate(MILITIA)->m_kEvaluateRank, kGrade);
  }
  // The brutes stood only on the right, and such a type has no grade at all. Callers must expect
  // null here.
  EXPECT_EQ(run.page.GetUnitEvaluate(BRUTE), nullptr);
}

TEST(Emulator, ItsControlsAlsoWorkWhileTimeStandsStill) {
  EditorRun run;
  run.plan({MILITIA}, {BRUTE});
  // Each tap adds 2 up to 9 and then starts again at 1. The sixth tap leaves the speed at 3, which
  // the checks further down expect to find again.
  for (const float fSpeed : {3.f, 5.f, 7.f, 9.f, 1.f, 3.f}) {
    run.player.tap(run.page.m_kBtn_SpeedUp);
    EXPECT_EQ(gameSpeed(), fSpeed);
  }
  // The marks are locked while a plan is being played, so marking all changes nothing.
  run.player.tap("All_Left");
  EXPECT_FALSE(run.screen.GetAllUnitEntry(LEFT_SIDE)[1]->m_bCanEmulate);

  run.player.tap(run.page.m_kBtn_Pause);
  EXPECT_TRUE(gameSpeed() == 0 && !run.page.m_kBtn_Stop->pressable && !run.page.m_kBtn_Play->pressable);
  run.player.tap("Controls/Results");
  EXPECT_EQ(run.page.m_kPage_Result->m_kText_Static_Rank->text, "Wait");
  // Closing the sheet also ends the pause and brings back the speed from before it, 3 and not 1.
  run.player.tap("Sheet/Close");
  EXPECT_EQ(gameSpeed(), 3);

  run.screen.OnBtn_UnitMonitor();
  run.wait(3);
  run.player.tap(run.page.m_kBtn_Pause);
  run.player.tap("UI_Sys_UnitMonitor|/m_kUINode/Close");
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_UNITMONITOR));
  // A second tap on Pause lets time run again. Without it Stop could not be pressed, as checked
  // above.
  run.player.tap(run.page.m_kBtn_Pause);
  run.wait(1);
  run.player.tap(run.page.m_kBtn_Stop);
  EXPECT_TRUE(Side(LEFT_SIDE).empty() && run.emulator.m_kEmulatorResultList.empty() && gameSpeed() == 3);
}

TEST(Emulator, TroopsThatCannotHarmEachOtherTimeOut) {
  EditorRun run;
  run.plan({MILITIA}, {BRUTE});
  // The switch below acts on the units that are there, so the match must have started before it is
  // used.
  run.player.waitUntil([&] { return run.emulator.m_kEmulatorResultList[0].m_bStartTest; });
  for (const bool bLeft : BOTH_SIDES) run.app.SwitchUnitAI(bLeft, /*bOpenAI=*/false);
  // At speed 9 the 180 s of a match pass in about 20 s, which fits into the 25 s allowed below.
  setGameSpeed(9);
  ASSERT_TRUE(run.finishes(25));
  const auto& kMatch = run.emulator.m_kEmulatorResultList[0];
  EXPECT_EQ(kMatch.m_iFightScore, 10000);
  // The tolerance leaves room for the coarse steps of fast time: at speed 9 one of 45 frames a
  // second covers 0.2 s of the match.
  EXPECT_NEAR(kMatch.m_fEndTime - kMatch.m_fStartTime, 180.6f, 0.7f);
}

TEST(Emulator, PlaysARoundAndShowsGradesAndResults) {
  EditorRun run(Show::Offscreen);
  const SceneObject& kScreen = run.screen.object();
  // Two types against three make the six matches of the counter below.
  run.plan({BRUTE, HAWK}, {MILITIA, BRUTE, HAWK});
  run.wait(9);
  EXPECT_EQ(run.page.m_kCom_EmulatorState->m_kText_EmulatorState->text, "Running (0/6)");
  run.look("tools_emulator");

  // Allows 190 s for each of the six matches, some ten more than the time after which a match is
  // broken off.
  ASSERT_TRUE(run.finishes(6 * 190));
  EXPECT_EQ(run.emulator.FindResult(HAWK, BRUTE)->m_iFightScore, 4) << "brutes cannot reach them";
  run.wait(0.6f);
  // Only the two types that fought on the left carry a grade. The militia took part too, but on
  // the right, and their cell stays empty.
  for (const auto* kCell : kScreen.findBelow<UI_Com_SkillEditor_UnitEntry>())
    EXPECT_EQ(kCell->m_kText_EmulatorEvaluate->text.empty(),
              kCell->m_iUnitTypeID != BRUTE && kCell->m_iUnitTypeID != HAWK);
  run.look("tools_grades");

  run.player.tap("Controls/Results");
  const auto& kResults = *run.page.m_kPage_Result;
  EXPECT_THAT(TypesIn(*kResults.m_kGrid_UnitEntryList), ElementsAre(BRUTE, HAWK));
  EXPECT_THAT(TypesIn(*kResults.m_kGrid_NatureEnemyList), testing::Contains(HAWK));
  // The second cell is the hawks', so the lists and rows below are now about them.
  run.player.tap(kResults.m_kGrid_UnitEntryList->children()[1]);
  EXPECT_THAT(TypesIn(*kResults.m_kGrid_RefrainEnemyList), testing::Contains(BRUTE));
  const auto kRows = kResults.m_kGrid_ResultEntryList->findBelow<UI_Com_SkillEditor_Emulator_ResultEntry>();
  ASSERT_EQ(kRows.size(), 3u);
  // The rows follow the right side of the plan: militia, brutes, hawks. Against the brutes the
  // hawks' row shows an outright win on top and an utter defeat below; against their own kind the
  // lower half is only a dash.
  EXPECT_EQ(kRows[1]->m_kResult_Top->text + kRows[1]->m_kResult_Bottom->text + kRows[2]->m_kResult_Bottom->text,
            "完胜完败-");
  run.look("tools_results");
  run.player.tap(kResults.m_kGrid_RefrainEnemyList->children()[0]);  // a cell that its own tap destroys
  EXPECT_THAT(TypesIn(*kResults.m_kGrid_NatureEnemyList), testing::Contains(HAWK));

  const Typefaces kFaces;
  // Comparing texts would pass even if the font could not draw them, and one round does not bring
  // up all these words. So each character is looked up in the font itself.
  for (const char32_t c : std::u32string_view(U"等待完败大战险平局惨胜错误")) EXPECT_TRUE(kFaces.has(Font::Chinese, c));
}

// ---- The battle test

TEST(BattleTest, AWaveIsWorthAHundredHitPointsAtMost) {
  ToolRun run("Scene_BattleTest", Show::Nothing);
  // Counts the growth and not the size, because a building stands on the right from the start and
  // earlier waves stay there.
  const auto WaveOf = [](int iUnitTypeID) {
    const size_t uiBefore = Side(RIGHT_SIDE).size();
    BattleTestAPP::Instance()->_spawnEnemy(iUnitTypeID);
    return Side(RIGHT_SIDE).size() - uiBefore;
  };
  // As many units as fit into 100 hit points, but no more than five: 10 would allow ten and gives
  // 5, 30 gives 3, 50 gives 2, and at 101 not even one fits.
  for (const auto& [iHitPoints, uiCount] : {std::pair{10, 5u}, {30, 3u}, {50, 2u}, {101, 0u}}) {
    // Changes the entry in the loaded table itself, so the next wave is both reckoned and spawned
    // with the new value.
    editable(LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(MILITIA, 1))._iMaxHP_Base = iHitPoints;
    EXPECT_EQ(WaveOf(MILITIA), uiCount) << iHitPoints;
  }
  EXPECT_EQ(WaveOf(200002), 0u) << "a building";
  EXPECT_GT(Side(RIGHT_SIDE).front()->HP(), 100) << "the building";
}

TEST(BattleTest, DiamondsComeWithTimeAndBuyUnits) {
  ToolRun run("Scene_BattleTest", Show::Offscreen);
  const UI_BattleTest& kScreen = *findFirst<UI_BattleTest>();
  EXPECT_EQ(kScreen.m_kLabel_MyDiamond->text, "300");
  run.player.tap("Shop/Choose");
  const auto& kUnits = Tables().m_kCSVUnitConfig;
  EXPECT_EQ(std::ssize(kScreen.m_kSelectUnitGrid->children()),
            std::count_if(kUnits.begin(), kUnits.end(), [](auto& kRow) { return kRow._iID <= 200000; }));
  run.player.tap(kScreen.m_kSelectUnitGrid->children()[0]);
  EXPECT_EQ(kScreen.m_kBuyUnitCost->text, "50");
  run.look("tools_picker");
  run.player.tap("m_kSelectUnitUI/Close");
  // The 300 diamonds pay for six units at 50 each. The seventh tap must neither buy a unit nor
  // push the balance below zero.
  for (int i = 0; i < 7; ++i) run.player.tap("Shop/Buy");
  EXPECT_EQ(kScreen.m_kLabel_MyDiamond->text, "0");
  EXPECT_EQ(Side(LEFT_SIDE).size(), 7u) << "six and the building";

  BattleTestAPP::Instance()->_spawnEnemy(MILITIA);
  // Stops at the first frame that shows 50, so the clock can be compared exactly in the next line.
  run.player.waitUntil([&] { return kScreen.m_kLabel_MyDiamond->text == "50"; }, 11);
  EXPECT_EQ(kScreen.m_kLabel_GameTime->text, "00:10");
  run.player.tap(kScreen.m_kBtn_Pause);
  EXPECT_EQ(gameSpeed(), 0);
  run.look("tools_battle_test");
  run.player.tap(kScreen.m_kBtn_Play);
  EXPECT_EQ(gameSpeed(), 1);
}

TEST(BattleTest, AWaveMarchesOnABoughtUnitAndBothAreHurt) {
  ToolRun run("Scene_BattleTest", Show::Nothing);
  BattleTestAPP::Instance()->BuyUnit(MILITIA);
  BattleTestAPP::Instance()->_spawnEnemy(MILITIA);
  // Side() also returns buildings and the fallen, so a damaged building is enough, and a unit that
  // died of its wounds is still counted.
  const auto IsHurt = [](bool bLeft) {
    return std::ranges::any_of(Side(bLeft),
                               [](auto* kUnit) { return kUnit->HP() < kUnit->GetUnitAttribute(UAT_MAX_HP); });
  };
  EXPECT_TRUE(run.player.waitUntil([&] { return IsHurt(LEFT_SIDE) && IsHurt(RIGHT_SIDE); }, 30));
}

}  // namespace

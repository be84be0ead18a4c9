// A new game through its first battle and into the second, with the game's own scenes and scripts.
#include "core/tables/game_data_lookup.h"
#include "harness/fight_run.h"
#include "harness/new_player.h"
#include "harness/random_finger.h"
#include "maps/fight/map_logic_fight_base.h"
#include "playerdata/commands/logic_command.h"

namespace {

constexpr int SALTMARSH_GATE = 100001, COPPER_HOLLOW = 100002, SLINGERS = 111002;

TEST(FirstBattle, IsWonByTapsAlone) {
  MainMapRun game(Show::Offscreen);
  NewPlayer player(game);
  int step = 10;
  player.sees = [&](const std::string& what) {
    const bool isKept = ++step % 4 == 0 || !what.starts_with("tutorial");  // the guide says much, and drawing is slow
    if (isKept) game.look("first_" + std::to_string(step) + "_" + what);
  };

  ASSERT_TRUE(player.hearGuide(10001));
  ASSERT_TRUE(player.hearGuide(10002));
  ASSERT_TRUE(player.awaitBattle());
  ASSERT_TRUE(player.closeBrief());
  ASSERT_TRUE(player.hearGuide(20001));
  ASSERT_TRUE(player.hearGuide(10003));
  game.wait(1);
  player.sees("selected");
  ASSERT_TRUE(player.fightUntilDecided());
  EXPECT_EQ(LC_MapLogic_FightBase::Shown()->GetFightResult(), LC_MapLogic_FightBase::FR_WIN);

  ASSERT_TRUE(player.leaveResult());
  EXPECT_TRUE(Player().m_kAsset_WorldArea.GetAreaEntry(SALTMARSH_GATE));
  ASSERT_TRUE(player.hearGuide(10004));
  ASSERT_TRUE(player.placeInTroop(SLINGERS) && player.backToMenu());
  ASSERT_TRUE(player.hearGuide(10005) && player.backToMenu());
  EXPECT_FALSE(player.waitUntil([] { return LC_TutorialManager::Instance()->GetCurrentRunningTutorialID() != 0; }));

  ASSERT_TRUE(player.callToBattle(COPPER_HOLLOW) && player.recruitAll() && player.startBattle());
  ASSERT_TRUE(player.closeBrief() && player.hearGuide(20002) && player.selectFirstTag());
}

TEST(FirstBattle, CanBeTriedAgainHoweverOftenItIsLost) {
  constexpr int MILITIA = 111001, defeats = 4;
  FightRun game;
  const auto full = static_cast<uint32_t>(LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(MILITIA, 1)->_iUnitCount);
  LC_LogicCommand::Command_AddUnitToTroop(2, 2, MILITIA);
  for (int i = 0; i < defeats; ++i) {
    game.enter(Fight::story(SALTMARSH_GATE));
    game.closeBrief();
    game.kill(game.troop());
    ASSERT_TRUE(game.comesToEnd(10));
    game.leave();
    LC_LogicCommand::Command_RecruitAllUnits_InRest();
    ASSERT_EQ(game.player().m_kAsset_Unit.GetUnitCount(MILITIA), full) << "after defeat " << i + 1;
  }
}

TEST(FirstBattle, SurvivesTheRandomFinger) {
  FightRun game;
  game.player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
  game.raiseTroop(6000);
  game.enter(Fight::story(SALTMARSH_GATE));
  RandomFinger finger(game, 5);
  finger.avoid("m_kBtn_GiveUp");
  finger.play(120);
}

}  // namespace

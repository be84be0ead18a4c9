// A new game up to the end of its first battle, with the game's own scenes and scripts.
#include "harness/fight_run.h"
#include "harness/new_player.h"
#include "harness/random_finger.h"
#include "maps/fight/map_logic_fight_base.h"

namespace {

constexpr int SALTMARSH_GATE = 100001;

TEST(FirstBattle, IsWonByTapsAlone) {
  MainMapRun game(Show::Offscreen);
  NewPlayer player(game);
  int step = 10;
  player.sees = [&](const std::string& what) { game.look("first_" + std::to_string(step++) + "_" + what); };

  ASSERT_TRUE(player.hearGuide(10001));
  ASSERT_TRUE(player.hearGuide(10002));
  ASSERT_TRUE(player.placeFirstUnitInTroop());
  ASSERT_TRUE(player.callToBattle(SALTMARSH_GATE));
  ASSERT_TRUE(player.recruitAll());
  ASSERT_TRUE(player.startBattle());

  ASSERT_TRUE(player.hearGuide(10003));
  ASSERT_TRUE(player.closeBrief());
  ASSERT_TRUE(player.hearGuide(20001));
  ASSERT_TRUE(player.selectFirstTag());
  game.wait(1);
  player.sees("selected");
  ASSERT_TRUE(player.fightUntilDecided());
  EXPECT_EQ(LC_MapLogic_FightBase::Shown()->GetFightResult(), LC_MapLogic_FightBase::FR_WIN);

  ASSERT_TRUE(player.leaveResult());
  EXPECT_TRUE(LC_AssetManager::Instance()->m_kAsset_WorldArea.GetAreaEntry(SALTMARSH_GATE));
  ASSERT_TRUE(player.hearGuide(10004));
  player.sees = [](const std::string&) {};
  for (int tutorial = 10005; tutorial <= 10012; ++tutorial) ASSERT_TRUE(player.hearGuide(tutorial));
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

// A battle of the game with a server, and the connection breaks in the middle of it.
#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/actor/actor.h"
#include "harness/fight_run.h"
#include "harness/game_server.h"
#include "harness/random_play.h"
#include "online/server/network_manager.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/framework/net_state.h"

namespace {

using Client = NW_NetworkManager;
constexpr int SECOND_LAND = 100002;

// Starts each test in a running battle with a connected server. Whoever changes SetUp must keep
// the order: the troop is raised first, then the server restarts the game, and EnterBattle goes on
// from the login.
struct BattleWithServer : testing::Test {
  void SetUp() override {
    run.expectError("Http Error");
    run.raiseTroop(Fight::story(SECOND_LAND).strength());
    run.player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
    server.emplace(run).restartGame();
    // An ASSERT inside the helper leaves just the helper; this wrapper ends SetUp as well.
    ASSERT_NO_FATAL_FAILURE(EnterBattle());
  }

  void EnterBattle() {
    run.withoutTutorials();
    ASSERT_TRUE(run.comesTo(LC_SceneManager::ST_LOGIN));
    ASSERT_TRUE(findMainMenu(run, [this] { server->answerAll(); }));
    run.enter(Fight::rebellion(SECOND_LAND, 1, 1));
    server->answerAll();
    run.closeBrief();
    ASSERT_TRUE(ComesTo(Client::CONNETED));
  }

  // Waits up to 60 * 5 * 0.1 = 30 seconds of game time. The state is checked before time advances,
  // so one already reached costs no frames.
  bool ComesTo(Client::NetState eState) {
    for (int iHalfSeconds = 0; iHalfSeconds < 60; ++iHalfSeconds) {
      server->answerAll();
      if (Client::Instance()->GetNetState() == eState) return true;
      run.frames(5, 0.1f);
    }
    return false;
  }

  // Declared before run and therefore destroyed after it, so the server outlives the game that
  // talks to it.
  std::optional<GameServer> server;
  FightRun run;
};

TEST_F(BattleWithServer, GoesOnWithTheHerosSkillsWhenThePlayerWasLoadedAnew) {
  // Looks the skill up again on each call, because loading the player anew may replace the
  // entries.
  const auto Skill = [](int iPlace) {
    auto kEntry = FightRun::player().m_kAsset_Hero.GetFightHeroEntry()->m_kHeroSkillEntries.begin();
    while (iPlace-- > 0) ++kEntry;
    const auto& [iSkillTypeID, kSkill] = *kEntry;
    return kSkill;
  };
  Skill(1)->m_fSkillLeftCD = 100;
  server->close();
  ASSERT_TRUE(ComesTo(Client::CONNECTING));
  server->reopen();
  ASSERT_TRUE(ComesTo(Client::CONNETED));
  run.wait(1);
  server->answerAll();
  ASSERT_NE(GameMain::Instance()->m_kGameServerSession->m_kSessionKey, "");

  // The cooldown set to 100 before the break has run on for some seconds, but was not reset by the
  // load.
  EXPECT_GT(Skill(1)->m_fSkillLeftCD, 80);
  run.screen<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO)->m_kComs_SkillEntry[0]->OnBtn_Skill();
  const auto IsCastOn = [&](const LC_Actor_Unit* kUnit) {
    return LC_HeroSkillManager::Instance()->UseSkill(Skill(0)->m_iSkillTypeID, kUnit->Position());
  };
  // Stops at the first unit that accepts the cast.
  EXPECT_TRUE(std::ranges::any_of(FightRun::living({}), IsCastOn)) << "be it for friends or foes";
}

TEST_F(BattleWithServer, IsLeftForTheLoginWhenTheServerStaysAwayAndTheNextOneIsFought) {
  server->close();
  ASSERT_TRUE(ComesTo(Client::DISCONNECT));
  run.screen<UI_Sys_NetState>(UI_SYSTEM_NETSTATE)->OnBtn_Mask();
  ASSERT_TRUE(run.comesTo(LC_SceneManager::ST_LOGIN));
  // Units left from the abandoned battle would get into the next one.
  EXPECT_EQ(LC_ActorManager_Unit::Instance()->GetAllUnitsCount(), 0);

  server->reopen();
  ASSERT_NO_FATAL_FAILURE(EnterBattle());
  EXPECT_FALSE(FightRun::troop().empty());
}

}  // namespace

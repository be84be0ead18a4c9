// The two challenges on their own fields, entered through the challenge screen; and the random finger there and in a
// dungeon.
#include "battle/units/actor/actor.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "harness/fight_run.h"
#include "harness/new_player.h"
#include "harness/random_finger.h"
#include "maps/fight/challenges.h"
#include "platform/ground/objects/ancestry.h"
#include "platform/picture/target.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/pointer.h"
#include "playerdata/rules/economy.h"
#include "ui/battle/challenge/challenge.h"
#include "ui/battle/challenge/menu_page.h"
#include "ui/battle/result/exploit_page.h"
#include "ui/battle/result/fight_result.h"
#include "ui/battle/result/loss_pages.h"
#include "ui/battle/result/win_page.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/battle/troop/troop_tags.h"

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;

namespace {

void OpenBattleScreensOf(FightRun& run) {
  for (const auto eSwitch : {LC_Asset_Tutorial::TST_MAINWORLD_UI, LC_Asset_Tutorial::TST_UISYS_CHALLENGE,
                             LC_Asset_Tutorial::TST_UISYS_FIGHTHERO})
    run.player().m_kAsset_Tutorial.SetTutorialSwitch(eSwitch, true);
}

struct ThroughTheChallengeScreen : testing::Test {
  FightRun run{Show::Offscreen};
  NewPlayer player{run};

  void enter(size_t iMenuEntry, const char* kReadyButton) {
    run.raiseTroop(9000);
    OpenBattleScreensOf(run);
    run.wait(4);
    ASSERT_TRUE(player.openFromMenu(UI_SYSTEM_CHALLENGE));
    run.wait(2.5f);
    const UI_Sys_Challenge& kScreen = *run.screen<UI_Sys_Challenge>(UI_SYSTEM_CHALLENGE);
    ASSERT_TRUE(player.tap(kScreen.m_kPage_MainMenu->m_kMenuItemList[iMenuEntry]->m_kBtn_Enter));
    ASSERT_TRUE(player.tap(kReadyButton) && player.confirmDialog());
    ASSERT_TRUE(run.comesTo(LC_SceneManager::ST_CHALLENGE));
    ASSERT_TRUE(player.closeBrief());
  }
};

}  // namespace

TEST_F(ThroughTheChallengeScreen, TheEndlessWavesComeByThemselves) {
  ASSERT_NO_FATAL_FAILURE(enter(0, "m_kPage_Challenge_Endless/Sheet/m_kBtn_Ready"));
  const auto& kEndless = dynamic_cast<LC_MapLogic_Challenge_Endless&>(run.logic());
  ASSERT_TRUE(run.framesUntil([&] { return kEndless.DifficultID() == 2; }, 45 * 60));

  // The coins of the new level are shown beside the fight, until their button is pressed.
  run.wait(6);
  ASSERT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARDLIST));
  const SceneObject& kPanel = run.screen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP)->object();
  EXPECT_TRUE(player.canReach(kPanel.findBelow<UI_Com_FightTroop_TroopTag_Default>().at(0)->m_kUINode->object()));
  run.look("challenge_endless_reward");
  const SceneObject& kRewards = UI_Manager::Instance()->GetUISystem(UI_SYSTEM_REWARDLIST)->object();
  ASSERT_TRUE(player.tap(childByPath(kRewards.children(), "m_kCanvasGroup/Small/m_kUINode/m_kNode_Close")));
  run.wait(2);
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARDLIST));
  run.look("challenge_endless_fight");
}

TEST_F(ThroughTheChallengeScreen, AUnitBoughtInThePushSetsOut) {
  ASSERT_NO_FATAL_FAILURE(enter(1, "m_kPage_Challenge_Push/Sheet/Btn_Ready"));
  run.wait(14);
  const SceneObject& kPanel = run.screen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP)->object();
  ASSERT_TRUE(player.tap(kPanel.findBelow<UI_Com_FightTroop_TroopTag_ChallengePush>().at(0)->m_kBtn_BuyUnit));
  run.wait(1);
  EXPECT_THAT(run.troop(), testing::SizeIs(1));
  run.look("challenge_push_bought");
  run.wait(8);
  EXPECT_GT(run.troop().at(0)->Position().x, -10);
  run.lookAt({0, 0}, "challenge_push_bridge");
  run.lookAt({15, 0}, "challenge_push_enemy");
}

// Nobody gives them orders. Those who have fought on the way stand in the way of those who come after.
TEST(PushField, BoughtUnitsGoOnUntilTheyAreAtTheStone) {
  constexpr int STONE = 200004, BUYING = 12, GUARDS_FALL = 25, SECONDS = 50;
  FightRun run;
  run.raiseTroop(9000);
  run.enter(Fight::push(1));
  run.closeBrief();
  auto& kPush = dynamic_cast<LC_MapLogic_Challenge_Push&>(run.logic());
  for (int iFrame = 0; iFrame < SECONDS * 45; ++iFrame) {
    kPush.SetMoney(100);
    if (iFrame < BUYING * 45 && iFrame % 90 == 0)
      for (int iType : kPush.GetAllTroopRecordUnitTypeIDList())
        run.send(LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT, iType);
    for (LC_Actor_Unit* kUnit : run.living({})) kUnit->FullHP();
    for (LC_Actor_Unit* kEnemy : FightRun::foes())
      if (iFrame > GUARDS_FALL * 45 && kEnemy->m_iUnitTypeID != STONE) kEnemy->SetHP(0);
    run.frames(1);
  }

  const Vec3 kStone = run.living({.iUnitTypeID = STONE, .iFactionType = FT_ENEMY_LOCAL}).at(0)->Position();
  ASSERT_GT(run.troop().size(), 12u);
  for (const LC_Actor_Unit* kUnit : run.troop()) {
    const bool bHandToHand = kUnit->GetUnitAttribute(UAT_ATT_PHYSICS_MELEE) > 0;
    EXPECT_LT(distance(kUnit->Position(), kStone), bHandToHand ? 2.5f : 6) << kUnit->m_iUnitTypeID;
  }
}

// Both count as a win.
TEST(PushField, PaysForTheEnemysStoneButNotForGivingUp) {
  constexpr int STONE = 200004, LEVEL = 3;
  FightRun run(Show::Offscreen);
  run.raiseTroop(9000);
  const auto Tokens = [&] { return static_cast<int>(run.player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN)); };
  const int iPrice = Tables().m_kCSVChallengePushConfig.GetEntryPtr(LEVEL)->_iPrice;
  const int iPaid = iPrice / 4 / static_cast<int>(GetVecTypePrice(VT_CASH, CT_CHALLENGE_COIN));
  for (const int iReward : {0, iPaid}) {
    const int iBefore = Tokens();
    run.enter(Fight::push(LEVEL));
    run.closeBrief();
    run.wait(3);  // until the stones stand
    if (iReward > 0) run.kill(run.living({.iUnitTypeID = STONE, .iFactionType = FT_ENEMY_LOCAL}));
    else run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
    ASSERT_TRUE(run.framesUntil([&] { return run.logic().GetFightResult() == Logic::FR_WIN; }, 45 * 12));
    EXPECT_EQ(Tokens(), iBefore + iReward);
    run.wait(6);
    if (iReward > 0) run.look("challenge_push_won");
    run.leave();
  }
}

TEST(PushField, NothingShowsThroughATagThatCostsTooMuch) {
  constexpr float EDGE = 8;
  FightRun run(Show::Offscreen);
  run.raiseTroop(9000);
  run.enter(Fight::push(1));
  run.closeBrief();
  std::vector<Image> kTags;
  for (const Vec2 kPlace : {Vec2{0, 0}, {-12, 12}}) {  // over the river, and over the road
    dynamic_cast<LC_MapLogic_Challenge_Push&>(run.logic()).SetMoney(0);
    run.lookAt(kPlace, "challenge_push_poor");
    const SceneObject& kPanel = run.screen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP)->object();
    const auto kTag = kPanel.findBelow<UI_Com_FightTroop_TroopTag_ChallengePush>().at(2);
    const Rect kArea = rectOf(kTag->object())->screenRect();
    kTags.push_back(capture({kArea.x + EDGE, kArea.y + EDGE, kArea.width - 2 * EDGE, kArea.height - 2 * EDGE}));
  }
  EXPECT_TRUE(kTags[0].pixels == kTags[1].pixels);
}

TEST(EndlessField, SendsEachLevelsWholeArmyWithTheRacesInTurn) {
  FightRun run;
  run.raiseTroop(2500);
  run.enter(Fight::endless());
  run.closeBrief();
  const auto& kEndless = dynamic_cast<LC_MapLogic_Challenge_Endless&>(run.logic());
  std::map<int, int> kCountOfLevel;
  const auto KillAllUntilLevelEight = [&] {
    for (const LC_Actor_Unit* kUnit : FightRun::foes()) {
      ++kCountOfLevel[kEndless.DifficultID()];
      EXPECT_EQ(kUnit->Race(), (kEndless.DifficultID() - 1) % 6 + 1);
      EXPECT_NE(kUnit->MoveMode(), UMM_AIR);
    }
    run.kill(FightRun::foes());
    return kEndless.DifficultID() == 8;
  };
  ASSERT_TRUE(run.framesUntil(KillAllUntilLevelEight, 45 * 7 * 18));
  EXPECT_EQ(kCountOfLevel, (std::map<int, int>{{1, 9}, {2, 10}, {3, 11}, {4, 12}, {5, 13}, {6, 14}, {7, 15}}));
}

// Nobody has to thank for the coins before he can read how it ended, nor in the next battle.
TEST(ChallengeResult, IsReadWhileTheCoinsOfTheLastLevelStillLieThere) {
  FightRun run{Show::Offscreen};
  run.raiseTroop(2500);
  const uint64_t ulCoins = run.player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN);
  run.enter(Fight::endless());
  run.closeBrief();
  const auto CoinsAreShown = [&] {
    run.kill(FightRun::foes());
    return UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARDLIST);
  };
  ASSERT_TRUE(run.framesUntil(CoinsAreShown, 45 * 60));
  run.wait(2);
  run.look("challenge_endless_coins");
  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  ASSERT_TRUE(run.comesToEnd());
  run.wait(6);
  ASSERT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARDLIST));
  const auto& kResult = *run.screen<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT);
  const auto IsTitleFree = [&](const SceneObject& kPage) {
    return standsBelow(widgetAt(Finger::middleOf(*childByPath(kPage.children(), "Ribbon"))), &kResult.object());
  };
  EXPECT_TRUE(IsTitleFree(kResult.m_kPage_Win->object()));
  run.look("challenge_endless_victory");
  run.finger.tap({200, 150});
  run.wait(4);
  EXPECT_TRUE(IsTitleFree(kResult.m_kPage_TroopExploit->object()));
  run.look("challenge_endless_deeds");

  run.leave();
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARDLIST));
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_REWARDLIST);
  run.enter(Fight::push(1));
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARDLIST));
  EXPECT_GT(run.player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN), ulCoins);
}

TEST(ChallengeResult, TellsWhoKilledAndThatNobodyIsLost) {
  for (const Fight& kFight : {Fight::endless(), Fight::push(1)}) {
    SCOPED_TRACE(kFight.scene);
    FightRun run{Show::Offscreen};
    run.raiseTroop(2500);
    run.enter(kFight);
    run.closeBrief();
    UnitList kFoes;
    const auto CreaturesHaveCome = [&] {
      kFoes = FightRun::foes();
      std::erase_if(kFoes, [](const LC_Actor_Unit* kUnit) { return kUnit->Race() > URT_CREATURE_END; });
      return !kFoes.empty();
    };
    ASSERT_TRUE(run.framesUntil(CreaturesHaveCome, 45 * 30));
    run.kill(kFoes, run.logic().GetAllTroopRecordUnitTypeIDList().front());
    run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
    ASSERT_TRUE(run.comesToEnd());
    const auto& kResult = *run.screen<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT);
    EXPECT_EQ(kResult.m_kPage_Casualty->m_kText_NoCasualty->text, "A challenge costs you no units.");
    run.wait(4);
    run.look("challenge_result");
    kResult.m_kPage_TroopExploit->Show();
    run.wait(3);
    EXPECT_EQ(kResult.m_kPage_TroopExploit->m_kCom_TroopExploitList[0]->m_kLabel_KillCount->text,
              std::to_string(kFoes.size()));
  }
}

TEST(RandomFingerInBattle, BreaksNeitherDungeonNorChallenges) {
  for (const Fight& kFight : {Fight::dungeon(3), Fight::endless(), Fight::push(10)}) {
    SCOPED_TRACE(kFight.scene);
    FightRun run;
    run.raiseTroop(kFight.strength());
    OpenBattleScreensOf(run);
    run.enter(kFight);
    run.closeBrief();
    RandomFinger kFinger(run, 5);
    kFinger.avoid("m_kBtn_GiveUp");
    kFinger.play(40);
    EXPECT_TRUE(Logic::Shown());
  }
}

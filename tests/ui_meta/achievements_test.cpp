// The achievements and the reward list, played with the finger.
#include "harness/map_screens.h"
#include "harness/sounds.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "harness/tables.h"
#include "platform/ground/objects/ancestry.h"
#include "platform/widgets/pointer.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/meta/achievements/achivement_screen.h"
#include "ui/meta/achievements/reward_list.h"

#include <set>

namespace {

constexpr int FIRST_LAND = 1001;

// The game comes first because the manager and the cash are taken from what it sets up. Both are
// references from before any restart, so a test that restarts has to fetch them again.
struct Achievements : testing::Test {
  MapScreenRun game;
  LC_AchivementManager& manager = *LC_AchivementManager::Instance();
  LC_Asset_Cash& cash = MapScreenRun::player().m_kAsset_Cash;

  UI_Sys_Achivement& open() { return game.open<UI_Sys_Achivement>(UI_SYSTEM_ACHIVEMENT); }
  // Asks for the list by the same call that the game's messages use, with uiCount equal entries of
  // 5 coins. Equal entries aren't merged, so their number is also the number of cells.
  UI_Sys_RewardList& rewardWith(size_t uiCount) {
    LC_ScreenCalls::Instance().ShowRewardList(ContentList(uiCount, UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 5)));
    return *game.screen<UI_Sys_RewardList>(UI_SYSTEM_REWARDLIST);
  }
};

TEST_F(Achievements, WaitingRewardsComeFirstAndReceivedOnesLast) {
  using enum LC_Achivement_Base::StateType;
  constexpr int A = 1002, B = 1003, C = 1011, D = 1012, E = 1013;
  // ST_CAN_COMPLETE means that a reward is waiting and ST_COMPLETE that it was received. Within a
  // state the higher ID comes first, so 1013 and 1011 wait at the top, 1012 and 1002 follow as
  // idle, and 1003 is last.
  const std::map<int, LC_Achivement_Base::StateType> kStates = {{A, ST_IDLE},
                                                                {B, ST_COMPLETE},
                                                                {C, ST_CAN_COMPLETE},
                                                                {D, ST_IDLE},
                                                                {E, ST_CAN_COMPLETE}};
  for (const auto& [iID, eState] : kStates) manager.GetAchivement(iID)->SetStateType(eState);
  const auto& kScreen = open();
  std::vector<int> kListed = kScreen.m_kPage_Achivement_List->AchivementIDs();
  EXPECT_EQ(std::ssize(kListed), Tables().m_kCSVAchivementConfig.Count());
  // Taken before the list is cut down to the five, because the tap below goes to the third entry
  // of the full list.
  const auto [iReached, iWanted] = manager.GetAchivement(kListed.at(2))->GetProcessState();
  std::erase_if(kListed, [&](int iID) { return !kStates.contains(iID); });
  EXPECT_THAT(kListed, testing::ElementsAre(E, C, D, A, B));
  // The detail page shows the first entry without a tap.
  EXPECT_EQ(kScreen.m_kPage_Achivement_Detail->AchivementID(), E);

  game.finger.tap(kScreen.object().findBelow<UI_Com_Achivement_Entry>()[2]->object());
  EXPECT_EQ(kScreen.m_kPage_Achivement_Detail->m_kText_ProcessState->text,
            std::to_string(iReached) + "/" + std::to_string(iWanted));
  EXPECT_FALSE(kScreen.m_kPage_Achivement_Detail->m_kBtn_ReceiveReward->ButtonEnable());
}

// The closing sound may be heard while the screen closes. It is checked in each of 100 frames
// after the opening tap, and again 10 frames after the screen has gone.
TEST_F(Achievements, NothingSoundsLikeClosingWhileTheyOpenOrOnceTheyHaveClosed) {
  constexpr const char* CLOSING = "UE_Bubble_Long_2";
  game.finger.tap(game.screen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)->m_kNode_Achivement->object());
  for (int i = 0; i < 100; ++i) {
    game.frames(1);
    ASSERT_EQ(sounding(CLOSING), 0) << i;
  }
  game.finger.tap(game.closeButton(UI_SYSTEM_ACHIVEMENT));
  ASSERT_TRUE(game.framesUntil([&] { return !game.isShown(UI_SYSTEM_ACHIVEMENT); }));
  game.frames(10);
  EXPECT_EQ(sounding(CLOSING), 0);
}

TEST_F(Achievements, EachHasANameOfItsOwn) {
  std::set<std::string> kNames;
  for (const auto& kRow : Tables().m_kCSVAchivementConfig)
    EXPECT_TRUE(kNames.insert(kRow._kName).second) << kRow._kName;
}

TEST_F(Achievements, ReceivingPaysOnceAndMovesTheRuler) {
  manager.GetAchivement(FIRST_LAND)->SetStateType(LC_Achivement_Base::ST_CAN_COMPLETE);
  auto& kRow = editable(Tables().m_kCSVAchivementConfig.GetEntryPtr(FIRST_LAND));
  // Two rewards parted by a bar, with the amount as the last number of each: 20 coins and 10 lead.
  kRow._kReward = "100 100 0 20|100 21 0 10";
  // The ruler shows the points received as a share of all points, so the sum over the whole table
  // is needed.
  int iAllPoints = 0;
  for (const auto& kOther : Tables().m_kCSVAchivementConfig) iAllPoints += kOther._iIntegralReward;
  const uint64_t ulCoins = cash.GetCash(CT_COIN), ulLead = cash.GetCash(CT_LEAD);
  const auto& kScreen = open();
  const auto& kDetail = *kScreen.m_kPage_Achivement_Detail;
  // Both taps land on the button, but the reward may be paid once: 20 coins more, not 40.
  game.doubleTap(Finger::middleOf(kDetail.m_kBtn_ReceiveReward->object()));
  game.wait(0.25f);
  EXPECT_EQ(cash.GetCash(CT_COIN), ulCoins + 20);
  EXPECT_EQ(cash.GetCash(CT_LEAD), ulLead + 10);
  EXPECT_TRUE(game.isShown(UI_SYSTEM_REWARDLIST));
  EXPECT_TRUE(kDetail.m_kNode_State_Complete->on());
  EXPECT_TRUE(kScreen.object().findBelow<UI_Com_Achivement_Entry>()[0]->m_kNode_State_Complete->on());
  EXPECT_FLOAT_EQ(kScreen.m_kPage_Achivement_Integral->m_kProgress->value,
                  static_cast<float>(kRow._iIntegralReward) / static_cast<float>(iAllPoints));
  // The received entry keeps its place while the screen is open, so the list doesn't jump under
  // the finger. It moves to the end when the screen is opened again, as checked below.
  EXPECT_EQ(kScreen.m_kPage_Achivement_List->AchivementIDs().front(), FIRST_LAND);

  // What he was given lies beside the points that he has reached.
  game.wait(1.5f);
  const SceneObject& kSlip = game.screen<UI_Sys_RewardList>(UI_SYSTEM_REWARDLIST)->object();
  // Whatever lies at the middle of each mark's number must not belong to the reward list, or the
  // list would cover the points.
  for (const auto& kMark : kScreen.m_kPage_Achivement_Integral->m_kRewards)
    EXPECT_FALSE(standsBelow(widgetAt(Finger::middleOf(kMark->m_kText_IntegralValue->object())), &kSlip));
  game.close(UI_SYSTEM_REWARDLIST);
  game.close(UI_SYSTEM_ACHIVEMENT);
  EXPECT_EQ(open().m_kPage_Achivement_List->AchivementIDs().back(), FIRST_LAND);
}

TEST_F(Achievements, WhatWasReceivedReadsAsReachedAlsoAfterARestart) {
  MapScreenRun::player().m_kAsset_WorldArea.AddAreaEntry(100001);
  game.wait(0.1f);
  LC_LogicCommand::Command_ReceiveAchivementReward(FIRST_LAND);
  game.restart();
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_LOGIN));
  // Asked for anew, since the fixture's manager was bound before the restart.
  const auto [iProgress, iTarget] = LC_AchivementManager::Instance()->GetAchivement(FIRST_LAND)->GetProcessState();
  // Without this, a progress and a target that are both 0 would pass the comparison below.
  EXPECT_GT(iTarget, 0);
  EXPECT_EQ(iProgress, iTarget);
}

TEST_F(Achievements, TheRewardListStaysItsTimeAndOpensAnewForMore) {
  UI_Sys_RewardList& kList = rewardWith(6);
  game.wait(0.2f);
  const auto kCells = kList.object().findBelow<UI_Com_RewardEntry>();
  ASSERT_EQ(kCells.size(), 6u);
  // The cells appear one after another: after 0.2 seconds the first has begun to grow and the
  // sixth is still flat.
  EXPECT_GT(kCells.front()->object().scale().y, 0);
  EXPECT_EQ(kCells.back()->object().scale().y, 0);
  game.wait(1.15f);
  // This tap comes too early, about 1.35 seconds after opening, and has no effect: the list is
  // still there a second later.
  game.finger.tap(game.closeButton(UI_SYSTEM_REWARDLIST));
  game.wait(1);
  ASSERT_TRUE(game.isShown(UI_SYSTEM_REWARDLIST));

  game.finger.tap(game.closeButton(UI_SYSTEM_REWARDLIST));
  game.wait(0.2f);
  EXPECT_LT(kList.m_kCanvasGroup->alpha, 1);
  // New rewards arrive while the list is fading out. They must stop the closing, bring the alpha
  // back to 1 and replace the six old cells, so that 2 are found and not 8.
  rewardWith(2);
  game.wait(2);
  EXPECT_TRUE(game.isShown(UI_SYSTEM_REWARDLIST));
  EXPECT_EQ(kList.m_kCanvasGroup->alpha, 1);
  EXPECT_EQ(kList.object().findBelow<UI_Com_RewardEntry>().size(), 2u);
}

}  // namespace

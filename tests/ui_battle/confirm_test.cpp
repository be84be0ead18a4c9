// From the world map into the battle for an area, or into an automatic fight.
#include "battle_screens.h"

#include "maps/world/map_logic_main_map.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/battle/confirm/auto_fight_page.h"
#include "ui/battle/confirm/fight_confirm.h"
#include "ui/battle/confirm/rebel_page.h"
#include "ui/battle/confirm/story_page.h"
#include "ui/battle/result/fight_result.h"
#include "ui/battle/result/win_page.h"
#include "ui/battle/shown_logic.h"

namespace {

struct Confirmation : BattleScreens {
  UI_Sys_FightConfirm& open() {
    UI_Sys_FightConfirm::Open(MARSH);
    return *game.screen<UI_Sys_FightConfirm>(UI_SYSTEM_FIGHTCONFIRM);
  }
  SceneObject& closeButton() { return *game.find("UI_Sys_FightConfirm|/Sheet/Btn_Close"); }
};

TEST_F(Confirmation, LetsNoEmptyTroopFightAndClosesAfterASecond) {
  UI_Page_FightConfirm_Story& story = *open().m_kPage_Story;
  game.wait(0.5f);
  game.finger.tap(closeButton());
  player.tap(story.m_kBtn_Fight);
  EXPECT_TRUE(isWarnedOf("You need soldier to claim a war"));
  EXPECT_FALSE(story.m_kBtn_Fight->pressable);
  EXPECT_TRUE(story.m_kNode_NoTroop->on());
  look("confirm_empty");
  EXPECT_FALSE(LC_SceneManager::Instance()->IsLoadingScene());
  ASSERT_TRUE(isShown(UI_SYSTEM_FIGHTCONFIRM));

  player.tapTwice(closeButton());
  EXPECT_TRUE(menuComesBack());
  EXPECT_FALSE(isShown(UI_SYSTEM_FIGHTCONFIRM));
  EXPECT_TRUE(story.m_kNode_UIChar_Enemy->children().empty());
}

TEST_F(Confirmation, FillsUpTheTroopAndStartsTheStoryBattle) {
  enlist(MILITIA, 3);
  open();
  UI_Sys_FightConfirm& screen = open();
  UI_Page_FightConfirm_Story& story = *screen.m_kPage_Story;
  ASSERT_EQ(screen.m_kGrid_MyTroop_Story->children().size(), 1u) << "opened twice";
  const Label& capacity = *story.m_kCom_FightConfirmList[0]->m_kLabel_UnitCapacity;
  EXPECT_EQ(capacity.text, "<color=red>3</color>/12");
  game.wait(2);
  EXPECT_EQ(story.m_kNode_UIChar_Enemy->children().at(0)->name, "UI_Enemy_1|");
  look("confirm_story");

  player.tap(story.m_kBtn_RecruitAll);
  player.tap(game.screen<UI_Base>(UI_SYSTEM_RECRUIT_CONFIRM)->object().findBelow<UI_Com_CustomButton>().back());
  game.wait(0.3f);
  EXPECT_EQ(capacity.text, "12/12");
  EXPECT_FALSE(story.m_kBtn_RecruitAll->ButtonEnable());

  player.tapTwice(story.m_kBtn_Fight);
  game.wait(0.5f);
  EXPECT_FALSE(LC_ScreenCalls::Instance().IsMainMenuMaximised());
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_WORLD_AREA));
  EXPECT_EQ(battle().m_eMapLogicType, LC_Helper::MT_STORY);
  EXPECT_EQ(battle().WorldAreaID(), MARSH);
}

TEST_F(Confirmation, ShowsTheRebelsAndStartsTheirBattle) {
  enlist(MILITIA, 11);
  enlist(SLINGER, 4);
  enlist(UNICORN, 2);
  letTheMarshRise();
  UI_Page_FightConfirm_Rebel& rebel = *open().m_kPage_Rebel;
  EXPECT_EQ(rebel.m_kEnemyTroop_Tag1->m_kEmblem->m_kText_Rank->text, "???");
  EXPECT_EQ(rebel.m_kEnemyTroop_Tag3->m_kEmblem->m_kText_Rank->text, "II");
  EXPECT_FALSE(rebel.m_kNode_Debug->on());
  game.wait(2);
  look("confirm_rebel");
  player.tap(rebel.m_kBtn_Fight);
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_WORLD_AREA));
  EXPECT_EQ(battle().m_eMapLogicType, LC_Helper::MT_REBEL);
}

TEST_F(Confirmation, DebugFightTakesTheChosenDifficulty) {
  letTheMarshRise();
  GameMain::Instance()->m_bDebugVersion = true;
  UI_Page_FightConfirm_Rebel& rebel = *open().m_kPage_Rebel;
  player.tap(rebel.m_kSlider_Debug_DifficultID);
  const int row = static_cast<int>(rebel.m_kSlider_Debug_DifficultID->value);
  EXPECT_NEAR(row, 15, 1);
  EXPECT_THAT(rebel.m_kText_Debug_DifficultID->text, testing::MatchesRegex("1[56] MC: [0-9]+"));
  player.tap("m_kPage_Rebel/m_kNode_Debug/Btn_Debug_1");
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_WORLD_AREA));
  EXPECT_EQ(assets.m_kAsset_WorldArea.GetAreaEntry(MARSH)->m_iRebelDifficultConfigID, row);
  game.wait(4);
  look("hud_debug");
}

TEST_F(Confirmation, ClosesWhenTheUprisingEnds) {
  letTheMarshRise();
  open();
  game.wait(1);
  assets.m_kAsset_WorldArea.GetAreaEntry(MARSH)->m_bIsRebel = false;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, MARSH);
  game.wait(0.22f);
  EXPECT_FALSE(isShown(UI_SYSTEM_FIGHTCONFIRM));
  EXPECT_TRUE(menuComesBack());
}

TEST_F(Confirmation, BeginsNoAutomaticFightWhileItCloses) {
  letTheMarshRise();
  UI_Page_FightConfirm_Rebel& rebel = *open().m_kPage_Rebel;
  game.wait(2);
  player.tap(closeButton());
  game.finger.tap(rebel.m_kBtn_AutoFight->object());
  EXPECT_TRUE(menuComesBack());
  EXPECT_FALSE(ShownMapLogic<LC_MapLogic_MainMap>()->GetAutoFightResult().m_bInAutoFight);
}

TEST_F(Confirmation, LostAutomaticFightCanOnlyBeCancelled) {
  enlist(MILITIA, 10);
  letTheMarshRise();
  assets.m_kAsset_WorldArea.GetAreaEntry(MARSH)->m_iRebelDifficultConfigID = 20;
  UI_Sys_FightConfirm& screen = open();
  UI_Page_FightConfirm_AutoFight& fight = *screen.m_kPage_AutoFight;
  player.tap(screen.m_kPage_Rebel->m_kBtn_AutoFight);
  ASSERT_TRUE(
    player.waitUntil([&] { return fight.CurrentStageType() == UI_Page_FightConfirm_AutoFight::ST_FIGHTING; }));

  // The losses mount evenly until the bar reaches their speed.
  const float speed =
    ShownMapLogic<LC_MapLogic_MainMap>()->GetAutoFightResult().m_kUnitCasualtyResult.find(MILITIA)->m_fUnitDeadSpeed;
  const Label& dead = *fight.m_kUIComs[0]->m_kText_DeadCount;
  game.wait(2);
  EXPECT_NEAR(fight.m_kFill_AutoFightProcess->fill, 0.4f, 0.03f);
  EXPECT_EQ(std::stoi(dead.text), static_cast<int>(10 * fight.m_kFill_AutoFightProcess->fill / speed));
  player.tap(closeButton());
  game.wait(4);
  EXPECT_EQ(dead.text, "10");
  EXPECT_TRUE(fight.m_kText_Result_Fail->object().on());
  EXPECT_FALSE(fight.m_kBtn_Accept->ButtonEnable());
  look("confirm_auto_lost");

  player.tap(fight.m_kBtn_Cancel);
  EXPECT_FALSE(fight.IsVisible());
  EXPECT_TRUE(screen.m_kPage_Rebel->IsShow());
  EXPECT_EQ(screen.m_kPage_Rebel->m_kCom_FightConfirmList.size(), 1u);
  EXPECT_EQ(assets.m_kAsset_Unit.GetUnitCount(MILITIA), 10u);
}

TEST_F(Confirmation, WonAutomaticFightLeadsThroughItsResultToTheMenu) {
  enlist(MILITIA, 12);
  enlist(SLINGER, 8);
  enlist(UNICORN, 3);
  letTheMarshRise();
  UI_Sys_FightConfirm& screen = open();
  player.tap(screen.m_kPage_Rebel->m_kBtn_AutoFight);
  game.wait(6);
  look("confirm_auto_won");
  player.tapTwice(screen.m_kPage_AutoFight->m_kBtn_Accept);
  EXPECT_FALSE(isShown(UI_SYSTEM_FIGHTCONFIRM));
  EXPECT_FALSE(screen.m_kPage_AutoFight->IsVisible());

  auto* result = game.screen<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT);
  ASSERT_TRUE(result);
  game.wait(6);
  look("result_auto");
  EXPECT_TRUE(result->m_kPage_Win->m_kCom_VictoryList.empty());
  for (const auto& star : result->m_kPage_Win->m_kComs_VictoryStar) EXPECT_TRUE(star->m_kNode_Tip->on());
  player.tap(result);
  game.wait(3.1f);
  player.tap(result);
  EXPECT_FALSE(game.screen<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT)) << "unloaded";
  EXPECT_TRUE(menuComesBack());
}

}  // namespace

// From the end of a battle back to the world map.
#include "battle_screens.h"

#include "battle/units/input/unit_selector.h"
#include "core/tables/cell_text.h"
#include "harness/tables.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/battle/result/exploit_page.h"
#include "ui/battle/result/fight_result.h"
#include "ui/battle/result/loss_pages.h"
#include "ui/battle/result/win_page.h"
#include "ui/framework/shell/message.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/widgets/tooltip.h"

namespace {

struct Result : BattleScreens {
  explicit Result(const std::vector<std::string>& grades = {"Time", "Casualty"})
    : BattleScreens({"EnemyWave"}, grades) {
    enlist(MILITIA, 11);
  }
  UI_Sys_FightResult& endWith(LC_GameEvent::GameEventType event) {
    tell(event);
    EXPECT_TRUE(player.waitUntil([] { return isShown(UI_SYSTEM_FIGHTRESULT); }));
    return *game.screen<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT);
  }
  // Taps without a pause; gives the seconds until the page or the screen has gone.
  float tapThroughPage(const UI_Sys_FightResult& screen) {
    const float start = UT_TimeManager::ProcessTime();
    const auto page = screen.CurrentPageType();
    for (int i = 0; i < 200 && screen.IsVisible() && screen.CurrentPageType() == page; ++i) game.finger.tap({930, 380});
    return UT_TimeManager::ProcessTime() - start;
  }
  static void pick(int kind, int type, int count) {
    battle().AddPickedReward(UT_Helper::NewVec4Int(kind, type, 0, count));
  }
};

TEST_F(Result, VictoryLeadsThroughTheDeedsAndTheTalkToTheMap) {
  enterBattle();
  closeBrief();
  game.wait(40);  // the hero gathers energy
  pick(VT_CASH, CT_SALT, 5);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_PICKPACK);
  player.tap(game.screen<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO)->m_kComs_SkillEntry[0]->m_kBtn_Skill);
  ASSERT_TRUE(isShown(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR));
  UI_Sys_FightResult& screen = endWith(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  EXPECT_FALSE(isShown(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR));
  EXPECT_FALSE(LC_UnitSelector::Instance()->m_kHeroSkillEntry.WaitSkillLocation());
  EXPECT_FALSE(isShown(UI_SYSTEM_PICKPACK));
  EXPECT_FALSE(game.screen<UI_Base>(UI_SYSTEM_MAPLOGIC));
  EXPECT_TRUE(screen.m_kPage_Casualty->m_kCom_CasualtyList.empty());

  // Two grades, three kinds of cash, three stars filled, and then the loot.
  const auto loot = static_cast<float>(screen.m_kPage_Win->m_kCom_PickRewardList.size());
  EXPECT_NEAR(screen.m_kPage_Win->PlayAnimation(AnimationName::UI_SHOW, 0), 3.5f + 0.1f * loot, 1e-4f);

  ASSERT_TRUE(isShown(UI_SYSTEM_REWARD_FORMULA));
  EXPECT_NEAR(tapThroughPage(screen), 2 + 3.05f, 0.06f) << "first the card of the new formula, then the page";
  EXPECT_FALSE(screen.m_kPage_TroopExploit->m_kRectTransform_HeroExploitNode->on());
  EXPECT_NEAR(tapThroughPage(screen), 3.05f, 0.06f);
  ASSERT_TRUE(isShown(UI_SYSTEM_TALK));
  EXPECT_FALSE(LC_SceneManager::Instance()->IsLoadingScene());
  for (int i = 0; i < 100 && isShown(UI_SYSTEM_TALK); ++i) {
    game.finger.tap({667, 200});
    game.wait(0.3f);
  }
  EXPECT_TRUE(menuComesBack());
}

TEST_F(Result, TheBubbleOfAHeldSkillGoesWithTheBattle) {
  enterBattle();
  closeBrief();
  game.wait(40);  // the hero gathers energy
  game.finger.press(
    Finger::middleOf(game.screen<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO)->m_kComs_SkillEntry[0]->object()));
  game.wait(1.5f);
  game.finger.lift();
  const SceneObject& kInterface = *LC_WorldManager::Instance()->m_kUINode;
  ASSERT_TRUE(findFirstIn<UI_Com_TooltipBase>(kInterface));
  endWith(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  game.wait(0.5f);
  EXPECT_FALSE(findFirstIn<UI_Com_TooltipBase>(kInterface));
}

TEST_F(Result, NobodyIsAskedWhetherToGiveUpAWonBattle) {
  enterBattle();
  closeBrief();
  player.tap(game.screen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC)->m_kPage_FightConditionBrief->m_kBtn_GiveUp);
  const auto& question = *game.screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE)->m_kCom_DialogEntry;
  ASSERT_TRUE(player.waitUntil([&] { return question.IsVisible(); }));
  endWith(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  EXPECT_FALSE(question.IsVisible());
}

TEST_F(Result, DefeatPlaysNoTalk) {
  enterBattle();
  battle().AddTroopDeadRecord(MILITIA, 7);
  UI_Sys_FightResult& screen = endWith(LC_GameEvent::ET_FIGHT_GIVEUP);
  ASSERT_EQ(screen.m_kPage_Casualty->m_kCom_CasualtyList.size(), 1u);
  EXPECT_EQ(screen.m_kPage_Casualty->m_kCom_CasualtyList[0]->m_kText_UnitDeadCount->text, "7");
  game.wait(1.5f);
  look("result_defeat");
  EXPECT_NEAR(tapThroughPage(screen), 0.5f, 0.08f);

  const auto& deeds = *screen.m_kPage_TroopExploit->m_kCom_TroopExploitList[0];
  EXPECT_EQ(deeds.m_kText_MoraleChangeCount->text, "<color=red>-10</color>");
  EXPECT_EQ(deeds.m_kImage_MoraleIcon->sprite, UI_Helper::GetEmotionIcon(150));
  tapThroughPage(screen);
  EXPECT_FALSE(isShown(UI_SYSTEM_TALK));
  EXPECT_TRUE(menuComesBack());
}

TEST_F(Result, ChallengeShowsNothingOfTheBattleBeforeIt) {
  enterBattle();
  UI_Sys_FightResult& screen = endWith(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_REWARD_FORMULA, false);
  int slot = 0;
  for (const int type : {MILITIA, GUARD, SLINGER, UNICORN, 112001, 113001, 114001, 115001, 116001, 116002})
    assets.m_kAsset_Challenge.SetChallengePush_FightUnitTypeID(slot++, type);
  assets.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_HERO, true);
  enterBattle(LC_Helper::MT_CHALLENGE_PUSH);
  closeBrief();
  endWith(LC_GameEvent::ET_FIGHT_GIVEUP);
  for (const auto& cash : screen.m_kPage_Win->m_kComs_VictoryRewardCash) EXPECT_FALSE(cash->object().on());
  EXPECT_TRUE(screen.m_kPage_Win->m_kNode_RateConditionList->children().empty());
  EXPECT_NEAR(tapThroughPage(screen), 3.05f, 0.06f) << "shown only once";
  game.wait(4);
  const auto& deeds = screen.m_kPage_TroopExploit->m_kCom_TroopExploitList;
  ASSERT_EQ(deeds.size(), 10u);
  EXPECT_FALSE(deeds[9]->m_kImage_MoraleIcon->object().on()) << "a type that the player never owned";
  look("result_ten_deeds");
  tapThroughPage(screen);
  EXPECT_TRUE(menuComesBack());
}

struct FullResult : Result {
  FullResult() : Result({"Time", "Casualty", "GuardBuilding", "GuardUnit", "TroopCount"}) {}
};

TEST_F(FullResult, ShowsGradesLootLossesAndTheHero) {
  const std::vector<int> others{SLINGER, GUARD, UNICORN, 112001, 113001};
  for (const int type : others) enlist(type, 3);
  assets.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_HERO, true);
  LC_Asset_Hero::HeroEntry& hero = *assets.m_kAsset_Hero.GetFightHeroEntry();
  hero.SetHeroEXP(170);
  const int earned = Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(MARSH)->_iVictoryHeroEXP;
  const auto thirdLevel = static_cast<float>(
    UT_Helper::ParseIntList(Tables().m_kCSVHeroConfig.GetEntryPtr(hero.m_iHeroTypeID)->_kEXPConfig).at(2));
  enterBattle();
  for (const int type : battle().GetAllTroopRecordUnitTypeIDList()) battle().AddTroopDeadRecord(type, 2);
  battle().AddTroopKillRecord(MILITIA, GUARD, 14);
  for (const int item : {211001, 211002, 233001}) pick(VT_ITEM, item, 2);
  for (int metal = CT_LEAD; metal <= CT_SILVER; ++metal) pick(VT_CASH, metal, 100);
  pick(VT_UNIT, UNICORN, 1);
  UI_Sys_FightResult& screen = endWith(LC_GameEvent::ET_FIGHT_DEBUG_WIN);

  UI_Page_FightResult_Win& win = *screen.m_kPage_Win;
  ASSERT_EQ(win.m_kCom_VictoryList.size(), 5u);
  EXPECT_EQ(win.m_kCom_VictoryList[0]->m_kText_Rate->text, "S");
  EXPECT_EQ(win.m_kCom_VictoryList[4]->m_kText_Rate->text, "C") << "too large a troop for any grade";
  EXPECT_EQ(win.m_kCom_VictoryRewardHeroEXP->m_kText_HeroEXP->text, std::to_string(earned));

  // What is picked and granted again is one cell, and the battle's own list stays as it was.
  const ContentVector granted = battle().VictoryOtherReward().at(0);
  pick(KindOf(granted), TypeOf(granted), 1000);
  const auto sum = [] {
    int all = 0;
    for (const auto& picked : battle().PickedReward()) all += CountOf(picked);
    return all;
  };
  const int picked = sum();
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_FIGHTRESULT);
  EXPECT_EQ(sum(), picked);
  EXPECT_EQ(std::ranges::count_if(win.m_kCom_PickRewardList,
                                  [](auto& cell) { return std::stoi(cell->m_kText_Count->text) > 1000; }),
            1);
  game.wait(8);
  EXPECT_TRUE(win.m_kComs_VictoryStar[0]->m_kNode_Tip->on());
  EXPECT_FALSE(win.m_kComs_VictoryStar[1]->m_kNode_Tip->on());
  look("result_victory");

  tapThroughPage(screen);
  const UI_Page_FightResult_TroopExploit& deeds = *screen.m_kPage_TroopExploit;
  const ValueSlider& bar = *deeds.m_kSliderEffect_HeroEXP->m_kSlider;
  EXPECT_NEAR(bar.value, 170 / thirdLevel, 0.01f);
  game.wait(5);
  EXPECT_FLOAT_EQ(bar.value, static_cast<float>(170 + earned) / thirdLevel);
  EXPECT_EQ(deeds.m_kCom_TroopExploitList[0]->m_kLabel_KillCount->text, "14");
  EXPECT_THAT(deeds.m_kCom_TroopExploitList[0]->m_kLabel_RewardAttributeEXP->text, testing::StartsWith("+"));
  look("result_deeds");
}

}  // namespace

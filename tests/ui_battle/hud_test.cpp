// The screen over a battle: its brief, its counters and its loot.
#include "battle_screens.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "harness/battle_run.h"
#include "harness/random_finger.h"
#include "maps/fight/challenges.h"
#include "platform/ground/description/templates.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/condition_detail.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/battle/hud/pick_pack.h"
#include "ui/battle/hud/story_enemy_page.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/battle/troop/tag_lists.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/widgets/content_cells.h"
#include "ui/framework/widgets/tab.h"

using testing::ElementsAre;

namespace {

struct Hud : BattleScreens {
  explicit Hud(const std::vector<std::string>& goals = {"EnemyWave"}) : BattleScreens(goals) { enlist(MILITIA, 11); }
  UI_Sys_MapLogic& hud() { return *game.screen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC); }
  UI_Page_MapLogic_FightConditionBrief& brief() { return *hud().m_kPage_FightConditionBrief; }
  std::vector<std::string> counters() {
    std::vector<std::string> texts;
    for (const Label* label : hud().m_kPage_FightConditionDetail->object().findBelow<Label>())
      texts.push_back(label->text);
    return texts;
  }
};

struct HudOfAnyBattle : Hud, testing::WithParamInterface<LC_Helper::MapLogicType> {
  HudOfAnyBattle() {
    if (GetParam() == LC_Helper::MT_REBEL) letTheMarshRise();
    assets.m_kAsset_Challenge.SetChallengeEndlss_FightUnitTypeID(0, MILITIA);
    assets.m_kAsset_Challenge.SetChallengePush_FightUnitTypeID(0, MILITIA);
  }
};
INSTANTIATE_TEST_SUITE_P(, HudOfAnyBattle,
                         testing::Values(LC_Helper::MT_STORY, LC_Helper::MT_REBEL, LC_Helper::MT_CHALLENGE_ENDLESS,
                                         LC_Helper::MT_CHALLENGE_PUSH));

TEST_P(HudOfAnyBattle, CanBeReachedWhileAHeroSkillWaitsForItsPlace) {
  enterBattle(GetParam());
  closeBrief();
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR);
  game.wait(1);
  for (const char* control : {"m_kCom_CameraRotator/m_kUINode/Disc", "m_kPage_FightConditionBrief/m_kBtn_GiveUp",
                              "m_kBtn_PickPack", "UI_Sys_FightHeroSkillExecutor|/m_kBtn_Close"})
    EXPECT_TRUE(TappingPlayer::canReach(*game.find(control))) << control;
}

TEST_P(HudOfAnyBattle, ClosingTheBriefStartsTheFightAndRetreatEndsIt) {
  const bool isChallenge = GetParam() >= LC_Helper::MT_CHALLENGE_ENDLESS;
  enterBattle(GetParam());
  game.wait(5);
  EXPECT_EQ(battle().CurrentMapStageType(), LC_MapLogic_FightBase::MST_IDLE);
  EXPECT_FALSE(LC_ScreenCalls::Instance().IsFightBriefClosed());
  EXPECT_FALSE(hud().m_kPage_Challenge_Push->object().on());
  EXPECT_EQ(brief().m_kDifficultyStars->m_kImages_DifficultTip[0]->object().on(), !isChallenge);

  closeBrief();
  EXPECT_NE(battle().CurrentMapStageType(), LC_MapLogic_FightBase::MST_IDLE);
  EXPECT_TRUE(LC_ScreenCalls::Instance().IsFightBriefClosed());
  EXPECT_LT(length(brief().m_kRectTransform->object().worldPosition() - Vec3{91, 655, 0}), 0.1f);
  const auto* push = dynamic_cast<LC_MapLogic_Challenge_Push*>(&battle());
  EXPECT_EQ(hud().m_kPage_Challenge_Push->object().on(), push != nullptr);
  if (push) {
    EXPECT_NEAR(std::stoi(hud().m_kPage_Challenge_Push->m_kText_ChallengePush_Energy->text), push->Money(), 1);
  }
  if (isChallenge) look(push ? "hud_push" : "hud_endless");

  player.tap(brief().m_kBtn_GiveUp);
  player.confirmDialog();
  EXPECT_EQ(battle().GetFightResult(), isChallenge ? LC_MapLogic_FightBase::FR_WIN : LC_MapLogic_FightBase::FR_FAILURE);
  if (push) return;  // its result comes at once
  const auto& effects = *hud().m_kPage_Effect;
  EXPECT_TRUE((isChallenge ? effects.m_kNativeGfx_EffectFightWin : effects.m_kNativeGfx_EffectFightLose)->playing());
}

TEST_P(HudOfAnyBattle, ImpatientTapsStartNothingWhileTheBriefOpens) {
  enterBattle(GetParam());
  while (UT_TimeManager::ProcessTime() < brief().StartShowTime() + 1.5f)
    game.finger.tap(brief().m_kBtn_Minimize->object());
  EXPECT_EQ(battle().CurrentMapStageType(), LC_MapLogic_FightBase::MST_IDLE);
  closeBrief();
  EXPECT_FALSE(brief().IsMaxmize());
  EXPECT_NE(battle().CurrentMapStageType(), LC_MapLogic_FightBase::MST_IDLE);
}

TEST_P(HudOfAnyBattle, SurvivesTheRandomFinger) {
  enterBattle(GetParam());
  RandomFinger finger(game, GetParam());
  for (int move = 0; move < 200 && LC_MapLogic_FightBase::Shown(); ++move) finger.makeOneMove();
}

TEST_F(Hud, BriefComesBackLargeAndASecondShowDoublesNothing) {
  enterBattle();
  closeBrief();
  player.tap(brief().m_kRectTransform);
  EXPECT_TRUE(brief().IsMaxmize());
  EXPECT_FALSE(brief().m_kBtn_GiveUp->object().on());
  closeBrief();
  EXPECT_FALSE(brief().IsMaxmize());

  player.tap(brief().m_kRectTransform);
  game.frames(5);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAPLOGIC);
  EXPECT_EQ(brief().m_kGrid_BriefList->children().size(), 1u);
  closeBrief();
  EXPECT_FALSE(brief().IsMaxmize());
}

TEST_F(Hud, RetreatConfirmedAfterTheDecisionChangesNothing) {
  enterBattle();
  closeBrief();
  player.tap(brief().m_kBtn_GiveUp);
  tell(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  player.confirmDialog();
  EXPECT_EQ(battle().GetFightResult(), LC_MapLogic_FightBase::FR_WIN);
}

struct HudWithoutGoals : Hud {
  HudWithoutGoals() : Hud(std::vector<std::string>()) {}
};

TEST_F(HudWithoutGoals, BriefStillCloses) {
  enterBattle();
  closeBrief();
  EXPECT_FALSE(brief().IsMaxmize());
}

struct HudOfASiege : Hud {
  HudOfASiege() : Hud({"Time", "KillAll", "DestroyEnemyBuilding", "GuardMyBuilding"}) {}
};

TEST_F(HudOfASiege, CountersAndMarksFollowTheGoals) {
  enterBattle();
  game.wait(4);
  look("hud_brief");
  closeBrief();
  game.wait(7);
  EXPECT_THAT(counters(), ElementsAre(testing::MatchesRegex("<color=red>3:0[5-8]</color>"), "23",
                                      "<color=red>1</color>/3", "<color=green>2</color>/2"));
  EXPECT_FALSE(brief().m_kConditionBriefList[2]->m_kImage_StatusSuccess->object().on());

  battle().RuntimeVariables().SetInt("EnemyBuilding_LeftCount", 0);
  battle().RuntimeVariables().SetInt("MyBuilding_LeftCount", 0);
  game.wait(1.5f);
  EXPECT_THAT(counters(), ElementsAre(testing::_, "23", "<color=green>3</color>/3", "<color=red>0</color>/2"));
  EXPECT_TRUE(brief().m_kConditionBriefList[2]->m_kImage_StatusSuccess->object().on());
  EXPECT_TRUE(brief().m_kConditionBriefList[3]->m_kImage_StatusFailure->object().on());
  look("hud_defeat");
}

TEST_F(HudOfASiege, AtItsFullestNoControlCoversAnother) {
  for (const int type : {SLINGER, GUARD, UNICORN, 112001, 113001}) enlist(type, 3);
  enterBattle();
  for (const int type : battle().GetAllTroopRecordUnitTypeIDList())
    battle().SetTroopRecordStateType(type, LC_TroopRecordEntry::ST_ACTIVE);
  closeBrief();
  for (int metal = CT_LEAD; metal <= CT_SILVER; ++metal)
    battle().AddPickedReward(UT_Helper::NewVec4Int(VT_CASH, metal, 0, 20));
  player.tap("m_kNode_SelectAll");
  player.tap(hud().m_kBtn_PickPack);
  game.wait(7);
  for (const PushButton* button : game.find("UIRootNode")->findBelow<PushButton>()) {
    const bool isFoldedAway =
      button->object().worldScale().y == 0 || !UI_Helper::IsInUICameraRect(button->object().worldPosition(), true);
    EXPECT_TRUE(isFoldedAway || TappingPlayer::canReach(button->object())) << button->object().name;
  }
  player.tap(findFirstIn<UI_Com_FightHero_SkillEntry>(*game.find("UIRootNode"))->m_kBtn_Skill);
  game.wait(1);
  look("hud_fullest");
}

struct HudOfARescue : Hud {
  HudOfARescue() : Hud({"EscortNPCToPortal", "RescueNPCFromCage", "EnemyWave"}) {}
};

TEST_F(HudOfARescue, CountsThePeopleAndTheWaves) {
  enterBattle();
  closeBrief();
  game.wait(7);
  EXPECT_THAT(counters(), ElementsAre("1/4<color=yellow>(5)</color>", "2/6", "<color=#44ff44ff>1</color>/5"));
  player.tap(brief().m_kRectTransform);
  game.wait(2);
  look("hud_rescue");
}

TEST_F(HudOfARescue, TextsAreWrittenOnlyWhenTheirNumbersChange) {
  enterBattle();
  closeBrief();
  game.wait(7);
  Label& line = *brief().m_kConditionBriefList[0]->m_kText_Descript;
  Label& counter = *hud().m_kPage_FightConditionDetail->object().findBelow<Label>().front();
  line.text = counter.text = "untouched";
  game.wait(3);
  EXPECT_EQ(line.text, "untouched");
  EXPECT_EQ(counter.text, "untouched");

  battle().RuntimeVariables().SetInt("EscortNPCToPortal_SuccessCount", 2);
  game.wait(3);
  EXPECT_THAT(line.text, testing::StartsWith("Escort "));
  EXPECT_EQ(counter.text, "2/4<color=yellow>(5)</color>");
}

TEST_F(HudOfARescue, EscortCounterSelectsTheLivingEscortedAlone) {
  enterBattle();
  closeBrief();
  const auto spawn = [](int unitTypeID, LC_Helper::UnitTagType tag) {
    LC_Helper::UnitSpawnConfig config = BattleRun::config(unitTypeID, LC_Helper::FT_FRIEND_LOCAL);
    config.m_eTagType = tag;
    return LC_Helper::SpawnUnit(unitTypeID, config, {})->m_uiID;
  };
  const uint32_t escorted = spawn(UNICORN, LC_Helper::UTT_UNIT_FUNC);
  spawn(UNICORN, LC_Helper::UTT_UNIT_REINFORCE);
  spawn(MILITIA, LC_Helper::UTT_UNIT_FUNC);
  auto& troop = *game.screen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  troop.SelectTroops({LC_UnitSelector::REINFORCE_KEY});
  game.wait(0.5f);
  player.tap("m_kPage_FightConditionDetail/m_kFightConditionDetailEntries_4");
  game.wait(0.5f);
  EXPECT_THAT(LC_UnitSelector::Instance()->GetAllSelectUnitIDs(), ElementsAre(escorted));
  EXPECT_TRUE(troop.SelectTroopUnitTypeIDList().empty());
  const auto& helpers = *troop.m_kPage_DefaultTroopList->m_kCom_ReinforceUnitsTag;
  EXPECT_NE(helpers.m_kCom_Tab->State(), UI_Helper::TS_SELECT) << "no tag looks chosen any more";
}

TEST_F(Hud, LootCountsKindsAndItsPanelFollowsThePicks) {
  const auto pick = [](int kind, int type, int count) {
    battle().AddPickedReward(UT_Helper::NewVec4Int(kind, type, 0, count));
  };
  enterBattle();
  closeBrief();
  pick(VT_CASH, CT_SALT, 5);
  pick(VT_CASH, CT_SALT, 7);
  player.tap(hud().m_kBtn_PickPack);
  EXPECT_EQ(hud().m_kText_PickedCount->text, "1");
  UI_Sys_PickPack& panel = *game.screen<UI_Sys_PickPack>(UI_SYSTEM_PICKPACK);
  const auto counts = [&] {
    std::vector<std::string> texts;
    for (const auto* cell : panel.object().findBelow<UI_Com_RewardEntry>()) texts.push_back(cell->m_kText_Count->text);
    return texts;
  };
  panel.OnBtn_Close();  // while it slides in
  game.wait(1);
  EXPECT_THAT(counts(), ElementsAre("12"));

  pick(VT_ITEM, 211002, 2);
  pick(VT_CASH, CT_SALT, 1);
  pick(VT_UNIT, GUARD, 3);
  pick(VT_CASH, CT_GOLD, 4);
  game.wait(0.3f);
  EXPECT_THAT(counts(), ElementsAre("13", "2", "3", "4"));
  EXPECT_EQ(hud().m_kText_PickedCount->text, "4");

  hud().PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_CASH, CT_SALT, 0, 30), {600, 300, 0});
  EXPECT_EQ(
    std::ranges::count_if(topLevelObjects(0), [](auto* object) { return object->name.starts_with("UI_Com_Gather"); }),
    1);
  game.wait(0.7f);
  look("hud_loot");
  player.tap("UI_Sys_PickPack|/Holder/m_kUINode/Btn_Close");
  game.wait(0.6f);
  EXPECT_FALSE(isShown(UI_SYSTEM_PICKPACK));
}

TEST_F(Hud, TheLootLeavesRoomForWhoeverAimsTheHerosSkill) {
  enterBattle();
  closeBrief();
  game.wait(40);  // the hero gathers energy
  player.tap(hud().m_kBtn_PickPack);
  player.tap(game.screen<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO)->m_kComs_SkillEntry[0]->m_kBtn_Skill);
  game.wait(1);
  look("hud_loot_aiming");
  const Rect kLoot = rectOf(*game.find("UI_Sys_PickPack|/Holder/m_kUINode"))->screenRect();
  for (const char* kPart : {"m_kBtn_Close", "Hint"}) {
    const Rect kRow = rectOf(*game.find(std::string("UI_Sys_FightHeroSkillExecutor|/") + kPart))->screenRect();
    EXPECT_GE(kRow.y, kLoot.y + kLoot.height) << kPart;
  }
}

TEST_F(Hud, StoryEnemyStandsBeforeTheModelCameraAndSpeaks) {
  SceneObject& object = makeObject("StoryEnemy");
  auto& page = object.add<UI_Page_MapLogic_StoryEnemy>();
  page.m_kCom_TalkBubble =
    copyObject(*load<ObjectTemplate>("UI/Common/TalkBubble"), &object)->find<UI_Com_TalkBubble>();
  const SceneObject& stage = *LC_WorldManager::Instance()->m_kRTModelNode;
  page.SetData(MARSH);
  game.wait(0.3f);
  EXPECT_TRUE(stage.children().empty()) << "the page is not shown";

  page.Show();
  page.SetData(MARSH);
  page.Talk("The toll is due.");
  game.wait(4.9f);
  EXPECT_EQ(stage.children().size(), 1u);
  EXPECT_EQ(LC_WorldManager::Instance()->m_kRTCamera->object().position(), (Vec3{0, 1, -4}));
  EXPECT_TRUE(page.m_kCom_TalkBubble->object().on());
  game.wait(1.3f);
  EXPECT_FALSE(page.m_kCom_TalkBubble->object().on());
  page.Hide();
  EXPECT_TRUE(stage.children().empty());
}

}  // namespace

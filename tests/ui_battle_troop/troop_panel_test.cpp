#include "battle/units/orders/unit_orders.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "harness/sounds.h"
#include "panels_run.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/controls.h"
#include "playerdata/messages/message_manager.h"
#include "ui/battle/troop/command_page.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/battle/troop/manual_skill_button.h"
#include "ui/battle/troop/tag_lists.h"
#include "ui/framework/widgets/tab.h"

using namespace platform;
using namespace LC_Helper;
using testing::ElementsAre;
using Tag = UI_Com_FightTroop_TroopTag_Default;

namespace {

constexpr int MILITIA = 111001, SLINGER = 111002, BREAKER = 112104, MORTAR = 111205;

template<class T = Tag> std::vector<T*> tagsOf(UI_Sys_FightTroop& panel) { return panel.object().findBelow<T>(); }
SceneObject& command(PanelsRun& run, const std::string& path) { return *run.find("m_kPage_Command/m_kUINode/" + path); }

TEST(TroopPanel, TagsAndCommandsSelectExactlyTheirLivingUnits) {
  PanelsRun run;
  const auto militia = run.enlist(MILITIA, 3, 3), slingers = run.enlist(SLINGER, 1, 1);
  LC_Actor_Unit& helper = run.reinforce(MILITIA, {3, 0, 0});
  run.spawnEnemy(MILITIA, {5, 0, 0});
  militia[2]->SetHP(0);
  run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP, 0);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  const auto tags = tagsOf(panel);
  ASSERT_EQ(tags.size(), 2u) << "a second show doubles nothing";
  const std::vector<uint32_t>& selected = run.selector.GetAllSelectUnitIDs();
  EXPECT_TRUE(selected.empty());

  run.tap(tags[0]->object());
  EXPECT_THAT(selected, ElementsAre(militia[0]->m_uiID, militia[1]->m_uiID));
  EXPECT_EQ(tags[0]->m_kTab->State(), UI_Helper::TS_SELECT);
  EXPECT_FALSE(militia[0]->GetAICommand()) << "the tap does not reach the field";

  auto& reinforcements = *panel.m_kPage_DefaultTroopList->m_kCom_ReinforceUnitsTag;
  EXPECT_EQ(reinforcements.m_kText_UnitsCount->text, "1");
  run.tap(reinforcements.object());
  EXPECT_THAT(selected, ElementsAre(helper.m_uiID));

  run.tap(command(run, "m_kNode_SelectAll"));
  EXPECT_THAT(panel.SelectTroopUnitTypeIDList(), ElementsAre(MILITIA, SLINGER, -1));
  EXPECT_EQ(selected.size(), 4u);

  run.tap(command(run, "m_kNode_SelectUnitCommand/Hold"));
  const auto* hold = dynamic_cast<LC_AICommand_UnitHold*>(helper.GetAICommand());
  ASSERT_TRUE(hold);
  EXPECT_LT(distance(hold->HoldPosition(), {3, 0, 0}), 0.01f) << "each holds where it stands";

  // The release after the long press is no tap.
  run.finger.press(Finger::middleOf(tags[0]->object()));
  run.wait(1.7f);
  run.finger.lift();
  run.wait(1.1f);
  EXPECT_THAT(selected, ElementsAre(slingers[0]->m_uiID, helper.m_uiID));

  run.finger.tap(tags[1]->object());
  run.tap(tags[1]->object());
  EXPECT_LT(distance(run.camera.LookAt, slingers[0]->Position()), 0.1f);

  run.tap(command(run, "m_kNode_SelectNone"));
  EXPECT_TRUE(selected.empty());
  run.tap(command(run, "m_kNode_SelectUnitCommand/Hold"));
  EXPECT_TRUE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_WARNING)) << "nobody was told to hold";
  helper.SetHP(0);
  run.wait(1.5f);
  EXPECT_EQ(reinforcements.m_kNode_Visieble->place.y, -53);
  EXPECT_FLOAT_EQ(panel.PlayAnimation(AnimationName::UI_MINIMIZE, 1), 0.2f * 3 + 0.1f);
}

TEST(TroopPanel, AnOrderOnTheHeelsOfAChoiceIsForThoseJustChosen) {
  PanelsRun run;
  const std::vector chosen{run.enlist(MILITIA, 1, 1)[0], run.enlist(SLINGER, 1, 1)[0]};
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  for (int i = 0; i < 10; ++i) {  // at every point of a poll
    run.wait(1 + 0.02f * static_cast<float>(i));
    for (LC_Actor_Unit* unit : chosen) unit->ClearAICommand();
    run.finger.tap(tagsOf(panel)[i % 2]->object());
    run.finger.tap(Finger::over({3, 0, 0}));
    run.frames(2);
    EXPECT_TRUE(chosen[i % 2]->GetAICommand()) << i;
    EXPECT_FALSE(chosen[1 - i % 2]->GetAICommand()) << i;
  }
}

// As in the endless challenge, where a new type comes for one that has died out.
TEST(TroopPanel, WhoeverStepsInWhileAllAreChosenIsChosenToo) {
  PanelsRun run;
  const auto stepsInChosen = [&](int type) {
    const LC_Actor_Unit& unit = *run.enlist(type, 1, 1)[0];
    run.logic->SetTroopRecordStateType(type, LC_TroopRecordEntry::ST_ACTIVE);
    run.wait(0.5f);
    return run.selector.IsSelectUnit(unit.m_uiID);
  };
  run.enlist(MILITIA, 1, 1);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  EXPECT_FALSE(stepsInChosen(SLINGER)) << "nobody was chosen";
  run.tap(command(run, "m_kNode_SelectAll"));
  run.logic->SetTroopRecordStateType(MILITIA, LC_TroopRecordEntry::ST_END);
  EXPECT_TRUE(stepsInChosen(BREAKER));

  panel.RemoveSelectTroop(SLINGER);
  EXPECT_FALSE(stepsInChosen(MORTAR)) << "one tag is switched off";
  EXPECT_TRUE(panel.IsSelectTroop(BREAKER));
}

TEST(TroopPanel, TheTroopAnswersWhenItIsChosenSentAndToldToHold) {
  PanelsRun run;
  run.enlist(MILITIA, 3, 3);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  const auto& row = *Tables().m_kCSVUnitConfig.GetEntryPtr(MILITIA);
  const auto answersWith = [&](const std::string& sounds) {
    return run.within(0.5f, [&] { return std::ranges::any_of(UT_Helper::ParseStringList(sounds), sounding); });
  };
  run.finger.tap(tagsOf(panel)[0]->object());
  EXPECT_TRUE(answersWith(row._kSelectAudio));
  run.wait(1.1f);
  const Vec2 goal = Finger::over({2, 0, 0});
  run.finger.tap(goal);
  EXPECT_TRUE(answersWith(row._kMoveAudio));
  run.wait(2.1f);
  run.finger.press(goal);
  run.wait(1);
  run.finger.lift();
  EXPECT_TRUE(answersWith(row._kTauntAudio));
}

TEST(TroopPanel, AGroupThatWasPutTogetherHoldsInTheNextBattle) {
  PanelsRun run;
  run.enlist(MILITIA, 1, 1);
  run.enlist(SLINGER, 1, 1);
  run.enlist(BREAKER, 1, 1);  // not of the troop, as in a challenge
  run.player.m_kAsset_Troop.AddUnitToTroop(0, 0, MILITIA);
  run.player.m_kAsset_Troop.AddUnitToTroop(3, 3, SLINGER);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  run.tap(command(run, "Configure"));
  EXPECT_FALSE(command(run, "m_kNode_SelectAll").on());
  run.tap(command(run, "Marshal_2"));
  for (int tag : {0, 1, 0, 2}) run.tap(tagsOf(panel)[tag]->object());
  EXPECT_EQ(tagsOf(panel)[0]->m_kCom_MarshalTag->m_iMarshalType, FTMT_NONE);
  EXPECT_EQ(tagsOf(panel)[1]->m_kCom_MarshalTag->m_iMarshalType, FTMT_2);

  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_FIGHTTROOP, false);
  run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  EXPECT_EQ(command(run, "m_kNode_SelectNone/Tab").find<UI_Tab>()->State(), UI_Helper::TS_SELECT);
  run.tap(command(run, "Marshal_2"));
  EXPECT_THAT(panel.SelectTroopUnitTypeIDList(), ElementsAre(SLINGER, BREAKER));
}

TEST(TroopPanel, ATagShowsItsRecordAndOffersARecruitOnlyWhereThereIsAGap) {
  PanelsRun run;
  run.player.m_kAsset_Unit.AddUnitCount(MILITIA, 3);
  run.enlist(MILITIA, 1, 3);
  Tag& tag = *tagsOf(run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP))[0];
  const struct {
    MapLogicType kind;
    int count;
    bool offers;
  } cases[] = {{MT_STORY, 3, false},
               {MT_STORY, 0, false},
               {MT_REBEL, 2, true},
               {MT_DUNGEON, 2, false},
               {MT_CHALLENGE_ENDLESS, 2, false},
               {MT_STORY, 1, true}};
  for (const auto& c : cases) {
    run.logic->m_eMapLogicType = c.kind;
    run.setCount(MILITIA, c.count);
    EXPECT_EQ(tag.m_kBtn_RecruitInFight->object().on(), c.offers) << c.kind << " " << c.count;
    EXPECT_EQ(tag.m_kImage_DeadIcon->object().on(), c.count == 0);
    EXPECT_EQ(tag.m_kLabel_TroopUnitCount->text, std::to_string(c.count) + "/3");
  }

  LC_TroopRecordEntry& record = *run.logic->GetTroopRecordEntry(MILITIA);
  record.m_iRecruitInFightCD = 10;
  record.m_fLastRecruitInFightTime = run.now();
  run.wait(0.5f);
  EXPECT_EQ(tag.m_kText_RecruitCD->text, "9");
  EXPECT_FALSE(tag.m_kBtn_RecruitInFight->pressable);

  run.player.m_kAsset_Unit.ChangeUnitMorale(MILITIA, -5);
  run.wait(0.6f);
  EXPECT_EQ(tag.m_kText_MoraleChangeCount->text, "<color=red>-5</color>");
  EXPECT_EQ(tag.m_kRectTransform_MoraleChange->object().scale().x, 1);
  run.wait(3.3f);
  EXPECT_EQ(tag.m_kRectTransform_MoraleChange->object().scale().x, 0);

  run.logic->SetTroopRecordStateType(MILITIA, LC_TroopRecordEntry::ST_END);
  run.wait(0.25f);
  EXPECT_FALSE(tag.object().onInScene());
}

TEST(TroopPanel, OneTapTooManyOnAPriceChoosesNobody) {
  PanelsRun run;
  run.enlist(MILITIA, 2, 3);
  run.enlist(SLINGER, 1, 1);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  run.tap(command(run, "m_kNode_SelectAll"));
  const Vec2 price = Finger::middleOf(tagsOf(panel)[0]->m_kBtn_RecruitInFight->object());
  run.setCount(MILITIA, 3);
  run.tap(price);
  EXPECT_THAT(panel.SelectTroopUnitTypeIDList(), ElementsAre(MILITIA, SLINGER, -1));
  run.wait(1);
  run.tap(price);
  EXPECT_THAT(panel.SelectTroopUnitTypeIDList(), ElementsAre(MILITIA));
}

TEST(TroopPanel, AManualSkillIsReadyWhileOneOfItsUnitsIs) {
  PanelsRun run;
  const auto militia = run.enlist(MILITIA, 2, 2);
  Tag& tag = *tagsOf(run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP))[0];
  UI_Com_FightTroop_ManulSkill& skill = *tag.m_kCom_ManulSkill_1;
  const auto& aim = run.selector.m_kUnitManulSkillEntry;
  EXPECT_FALSE(skill.object().on());
  run.tap(tag.object());
  run.tap(skill.object());
  EXPECT_TRUE(aim.Valide());
  run.tap(skill.object());
  EXPECT_FALSE(aim.Valide());

  run.selector.ClearSelectUnits();
  run.selector.AddSelectUnit(militia[0]);
  run.tap(skill.object());
  run.tap(Vec2{500, 450});
  ASSERT_TRUE(run.within(3, [&] { return militia[0]->IsSkillInCD(LC_StateDefine::ST_SKILL_MANUL_1); }));
  run.wait(0.2f);
  EXPECT_EQ(skill.m_kImage_SkillCD->fill, 0);

  militia[1]->SetHP(0);
  run.wait(0.2f);
  EXPECT_GT(skill.m_kImage_SkillCD->fill, 0.5f);
  run.tap(skill.object());
  EXPECT_FALSE(aim.Valide());

  // Who aimed anew until all had used it can still change his mind.
  for (SceneObject* way : {&skill.object(), &command(run, "m_kNode_SelectAll")}) {
    run.selector.OnManulPendingSkillToSelectUnits(MILITIA, LC_StateDefine::ST_SKILL_MANUL_1);
    ASSERT_TRUE(aim.Valide());
    run.tap(*way);
    EXPECT_FALSE(aim.Valide()) << way->name;
  }
}

TEST(TroopPanel, WhoAimsIsToldSoAndNobodyAimsOnceHisTypeIsSelectedNoMore) {
  PanelsRun run(MT_STORY, Show::Offscreen);
  run.enlist(MILITIA, 3, 3);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  run.tap(tagsOf(panel)[0]->object());
  EXPECT_FALSE(panel.m_kNode_AimHint->on());
  run.tap(tagsOf(panel)[0]->m_kCom_ManulSkill_1->object());
  EXPECT_TRUE(panel.m_kNode_AimHint->on());
  run.look("panels_aim_hint");
  EXPECT_FALSE(widgetAt(Finger::middleOf(*panel.m_kNode_AimHint))) << "it hides the field, but can be touched through";

  run.tap(command(run, "m_kNode_SelectNone"));
  EXPECT_FALSE(run.selector.m_kUnitManulSkillEntry.Valide());
  EXPECT_FALSE(panel.m_kNode_AimHint->on());
}

// As in the endless challenge, where new types come in the midst of the battle.
TEST(TroopPanel, AManualSkillGlowsWhileItWaitsAlsoWhenTheTagsAreMadeAnew) {
  PanelsRun run;
  run.enlist(MILITIA, 2, 2);
  run.enlist(SLINGER, 2, 2);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  run.tap(tagsOf(panel)[0]->object());
  run.tap(tagsOf(panel)[0]->m_kCom_ManulSkill_1->object());
  for (int i = 0; i < 2; ++i) {
    panel.m_kPage_DefaultTroopList->RefreshUI();
    run.wait(0.3f);
    for (const Tag* tag : tagsOf(panel)) {
      const UI_Com_FightTroop_ManulSkill& skill = *tag->m_kCom_ManulSkill_1;
      EXPECT_EQ(skill.object().on() && skill.m_kNativeGfx_WaitManulSkill->playing(), tag->TroopUnitTypeID() == MILITIA);
    }
  }
}

TEST(TroopPanel, APushTagAsksForAUnitWhenTheMoneySuffices) {
  PanelsRun run(MT_CHALLENGE_PUSH);
  auto& challenge = static_cast<LC_MapLogic_Challenge_Push&>(*run.logic);
  run.enlist(BREAKER, 0, 99);
  challenge.SetMoney(7);
  auto& panel = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  EXPECT_FALSE(panel.m_kPage_Command->IsVisible() || panel.m_kPage_DefaultTroopList->IsVisible());
  auto& tag = *tagsOf<UI_Com_FightTroop_TroopTag_ChallengePush>(panel)[0];
  EXPECT_EQ(tag.m_kText_BuyUnitCost->text, "<color=red>8</color>");
  run.tap(tag.object());
  EXPECT_TRUE(run.events().empty());

  challenge.SetMoney(8);
  run.wait(0.2f);
  run.tap(tag.object());
  ASSERT_EQ(run.events().size(), 1u);
  EXPECT_EQ(run.events()[0].EventType(), LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT);
  EXPECT_EQ(run.events()[0].VariableMap().GetInt("unittypeid", true), BREAKER);

  // As cells of a recycling list.
  run.expectError("Can't Find UI Component");
  SceneObject& cell = UI_Manager::Instance()->LoadUIComponent("UI_Com_FightTroop_TroopTag_ChallengePush")->object();
  panel.m_kPage_ChallengePushTroopList->OnAddNewScrollRectItem(cell, 0);
  EXPECT_TRUE(run.logged("Can't Find UI Component"));
  panel.m_kPage_ChallengePushTroopList->OnRemoveScrollRectItem(cell);
  EXPECT_FALSE(cell.onInScene());
}

}  // namespace

#include "battle/skills/hero/hero_skill_manager.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "panels_run.h"
#include "platform/widgets/controls.h"
#include "ui/battle/bubbles/unit_bubbles.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/battle/hero/skill_executor.h"
#include "ui/battle/radar/radar.h"
#include "ui/battle/tips/buff_title.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/framework/ui_helper.h"
#include "ui/meta/hero/hero_skill_levels.h"

using namespace platform;
using namespace LC_Helper;
using Hero = LC_Asset_Hero;

namespace {

constexpr int MILITIA = 111001, BRUTE = 112001, TOWER = 200003;
constexpr Vec2 FIELD{700, 450};

class HeroPanel : public testing::Test {
protected:
  PanelsRun run;
  LC_HeroSkillManager& skills = *LC_HeroSkillManager::Instance();

  UI_Sys_FightHero& open() {
    const Vec3 target = *mainCamera()->onPlane(FIELD, {}, {0, 1, 0});
    run.spawnFriend(MILITIA, target);  // some skills are not cast on nobody
    run.spawnEnemy(MILITIA, target + Vec3{0.5f, 0, 0});
    skills.StartMapLogic();
    auto& panel = run.show<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO);
    EXPECT_FALSE(panel.m_kUINode->object().on()) << "until the tutorial opens it";
    run.player.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
    run.wait(0.8f);
    return panel;
  }
  Hero::SkillState state(size_t place) {  // of the skill that the panel has there
    const Hero::HeroEntry& hero = *run.player.m_kAsset_Hero.GetFightHeroEntry();
    const auto& row = *Tables().m_kCSVHeroConfig.GetEntryPtr(hero.m_iHeroTypeID);
    return hero.GetHeroSkillEntry(UT_Helper::ParseIntList(row._kSkillTypeIDs).at(place))->CurrentSkillState();
  }
  static bool executorShown() { return UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR); }
};

TEST_F(HeroPanel, APickedSkillIsCastByATap) {
  UI_Sys_FightHero& panel = open();
  UI_Com_FightHero_SkillEntry& first = *panel.m_kComs_SkillEntry[0];
  EXPECT_EQ(panel.m_kText_Magic->text, "100/100");
  run.tap(panel.m_kComs_SkillEntry[1]->object());
  EXPECT_EQ(state(1), Hero::SS_WAIT_USE);

  run.finger.tap(first.object());
  run.wait(0.22f);
  EXPECT_EQ(state(1), Hero::SS_IDLE);
  run.wait(0.3f);
  run.tap(FIELD);
  EXPECT_EQ(state(0), Hero::SS_INCD);
  EXPECT_FALSE(executorShown());
  EXPECT_TRUE(first.m_kNode_SkillCD->on());
  const float energy = skills.FightHeroMagicEnergy();
  EXPECT_LT(energy, 100);
  EXPECT_NEAR(std::stoi(panel.m_kText_Magic->text), energy - 0.5f, 1);
  EXPECT_NEAR(panel.m_kFill_Magic->fill, energy / 100, 0.01f);
  run.tap(first.object());
  EXPECT_FALSE(executorShown());
}

TEST_F(HeroPanel, WhoeverTapsBeforeTheExecutorStandsHitsWhatHeTapped) {
  UI_Sys_FightHero& panel = open();
  LC_Actor_Unit& foe = run.spawnEnemy(MILITIA, *mainCamera()->onPlane(FIELD, {}, {0, 1, 0}));
  const int health = foe.HP();
  run.finger.tap(panel.m_kComs_SkillEntry[0]->object());
  run.finger.tap(FIELD);
  run.camera.JumpTo(foe.Position() + Vec3{15, 0, 0});
  run.wait(0.2f);
  EXPECT_EQ(state(0), Hero::SS_WAIT_USE);
  run.wait(0.4f);
  EXPECT_EQ(state(0), Hero::SS_INCD);
  EXPECT_FALSE(executorShown());
  run.wait(3);
  EXPECT_LT(foe.HP(), health);
}

TEST_F(HeroPanel, TheTroopCanBeChosenWhileASkillWaitsForItsPlace) {
  run.enlist(MILITIA, 1, 1);
  auto& troop = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  run.tap(open().m_kComs_SkillEntry[0]->object());
  run.tap(*run.find("m_kNode_SelectAll"));
  EXPECT_TRUE(troop.IsSelectTroop(MILITIA));
  EXPECT_EQ(state(0), Hero::SS_WAIT_USE);
  run.tap(*run.find("UI_Sys_FightHeroSkillExecutor|/Hint"));
  EXPECT_EQ(state(0), Hero::SS_INCD) << "it lands on the field behind its hint";
}

TEST_F(HeroPanel, ASkillThatWaitsGivesWayToOneOfTheSoldiers) {
  run.tap(open().m_kComs_SkillEntry[0]->object());
  run.selector.AddSelectUnit(&run.spawnFriend(MILITIA));
  run.selector.OnManulPendingSkillToSelectUnits(MILITIA, LC_StateDefine::ST_SKILL_MANUL_1);
  run.wait(0.2f);
  EXPECT_TRUE(run.selector.m_kUnitManulSkillEntry.Valide());
  EXPECT_FALSE(executorShown());
  EXPECT_EQ(state(0), Hero::SS_IDLE);
}

TEST_F(HeroPanel, OnceTheSkillHasItsPlaceTheTroopCanBeChosen) {
  run.enlist(MILITIA, 1, 1);
  auto& troop = run.show<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  UI_Sys_FightHero& panel = open();
  for (const int skill : {0, 1}) {
    SCOPED_TRACE(skill == 0 ? "before the executor stands" : "after it");
    troop.SelectTroops({});
    run.finger.tap(panel.m_kComs_SkillEntry[skill]->object());
    run.wait(skill == 0 ? 0 : 0.6f);
    run.finger.tap(FIELD);
    run.finger.tap(*run.find("m_kNode_SelectAll"));
    EXPECT_TRUE(troop.IsSelectTroop(MILITIA));
    run.wait(1);
    EXPECT_EQ(state(skill), Hero::SS_INCD);
  }
}

TEST_F(HeroPanel, WhoeverTapsAndThenPicksAnotherSkillHasYetToSayWhere) {
  UI_Sys_FightHero& panel = open();
  run.finger.tap(panel.m_kComs_SkillEntry[0]->object());
  run.finger.tap(FIELD);
  run.finger.tap(panel.m_kComs_SkillEntry[1]->object());
  run.wait(1);
  EXPECT_EQ(state(0), Hero::SS_IDLE);
  EXPECT_EQ(state(1), Hero::SS_WAIT_USE);
}

TEST_F(HeroPanel, ATapOnThePanelDoesNotGoThroughToTheField) {
  UI_Sys_FightHero& panel = open();
  run.tap(panel.m_kComs_SkillEntry[1]->object());
  run.tap(FIELD);
  ASSERT_EQ(state(1), Hero::SS_INCD);
  run.tap(panel.m_kComs_SkillEntry[0]->object());
  for (const SceneObject* above :
       {&panel.m_kComs_SkillEntry[1]->object(), run.find("UI_Sys_FightHero|/Holder/Body/Plate")}) {
    run.tap(*above);
    EXPECT_EQ(state(0), Hero::SS_WAIT_USE) << above->name;
  }
  run.tap(FIELD);
  EXPECT_NE(state(0), Hero::SS_WAIT_USE);
}

TEST_F(HeroPanel, ASecondTapOnASkillGivesTheFieldBack) {
  LC_Actor_Unit& unit = run.spawnFriend(MILITIA);
  run.selector.AddSelectUnit(&unit);
  const SceneObject& skill = open().m_kComs_SkillEntry[0]->object();
  run.tap(skill);
  ASSERT_TRUE(executorShown());
  run.tap(skill);
  EXPECT_FALSE(executorShown());
  run.tap(FIELD);
  EXPECT_TRUE(unit.GetAICommand());
}

TEST_F(HeroPanel, CancelAndALongPressOrderNobody) {
  LC_Actor_Unit& unit = run.spawnFriend(MILITIA);
  run.selector.AddSelectUnit(&unit);
  run.tap(open().m_kComs_SkillEntry[0]->object());
  run.finger.press(FIELD);
  run.wait(1.5f);
  run.finger.lift();
  ASSERT_EQ(state(0), Hero::SS_WAIT_USE);

  run.tap(*run.find("UI_Sys_FightHeroSkillExecutor|/m_kBtn_Close"));
  EXPECT_FALSE(executorShown());
  EXPECT_EQ(state(0), Hero::SS_IDLE);
  EXPECT_FALSE(unit.GetAICommand());
}

TEST_F(HeroPanel, AHeldSkillTellsWhatItDoesAndIsNotPicked) {
  run.finger.press(Finger::middleOf(open().m_kComs_SkillEntry[0]->object()));
  run.wait(1);
  run.finger.lift();
  const auto* kBubble = findFirst<UI_Com_Tooltip_HeroSkillLevelUp>();
  ASSERT_TRUE(kBubble);
  EXPECT_THAT(kBubble->m_kText_SkillLevelDescript->text, testing::HasSubstr("Embers fall"));
  EXPECT_FALSE(kBubble->m_kBtn_SkillLevelUp->object().on());
  EXPECT_EQ(state(0), Hero::SS_IDLE);
}

// ---- The radar over the field of 60 x 60

TEST(Radar, PaintsCreaturesAndTurnsWithTheCamera) {
  PanelsRun run;
  run.spawnFriend(MILITIA);
  LC_Actor_Unit& foe = run.spawnEnemy(MILITIA, {10, 0, 0});
  auto& radar = run.show<UI_Sys_RaderMap>(UI_SYSTEM_RADERMAP);
  const auto painted = [&](Color color) {
    std::vector<int> columns;
    for (int x = 0; x < 168; ++x)
      if (radar.m_kTexture_CreatureGrid->image().at(x, 84) == toColor8(color)) columns.push_back(x);
    return columns;
  };
  EXPECT_THAT(painted(radar.m_kColor_Player), testing::ElementsAre(82, 83, 84, 85, 86));
  foe.object().setPosition({30, 0, 0});
  radar.OnShow();
  EXPECT_THAT(painted(radar.m_kColor_Enemy), testing::ElementsAre(166, 167));
  foe.SetHP(0);
  run.wait(0.2f);
  EXPECT_TRUE(painted(radar.m_kColor_Enemy).empty()) << "the fallen threaten nobody";

  run.camera.Rotation = 90;
  run.wait(0.3f);
  const Vec3 east = radar.m_kNode_TagRoot->worldMatrix().point(radar.ComputeTagUIPosition({10, 0, 0}));
  EXPECT_LT(distance(Vec2{east.x, east.y}, {1234, 586 + 28}), 0.1f);
  run.tap(Vec2{east.x, east.y});
  EXPECT_LT(distance(run.camera.LookAt, {10, 0, 0}), 0.1f);
  EXPECT_NEAR(radar.m_kCom_CameraTag->m_kRectTransform->place.x, 28, 0.5f);

  run.finger.press({1234, 586});
  run.finger.slideTo({east.x, east.y}, 5);
  EXPECT_LT(distance(run.camera.LookAt, {10, 0, 0}), 0.1f) << "a drag takes the view along";
  run.finger.lift();
}

TEST(Radar, TagsFollowTheirUnitsAndLeaveWithThem) {
  PanelsRun run;
  LC_Actor_Unit& tower = run.spawnEnemy(TOWER, {5, 0, 0});
  run.show<UI_Sys_RaderMap>(UI_SYSTEM_RADERMAP);
  auto& radar = run.show<UI_Sys_RaderMap>(UI_SYSTEM_RADERMAP);
  const auto& tags = radar.m_kNode_TagList->children();
  ASSERT_EQ(tags.size(), 1u);
  EXPECT_TRUE(tags[0]->find<UI_Com_RaderMap_Tag_Building>()->m_kImage_BuildingTag->object().on());
  EXPECT_NEAR(rectOf(*tags[0])->place.x, 14, 0.01f);

  SceneObject& dotObject = makeObject("Dot");
  auto& dot = dotObject.add<UI_Com_RaderMap_Tag_Unit>();
  dot.m_kRectTransform_UIRoot = dotObject.add<WidgetRect>();
  dot.m_kImage_UnitTag = makeObject("Picture", &dotObject).add<Picture>();
  dot.SetData(radar, run.spawnFriend(MILITIA, {-5, 0, 0}));
  tower.SetHP(0);
  run.wait(1.5f);
  EXPECT_TRUE(tags.empty());
  EXPECT_NEAR(dot.m_kRectTransform_UIRoot->place.x, -14, 0.01f);

  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_RADERMAP, false);
  run.spawnEnemy(TOWER, {8, 0, 0});
  run.wait(0.5f);
  EXPECT_TRUE(tags.empty()) << "hidden, it takes none";
}

// ---- Over the units' heads

TEST(Bubbles, AreRationedReusedAndGoWithTheirUnit) {
  PanelsRun run;
  LC_Actor_Unit& speaker = run.spawnFriend(MILITIA);
  auto& layer = run.show<UI_Sys_UnitBubble>(UI_SYSTEM_UNITBUBBLE, 9.9f);
  const auto& bubbles = layer.m_kUINode->object().children();
  EXPECT_FALSE(layer.CanShowBubble(MILITIA));
  run.wait(0.2f);
  EXPECT_TRUE(layer.CanShowBubble(MILITIA));

  layer.ShowBubble(speaker.m_uiID, "Hello", 5);
  layer.ShowBubble(speaker.m_uiID, "Hello again", 5);
  ASSERT_EQ(bubbles.size(), 1u);
  EXPECT_EQ(rectOf(*bubbles[0])->place, mainCamera()->toScreen(speaker.GetHeadPosition()));
  run.wait(9.9f);
  EXPECT_TRUE(bubbles.empty());
  EXPECT_FALSE(layer.CanShowBubble(BRUTE));
  run.wait(0.2f);
  EXPECT_TRUE(layer.CanShowBubble(BRUTE));
  run.wait(19.7f);
  EXPECT_FALSE(layer.CanShowBubble(MILITIA));
  run.wait(0.3f);
  EXPECT_TRUE(layer.CanShowBubble(MILITIA));

  UI_Helper::ShowUnitBubble(speaker.m_uiID, "Farewell");
  EXPECT_EQ(bubbles.size(), 1u);
  speaker.SetHP(0);
  run.wait(0.3f);
  EXPECT_TRUE(bubbles.empty());
}

TEST(Bubbles, UnitsSpeakTheLinesOfTheHourAfterAMinuteAndAwayFromTheEdge) {
  PanelsRun run;
  auto& layer = run.show<UI_Sys_UnitBubble>(UI_SYSTEM_UNITBUBBLE, 0);
  const auto lineWithin = [&](int seconds, int hour) -> std::string {
    for (int i = 0; i < seconds * 10; ++i) {
      run.player.m_kAsset_WorldArea.m_uiWorldDayTime = hour * 60;
      run.frames(1, 0.1f);
      for (auto* bubble : layer.object().findBelow<UI_Com_UnitBubble_Bubble>()) return bubble->m_kLabel_TalkText->text;
    }
    return "";
  };
  const auto groundAt = [](float x) { return *mainCamera()->onPlane({x, 375}, {}, {0, 1, 0}); };
  const auto isOneOf = [](const std::string& cell) {
    return testing::AnyOfArray(UT_Helper::ParseStringList(cell, ';'));
  };
  const auto& talk = *Tables().m_kCSVUnitTalkConfig.GetEntryPtr(MILITIA);

  LC_Actor_Unit& unit = run.spawnFriend(MILITIA, groundAt(201));
  EXPECT_EQ(lineWithin(59, 21), "");
  EXPECT_THAT(lineWithin(20, 21), isOneOf(talk._kFriendTalkContent_DayLight));
  layer.OnShow();
  EXPECT_THAT(lineWithin(30, 22), isOneOf(talk._kFriendTalkContent_DayDark));
  layer.OnShow();
  unit.Movement()->SetCurrentLocation(groundAt(199));
  EXPECT_EQ(lineWithin(60, 22), "");
}

TEST(BuffTitle, StandsAtTheHeadForAsLongAsItsUnitIsRegistered) {
  PanelsRun run;
  LC_Actor_Unit& unit = run.spawnFriend(MILITIA, {2, 0, 1});
  run.settle();
  const auto titles = unit.object().findBelow<UI_Com_UnitBuffTitle>(true);
  ASSERT_EQ(titles.size(), 1u);
  EXPECT_LT(distance(titles[0]->object().worldPosition(), unit.GetHeadPosition()), 0.001f);
  run.units().DestroyUnit(unit.m_uiID);
  EXPECT_TRUE(unit.object().findBelow<UI_Com_UnitBuffTitle>(true).empty());
}

}  // namespace

#include "battle/skills/hero/hero_skill_manager.h"
#include "harness/count_allocations.h"
#include "harness/tapping_player.h"
#include "panels_run.h"
#include "platform/widgets/controls.h"
#include "ui/battle/bubbles/unit_bubbles.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/battle/troop/manual_skill_button.h"

using namespace platform;

namespace {

// Ten tags in all their states, all selected, with every other panel.
struct FullPanels : PanelsRun {
  explicit FullPanels(Show eShow = Show::Nothing) : PanelsRun(LC_Helper::MT_STORY, eShow) {
    int i = 0;
    for (int type : {111001, 111102, 111205, 111303, 112102, 113107, 116104, 116102, 115108, 111002}) {
      player.m_kAsset_Unit.AddUnitCount(type, 3);
      player.m_kAsset_Troop.SetTroopMarshalType(type, i % 4);
      enlist(type, i == 9 ? 0 : 3, i % 3 == 0 ? 3 : 12);
      ++i;
    }
    logic->GetTroopRecordEntry(111205)->m_iRecruitInFightCD = 100;
    reinforce(111001, {1, 0, 1});
    spawnEnemy(200003, {12, 0, 8});
    spawnEnemy(200004, {-16, 0, 13});
    player.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
    LC_HeroSkillManager::Instance()->StartMapLogic();
    for (UIType panel : {UI_SYSTEM_RADERMAP, UI_SYSTEM_UNITBUBBLE, UI_SYSTEM_FIGHTHERO, UI_SYSTEM_FIGHTTROOP})
      show<UI_Base>(panel);
    tap(*find("m_kNode_SelectAll"));
  }
  template<class T> std::vector<T*> all() const { return find("UIRootNode")->findBelow<T>(); }
};

TEST(FullPanels, LeaveTheFieldFreeAndEveryButtonInReach) {
  FullPanels run(Show::Offscreen);
  run.all<UI_Sys_UnitBubble>()[0]->ShowBubble(run.spawnEnemy(114001, {3, 0, -1}).m_uiID, "Who put the lamps out?", 5);
  for (PushButton* button : run.all<PushButton>())
    EXPECT_TRUE(TappingPlayer::canReach(button->object())) << button->object().name;
  for (float x = 200; x <= 1134; x += 20)
    for (float y = 196; y <= 678; y += 20) ASSERT_FALSE(widgetAt({x, y})) << x << " " << y;

  run.tap(run.all<UI_Com_FightTroop_ManulSkill>()[1]->object());
  run.finger.press({900, 400});
  run.look("panels_aiming");
  run.finger.lift();
  run.tap(*run.find("Configure"));
  run.tap(run.all<UI_Com_FightHero_SkillEntry>()[0]->object());
  run.look("panels_groups_and_hero");
}

TEST(FullPanels, CoverNobodysSpeech) {
  FullPanels run(Show::Offscreen);
  const std::pair<Vec2, const char*> speakers[] = {
    {{1130, 300}, "m_kPage_Command/m_kUINode"},  // the farthest to the right that a soldier begins to speak
    {{955, 500}, "m_kCom_NavigateMap"}};
  for (const auto& [place, panel] : speakers) {
    const LC_Actor_Unit& speaker = run.spawnFriend(111001, *mainCamera()->onPlane(place, {}, {0, 1, 0}));
    run.wait(1);  // until his figure has come
    run.all<UI_Sys_UnitBubble>()[0]->ShowBubble(speaker.m_uiID, "A quiet night, and not a lamp in sight.", 5);
    run.wait(1);
    run.look("panels_speech_beside_panels");
    const Rect bubble = rectOf(run.all<UI_Com_UnitBubble_Bubble>().back()->object())->screenRect();
    EXPECT_LE(bubble.x + bubble.width, rectOf(*run.find(panel))->screenRect().x) << panel;
  }
}

TEST(FullPanels, AllocateNothingWhileNothingChanges) {
  FullPanels run;
  run.wait(10);
  // The game saves itself every five seconds; the quietest stretch is free of that.
  const auto quietestStretch = [&] {
    long fewest = allocations;
    for (int stretch = 0; stretch < 5; ++stretch) {
      const long before = allocations;
      run.wait(1.2f);
      fewest = std::min(fewest, allocations - before);
    }
    return fewest;
  };
  const long withPanels = quietestStretch();
  UI_Manager::Instance()->HideAllUISystem(/*bUnLoad*/ true);
  EXPECT_EQ(withPanels, quietestStretch());
}

}  // namespace

#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "harness/fight_run.h"
#include "harness/tapping_player.h"
#include "platform/widgets/controls.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/battle/radar/radar.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/battle/troop/troop_tags.h"

#include <gmock/gmock.h>

using namespace LC_Helper;
using Tag = UI_Com_FightTroop_TroopTag_Default;

namespace {

struct SaltmarshGate : FightRun {
  TappingPlayer hand{*this};

  SaltmarshGate() : FightRun(Show::Offscreen) {
    raiseTroop(Fight::story(100001).strength());
    player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
    enter(Fight::story(100001));
    closeBrief();
  }
  std::vector<Tag*> tags() { return find("m_kPage_DefaultTroopList")->findBelow<Tag>(); }
  SceneObject& heroSkill(int index) {
    return screen<UI_Sys_FightHero>(UI_SYSTEM_FIGHTHERO)->m_kComs_SkillEntry[index]->m_kUINode->object();
  }
  void tapAt(Vec3 point) {
    finger.tap(Vec2{point.x, point.y});
    wait(1);
  }
};

TEST(SaltmarshGate, IsWonThroughTagsRadarAndTheHerosSkill) {
  SaltmarshGate run;
  run.hand.tap(run.tags()[0]->m_kUINode);
  run.wait(1.2f);
  run.look("panels_first_battle");

  // With exactly the price in coin, a fallen soldier is made good, and the recruit is selected.
  Tag& tag = *run.tags()[0];
  const size_t selected = LC_UnitSelector::Instance()->GetAllSelectUnitIDs().size();
  run.kill({LC_UnitSelector::Instance()->LivingSelectUnits()[0]});
  LC_Asset_Cash& cash = run.player().m_kAsset_Cash;
  cash.AddCash(CT_COIN, 1000);
  ASSERT_TRUE(run.hand.waitUntil([&] { return tag.m_kNode_Recruit_Cost->onInScene(); }, 60));
  cash.ReduceCash(CT_COIN, cash.GetCash(CT_COIN) - std::stoi(tag.m_kText_RecruitInFightCost->text));
  run.hand.tap(tag.m_kBtn_RecruitInFight);
  run.wait(1);
  EXPECT_EQ(cash.GetCash(CT_COIN), 0u);
  EXPECT_EQ(LC_UnitSelector::Instance()->GetAllSelectUnitIDs().size(), selected);

  run.hand.tap("m_kNode_SelectAll");
  const auto& radar = *run.screen<UI_Sys_RaderMap>(UI_SYSTEM_RADERMAP);
  bool picked = false, paid = false;
  for (int round = 0; round < 40 && run.logic().GetFightResult() == LC_MapLogic_FightBase::FR_NONE; ++round) {
    const UnitList foes = run.foes();
    if (!foes.empty()) {
      const Vec3 troopAt = LC_UnitSelector::Instance()->GetSelectionCenterPos();
      const LC_Actor_Unit* foe =
        std::ranges::min(foes, {}, [&](auto* unit) { return distance(unit->Position(), troopAt); });
      run.tapAt(radar.m_kNode_TagRoot->worldMatrix().point(radar.ComputeTagUIPosition(foe->Position())));
      const bool near = distance(foe->Position(), troopAt) < 4;
      if (near && !std::exchange(picked, true)) {
        run.hand.tap(&run.heroSkill(0));
        run.wait(0.6f);
        run.look("panels_first_fight");
      }
      run.tapAt(mainCamera()->toScreen(foe->Position()));
      paid |= LC_HeroSkillManager::Instance()->FightHeroMagicEnergy() < HERO_MAX_MAGIC_ENERGY;
    }
    run.wait(5);
  }
  EXPECT_TRUE(paid);
  EXPECT_EQ(run.logic().GetFightResult(), LC_MapLogic_FightBase::FR_WIN);
}

// While the troop comes in, a price shows though nobody is missing, also where there is room for more.
TEST(SaltmarshGate, WhoHasJustComeInIsChosenByATapAnywhereOnHisTag) {
  for (const uint32_t room : {0, 2}) {
    FightRun run;
    run.raiseTroop(Fight::story(100001).strength());
    LC_Asset_Units& owned = run.player().m_kAsset_Unit;
    std::vector<int> types;
    run.player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(types);
    for (const int type : types) {
      owned.AddUnitCount(type, 1000);  // as many as there is room for
      owned.ReduceUnitCount(type, room);
    }
    run.enter(Fight::story(100001));
    run.closeBrief();

    const auto record = run.logic().GetTroopRecordEntry(types.back());
    ASSERT_LT(record->m_iCurrentCount, record->m_iMaxCount) << "the last are still to come";
    ASSERT_TRUE(run.framesUntil([&] { return record->m_iCurrentCount == record->m_iMaxCount; }));
    run.wait(0.15f);  // the tags look ten times a second
    const auto& panel = *run.screen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
    run.finger.tap(panel.object().findBelow<Tag>().back()->m_kBtn_RecruitInFight->object());
    run.wait(0.5f);
    EXPECT_THAT(panel.SelectTroopUnitTypeIDList(), testing::ElementsAre(types.back())) << room;
  }
}

}  // namespace

#include "battle/skills/states/skill_base.h"
#include "battle/units/input/aiming_guides.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "core/helpers/math_helper.h"
#include "harness/battle_run.h"
#include "maps/fight_components/troop_actions.h"
#include "maps/world/world_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/templates.h"
#include "platform/picture/line.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"

#include <gtest/gtest.h>

using namespace platform;
using UT_Math::ComputeLineLengthXY;

namespace {

// By their manual skills: a straight line, a curve, a circle, and one that needs no aim.
constexpr int MILITIA = 111001, MORTAR = 111205, ADEPT = 111303, CAPTAIN = 111107;
constexpr auto MANUAL = LC_StateDefine::ST_SKILL_MANUL_1;

class Orders : public testing::Test {
protected:
  BattleRun run{{.minds = false}};
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  RD_Camera& camera = *LC_WorldManager::Instance()->m_kGameCamera;

  std::vector<LC_Actor_Unit*> selected(int type, int count) {
    std::vector<LC_Actor_Unit*> units;
    for (int i = 0; i < count; ++i) {
      units.push_back(&run.spawnFriend(type, {-3, 0, static_cast<float>(i)}));
      selector.AddSelectUnit(units.back());
    }
    selector.UpdateSelectionStatics();
    run.settle();
    return units;
  }
  void tap(Vec2 point) {
    run.finger.tap(point);
    run.frames(2);
  }
  template<class Order> static Order* orderOf(const LC_Actor_Unit* unit) {
    return dynamic_cast<Order*>(unit->GetAICommand());
  }
  template<class Guide> static std::vector<Guide*> guides() {
    std::vector<Guide*> found;
    for (SceneObject* object : topLevelObjects(0))
      if (object->on() && object->find<Guide>()) found.push_back(object->find<Guide>());
    return found;
  }
  static int skillUses() { return Player().m_kAsset_Achivement.GetVariable("UseUnitSkillCount"); }
};

TEST_F(Orders, ATapOnTheGroundSendsTheSelectionAndOneOnAButtonSendsNobody) {
  LC_Actor_Unit& bystander = run.spawnFriend(MILITIA, {-5, 0, 0});
  const auto units = selected(MILITIA, 3);
  SceneObject& button = *copyObject(*load<ObjectTemplate>("UI/Common/Button"));
  run.finger.tap(button);
  run.wait(1);
  EXPECT_FALSE(units[0]->GetAICommand());
  destroy(button);

  const Vec3 goal{3, 0, -1};
  tap(Finger::over(goal));
  for (const LC_Actor_Unit* unit : units) {
    ASSERT_TRUE(orderOf<LC_AICommand_UnitMove>(unit));
    EXPECT_LE(ComputeLineLengthXY(orderOf<LC_AICommand_UnitMove>(unit)->m_kMoveTargetLocation, goal), 0.51f);
  }
  EXPECT_FALSE(bystander.GetAICommand());
  run.wait(8);
  EXPECT_LT(ComputeLineLengthXY(selector.GetSelectionCenterPos(), goal), 1);
}

TEST_F(Orders, ATapOnAFoeMakesItTheTargetThoughAnotherIsNearer) {
  LC_Actor_Unit& near = run.spawnEnemy(MILITIA, {-3, 0, -1});
  LC_Actor_Unit& far = run.spawnEnemy(MILITIA, {2, 0, 1});
  const auto units = selected(MILITIA, 2);
  const int fullHP = far.HP();
  tap(Finger::over(far.Position()));
  for (LC_Actor_Unit* unit : units) LC_Helper::SwitchUnitAI(*unit, true);
  EXPECT_TRUE(run.within(10, [&] { return far.HP() < fullHP; }));
  EXPECT_EQ(near.HP(), fullHP);
}

// A flyer that hangs low is caught too, and then also by those who cannot hit it.
TEST_F(Orders, ATapSetsAllOnTheFoeAtItsPointAndElseSendsThemThere) {
  constexpr int SLINGER = 111002, HAWK = 114002;
  for (const int foeType : {MILITIA, HAWK})
    for (const auto& [behind, attacks] : {std::pair{0.35f, true}, {0.8f, false}, {1.6f, false}}) {
      SCOPED_TRACE(testing::Message() << behind << " behind " << foeType);
      LC_Actor_Unit& foe = run.spawnEnemy(foeType, {3, 0, 0});
      const std::vector units{selected(MILITIA, 1).front(), selected(SLINGER, 1).front()};
      foe.Movement()->SetFlyHeight(0);
      foe.Movement()->Stop();
      run.frames(2);
      tap(Finger::over(foe.Position() + Vec3{0, 0, behind}));
      for (const LC_Actor_Unit* unit : units) {
        EXPECT_EQ(unit->IsPendingSkill(LC_StateDefine::ST_SKILL_1), attacks);
        EXPECT_EQ(orderOf<LC_AICommand_UnitMove>(unit) == nullptr, attacks);
      }
      run.units().DestroyAllUnit();
      run.frames(4);
    }
}

TEST_F(Orders, ALongPressDragsAHoldPointAndNotTheCamera) {
  const auto units = selected(MILITIA, 3);
  // A drag that ends over the interface must not leave long presses dead.
  SceneObject& button = *copyObject(*load<ObjectTemplate>("UI/Common/Button"));
  run.finger.drag({300, 375}, Finger::middleOf(button));
  destroy(button);
  run.wait(1);

  const Vec3 lookAt = camera.LookAt, last = lookAt + Vec3{2, 0, 2};
  run.finger.press(Finger::over(lookAt));
  run.wait(1);
  EXPECT_EQ(selector.m_kGfxRootNode->children().size(), 1u);
  run.finger.slideTo(Finger::over(last), 10);
  run.finger.lift();
  run.wait(0.4f);
  for (const LC_Actor_Unit* unit : units) {
    ASSERT_TRUE(orderOf<LC_AICommand_UnitHold>(unit));
    EXPECT_LE(ComputeLineLengthXY(orderOf<LC_AICommand_UnitHold>(unit)->HoldPosition(), last), 1.01f);
  }
  EXPECT_EQ(camera.LookAt, lookAt);
  EXPECT_TRUE(selector.m_kGfxRootNode->children().empty());

  run.finger.press(Finger::over(lookAt));
  run.wait(1);
  for (LC_Actor_Unit* unit : units) unit->SetHP(0);
  run.wait(0.4f);
  run.finger.lift();
  run.wait(0.4f);
  EXPECT_TRUE(selector.m_kGfxRootNode->children().empty()) << "nobody is left to hold";
}

TEST(OrdersInTheMist, ATapOnAHiddenFoeOnlySendsThere) {
  BattleRun run({.fog = true, .minds = false});
  LC_Actor_Unit& unit = run.spawnFriend(MILITIA, {-7, 0, 0});
  const LC_Actor_Unit& foe = run.spawnEnemy(MILITIA, {6, 0, 0});
  run.wait(3);
  LC_UnitSelector::Instance()->AddSelectUnit(&unit);
  for (const Vec3 place : {foe.Position(), foe.GetHeadPosition()}) {
    unit.ClearAICommand();
    run.finger.tap(Finger::over(place));
    run.frames(2);
    EXPECT_TRUE(dynamic_cast<LC_AICommand_UnitMove*>(unit.GetAICommand()));
    EXPECT_FALSE(unit.IsPendingSkill(LC_StateDefine::ST_SKILL_1));
    run.wait(0.5f);  // or the next one would be a double tap
  }
}

TEST_F(Orders, WithNobodyChosenEveryDragThatBeginsOnTheFieldMovesTheView) {
  const Vec2 button{900, 375};
  copyObject(*load<ObjectTemplate>("UI/Common/Button"))->setWorldPosition({button.x, button.y, 0});
  const struct {
    const char* what;
    Vec2 from, to;
    float rest;  // seconds before the finger moves
    bool moves;
  } drags[] = {{"after a rest", {300, 375}, {400, 375}, 1, true},
               {"onto a button", {300, 375}, button, 0, true},
               {"from a button", button, {300, 375}, 0, false}};
  for (const auto& drag : drags) {
    SCOPED_TRACE(drag.what);
    const Vec3 before = camera.LookAt;
    run.finger.press(drag.from);
    run.wait(drag.rest);
    run.finger.slideTo(drag.to, 5);
    run.finger.lift();
    run.frames(2);
    EXPECT_EQ(camera.LookAt != before, drag.moves);
  }
}

TEST_F(Orders, TheSelectionTakesNewcomersByKeyLosesItsDeadAndIsMarked) {
  selector.SetSelectTroopUnitTypeIDList(std::make_shared<std::vector<int>>(std::vector{MILITIA, -1}));
  LC_Helper::UnitSpawnConfig helper = run.config(ADEPT, LC_Helper::FT_FRIEND_LOCAL);
  helper.m_eTagType = LC_Helper::UTT_UNIT_REINFORCE;
  LC_Actor_Unit& own = run.spawnFriend(MILITIA);
  const uint32_t reinforcement = run.spawn(ADEPT, helper, {2, 0, 0}).m_uiID;
  run.spawnFriend(ADEPT, {4, 0, 0});
  run.spawnEnemy(MILITIA, {6, 0, 0});
  run.settle();
  EXPECT_EQ(selector.GetAllSelectUnitIDs(), (std::vector{own.m_uiID, reinforcement}));
  EXPECT_TRUE(childByPath(own.object().children(), "UnitSelectMarker|"));

  uint32_t doubleTapped = 0;
  selector.m_kEvent_DoubleClickOnUnit.add([&](uint32_t id) { doubleTapped = id; });
  selector.UpdateSelectionStatics();
  for (int i = 0; i < 2; ++i) run.finger.tap(Finger::over(own.Position() + Vec3{0, 0.35f, 0}));
  EXPECT_EQ(doubleTapped, own.m_uiID);

  own.SetHP(0);
  run.wait(0.2f);
  EXPECT_EQ(selector.GetAllSelectUnitIDs(), std::vector{reinforcement});
  EXPECT_FALSE(selector.SelectUnitTypeMap().contains(MILITIA)) << "the dead don't answer";
  EXPECT_FALSE(childByPath(own.object().children(), "UnitSelectMarker|"));
}

// Whoever is bought in a battle appears there.
TEST_F(Orders, WithNobodySelectedTheCentreIsThatOfTheLivingTroop) {
  selected(MILITIA, 3);
  run.units().DestroyAllUnit();
  LC_Actor_Unit& first = run.spawnFriend(MILITIA, {6, 0, 2});
  const LC_Actor_Unit& second = run.spawnFriend(MILITIA, {9, 0, 2});
  run.frames(5);
  EXPECT_LT(ComputeLineLengthXY(selector.GetSelectionCenterPos(), {7.5f, 0, 2}), 0.1f);
  first.SetHP(0);
  run.frames(2);
  EXPECT_LT(ComputeLineLengthXY(selector.GetSelectionCenterPos(), second.Position()), 0.1f);
}

TEST(APartedTroop, GetsWhoeverIsBoughtWhereHeCanWalkToIt) {
  // A closed square lies between its parts.
  BattleRun run({.scenery = BattleRun::wall({-3, 0, 0}, 1, 7) + BattleRun::wall({3, 0, 0}, 1, 7) +
                            BattleRun::wall({0, 0, -3}, 7, 1) + BattleRun::wall({0, 0, 3}, 7, 1)});
  const LC_Actor_Unit& comrade = run.spawnFriend(MILITIA, {-8, 0, 0});
  run.spawnFriend(MILITIA, {8, 0, 0});
  run.settle();
  const LC_Actor_Unit* bought = SpawnBoughtUnit(MILITIA, LC_UnitSelector::Instance()->GetSelectionCenterPos());
  ASSERT_TRUE(bought);
  EXPECT_EQ(bought->Movement()->NearestReachable(comrade.Position()), comrade.Position());
}

TEST_F(Orders, VoicesDrawNothingFromTheRules) {
  for (const int type : {MILITIA, MORTAR, ADEPT, CAPTAIN}) selected(type, 1);
  Random rules = gameRandom();
  selector.PlayAllUnitSelectAudio();
  EXPECT_EQ(gameRandom().bits(), rules.bits());
}

TEST_F(Orders, AnImmediateSkillIsQueuedOnAllOfItsTypeAndCountsOnce) {
  const auto captains = selected(CAPTAIN, 3), others = selected(MILITIA, 1);
  selector.OnManulPendingSkillToSelectUnits(CAPTAIN, MANUAL);
  for (const LC_Actor_Unit* unit : captains) EXPECT_TRUE(unit->IsPendingSkill(MANUAL));
  EXPECT_FALSE(others[0]->IsPendingSkill(MANUAL));
  EXPECT_FALSE(selector.m_kUnitManulSkillEntry.Valide());
  EXPECT_EQ(skillUses(), 1);
}

TEST_F(Orders, AManualSkillIsUsedOnlyByThoseInWhomItIsReady) {
  for (const int type : {CAPTAIN, MORTAR}) {
    const auto use = [&](size_t ready) {
      selector.OnManulPendingSkillToSelectUnits(type, MANUAL);
      if (type != MORTAR) return;
      run.frames(1);
      EXPECT_EQ(guides<RD_ManulSkillTip_Base>().size(), ready) << "none for those who will not use it";
      tap(Finger::over({1, 0, 0}));
    };
    const auto asked = [&] {
      std::vector<int> requests;
      for (const LC_Actor_Unit* unit : selector.LivingSelectUnits()) requests.push_back(unit->GetPendingSkillCount());
      return requests;
    };
    const LC_Actor_Unit& first = *selected(type, 1).front();
    use(1);
    ASSERT_TRUE(run.within(3, [&] { return first.CurrentStateType() == MANUAL; }));
    selected(type, 2);
    for (int i = 0; i < 2; ++i) {
      use(2);
      EXPECT_EQ(asked(), (std::vector{0, 1, 1})) << type << ", tap " << i;
    }
    run.units().DestroyAllUnit();
  }
}

// Many find no room within their range.
TEST_F(Orders, NobodyWaitsUnarmedForAPointThatHeCannotReach) {
  for (const int type : {MILITIA, MORTAR, ADEPT}) {
    for (int i = 0; i < 45; ++i)
      selector.AddSelectUnit(
        &run.spawnFriend(type, {0.6f * static_cast<float>(i % 9), 0, 0.6f * static_cast<float>(i / 9)}));
    run.settle();
    selector.OnManulPendingSkillToSelectUnits(type, MANUAL);
    tap(Finger::over({-6, 0, 0}));
    run.wait(10);
    const auto waits = [](const LC_Actor_Unit* unit) {
      return unit->IsPendingSkill(MANUAL) && unit->CurrentStateType() == LC_StateDefine::ST_ACTOR_IDLE;
    };
    EXPECT_EQ(std::ranges::count_if(selector.LivingSelectUnits(), waits), 0) << type;
    const auto hasUsed = [](const LC_Actor_Unit* unit) { return unit->IsSkillInCD(MANUAL); };
    EXPECT_GE(std::ranges::count_if(selector.LivingSelectUnits(), hasUsed), 23) << type;
    run.units().DestroyAllUnit();
    run.frames(2);
  }
}

TEST_F(Orders, AnAimedSkillShowsItsGuidesUntilATapReleasesIt) {
  const auto mortars = selected(MORTAR, 3), others = selected(MILITIA, 1);
  selector.OnManulPendingSkillToSelectUnits(MORTAR, MANUAL);
  run.frames(1);
  EXPECT_EQ(guides<RD_ManulSkillTip_ParabolaLine>().size(), 3u);
  mortars[2]->SetHP(0);
  run.frames(2);
  ASSERT_EQ(guides<RD_ManulSkillTip_ParabolaLine>().size(), 2u);

  RD_ManulSkillTip_ParabolaLine& curve = *guides<RD_ManulSkillTip_ParabolaLine>()[0];
  curve.m_iSmoothness = 5;
  curve.Init(mortars[0]->m_uiID, MANUAL);
  const Vec3 from = mortars[0]->Position();
  curve.UpdateLogic(from + Vec3{10, 0, 0});
  const Vec3 inner[] = {{2.125f, 0.5625f, 0}, {5, 0.75f, 0}, {7.875f, 0.5625f, 0}};
  for (int i = 0; i < 3; ++i) EXPECT_LT(distance(curve.m_kLineRender->point(i + 1), from + inner[i]), 0.001f);

  tap(Finger::over({1, 0, 0}));
  EXPECT_TRUE(run.within(3, [&] { return mortars[1]->CurrentStateType() == MANUAL; }));
  EXPECT_FALSE(others[0]->GetAICommand());
  EXPECT_EQ(skillUses(), 1);
  EXPECT_TRUE(guides<RD_ManulSkillTip_Base>().empty());
}

TEST_F(Orders, WhoeverAimsAgainUsesTheSkillOnceAndThere) {
  const auto mortars = selected(MORTAR, 3);
  for (const float x : {16.0f, -16.0f}) {
    selector.OnManulPendingSkillToSelectUnits(MORTAR, MANUAL);
    selector.OnTapGesture(Finger::over({x, 0, 0}));
    run.wait(1);
  }
  for (const LC_Actor_Unit* unit : mortars) {
    ASSERT_EQ(unit->GetPendingSkillCount(), 1);
    EXPECT_TRUE(run.within(20, [&] { return unit->CurrentStateType() == MANUAL; }));
    EXPECT_LT(unit->Position().x, -3);
  }
}

TEST_F(Orders, ATapThatAimsJustTooLateIsNoMarchButALaterOneIs) {
  for (const float late : {0.1f, 3.5f}) {
    const auto mortars = selected(MORTAR, 2);
    selector.OnManulPendingSkillToSelectUnits(MORTAR, MANUAL);
    selector.OnTapGesture(Finger::over({14, 0, 0}));
    run.wait(0.5f);
    selector.OnManulPendingSkillToSelectUnits(MORTAR, MANUAL);
    const auto hasUsed = [](const LC_Actor_Unit* unit) { return unit->IsSkillInCD(MANUAL); };
    ASSERT_TRUE(run.within(20, [&] { return std::ranges::all_of(mortars, hasUsed); }));
    run.wait(late);
    EXPECT_TRUE(guides<RD_ManulSkillTip_Base>().empty());
    selector.OnTapGesture(Finger::over({2, 0, 2}));
    for (const LC_Actor_Unit* unit : mortars) EXPECT_EQ(unit->GetAICommand() != nullptr, late > 3) << late;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Orders, AnAimEndsWithTheSelectionOrWithAnother) {
  const LC_Actor_Unit& foe = run.spawnEnemy(MILITIA, {3, 0, 0});
  const auto mortars = selected(MORTAR, 2), adepts = selected(ADEPT, 1);
  selector.OnManulPendingSkillToSelectUnits(MORTAR, MANUAL);
  run.frames(1);
  selector.OnManulPendingSkillToSelectUnits(ADEPT, MANUAL);
  run.frames(1);
  EXPECT_EQ(guides<RD_ManulSkillTip_Base>().size(), 1u) << "of the adept alone";

  selector.ClearSelectUnits();
  const auto others = selected(MILITIA, 1);
  EXPECT_FALSE(selector.m_kUnitManulSkillEntry.Valide());
  EXPECT_TRUE(guides<RD_ManulSkillTip_Base>().empty());
  tap(Finger::over(foe.Position()));
  EXPECT_TRUE(others[0]->IsPendingSkill(LC_StateDefine::ST_SKILL_1));
}

TEST_F(Orders, NoCircleAndNoHoldMarkerOutlivesTheUnits) {
  const auto adepts = selected(ADEPT, 2);
  selector.StartHoldUnits(Finger::over({1, 0, 0}));
  adepts[0]->GetSkill(MANUAL)->m_fMaxDistance = 6;
  selector.OnManulPendingSkillToSelectUnits(ADEPT, MANUAL);
  run.frames(1);
  const auto circles = guides<RD_ManulSkillTip_Circle>();
  ASSERT_EQ(circles.size(), 1u);
  EXPECT_EQ(circles[0]->m_kAreaMesh->scale(), (Vec3{12, 12, 1}));
  EXPECT_EQ(circles[0]->object().worldPosition(), adepts[0]->Position());

  run.units().DestroyAllUnit();
  EXPECT_TRUE(guides<RD_ManulSkillTip_Base>().empty());
  EXPECT_TRUE(selector.m_kGfxRootNode->children().empty());
  EXPECT_FALSE(selector.m_kUnitManulSkillEntry.Valide());
}

}  // namespace

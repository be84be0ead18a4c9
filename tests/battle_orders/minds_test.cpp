#include "battle/skills/skill_pending_entry.h"
#include "battle/units/ai/conditions.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/scanning/scanners.h"
#include "core/helpers/math_helper.h"
#include "harness/battle_run.h"

#include <gtest/gtest.h>

using namespace platform;
using UT_Math::ComputeLineLengthXY;

namespace {

constexpr int MILITIA = 111001, GUARD = 111102, APPRENTICE = 201001, TOWER = 200003;
constexpr int SLEEP = 500203, SCARE = 500205;

// Runs a tree once; its last task stops the unit, which tells that all before it succeeded.
bool holds(LC_Actor_Unit& unit, const std::string& condition) {
  const std::string xml = "<sequence>" + condition + "<AI_Behavior_MoveStop/></sequence>";
  unit.AIRunner()->tree =
    ResourceKind<BehaviourTree>::read("Test", {reinterpret_cast<const uint8_t*>(xml.data()), xml.size()});
  const Vec3 goal = unit.Position() + Vec3{0, 0, 2};
  unit.Movement()->SetTargetLocation(goal);
  unit.AIRunner()->frame();
  return unit.Movement()->TargetLocation() != goal;
}

Ref<SceneObject> pointAt(Vec3 place) {
  SceneObject& point = makeObject("Point");
  point.setPosition(place);
  return point;
}

TEST(Minds, ConditionsAnswerAtTheirLimits) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& unit = run.spawnFriend(MILITIA);
  LC_Actor_Unit& foe = run.spawnEnemy(MILITIA, {3, 0, 0});
  run.settle();
  foe.SetHP(0);
  unit.UnitFilterMap().AddUnitIDToFilterMap(LC_UnitFilterMap::FT_ENEMY_AIR, 1);
  unit.UnitFilterMap().AddUnitIDToFilterMap(LC_UnitFilterMap::FT_ENEMY_AIR, 2);

  const std::pair<const char*, bool> cases[] = {
    {R"(<AI_Condition_CanFight/>)", true},
    {R"(<AI_Condition_CanUseSkill m_eCheckSkillType="ST_SKILL_1"/>)", true},
    {R"(<AI_Condition_CanUseSkill m_eCheckSkillType="ST_SKILL_2"/>)", false},
    {R"(<AI_Condition_CanUseManulSkill m_eCheckSkillType="ST_SKILL_MANUL_1"/>)", false},  // not in the troop
    {R"(<AI_Condition_EnemyAround m_fCheckRadius="3"/>)", true},                          // a corpse counts
    {R"(<AI_Condition_EnemyAround m_fCheckRadius="2.5"/>)", false},
    {R"(<AI_Condition_CheckTargetUnit/>)", false},
    {R"(<AI_Condition_CheckTargetUnit m_iMinUnitCount="0"/>)", true},
    {R"(<AI_Condition_CheckTargetUnit m_eTargetFilterType="FT_ENEMY_AIR" m_iMaxUnitCount="2"/>)", true},
    {R"(<AI_Condition_CheckTargetUnit m_eTargetFilterType="FT_ENEMY_AIR" m_iMaxUnitCount="1"/>)", false},
    {R"(<AI_Condition_CheckTargetLocation m_fMinDistance="1.9" m_fMaxDistance="2.1"/>)", true},
    {R"(<AI_Condition_CheckTargetLocation m_fMaxDistance="1.9"/>)", false},
    {R"(<AI_Condition_CheckDistance m_kCheckTarget="Nothing" m_fMaxDistance="99"/>)", false},
  };
  for (const auto& [condition, expected] : cases) EXPECT_EQ(holds(unit, condition), expected) << condition;

  // The share of the maximum is cut to a whole number.
  const int most = unit.GetUnitAttribute(UAT_MAX_HP);
  const std::string below = "<AI_Condition_CheckHPBelow m_fHPBelowPercent=\"" + std::to_string(50.5 / most) + "\"/>";
  unit.SetHP(51);
  EXPECT_FALSE(holds(unit, below));
  unit.SetHP(50);
  EXPECT_TRUE(holds(unit, below));

  unit.SetAICommand(std::make_shared<LC_AICommand_UnitStop>());
  EXPECT_FALSE(holds(unit, "<AI_Condition_CanFight/>"));
}

TEST(Minds, TasksFailWithoutAUnit) {
  BattleRun run;
  run.expectError("AI Need Unit Component");
  makeObject("Stone").add<TreeRunner>().tree = load<BehaviourTree>("AI/Fighter");
  run.frames(3);
  EXPECT_TRUE(run.logged("AI Need Unit Component"));
}

TEST(Minds, FightersAndTowersStrikeByThemselvesAndOnlyFoesUseTheirManualSkill) {
  BattleRun run;
  LC_Actor_Unit& own = run.spawnFriend(MILITIA, {-2, 0, 3});
  LC_Actor_Unit& foe = run.spawnEnemy(MILITIA, {2, 0, 3});
  run.spawnEnemy(TOWER, {20, 0, -20});
  LC_Actor_Unit& outOfView = run.spawnFriend(APPRENTICE, {23, 0, -20});
  const int ownHP = own.HP(), foeHP = foe.HP(), apprenticeHP = outOfView.HP();

  bool foeUsedIt = false;
  EXPECT_TRUE(run.within(15, [&] {
    EXPECT_NE(own.CurrentStateType(), LC_StateDefine::ST_SKILL_MANUL_1);
    foeUsedIt |= foe.CurrentStateType() == LC_StateDefine::ST_SKILL_MANUL_1;
    return foeUsedIt && own.HP() < ownHP && foe.HP() < foeHP && outOfView.HP() < apprenticeHP;
  }));
}

TEST(Minds, AHealerOutOfViewComesToItsFarTarget) {
  constexpr int UNICORN = 116104, BARRACKS = 200001;
  BattleRun run;
  run.aimCamera({20, 0, 20}, 10);
  const LC_Actor_Unit &unicorn = run.spawnEnemy(UNICORN, {-14, 0, 0}), &barracks = run.spawnFriend(BARRACKS);
  for (const auto& scanner : unicorn.GetUnitScannerList()) scanner->SetMainTargetUnit(barracks);
  const int fullHP = barracks.HP();
  EXPECT_TRUE(run.within(30, [&] { return barracks.HP() < fullHP; })) << "it came to " << unicorn.Position().x;
  EXPECT_FALSE(unicorn.InView());
}

TEST(Minds, HurtGhoulsEatAlsoInAFightOutOfView) {
  constexpr int GHOUL = 113102, ELEPHANT = 114107;
  for (const int framesASecond : {45, 15}) {
    SCOPED_TRACE(framesASecond);
    BattleRun run;
    run.aimCamera({25, 0, 25}, 10);
    UnitList ghouls, meals;
    for (int i = 0; i < 10; ++i) {
      const Vec3 place{i < 5 ? -26.0f : -17.0f, 0, -26 + 9.0f * static_cast<float>(i % 5)};
      ghouls.push_back(&run.spawnEnemy(GHOUL, place));
      meals.push_back(&run.spawnFriend(MILITIA, place + Vec3{2, 0, 0}));
      LC_Helper::SwitchUnitAI(run.spawnFriend(ELEPHANT, place - Vec3{0.8f, 0, 0}), false);
    }
    run.settle();
    for (LC_Actor_Unit* meal : meals) meal->SetHP(0);
    const int halfHP = ghouls.front()->GetUnitAttribute(UAT_MAX_HP) / 2;
    for (LC_Actor_Unit* ghoul : ghouls) ghoul->SetHP(halfHP);
    run.frames(12 * framesASecond, 1.0f / static_cast<float>(framesASecond));
    for (const LC_Actor_Unit* ghoul : ghouls) EXPECT_GT(ghoul->HP(), halfHP);
  }
}

TEST(Minds, AStunnedFighterStrikesNobody) {
  constexpr int BRUTE = 112001, STUN = 500202;
  BattleRun run;
  LC_Actor_Unit &brute = run.spawnEnemy(BRUTE), &victim = run.spawnFriend(BRUTE, {0.6f, 0, 0});
  LC_Helper::SwitchUnitAI(victim, false);
  brute.ActiveBuff(STUN, 0, 6, false);
  const int fullHP = victim.HP();
  EXPECT_FALSE(run.within(5.5f, [&] { return victim.HP() < fullHP; }));
  EXPECT_TRUE(run.within(3, [&] { return victim.HP() < fullHP; }));
}

TEST(Minds, ASleeperNeitherWalksNorStrikesAndAScaredUnitFlees) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& foe = run.spawnEnemy(GUARD);
  LC_Actor_Unit& sleeper = run.spawnFriend(MILITIA, {-1.5f, 0, 0});
  LC_Actor_Unit& coward = run.spawnFriend(MILITIA, {1, 0, 0});
  run.settle();
  sleeper.ActiveBuff(SLEEP, 0, 6, false);
  coward.ActiveBuff(SCARE, 0, 6, false);
  for (LC_Actor_Unit* unit : {&sleeper, &coward}) LC_Helper::SwitchUnitAI(*unit, true);
  sleeper.Movement()->SetTargetLocation({-5, 0, 0});
  const int foeHP = foe.HP();

  run.wait(5.5f);
  EXPECT_LT(ComputeLineLengthXY(sleeper.Position(), {-1.5f, 0, 0}), 0.1f);
  EXPECT_GT(ComputeLineLengthXY(coward.Position(), foe.Position()), 2.5f);
  EXPECT_EQ(foe.HP(), foeHP);
  EXPECT_TRUE(run.within(10, [&] { return foe.HP() < foeHP; })) << "afterwards they fight";
}

TEST(Minds, AWandererFollowsItsVariablesAndForgetsThemInItsNextLife) {
  BattleRun run;
  const std::vector<Ref<SceneObject>> path{pointAt({2, 0, 0}), pointAt({2, 0, 2})};
  const auto reaches = [&](LC_Actor_Unit& unit, Vec3 place, float near) {
    return run.within(20, [&] { return ComputeLineLengthXY(unit.Position(), place) < near; });
  };

  const LC_Actor_Unit* firstLife = nullptr;
  for (int life = 0; life < 2; ++life) {
    LC_Actor_Unit& unit = run.spawnFriend(APPRENTICE);
    if (life == 0) firstLife = &unit;
    ASSERT_EQ(&unit, firstLife);
    run.wait(4);
    EXPECT_LT(length(unit.Position()), 0.1f) << "without variables it stays";

    unit.AIRunner()->variables = {{"Path", nullptr, 0, path}};
    ASSERT_TRUE(reaches(unit, {2, 0, 0}, 0.2f)) << life;
    run.wait(1.8f);
    EXPECT_LT(unit.Position().z, 0.2f) << "it rests";
    EXPECT_TRUE(reaches(unit, {2, 0, 2}, 0.2f));

    unit.AIRunner()->variables = {{"Goal", pointAt({-1, 0, 2}), 0, {}}, {"Near", nullptr, 1, {}}};
    EXPECT_TRUE(reaches(unit, {-1, 0, 2}, 1.05f));
    run.units().DestroyUnit(unit.m_uiID);
  }
}

}  // namespace

// Soldiers do as they are told, also when much has happened since, and fight wherever their order leaves them free.
#include "battle/units/input/tap_orders.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/states/actor_state.h"
#include "core/helpers/math_helper.h"
#include "harness/battle_run.h"

#include <gtest/gtest.h>

using namespace platform;
using UT_Math::ComputeLineLengthXY;

namespace {

constexpr int MILITIA = 111001, BRUTE = 112001, HAWK = 114002, SAGE = 111306, GHOUL = 113102, BREAKER = 112104;
constexpr int PITCH_THROWER = 112203, BEAR = 114104, MORTAR = 111205, ROCKET_MASTER = 111208;
constexpr int BARRACKS = 200002, COLOSSUS = 202001;
constexpr int STUN = 500202, SLEEP = 500203, GROUNDED = 500204, SCARE = 500205;
constexpr auto MANUAL = LC_StateDefine::ST_SKILL_MANUL_1;

std::vector<LC_Actor_Unit*> spawnTroop(BattleRun& run, int count, Vec3 corner) {
  std::vector<LC_Actor_Unit*> units;
  for (int i = 0; i < count; ++i) {
    const Vec3 place = corner + Vec3{0.6f * static_cast<float>(i / 7), 0, 0.6f * static_cast<float>(i % 7)};
    units.push_back(&run.spawnFriend(MILITIA, place));
  }
  return units;
}

void hold(const std::vector<LC_Actor_Unit*>& units, Vec3 place) {
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  for (LC_Actor_Unit* unit : units) selector.AddSelectUnit(unit);
  selector.OnAICommandToAllSelectUnit(std::make_shared<LC_AICommand_UnitHold>(place), place);
  selector.ClearSelectUnits();
}

struct Obedience : testing::Test {
  BattleRun run;

  std::vector<LC_Actor_Unit*> troop(int count, Vec3 corner) { return spawnTroop(run, count, corner); }
  // It stands there and strikes nobody.
  LC_Actor_Unit& dummy(int type, Vec3 place) {
    LC_Actor_Unit& unit = run.spawnEnemy(type, place);
    LC_Helper::SwitchUnitAI(unit, false);
    return unit;
  }
  bool isStruck(const LC_Actor_Unit& unit, float seconds) {
    const int before = unit.HP();
    return run.within(seconds, [&] { return unit.HP() < before; });
  }
};

TEST_F(Obedience, WhoIsCalledBackForgetsTheFoeHeWasSentAt) {
  const auto holders = troop(7, {-6, 0, 2}), returners = troop(7, {-6, 0, -10});
  const LC_Actor_Unit& far = dummy(BRUTE, {16, 0, 0});
  run.settle();
  for (const auto& units : {holders, returners})
    for (LC_Actor_Unit* unit : units) OrderAttack(*unit, far);
  run.wait(2);
  hold(holders, {});
  for (LC_Actor_Unit* unit : returners) OrderMove(*unit, {-6, 0, -8});

  EXPECT_TRUE(isStruck(dummy(BRUTE, holders[3]->Position() + Vec3{0.8f, 0, 0}), 5));
  run.wait(12);
  for (const LC_Actor_Unit* unit : returners) EXPECT_LT(unit->Position().x, -4.5f);
}

TEST_F(Obedience, WhoCannotGetAtHisFoeFightsTheOthers) {
  LC_Actor_Unit& hawk = dummy(HAWK, {2, 0, 0});
  const auto units = troop(2, {0, 0, 0});
  run.settle();
  hawk.ActiveBuff(GROUNDED, 0, 5, false);
  for (LC_Actor_Unit* unit : units) OrderAttack(*unit, hawk);
  EXPECT_TRUE(isStruck(hawk, 5));
  run.within(5, [&] {
    hawk.FullHP();
    return hawk.MoveMode() == LC_Helper::UMM_AIR;
  });
  EXPECT_TRUE(isStruck(dummy(BRUTE, units[0]->Position() + Vec3{-1, 0, 0}), 5)) << "the hawk is in the air again";
  hawk.ActiveBuff(GROUNDED, 0, 6, false);
  EXPECT_TRUE(isStruck(hawk, 6)) << "he is not forgotten";
}

// They look for flyers all the same: the thrower with the eyes of all shooters, the bear to defend himself.
TEST_F(Obedience, WhoStrikesOnlyTheGroundIsNotHeldUpByAFlyer) {
  for (const int type : {PITCH_THROWER, BEAR}) {
    LC_Actor_Unit &unit = run.spawnFriend(type, {-14, 0, 0}), &hawk = dummy(HAWK, {-12, 0, 0});
    const LC_Actor_Unit& brute = dummy(BRUTE, {-16, 0, 0});
    run.settle();
    OrderAttack(unit, hawk);
    EXPECT_TRUE(isStruck(brute, 8)) << type;

    OrderMove(unit, {4, 0, 0});
    run.wait(10.5f);
    hawk.Movement()->SetCurrentLocation(unit.Position() + Vec3{0.6f, 0, 0});
    EXPECT_TRUE(run.within(15, [&] { return unit.Position().x > 3; })) << type;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, HoweverOftenHeIsSentAtAFlyerASoldierFightsThoseBesideHim) {
  LC_Actor_Unit &unit = run.spawnFriend(MILITIA), &hawk = dummy(HAWK, {4, 0, 0}), &brute = dummy(BRUTE, {-0.8f, 0, 0});
  run.settle();
  for (int second = 0; second < 12; ++second) {
    OrderAttack(unit, hawk);
    run.wait(1);
    brute.FullHP();
    EXPECT_LT(unit.Position().x, 0.5f);
  }
  EXPECT_TRUE(isStruck(brute, 3));
}

TEST_F(Obedience, WhoWasOnceHeldUpBesideABarracksStillGetsToHisFoe) {
  for (const int type : {BREAKER, BRUTE, SAGE, HAWK}) {
    LC_Actor_Unit& unit = run.spawnFriend(type, {-6, 0, 0});
    const LC_Actor_Unit &barracks = dummy(BARRACKS, {-6, 0, 1.4f}), &boss = dummy(COLOSSUS, {8, 0, 0});
    ASSERT_TRUE(isStruck(barracks, 8)) << type;
    unit.Movement()->EnablePathFinding(false);  // as if comrades stood around him
    OrderAttack(unit, boss);
    run.wait(2);
    EXPECT_TRUE(isStruck(barracks, 8)) << type;
    unit.Movement()->EnablePathFinding(true);
    EXPECT_TRUE(isStruck(boss, 25)) << type;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, WhoStrikesTheFoeHeWasSentAtFollowsHimPastOthers) {
  for (const int type : {MILITIA, BRUTE}) {
    LC_Actor_Unit& unit = run.spawnFriend(type);
    LC_Actor_Unit &picked = dummy(BRUTE, {0.9f, 0, 0}), &other = dummy(BRUTE, {-0.9f, 0, 0});
    run.settle();
    OrderAttack(unit, picked);
    for (int second = 0; second < 6; ++second) {
      run.wait(1);
      picked.FullHP();
      other.FullHP();
    }
    ASSERT_TRUE(isStruck(picked, 4)) << type;
    picked.Movement()->SetCurrentLocation({2.5f, 0, 0});
    EXPECT_TRUE(isStruck(picked, 7)) << type;
    EXPECT_EQ(other.HP(), other.GetUnitAttribute(UAT_MAX_HP)) << type;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, AMortarSetsOutForTheTappedFoeWhileItsBlowCoolsDown) {
  constexpr auto BLOW = LC_StateDefine::ST_SKILL_1;
  LC_Actor_Unit& mortar = run.spawnFriend(MORTAR, {-14, 0, 0});
  dummy(BRUTE, {-10, 0, 0});
  const LC_Actor_Unit& far = dummy(BRUTE, {10, 0, 0});
  ASSERT_TRUE(run.within(9, [&] { return mortar.GetSkillLeftCD(BLOW) > 4 && !mortar.IsInSkill(); }));
  const float start = mortar.Position().x;
  OrderAttack(mortar, far);
  run.wait(3);
  EXPECT_GT(mortar.GetSkillLeftCD(BLOW), 0);
  EXPECT_GT(mortar.Position().x, start + 2);
  EXPECT_TRUE(isStruck(far, 25));
}

TEST_F(Obedience, NoShooterOfALargeTroopStaysBehindItsFrontRow) {
  constexpr auto BLOW = LC_StateDefine::ST_SKILL_1;
  std::vector<const LC_Actor_Unit*> waiting;
  LC_Actor_Unit& foe = dummy(COLOSSUS, {10, 0, 0});
  for (int i = 0; i < 28; ++i) {
    LC_Actor_Unit& unit = run.spawnFriend(SAGE, Vec3(-3, 0, -2) + Vec3(i / 7, 0, i % 7) * 0.7f);
    waiting.push_back(&unit);
    OrderAttack(unit, foe);
  }
  const auto strikes = [](const LC_Actor_Unit* unit) { return unit->CurrentStateType() == BLOW; };
  EXPECT_TRUE(run.within(25,
                         [&] {
                           foe.FullHP();
                           std::erase_if(waiting, strikes);
                           return waiting.empty();
                         }))
    << waiting.size();
}

TEST(ObedienceAtAWall, WhoCannotGetAtHisFoeFightsTheOthers) {
  BattleRun run({.scenery = BattleRun::wall({6, 0, 0}, 2, 60)});
  LC_Actor_Unit &unit = run.spawnFriend(MILITIA), &behind = run.spawnEnemy(BRUTE, {9, 0, 0});
  run.settle();
  OrderAttack(unit, behind);
  run.wait(6);
  const LC_Actor_Unit& other = run.spawnEnemy(BRUTE, {3, 0, 0});
  EXPECT_TRUE(run.within(6, [&] { return other.HP() < other.GetUnitAttribute(UAT_MAX_HP); }));
}

TEST(ObedienceAtAWall, ATroopThatIsCalledThroughAGateArrivesWhole) {
  BattleRun run({.scenery = BattleRun::wall({0, 0, 15.7f}, 1, 30) + BattleRun::wall({0, 0, -15.7f}, 1, 30)});
  const auto units = spawnTroop(run, 46, {-9, 0, -2});
  run.settle();
  hold(units, {9, 0, 0});
  run.wait(25);
  for (const LC_Actor_Unit* unit : units) EXPECT_GT(unit->Position().x, 5);
}

TEST_F(Obedience, WhoIsCalledBackToAFoeDoesNotGoOnWhileHisBlowCoolsDown) {
  LC_Actor_Unit &unit = run.spawnFriend(ROCKET_MASTER), &foe = dummy(BRUTE, {3, 0, 0});
  ASSERT_TRUE(isStruck(foe, 8));
  OrderMove(unit, {-14, 0, 0});
  run.wait(2);
  OrderAttack(unit, foe);
  const float x = unit.Position().x;
  run.wait(4);
  EXPECT_NEAR(unit.Position().x, x, 0.5f);
}

TEST_F(Obedience, WhoIsSentPastOthersWalksRoundThem) {
  for (const int type : {MILITIA, COLOSSUS}) {
    LC_Actor_Unit& unit = run.spawnFriend(MILITIA, {-5, 0, 0});
    const LC_Actor_Unit& inTheWay = dummy(type, {0, 0, 0});
    run.settle();
    OrderMove(unit, {6, 0, 0});
    EXPECT_TRUE(run.within(10, [&] { return unit.Position().x > 4.5f; })) << type;
    EXPECT_LT(length(inTheWay.Position()), 0.1f) << type;
    run.units().DestroyAllUnit();
    run.frames(2);
  }
}

TEST_F(Obedience, WhoIsSentAwayAloneGetsOutOfTheTroop) {
  const auto units = troop(24, {-6, 0, -2});
  run.settle();
  hold(units, {3, 0, 0});
  run.wait(14);
  const auto toMiddle = [](const LC_Actor_Unit* unit) { return ComputeLineLengthXY(unit->Position(), {3, 0, 0}); };
  LC_Actor_Unit& inTheMiddle = **std::ranges::min_element(units, {}, toMiddle);
  OrderMove(inTheMiddle, {-5, 0, 0});
  EXPECT_TRUE(run.within(15, [&] { return inTheMiddle.Position().x < -3.9f; }));
}

TEST(ObedienceAtAWall, WhoComesFromFarGetsThroughComradesWhoStandInTheGate) {
  BattleRun run({.scenery = BattleRun::wall({0, 0, 15.7f}, 1, 30) + BattleRun::wall({0, 0, -15.7f}, 1, 30)});
  static constexpr Vec3 GOAL{10, 0, 0};
  const std::pair<const char*, std::function<void(LC_Actor_Unit&)>> orders[] = {
    {"move", [](LC_Actor_Unit& unit) { OrderMove(unit, GOAL); }},
    {"hold", [](LC_Actor_Unit& unit) { hold({&unit}, GOAL); }}};
  for (const auto& [what, order] : orders) {
    spawnTroop(run, 14, {-1, 0, -1.8f});
    LC_Actor_Unit& unit = run.spawnFriend(MILITIA, {-22, 0, 0});
    run.settle();
    order(unit);
    EXPECT_TRUE(run.within(50, [&] { return unit.Position().x > 6; })) << what << " " << unit.Position().x;
    run.units().DestroyAllUnit();
    run.frames(2);
  }
}

TEST_F(Obedience, WhoIsCalledOutOfAFightLeavesIt) {
  std::vector<LC_Actor_Unit*> ghouls, foes;
  for (int i = 0; i < 5; ++i) ghouls.push_back(&run.spawnFriend(GHOUL, {-6, 0, 0.8f * static_cast<float>(i)}));
  for (int i = 0; i < 4; ++i) foes.push_back(&dummy(i % 2 ? BRUTE : HAWK, {-4.5f, 0, 0.8f * static_cast<float>(i)}));
  run.settle();
  run.wait(3);
  hold(ghouls, {5, 0, 8});
  for (int second = 0; second < 15; ++second) {
    for (LC_Actor_Unit* foe : foes) foe->FullHP();
    run.wait(1);
  }
  for (const LC_Actor_Unit* ghoul : ghouls) EXPECT_LT(ComputeLineLengthXY(ghoul->Position(), {5, 0, 8}), 4);
}

TEST_F(Obedience, WhoIsSentFarStrikesThoseInReachChasesNobodyAndArrives) {
  constexpr Vec3 GOAL{14, 0, 0};
  const auto units = troop(3, {-14, 0, -0.6f});
  run.settle();
  for (LC_Actor_Unit* unit : units) OrderMove(*unit, GOAL);
  run.wait(11);
  const float reached = units[0]->Position().x;
  LC_Actor_Unit &inTheWay = dummy(BRUTE, {reached + 2, 0, 0}), &aside = dummy(BRUTE, {reached + 2, 0, 3});
  for (int blow = 0; blow < 4; ++blow) {
    EXPECT_TRUE(isStruck(inTheWay, 6));
    inTheWay.FullHP();
  }
  for (const LC_Actor_Unit* unit : units) EXPECT_LT(unit->Position().x, reached + 3) << "he still stands there";
  inTheWay.SetHP(0);
  dummy(BARRACKS, {reached + 5, 0, 1.5f});  // it strikes nobody, and holds nobody up
  const auto hasArrived = [&](const LC_Actor_Unit* unit) { return ComputeLineLengthXY(unit->Position(), GOAL) < 1; };
  EXPECT_TRUE(run.within(20, [&] { return std::ranges::all_of(units, hasArrived); }));
  EXPECT_EQ(aside.HP(), aside.GetUnitAttribute(UAT_MAX_HP));
}

TEST_F(Obedience, AMortarThatIsSentFarStillStepsBackFromWhoeverIsTooNearForIt) {
  LC_Actor_Unit& mortar = run.spawnFriend(MORTAR, {-14, 0, 0});
  run.settle();
  OrderMove(mortar, {14, 0, 0});
  run.wait(11);
  LC_Actor_Unit& brute = run.spawnEnemy(BRUTE, mortar.Position() + Vec3{0.8f, 0, 0.3f});
  for (int shell = 0; shell < 4; ++shell) {
    EXPECT_TRUE(isStruck(brute, 9));
    brute.FullHP();
    mortar.FullHP();
  }
}

TEST_F(Obedience, AHurtGhoulStrikesThoughHeMayNotLeaveForACorpse) {
  for (const bool holds : {true, false}) {
    LC_Actor_Unit& ghoul = run.spawnFriend(GHOUL, {-14, 0, 0});
    run.settle();
    if (holds) hold({&ghoul}, {-12, 0, 0});
    else OrderMove(ghoul, {14, 0, 0});
    run.wait(11);
    LC_Actor_Unit &foe = dummy(BRUTE, ghoul.Position() + Vec3{0.9f, 0, 0}),
                  &corpse = dummy(BRUTE, ghoul.Position() + Vec3{0, 0, 3});
    run.frames(2);
    corpse.SetHP(0);
    corpse.SetCorpseRemainTime(100);
    ghoul.SetHP(ghoul.GetUnitAttribute(UAT_MAX_HP) / 2);
    for (int blow = 0; blow < 3; ++blow) {
      EXPECT_TRUE(isStruck(foe, 3)) << (holds ? "holding a place" : "on his way");
      foe.FullHP();
    }
    run.units().DestroyAllUnit();
  }
}

TEST(ObedienceAtAWall, NobodyGoesOnForEverToAPlaceThatHasNoRoomForHim) {
  BattleRun run({.scenery = BattleRun::wall({12, 0, 0}, 2, 60)});
  const auto isSent = [](const LC_Actor_Unit* unit) { return unit->GetAICommand() != nullptr; };
  for (const Vec3 place : {Vec3{8, 0, 0}, Vec3{16, 0, 0}}) {
    const auto units = spawnTroop(run, 49, {-6, 0, -2});
    run.settle();
    for (LC_Actor_Unit* unit : units) OrderMove(*unit, place);
    run.wait(8);
    EXPECT_TRUE(std::ranges::any_of(units, isSent));
    EXPECT_TRUE(run.within(22, [&] { return std::ranges::none_of(units, isSent); })) << place.x;
    for (const LC_Actor_Unit* unit : units) EXPECT_GT(unit->Position().x, 5);
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, WhoIsSentBeyondTheRimArrivesAtIt) {
  for (const int type : {MILITIA, HAWK}) {
    LC_Actor_Unit& unit = run.spawnFriend(type, {20, 0, 0});
    run.settle();
    OrderMove(unit, {36, 0, 0});
    EXPECT_TRUE(run.within(16, [&] { return !unit.GetAICommand(); })) << type;
    EXPECT_GT(unit.Position().x, 28) << type;
  }
}

TEST_F(Obedience, InALargeTroopThatHoldsAPlaceEverybodyMayFight) {
  const auto units = troop(49, {-6, 0, -2});
  run.settle();
  hold(units, {3, 0, 0});
  run.wait(12);
  int unarmed = 0;
  for (int second = 0; second < 10; ++second) {
    for (const LC_Actor_Unit* unit : units) unarmed += !unit->GetAICommand()->CanPendingSkill();
    run.wait(1);
  }
  EXPECT_LT(unarmed, 25) << "of 490 seconds";
  for (const LC_Actor_Unit* unit : units) EXPECT_LT(ComputeLineLengthXY(unit->Position(), {3, 0, 0}), 3.5f);
}

TEST_F(Obedience, WhoIsBusyWhenHeIsCalledComesAsSoonAsHeIsFree) {
  const std::pair<const char*, std::function<void(LC_Actor_Unit&)>> cases[] = {
    {"using his skill",
     [](LC_Actor_Unit& unit) { unit.StateMachine()->FixCurrentState(MANUAL, BattleRun::now(), true); }},
    {"knocked down", [](LC_Actor_Unit& unit) { unit.PunchDown({0, 3, 0}); }},
    {"pushed back", [](LC_Actor_Unit& unit) { unit.PunchBack({0, 0, 3}); }}};
  run.expectError("Skill Pending Entry Is Error");
  for (const auto& [what, make] : cases) {
    LC_Actor_Unit& unit = *troop(1, {}).front();
    run.settle();
    make(unit);
    OrderMove(unit, {-5, 0, 0});
    EXPECT_TRUE(run.within(9, [&] { return unit.Position().x < -3.9f; })) << what;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, WhoIsPushedOnHisWayToAPlaceGetsThere) {
  struct Holder {
    LC_Actor_Unit& unit;
    Vec3 place;
    bool pushed = false;
    float wayLeft() const { return ComputeLineLengthXY(unit.Position(), place); }
  };
  const std::pair<const char*, std::function<void(LC_Actor_Unit&)>> pushes[] = {
    {"knocked down", [](LC_Actor_Unit& unit) { unit.PunchDown(Vec3{-1, 3, 0} * unit.FixedMass()); }},
    {"pushed back", [](LC_Actor_Unit& unit) { unit.PunchBack(Vec3{-4, 0, 0} * unit.FixedMass()); }}};

  const auto drill = [&](const auto& push, float framesASecond, float pushedBefore) {
    std::vector<Holder> holders;
    for (const int type : {MILITIA, BRUTE, SAGE, HAWK, BEAR, GHOUL, MORTAR}) {
      LC_Actor_Unit& unit = run.spawnFriend(type, {-4, 0, 4 * static_cast<float>(holders.size()) - 12});
      hold({&unit}, unit.Position() + Vec3{8, 0, 0});
      holders.push_back({unit, static_cast<LC_AICommand_UnitHold*>(unit.GetAICommand())->HoldPosition()});
    }
    for (float time = 0; time < 20; time += 1 / framesASecond) {
      run.frames(1, 1 / framesASecond);
      for (Holder& holder : holders)
        if (!holder.pushed && holder.wayLeft() < pushedBefore) {
          push.second(holder.unit);
          holder.pushed = true;
        }
    }
    for (const Holder& holder : holders)
      EXPECT_TRUE(holder.pushed && holder.wayLeft() < 1)
        << holder.unit.m_iUnitTypeID << ", " << push.first << " " << pushedBefore << " before his place, at "
        << framesASecond << " frames a second, is still " << holder.wayLeft() << " away";
    run.units().DestroyAllUnit();
  };
  for (const auto& push : pushes)
    for (const float framesASecond : {45, 15})
      for (const float pushedBefore : {3.4f, 2.0f}) drill(push, framesASecond, pushedBefore);
}

TEST_F(Obedience, AnAimedSkillIsUsedWhateverHappensOnTheWay) {
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  using Event = std::function<void(LC_Actor_Unit&)>;
  const struct {
    const char* what;
    Event before, onTheWay;
  } cases[] = {{"sent elsewhere", [](LC_Actor_Unit& unit) { OrderMove(unit, {-14, 0, 0}); }, {}},
               {"holding a place", [](LC_Actor_Unit& unit) { hold({&unit}, {}); }, {}},
               {"pushed back", {}, [](LC_Actor_Unit& unit) { unit.PunchBack(Vec3{-6, 0, 0} * unit.FixedMass()); }},
               {"knocked down", {}, [](LC_Actor_Unit& unit) { unit.PunchDown(Vec3{-2, 3, 0} * unit.FixedMass()); }},
               {"stunned", {}, [](LC_Actor_Unit& unit) { unit.ActiveBuff(STUN, 0, 2, false); }}};
  for (const auto& [what, before, onTheWay] : cases) {
    LC_Actor_Unit& unit = run.spawnFriend(BREAKER, {-4, 0, 0});
    run.settle();
    if (before) before(unit);
    run.wait(1.5f);
    selector.AddSelectUnit(&unit);
    selector.OnManulPendingSkillToSelectUnits(BREAKER, MANUAL);
    selector.OnTapGesture(Finger::over({4, 0, 0}));
    run.wait(1);
    if (onTheWay) onTheWay(unit);
    EXPECT_TRUE(run.within(14, [&] { return unit.CurrentStateType() == MANUAL; })) << what;
    EXPECT_LT(ComputeLineLengthXY(unit.Position(), {4, 0, 0}), 2.5f) << what;
    run.units().DestroyAllUnit();
    run.frames(2);
  }
}

// Else he runs to and fro beside it, and fights nobody.
TEST(ObedienceAtAWall, WhoAimsHisSkillIntoTooWideARockGivesItUp) {
  BattleRun run({.scenery = BattleRun::wall({18, 0, 0}, 18, 40)});
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  for (const int type : {MILITIA, MORTAR}) {
    LC_Actor_Unit& unit = run.spawnFriend(type);
    run.settle();
    selector.AddSelectUnit(&unit);
    selector.OnManulPendingSkillToSelectUnits(type, MANUAL);
    selector.OnTapGesture(Finger::over({17, 0, 0}));
    ASSERT_TRUE(unit.IsPendingSkill(MANUAL)) << type;
    EXPECT_TRUE(run.within(15, [&] { return !unit.IsPendingSkill(MANUAL); })) << type;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, WhoHasAimedHisSkillUsesItBeforeHeTurnsToATappedFoe) {
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  LC_Actor_Unit& unit = run.spawnFriend(BREAKER);
  const LC_Actor_Unit &beside = dummy(BRUTE, {0.9f, 0, 0}), &far = dummy(BRUTE, {-9, 0, 0});
  ASSERT_TRUE(isStruck(beside, 8));
  ASSERT_TRUE(run.within(3, [&] { return !unit.IsInSkill(); }));
  selector.AddSelectUnit(&unit);
  selector.OnManulPendingSkillToSelectUnits(BREAKER, MANUAL);
  selector.OnTapGesture(Finger::over({6, 0, 0}));
  run.wait(0.4f);
  ASSERT_TRUE(unit.IsSkillInCD(LC_StateDefine::ST_SKILL_1));
  OrderAttack(unit, far);

  const float start = unit.Position().x;
  float farthestBack = start;
  EXPECT_TRUE(run.within(10, [&] {
    farthestBack = std::min(farthestBack, unit.Position().x);
    return unit.CurrentStateType() == MANUAL;
  }));
  EXPECT_GT(farthestBack, start - 0.1f);
  EXPECT_TRUE(isStruck(far, 20));
}

TEST_F(Obedience, NobodyStrikesAsleepOrInFlight) {
  for (const int buff : {SLEEP, SCARE}) {
    const LC_Actor_Unit& foe = dummy(BRUTE, {0.7f, 0, 0});
    LC_Actor_Unit& unit = *troop(1, {}).front();
    LC_Helper::SwitchUnitAI(unit, false);  // he waits for the order
    run.settle();
    unit.ActiveBuff(buff, 0, 5, false);
    OrderAttack(unit, foe);
    EXPECT_FALSE(isStruck(foe, 3)) << buff;
    run.units().DestroyAllUnit();
  }
}

TEST_F(Obedience, ADoubleIsNotToldToDoubleItself) {
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  selector.SetSelectTroopUnitTypeIDList(std::make_shared<std::vector<int>>(std::vector{SAGE, -1}));
  run.spawnFriend(SAGE);
  run.settle();
  selector.OnManulPendingSkillToSelectUnits(SAGE, MANUAL);
  run.wait(3);
  const auto sages = selector.LivingSelectUnits();
  ASSERT_GT(sages.size(), 1u);
  selector.OnManulPendingSkillToSelectUnits(SAGE, MANUAL);
  for (const LC_Actor_Unit* unit : sages)
    if (unit->TagType() != LC_Helper::UTT_UNIT_TROOP) {
      EXPECT_FALSE(unit->IsPendingSkill(MANUAL));
    }
}

}  // namespace

/*
 * Puts units into a running battle and checks what the unit registry, the spawn queue, batch
 * spawning, Lua scripts and the unit filters make of them. A BattleRun has to exist before the
 * helpers are called, since they reach the battle through its static functions and through
 * singleton managers. Around searches the registry by place, while Queue hands over a task whose
 * units appear later, as the test lets time pass. Errors that a test provokes are announced with
 * expectError before the call that causes them.
 */
#include "battle/units/registry/unit_spawn_manager.h"
#include "battle/units/rules/unit_filters.h"
#include "battle_units/unit_types.h"
#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "core/scripts/lua_manager.h"
#include "core/shared/semaphore.h"
#include "presentation/models/visible.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// eGroup is the side that is looked for, so friends are left out unless it is asked for them. The
// order of the result is the registry's own, and some tests below compare it exactly.
UnitList Around(Vec3 kCentre, float fRadius, int iMost = 100, FactionGroupType eGroup = FGT_ENEMY) {
  UnitList kFound;
  BattleRun::units().FastLockInCircle_NoGC({kCentre, fRadius}, kFound, eGroup, iMost, {});
  return kFound;
}

// The configuration is shared with the task, because the units are born after this function has
// returned. The point is fixed, and the lane test measures its distances from it.
void Queue(int iUnitTypeID, int iCount, FactionType eFaction, LC_UnitSpawnManager::UnitSpawnCallBack kCallBack = {}) {
  const auto kConfig = std::make_shared<UnitSpawnConfig>(BattleRun::config(iUnitTypeID, eFaction));
  LC_UnitSpawnManager::Instance()->AddUnitSpawnTask(iUnitTypeID, kConfig, iCount, {3, 0, 2}, std::move(kCallBack));
}

}  // namespace

TEST(Registry, GivesEachLivingUnitAnIdOfItsOwn) {
  BattleRun run({.minds = false});
  const uint32_t uiGone = run.spawnEnemy(MILITIA).m_uiID;
  run.units().DestroyAllUnit();
  // The registry hands out references, so this list keeps addresses, to be compared with what
  // FindUnit returns for the same ids.
  std::vector kLiving{&run.spawnEnemy(MILITIA)};
  EXPECT_EQ(run.units().FindUnit(uiGone), nullptr) << "who still aims at it would aim at the next one";

  // Failures use ids up as well, until they are nearly all gone and begin anew.
  run.expectError("Can't Find Unit Config 7");
  // The loop below fails about as often as there are ids, and would write a line for each failure.
  GS_Debug::EnableLog(false);
  // Stops ten short of the whole range. With two ids used before and one for each failure, about
  // eight are left, so the twenty spawns below run over the end and meet the id that the first
  // living unit still holds.
  for (uint32_t i = ID_MIN_ACTOR_UNIT + 10; i < ID_MAX_ACTOR_UNIT; ++i)
    ASSERT_EQ(run.units().CreateUnit(7, FT_ENEMY_LOCAL, UTT_UNIT_FUNC), nullptr);
  for (int i = 0; i < 20; ++i) kLiving.push_back(&run.spawnEnemy(MILITIA));
  // If two units shared an id, the lookup could return just one of them, and the comparison would
  // fail for the other.
  for (const LC_Actor_Unit* kUnit : kLiving) {
    EXPECT_EQ(run.units().FindUnit(kUnit->m_uiID), kUnit);
    EXPECT_TRUE(kUnit->m_uiID >= ID_MIN_ACTOR_UNIT && kUnit->m_uiID < ID_MAX_ACTOR_UNIT) << kUnit->m_uiID;
  }
}

// A destroyed unit is used again for the next spawn of its type, so a direction left over from its
// first life would show in the second.
TEST(Registry, GivesAUnitItsNewLifeFacingAsInItsFirst) {
  BattleRun run({.minds = false});
  for (const int iUnitTypeID : {MILITIA, COLOSSUS}) {
    LC_Actor_Unit& kUnit = run.spawnFriend(iUnitTypeID);
    run.settle();
    // Two things are compared, the axis of the scene object and the direction planned towards the
    // camera, as resetting one does not prove that the other was reset.
    const auto facing = [&] { return std::pair(kUnit.object().forwardAxis(), kUnit.Movement()->PlanDirToCamera()); };
    const auto kFirst = facing();
    kUnit.Movement()->FaceToDir({-1, 0, -0.2f}, /*bFastFace=*/true);
    run.wait(AN_UPDATE);
    // Without a real turn here the last comparison would pass even if nothing were reset.
    EXPECT_NE(facing(), kFirst);
    run.units().DestroyAllUnit();
    // The same address proves that this is the old object in a new life; with a fresh one the test
    // would show nothing.
    ASSERT_EQ(&run.spawnFriend(iUnitTypeID), &kUnit);
    run.settle();
    EXPECT_EQ(facing(), kFirst);
    run.units().DestroyAllUnit();
  }
}

TEST(Registry, RefusesUnitsWhoseFileIsDamaged) {
  // The replaced file breaks off inside an attribute, so it cannot be parsed and no template comes
  // from it.
  BattleRun run({.minds = false, .files = {{"Units/Creature.xml", "<object name=\"cut of"}}});
  for (const char* kError : {"Cannot read \"Units/Creature", "there is no template", "Can't Alloc", "Can't Load Unit",
                             "Unit have error script"})
    run.expectError(kError);
  for (int iUnitTypeID : {MILITIA, SLINGER})
    EXPECT_EQ(run.units().CreateUnit(iUnitTypeID, FT_ENEMY_LOCAL, UTT_UNIT_TROOP), nullptr);
  // One for each of the two types: the second attempt fails as openly as the first and does not
  // pass in silence.
  EXPECT_EQ(run.logged("Unit have error script"), 2);
}

TEST(Registry, LeavesNoChangeCounterOfAUnitThatIsGone) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnEnemy(MILITIA);
  // Has to be made before the buff is given, so that the change comes after the version it starts
  // from.
  LC_Semaphore kWatcher(LC_SemaphoreManager::ST_UNIT_BUFFMAP_CONTENT, static_cast<int>(kUnit.m_uiID));
  kUnit.ActiveBuff(BUFF_CHAOS, 0, ENDLESS, false);
  // The version is left as it was, so a counter that outlived the unit would still report a change
  // below. The later false therefore means that the counter is gone.
  EXPECT_TRUE(kWatcher.Check(/*bUpdateVersion=*/false));
  run.units().DestroyAllUnit();
  EXPECT_FALSE(kWatcher.Check());
}

TEST(Registry, FindsAUnitAtABorderFromBothSides) {
  BattleRun run({.minds = false});
  // The first and the last value lie just inside the two ends of the grid; 150 is already outside,
  // as the end of this test shows.
  for (const float x : {-150.0f, -1.0f, 0.0f, 1.0f, 149.0f}) {
    LC_Actor_Unit* kUnit = &run.spawnEnemy(MILITIA, {x, 0, x});
    // The circle's centre lies 0.6 to one side and its rim just reaches the unit, so the search
    // has to look across the border from either side, along x and along z.
    for (const float fAway : {-0.6f, 0.6f}) {
      EXPECT_THAT(Around({x + fAway, 0, x}, 0.6f), ElementsAre(kUnit)) << x << " " << fAway;
      EXPECT_THAT(Around({x, 0, x + fAway}, 0.6f), ElementsAre(kUnit)) << x << " " << fAway;
    }
    run.units().DestroyAllUnit();
  }

  run.expectError("Grid Compute Error 300");
  run.expectError("Lock Error");
  run.spawnEnemy(MILITIA, {150, 0, 0});
  // Even a huge radius finds nothing here, because the search fails for its centre and the unit
  // was refused a place in the grid.
  EXPECT_THAT(Around({150, 0, 0}, 999), IsEmpty());
  EXPECT_THAT(run.errors(), ElementsAre("Grid Compute Error 300", "Grid Compute Error 300", "Lock Error"));
}

TEST(Registry, FindsUnitsThroughTheCellsAroundACircle) {
  BattleRun run({.minds = false});
  // Both stand 0.2 from the centre used below, on different sides of a cell border.
  LC_Actor_Unit *kEast = &run.spawnEnemy(MILITIA, {6.1f, 0, 5.5f}), *kWest = &run.spawnEnemy(MILITIA, {5.7f, 0, 5.5f});
  LC_Actor_Unit* kFriend = &run.spawnFriend(MILITIA, {5.8f, 0, 5.5f});
  const Vec3 kCentre{5.9f, 0, 5.5f};
  // By distance alone a radius of 0.4 would admit both. So small a circle looks just into the cell
  // of its centre, which kEast is not in; from 0.5 on the neighbouring cells are searched too.
  EXPECT_THAT(Around(kCentre, 0.4f), ElementsAre(kWest)) << "one cell";
  EXPECT_THAT(Around(kCentre, 0.5f), ElementsAre(kWest, kEast));
  EXPECT_THAT(Around(kCentre, 999), ElementsAre(kWest, kEast));
  EXPECT_THAT(Around(kCentre, 5, 0), ElementsAre(kWest)) << "the cap is tested after the addition";
  EXPECT_THAT(Around(kCentre, 5, 9, FGT_FRIEND), ElementsAre(kFriend));

  kWest->Movement()->SetCurrentLocation({-9, 0, 0});
  run.wait(0.15f);
  EXPECT_THAT(Around({-9, 0, 0}, 1), ElementsAre(kWest)) << "it is sorted anew at the next tick";
  // A destroyed unit leaves the search at once, while a moved one has to wait for the tick.
  run.units().DestroyUnit(kEast->m_uiID);
  EXPECT_THAT(Around(kCentre, 999), ElementsAre(kWest));
}

TEST(Registry, CountsByTypeFactionGroupAndTag) {
  BattleRun run({.minds = false});
  run.spawnFriend(MILITIA);
  run.spawnEnemy(MILITIA);
  run.spawnEnemy(BRUTE).SetHP(0);
  // No time passes in this test, so these four stay in the queue and count as waiting.
  Queue(BRUTE, 4, FT_ENEMY_NET_1);
  // A zero leaves that condition open, and so does the type -1. First row: three units are on the
  // field with the corpse, and two living plus four waiting make six. In the fourth row the
  // enemies are two with the corpse, or one living plus four waiting, five.
  const struct {
    int iType, iFaction, iGroup, iTag, iWithCorpses, iAliveOrWaiting;
  } cases[] = {{0, 0, 0, 0, 3, 6},         {MILITIA, 0, 0, 0, 2, 2},         {0, FT_ENEMY_LOCAL, 0, 0, 2, 1},
               {0, 0, FGT_ENEMY, 0, 2, 5}, {-1, 0, 0, UTT_UNIT_TROOP, 1, 1}, {BRUTE, 0, FGT_FRIEND, 0, 0, 0}};
  for (const auto& c : cases) {
    EXPECT_EQ(run.units().GetUnitsCountByCondition(c.iType, c.iFaction, c.iGroup, c.iTag, true), c.iWithCorpses);
    EXPECT_EQ(run.units().HaveUnitByCondition(c.iType, c.iFaction, c.iGroup, c.iTag, true), c.iWithCorpses > 0);
    EXPECT_EQ(GetAllAliveUnitCountWithCondition(c.iType, c.iFaction, c.iGroup, c.iTag), c.iAliveOrWaiting);
  }
  // This count takes no conditions and includes the corpse: three on the field and four in the
  // queue. The one with open conditions gives six.
  EXPECT_EQ(GetAllAliveUnitCount(), 7);
}

TEST(SpawnQueue, ALaneSpawnsFiveUnitsASecondAroundItsPoint) {
  BattleRun run;
  std::vector<float> kTimes;
  Queue(MILITIA, 5, FT_FRIEND_LOCAL, [&](LC_Actor_Unit* kUnit) {
    kTimes.push_back(run.now());
    EXPECT_LE(UT_Math::ComputeLineLengthXY(kUnit->Position(), {3, 0, 2}), 1);
  });
  run.wait(2);
  ASSERT_EQ(kTimes.size(), 5u);
  // At 45 frames a second 0.22 s are ten frames, and the tolerance is a little more than one.
  for (size_t i = 1; i < kTimes.size(); ++i) EXPECT_NEAR(kTimes[i] - kTimes[i - 1], 0.22f, 0.03f);
  EXPECT_EQ(LC_UnitSpawnManager::Instance()->GetWaitSpawnUnitCount(), 0);
}

TEST(SpawnQueue, TheThirdTaskWaitsBehindTheFirst) {
  BattleRun run;
  std::string kOrder;
  Queue(MILITIA, 3, FT_FRIEND_LOCAL, [&](auto*) { kOrder += 'a'; });
  Queue(MILITIA, 1, FT_FRIEND_LOCAL, [&](auto*) { kOrder += 'b'; });
  Queue(MILITIA, 1, FT_FRIEND_LOCAL, [&](auto*) { kOrder += 'c'; });
  run.wait(2);
  // There are two lanes, and a task is bound to one when it is added. The third goes behind the
  // first and stays there, although the second lane is empty after its single unit; had it moved
  // over, c would come before the last a.
  EXPECT_EQ(kOrder, "abaac");
}

TEST(SpawnQueue, MayBeClearedByWhoHearsOfAUnit) {
  BattleRun run;
  LC_UnitSpawnManager& kQueue = *LC_UnitSpawnManager::Instance();
  // The callback runs while its own task is being served, so the manager has to bear that the task
  // vanishes and another is added before the call returns.
  Queue(MILITIA, 1, FT_FRIEND_LOCAL, [&](auto*) {
    kQueue.Clear();
    Queue(BRUTE, 2, FT_FRIEND_LOCAL);
  });
  run.wait(2);
  EXPECT_EQ(run.units().GetUnitsCountByCondition(BRUTE, 0, 0, 0, true), 2);
  EXPECT_EQ(kQueue.GetWaitSpawnUnitCount(), 0);
}

TEST(Spawning, ABatchTellsTheSceneOfEachUnit) {
  BattleRun run;
  const std::vector<uint32_t> kIDs = SpawnUnits(BRUTE, run.config(BRUTE, FT_ENEMY_LOCAL), 3, {});
  ASSERT_EQ(kIDs.size(), 3u);
  // The events are there without a frame in between, so they are sent during the call itself, in
  // the order of the returned ids.
  ASSERT_EQ(run.events().size(), 3u);
  const LC_GameEvent& kLast = run.events().back();
  EXPECT_EQ(kLast.EventType(), LC_GameEvent::ET_SPAWN_UNIT);
  EXPECT_EQ(kLast.VariableMap().GetUInt("unitid"), kIDs[2]);
  EXPECT_EQ(kLast.VariableMap().GetInt("unittypeid"), BRUTE);
  EXPECT_EQ(kLast.VariableMap().GetInt("unitfactiontype"), FT_ENEMY_LOCAL);
  EXPECT_EQ(kLast.VariableMap().GetInt("unittagtype"), UTT_UNIT_FUNC);
  EXPECT_EQ(run.units().FindUnit(kIDs[2])->HP(), run.units().FindUnit(kIDs[0])->HP());
}

TEST(Spawning, AModelWithoutAUnitIsShownAndLeavesNothingBehind) {
  BattleRun run;
  const platform::Ref<RD_VisibleBase> kModel = CreateUnitVisibleData(MILITIA, {});
  run.wait(0.5f);
  ASSERT_TRUE(kModel);
  EXPECT_TRUE(kModel->object().onInScene());
  EXPECT_EQ(run.units().GetAllUnitsCount(), 0);
  // The model must not bring a unit component into the scene either, which the registry's count
  // alone would not reveal.
  EXPECT_EQ(platform::findFirst<LC_Actor_Unit>(), nullptr);
  DestroyUnitVisibleData(kModel);
  // The reference is const and was not reset; it turns false because the object it points to is
  // gone.
  EXPECT_FALSE(kModel);
}

TEST(Spawning, ScriptsSpawnFindAndBuffUnits) {
  BattleRun run;
  const auto kResult = LA_LuaManager::Instance()->GetLuaGlobalEnv()->run(R"(
    local config = LC_Helper.UnitSpawnConfig()
    config:ReUse()
    config.m_eAttributeMode = LC_Helper.UnitSpawnConfig.AttributeMode.AM_FROM_ASSETS
    config.m_eFactionType = 2010
    local unit = LC_Helper.SpawnUnit(111001, config, Vec3(1, 0, 2))
    unit:ActiveBuff(500101, 0, -1, false)
    LC_UnitSpawnManager.Instance():AddUnitSpawnTask(112001, config, 2, Vec3(0, 0, 0), function(new) new:SetHP(1) end)
    local units = LC_ActorManager_Unit.Instance()
    local found, circle = LA_Helper.CreateHostUnitList(), UT_Shape_Circle()
    circle.fRadius = 3
    units:FastLockInCircle_NoGC(circle, found, 2000, 9, function(other) return not other:Dead() end)
    return found:Get(0):GetUnitAttribute(11), units:FindUnit(unit.m_uiID):Position().z,
           LC_Helper.GetAllAliveUnitCountWithCondition(0, 2010, 0, 0))",
                                                                         "test");
  EXPECT_EQ(kResult[0].as<int>(), 130);
  EXPECT_EQ(kResult[1].as<float>(), 2);
  // One unit spawned at once and two that still wait in the queue.
  EXPECT_EQ(kResult[2].as<int>(), 3);
  run.wait(0.5f);
  ASSERT_EQ(run.units().GetAllUnitsCount(), 3);
  // The last one came through the queue, so its single hit point shows that the Lua function was
  // called with it.
  EXPECT_EQ(run.units().GetAllUnits().back()->HP(), 1);
}

TEST(Filters, PassWhomTheTableSays) {
  BattleRun run({.minds = false});
  LC_Actor_Unit *kSelf = &run.spawnFriend(MILITIA), *kUndead = &run.spawnFriend(GHOUL), *kFoe = &run.spawnEnemy(BRUTE),
                *kFlyer = &run.spawnEnemy(HAWK), *kGolem = &run.spawnEnemy(GOLEM), *kHouse = &run.spawnEnemy(BARRACKS),
                *kCorpse = &run.spawnEnemy(BRUTE);
  kCorpse->SetHP(0);
  // The first argument is the one who looks: friend and foe are judged from the side of kSelf. The
  // result keeps the order of the list, here the order of birth.
  const auto passing = [&](std::vector<int> kIDs) { return FilterUnitList(*kSelf, run.units().GetAllUnits(), kIDs); };
  // With several ids a unit passes if one of them admits it, as {3, 6} shows, and an empty list
  // admits nobody. The corpse appears under 7 alone.
  const std::pair<std::vector<int>, UnitList> cases[] = {
    {{}, {}},         {{2}, {kFoe, kGolem, kHouse}},  {{3, 6}, {kSelf, kFlyer}}, {{5}, {kUndead}},
    {{7}, {kCorpse}}, {{10}, {kFoe, kFlyer, kGolem}}, {{11}, {kSelf}},           {{12}, {kFoe, kFlyer, kHouse}}};
  for (const auto& [kIDs, kExpected] : cases) EXPECT_EQ(passing(kIDs), kExpected) << testing::PrintToString(kIDs);

  kUndead->ActiveBuff(BUFF_CHAOS, 0, ENDLESS, false);
  EXPECT_TRUE(FilterUnit(*kSelf, *kUndead, std::vector{1})) << "the confused are foes";
  EXPECT_TRUE(FilterUnit(*kSelf, *kUndead, std::vector{4})) << "and still friends";
  EXPECT_FALSE(FilterUnit(*kUndead, *kUndead, std::vector{1})) << "but not their own foes";

  run.expectError("Can't Find UnitFilterID 99");
  // The unknown id is skipped and the other still applies. It is reported once for the whole list,
  // not for each of the seven units.
  EXPECT_THAT(passing({99, 6}), ElementsAre(kSelf));
  EXPECT_EQ(run.logged("Can't Find UnitFilterID 99"), 1);
}

// Whoever taps a foe's figure means that foe, though the ground under the finger lies behind him. A flyer is also meant
// by the disc on the ground below him.
#include "battle/units/input/unit_selector.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "harness/battle_run.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"
#include "presentation/models/figure.h"
#include "presentation/models/visible.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace LC_Helper;

namespace {

constexpr int MILITIA = 111001, SLINGER = 111002, HAWK = 114002, BEAR = 114104, HYDRA = 202002;

constexpr float MIDDLE = 0.5f, HEAD = 0.8f;  // of a figure's height

Vec3 OnFigure(const LC_Actor_Unit& kUnit, float fHeight) {
  const Card& kCard = *FigureOf(kUnit.object());
  return kCard.object().worldMatrix().point({0, kCard.size.y * (fHeight - kCard.pivot.y), 0});
}
Vec3 MiddleOfFigure(const LC_Actor_Unit& kUnit) { return OnFigure(kUnit, MIDDLE); }
Vec3 HeadOf(const LC_Actor_Unit& kUnit) { return OnFigure(kUnit, HEAD); }

Vec3 GroundBelow(const LC_Actor_Unit& kUnit) { return {kUnit.Position().x, 0, kUnit.Position().z}; }

// Whom the slinger is sent at by a tap there; none, when it is an order to walk.
const LC_Actor_Unit* Tap(
  BattleRun& run, LC_Actor_Unit& kSlinger, Vec3 kPlace, const std::function<void()>& beforeRelease = [] {}) {
  for (LC_Actor_Unit* kUnit : run.units().GetAllUnits()) kUnit->FullHP();
  run.finger.press(Finger::over(kPlace));
  beforeRelease();
  run.finger.lift();
  run.wait(1);  // or the next one would be a double tap
  if (dynamic_cast<LC_AICommand_UnitMove*>(kSlinger.GetAICommand())) return nullptr;
  kSlinger.UpdateUnitScanner(BattleRun::now());
  for (const auto eType : {LC_UnitFilterMap::FT_ENEMY_GROUND, LC_UnitFilterMap::FT_ENEMY_AIR})
    if (kSlinger.UnitFilterMap().GetUnitIDCountByFilerType(eType) > 0)
      return FindLivingUnit(kSlinger.UnitFilterMap().GetUnitIDListByFilterType(eType)->front());
  return nullptr;
}

}  // namespace

// Each seed finds other figures in the midst of a hop.
struct ATapOnAFigure : testing::TestWithParam<uint64_t> {};

TEST_P(ATapOnAFigure, MeansEachFoeOnTheGround) {
  constexpr float SPACING = 4;
  BattleRun run{{.seed = GetParam(), .minds = false}};
  std::vector<LC_Actor_Unit*> kFoes;
  for (const int iType : BattleRun::unitTypes()) {
    const int i = static_cast<int>(kFoes.size());
    kFoes.push_back(
      &run.spawnEnemy(iType, Vec3{static_cast<float>(i % 9 - 4), 0, static_cast<float>(i / 9 - 3)} * SPACING));
  }
  LC_Actor_Unit& kSlinger = run.spawnFriend(SLINGER, {2, 0, -22});
  LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
  run.settle();

  for (const LC_Actor_Unit* kFoe : kFoes) {
    if (kFoe->MoveMode() == UMM_AIR) continue;
    run.aimCamera(kFoe->Position(), 35);
    for (const float fHeight : {MIDDLE, HEAD}) {
      run.wait(0.5f);  // or the next one would be a double tap
      run.finger.tap(Finger::over(OnFigure(*kFoe, fHeight)));
      run.frames(2);
      EXPECT_FALSE(dynamic_cast<LC_AICommand_UnitMove*>(kSlinger.GetAICommand()))
        << kFoe->m_iUnitTypeID << " at " << fHeight;
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Seed, ATapOnAFigure, testing::Range<uint64_t>(1, 7));

TEST(ATapInACrowd, MeansWhomThePlayerSeesThere) {
  BattleRun run{{.minds = false}};
  const LC_UnitSelector& kSelector = *LC_UnitSelector::Instance();
  LC_UnitSelector::Instance()->AddSelectUnit(&run.spawnFriend(MILITIA, {0, 0, -0.7f}));
  const LC_Actor_Unit &kFirst = run.spawnEnemy(MILITIA), &kSecond = run.spawnEnemy(MILITIA, {0, 0, 0.75f});
  run.settle();
  const auto meant = [&](Vec3 kPlace) { return kSelector.EnemiesUnder(Finger::over(kPlace)); };
  using IDs = std::vector<uint32_t>;
  for (const float fDistance : {14.0f, 44.0f}) {
    SCOPED_TRACE(fDistance);
    run.aimCamera({}, fDistance);
    run.wait(0.5f);
    EXPECT_EQ(meant(HeadOf(kFirst)), IDs{kFirst.m_uiID}) << "who hides the other's feet";
    EXPECT_EQ(meant(MiddleOfFigure(kSecond)), IDs{kSecond.m_uiID});
    EXPECT_EQ(meant(HeadOf(kSecond)), IDs{kSecond.m_uiID});
    for (const Vec3 kGround : {Vec3{0, 0, -0.7f}, Vec3{0.8f, 0, 0}, Vec3{-0.8f, 0, 0.5f}, Vec3{0, 0, 1.7f}})
      EXPECT_EQ(meant(kGround), IDs{}) << "to walk to " << kGround.x << " " << kGround.z;
  }

  kSecond.GetVisibleData()->PlayAnimation(AnimationName::ATTACK_2, /*bForce=*/true);
  run.wait(0.2f);
  EXPECT_EQ(meant(HeadOf(kSecond)), IDs{kSecond.m_uiID}) << "who leaps when he strikes";
}

TEST(ATapOnAFoeWhoRuns, MeansHimOnWhomTheFingerCameDown) {
  BattleRun run{{.minds = false}};
  LC_Actor_Unit& kSlinger = run.spawnFriend(SLINGER, {0, 0, -3});
  LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
  LC_Actor_Unit &kRunner = run.spawnEnemy(MILITIA), &kOther = run.spawnEnemy(MILITIA, {-3, 0, 0});
  run.settle();
  const auto runsOn = [&] { kRunner.Movement()->SetCurrentLocation({2, 0, 0}); };
  EXPECT_EQ(Tap(run, kSlinger, {}, runsOn), &kRunner);
  EXPECT_EQ(Tap(run, kSlinger, {}), nullptr) << "now he is known to be elsewhere";

  const auto givesWay = [&] {
    kRunner.Movement()->SetCurrentLocation({2, 0, 0});
    kOther.Movement()->SetCurrentLocation({});
  };
  kRunner.Movement()->SetCurrentLocation({});
  run.frames(2);
  EXPECT_EQ(Tap(run, kSlinger, {}, givesWay), &kRunner);

  // Whoever is taken from the pool in his place is somebody else.
  const auto isReplaced = [&] {
    run.units().DestroyUnit(kOther.m_uiID);
    EXPECT_EQ(&run.spawnEnemy(MILITIA, {-3, 0, 0}), &kOther);
  };
  EXPECT_EQ(Tap(run, kSlinger, {}, isReplaced), &kRunner) << "as before";
}

TEST(ATapOnAFoeWhoFalls, MeansThoseBesideHim) {
  BattleRun run{{.minds = false}};
  LC_Actor_Unit& kSlinger = run.spawnFriend(SLINGER, {0, 0, -3});
  LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
  LC_Actor_Unit &kFirst = run.spawnEnemy(MILITIA), &kSecond = run.spawnEnemy(MILITIA, {1, 0, 0});
  run.settle();
  EXPECT_EQ(Tap(run, kSlinger, {}, [&] { kFirst.SetHP(0); }), &kSecond);
  run.units().DestroyUnit(kFirst.m_uiID);

  kSecond.SetHP(0);
  run.wait(0.1f);
  run.finger.tap(Finger::over({1, 0, 0}));
  run.wait(1);
  EXPECT_FALSE(kSlinger.GetAICommand()) << "the finger was on its way when he fell";

  for (const bool bFights : {true, false}) {
    if (!bFights) kSlinger.UnitFilterMap().ClearAllUnitIDs();
    Tap(run, kSlinger, {1, 0, 0}, [&] { kSecond.SetHP(0); });
    EXPECT_EQ(kSlinger.GetAICommand() == nullptr, bFights) << "only who does nothing else goes where the last one fell";
  }
}

TEST(ATapOnAFoeWhoHasJustFallen, LeavesTheTroopInItsFight) {
  constexpr float CALLED_UP = 20;  // for so long; he leaves no corpse
  for (const auto& [iType, fLifeTime] : {std::pair{MILITIA, 0.0f}, {HYDRA, 0}, {HAWK, 0}, {BEAR, CALLED_UP}})
    for (const float fHeight : {MIDDLE, HEAD}) {
      BattleRun run{{.minds = false}};
      LC_Actor_Unit &kSlinger = run.spawnFriend(SLINGER, {0, 0, -3}), &kFoe = run.spawnEnemy(iType);
      kFoe.SetLifeTime(fLifeTime);
      run.spawnEnemy(MILITIA, {-3, 0, -3});
      LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
      run.settle();
      kSlinger.UpdateUnitScanner(BattleRun::now());
      const Vec2 kTouched = Finger::over(OnFigure(kFoe, fHeight));
      kFoe.SetHP(0);
      run.wait(0.1f);
      run.finger.tap(kTouched);
      run.wait(0.5f);
      EXPECT_FALSE(kSlinger.GetAICommand()) << iType << " at " << fHeight;
    }
}

TEST(ATapOnAFlyer, MeansHimByHisFigureHisFeetAndTheGroundBelow) {
  BattleRun run{{.minds = false}};
  LC_Actor_Unit& kSlinger = run.spawnFriend(SLINGER, {4, 0, 0});
  LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
  int iFlyers = 0;
  for (const int iType : BattleRun::unitTypes()) {
    const LC_Actor_Unit& kFlyer = run.spawnEnemy(iType, {0, 0, 0});
    if (kFlyer.MoveMode() == UMM_AIR) {
      ++iFlyers;
      run.settle();
      // As near and as far as the player may look, in the middle of the screen and towards its corners.
      for (const float fDistance : {14.0f, 28.0f, 44.0f})
        for (const Vec2 kAside : {Vec2{}, Vec2{-0.15f, -0.05f}, Vec2{0.15f, 0.1f}}) {
          run.aimCamera(Vec3{kAside.x, 0, kAside.y} * fDistance, fDistance);
          run.wait(0.5f);
          for (const Vec3 kPlace : {MiddleOfFigure(kFlyer), kFlyer.Position(), GroundBelow(kFlyer)})
            EXPECT_EQ(Tap(run, kSlinger, kPlace), &kFlyer)
              << iType << " at height " << kPlace.y << " from " << fDistance << ", " << kAside.x << " " << kAside.y;
        }
    }
    run.units().DestroyUnit(kFlyer.m_uiID);
  }
  EXPECT_EQ(iFlyers, 10);
}

TEST(ATapNearAFlyer, MeansWhomThePlayerSeesThere) {
  BattleRun run{{.minds = false}};
  LC_Actor_Unit& kSlinger = run.spawnFriend(SLINGER, {4, 0, 0});
  LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
  LC_Actor_Unit &kHawk = run.spawnEnemy(HAWK), &kMilitia = run.spawnEnemy(MILITIA);
  run.settle();
  const auto place = [&](Vec3 kMilitiaAt) {
    kHawk.Movement()->SetCurrentLocation({0, 1, 0});
    kMilitia.Movement()->SetCurrentLocation(kMilitiaAt);
    run.frames(2);
  };

  place({});
  EXPECT_EQ(Tap(run, kSlinger, kMilitia.Position()), &kMilitia) << "he stands below the hawk";
  place({0.6f, 0, 1});
  EXPECT_EQ(Tap(run, kSlinger, kMilitia.Position()), &kMilitia) << "he is drawn beside the hawk";
  place({0, 0, 1.2f});
  EXPECT_EQ(Tap(run, kSlinger, MiddleOfFigure(kHawk)), &kHawk) << "who hides him";
  for (const Vec3 kAway : {Vec3{0, 0, 2.2f}, Vec3{1, 0, 0}, Vec3{0, 0, -1}})
    EXPECT_EQ(Tap(run, kSlinger, kAway), nullptr) << "to walk to " << kAway.x << " " << kAway.z;
}

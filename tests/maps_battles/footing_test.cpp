// Wherever a unit is placed, it ends on ground where it may stand. Whoever is thrown can walk back, unless he comes
// down in deep water and drowns.
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle_list.h"
#include "harness/battle_run.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/basics/random.h"
#include "reach.h"

#include <sstream>

using namespace LC_Helper;

namespace {

constexpr int MILITIA = 111001, BUFFALO = 112107, HAWK = 114002;  // of both sizes, and a flyer
constexpr float STEP = 0.3f;
constexpr std::array<Vec3, 4> STEPS{{{STEP, 0, 0}, {-STEP, 0, 0}, {0, 0, STEP}, {0, 0, -STEP}}};

struct Edge {  // of the ground that can be walked on
  Vec3 place, outwards;
};

LC_Actor_Unit& SpawnHelper(int iType, Vec3 kPlace) {
  UnitSpawnConfig kConfig = BattleRun::config(iType, FT_FRIEND_LOCAL);
  kConfig.m_eTagType = UTT_UNIT_REINFORCE;
  return BattleRun::spawnStill(iType, kConfig, kPlace);
}

bool IsDeepWater(Vec3 kPlace, float fAround) {
  std::vector<Ref<Collider>> kFound;
  single<Physics>().inSphere({kPlace.x, 0, kPlace.z}, fAround, RD_Helper::MaskOf(RD_Helper::SL_DEADZONE), kFound);
  return !kFound.empty();
}

// A field before its brief is closed: no enemy is there yet.
struct Footing : testing::TestWithParam<ListedBattle> {
  FightRun run;
  std::optional<Reach> reach;
  std::vector<Edge> edges;
  Random random{1};

  void SetUp() override {
    run.enter(GetParam().fight);
    reach.emplace(StartOf(GetParam().fight));
    constexpr int CELLS = 49;
    for (int x = -CELLS; x < CELLS; ++x)
      for (int z = -CELLS; z < CELLS; ++z) {
        Vec3 kPlace = Vec3{static_cast<float>(x) + 0.5f, 0, static_cast<float>(z) + 0.5f} * STEP;
        if (!reach->has(kPlace)) continue;
        kPlace.y = RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z);
        for (const Vec3 kStep : STEPS)
          if (!reach->has(kPlace + kStep)) edges.push_back({kPlace, normalised(kStep)});
      }
    ASSERT_FALSE(edges.empty());
  }

  // One at each of some edges, spread evenly over all of them.
  void atEdges(const std::function<Vec3(const Edge&)>& placeOf) {
    constexpr size_t UNITS = 240;
    for (size_t i = 0; i < UNITS; ++i) {
      const Edge& kEdge = edges[i * edges.size() / UNITS];
      m_kUnits.emplace_back(&SpawnHelper(i % 2 ? MILITIA : BUFFALO, placeOf(kEdge)), kEdge);
    }
    run.wait(1.5f);
  }
  void again(const std::function<void(LC_Actor_Unit&, const Edge&)>& act) {
    for (const auto& [kUnit, kEdge] : m_kUnits)
      if (!kUnit->Dead()) act(*kUnit, kEdge);
  }

  // As hard as any skill does it, to any side but inwards.
  Vec3 blowAt(const LC_Actor_Unit& kUnit, const Edge& kEdge, float fUpwards) {
    const Vec3 kAlong = fromAxis({0, 1, 0}, random.real(-90, 90)) * kEdge.outwards;
    return (kAlong * 3.6f + Vec3{0, fUpwards, 0}) * kUnit.FixedMass();
  }

  // The places of those who have died on land, stand where they may not, or fail the further test.
  std::string astray(const std::function<bool(const LC_Actor_Unit&)>& isWell) const {
    const PathGrid& kGrid = *GameMain::Instance()->m_kPathGridComponent;
    std::ostringstream kPlaces;
    for (const auto& [kUnit, kEdge] : m_kUnits) {
      const Vec3 kPlace = kUnit->Position();
      const bool bAstray = kUnit->Dead() ? !IsDeepWater(kPlace, 2 * kUnit->Radius())
                                         : kGrid.closed(kPlace, UMM_GROUND, kUnit->Radius()) || !isWell(*kUnit);
      if (bAstray) kPlaces << "(" << kPlace.x << " " << kPlace.z << ") ";
    }
    return kPlaces.str();
  }
  ptrdiff_t countDead() const {
    return std::ranges::count_if(m_kUnits, [](const auto& kEntry) { return kEntry.first->Dead(); });
  }

private:
  std::vector<std::pair<Ref<LC_Actor_Unit>, Edge>> m_kUnits;
};

}  // namespace

TEST_P(Footing, IsKeptByWhoeverIsThrownAtAShoreACliffOrAWall) {
  const auto CanWalkBack = [&](const LC_Actor_Unit& kUnit) { return reach->isNear(kUnit.Position()); };
  atEdges([](const Edge& kEdge) { return kEdge.place; });
  again([&](LC_Actor_Unit& kUnit, const Edge& kEdge) { kUnit.PunchBack(blowAt(kUnit, kEdge, 0)); });
  run.wait(1.5f);
  EXPECT_EQ(astray(CanWalkBack), "") << "pushed back";

  // The second blow meets it in the air, and lifts it above any wall.
  for (const float fSeconds : {0.4f, 4.5f}) {
    again([&](LC_Actor_Unit& kUnit, const Edge& kEdge) { kUnit.PunchDown(blowAt(kUnit, kEdge, 4.8f)); });
    run.wait(fSeconds);
  }
  EXPECT_EQ(astray(CanWalkBack), "") << "knocked down";
  if (GetParam().name == "SaltmarshGate") {
    EXPECT_GT(countDead(), 0) << "no wall stands before its water";
  }
}

TEST_P(Footing, IsFoundByWhoeverIsBornBeyondAnEdge) {
  atEdges([&](const Edge& kEdge) { return kEdge.place + kEdge.outwards * random.real(0, 1.5f); });
  EXPECT_EQ(astray([](const LC_Actor_Unit&) { return true; }), "");
}

TEST(DeepWater, IsCrossedByFlyersThoughNobodyLooksAndDrownsThoseWhoAreBroughtDown) {
  constexpr int WHARF = 100005;
  const Vec3 kDeep{2, 0, -4.4f}, kAway{0, 0, 13};
  FightRun run;
  run.enter(Fight::story(WHARF));
  ASSERT_TRUE(IsDeepWater(kDeep, 0.1f));
  std::vector<LC_Actor_Unit*> kHawks;
  for (int i = 0; i < 8; ++i) kHawks.push_back(&SpawnHelper(HAWK, kDeep));
  const auto CountDead = [&] { return std::ranges::count_if(kHawks, &LC_Actor_Unit::Dead); };
  const auto LookAt = [&](Vec3 kPlace) {
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kPlace, /*bSnap=*/true);
    run.wait(3);
  };

  LookAt(kDeep);
  LookAt(kAway);
  for (LC_Actor_Unit* kHawk : kHawks) kHawk->Movement()->SetTargetLocation(kHawk->Position() + Vec3{0.5f, 0, 0});
  run.wait(10);
  EXPECT_EQ(CountDead(), 0);

  LookAt(kDeep);
  for (LC_Actor_Unit* kHawk : kHawks) kHawk->PunchDown({0, kHawk->FixedMass(), 0});
  run.wait(2);
  EXPECT_EQ(CountDead(), 8);
}

// What stands there is not sunk, and nobody steps out of the earth.
TEST(RebelPosts, StandOnTheGroundOfEveryLand) {
  constexpr int DIFFICULTY = 15;
  constexpr float DEEPEST = 0.1f;
  const std::pair<int, int> kBuildingsOf[] = {{1, 0}, {2, 3}, {3, 1}};
  for (const ListedBattle& kBattle : AllFields())
    for (const auto& [iRebellion, iBuildings] : kBuildingsOf) {
      if (kBattle.fight.kind != MT_STORY) continue;
      SCOPED_TRACE(kBattle.name + ", rebellion " + std::to_string(iRebellion));
      const Fight kFight = Fight::rebellion(kBattle.fight.area, iRebellion, DIFFICULTY);
      FightRun run;
      run.raiseTroop(kFight.strength());
      run.enter(kFight);
      run.closeBrief();
      ASSERT_TRUE(run.framesUntil([&] { return !run.foes().empty(); }));
      EXPECT_THAT(run.living({.iTagType = UTT_BUILDING}), testing::SizeIs(iBuildings));
      for (const LC_Actor_Unit* kUnit : run.living({})) {
        const Vec3 kPlace = kUnit->Position();
        EXPECT_GT(kPlace.y, RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z) - DEEPEST) << kPlace.x << " " << kPlace.z;
      }
    }
}

INSTANTIATE_TEST_SUITE_P(, Footing, testing::ValuesIn(AllFields()), [](const auto& kInfo) { return kInfo.param.name; });

/*
 * Lets units look about them and checks whom their scanners enter into the unit's filter map,
 * which keeps a list of ids for each kind of target. A scan empties the map, updates the scanners
 * with a later time and reads one list; further lists of the same scan are read with listed, which
 * starts no new one. Newborn units are hidden from scanners, so a test has to let them settle
 * before it expects them to be found.
 */
#include "battle/units/scanning/scanners.h"
#include "battle_units/unit_types.h"

#include <set>

using enum LC_UnitFilterMap::FilterType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Scanning : testing::Test {
  BattleRun run{{.minds = false}};
  // Handed to the scanners as the time and raised before each scan, so that no two scans of a test
  // happen at the same moment.
  float fScanTime = 100;

  static std::vector<uint32_t> listed(LC_Actor_Unit& kUnit, LC_UnitFilterMap::FilterType eList) {
    return kUnit.UnitFilterMap().GetAllUnitIDs()[eList].m_kIDs;
  }
  std::vector<uint32_t> scan(LC_Actor_Unit& kUnit, LC_UnitFilterMap::FilterType eList = FT_ENEMY_GROUND) {
    // Without this a target from an earlier scan could pass for one found now.
    kUnit.UnitFilterMap().ClearAllUnitIDs();
    kUnit.UpdateUnitScanner(++fScanTime);
    return listed(kUnit, eList);
  }
  std::set<uint32_t> takenInManyScans(LC_Actor_Unit& kUnit) {
    std::set<uint32_t> kTaken;
    // If two targets are equally likely, the chance that forty scans miss one of them is about 2
    // in 2^40. An empty list makes at() throw, which fails the test.
    for (int i = 0; i < 40; ++i) kTaken.insert(scan(kUnit).at(0));
    return kTaken;
  }
};

}  // namespace

TEST_F(Scanning, TakesTheNearestOrOneAsNear) {
  // The squares of the distances are 4 and 4.5, which counts as equally near; 6, tried later, does
  // not.
  LC_Actor_Unit &kUnit = run.spawnFriend(MILITIA), &kNear = run.spawnEnemy(BRUTE, {2, 0, 0}),
                &kOther = run.spawnEnemy(BRUTE, {-std::sqrt(4.5f), 0, 0});
  EXPECT_THAT(scan(kUnit), IsEmpty()) << "new units are hidden";
  run.settle();
  // The set is sorted by id, so this order relies on ids that rise with each birth.
  EXPECT_THAT(takenInManyScans(kUnit), ElementsAre(kNear.m_uiID, kOther.m_uiID));
  kOther.Movement()->SetCurrentLocation({-std::sqrt(6.0f), 0, 0});
  EXPECT_THAT(takenInManyScans(kUnit), ElementsAre(kNear.m_uiID));
}

TEST_F(Scanning, FindsTheNeighbourInTheEastOfACrowd) {
  LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA);
  // Whole-number division makes columns of fourteen, from x = -2 westwards. The neighbour is
  // nearer at 1.1 but is born last, so a scanner that stopped after so many hits could miss it.
  for (int i = 0; i < 100; ++i) run.spawnEnemy(BRUTE, {-2 - 0.45f * (i / 14), 0, 0.45f * (i % 14 - 7)});
  const LC_Actor_Unit& kNeighbour = run.spawnEnemy(BRUTE, {1.1f, 0, 0});
  run.settle();
  EXPECT_THAT(takenInManyScans(kUnit), ElementsAre(kNeighbour.m_uiID));
}

TEST_F(Scanning, SortsByKindAndForgetsTheDead) {
  LC_Actor_Unit &kUnit = run.spawnFriend(GRAVE_PIPER), &kFoe = run.spawnEnemy(BRUTE, {3, 0, 0}),
                &kFlyer = run.spawnEnemy(HAWK, {2, 0, 0}), &kFallenFoe = run.spawnEnemy(BRUTE, {1, 0, 0}),
                &kFallenFriend = run.spawnFriend(BRUTE, {-2, 0, 0});
  run.settle();
  kFallenFoe.SetHP(0);
  kFallenFriend.SetHP(0);
  EXPECT_THAT(scan(kUnit), ElementsAre(kFoe.m_uiID));
  EXPECT_THAT(listed(kUnit, FT_ENEMY_AIR), ElementsAre(kFlyer.m_uiID));
  EXPECT_THAT(listed(kUnit, FT_ENEMY_CORPSE), ElementsAre(kFallenFoe.m_uiID)) << "the nearer of the two";
  // This unit has no such list at all, which is different from an empty one. Its fallen friend
  // lies at a distance of 2 and competes with the foe's corpse at 1 for the list above.
  EXPECT_EQ(kUnit.UnitFilterMap().GetUnitIDListByFilterType(FT_FRIEND_CORPSE), nullptr);

  kFoe.SetHP(0);
  run.units().DestroyUnit(kFlyer.m_uiID);
  // No scan is asked for here, as that would clear the lists; the entries have to vanish by
  // themselves while time passes.
  run.wait(2 + AN_UPDATE);
  EXPECT_THAT(listed(kUnit, FT_ENEMY_GROUND), IsEmpty());
  EXPECT_THAT(listed(kUnit, FT_ENEMY_AIR), IsEmpty());
  EXPECT_THAT(listed(kUnit, FT_ENEMY_CORPSE), ElementsAre(kFallenFoe.m_uiID));
}

TEST_F(Scanning, AConfusedUnitSwapsFriendsAndFoesButIsNotItsOwnFoe) {
  LC_Actor_Unit &kUnit = run.spawnFriend(CAPTAIN), &kComrade = run.spawnFriend(MILITIA, {-3, 0, 0}),
                &kFoe = run.spawnEnemy(BRUTE, {2, 0, 0});
  run.settle();
  // It counts among its own friends and is the nearest of them. After the change of sides it would
  // be its own nearest foe if it were not left out.
  EXPECT_THAT(scan(kUnit, FT_FRIEND_GROUND), ElementsAre(kUnit.m_uiID));
  kUnit.ActiveBuff(BUFF_CHAOS, 0, ENDLESS, false);
  EXPECT_THAT(scan(kUnit, FT_FRIEND_GROUND), ElementsAre(kFoe.m_uiID));
  EXPECT_THAT(listed(kUnit, FT_ENEMY_GROUND), ElementsAre(kComrade.m_uiID));
}

TEST_F(Scanning, APickedTargetComesBeforeTheMainOneAndThatBeforeTheRest) {
  LC_Actor_Unit &kUnit = run.spawnFriend(SLINGER), &kNear = run.spawnEnemy(BRUTE, {2, 0, 0}),
                &kPicked = run.spawnEnemy(BRUTE, {-12, 0, 0}), &kMain = run.spawnEnemy(BARRACKS, {20, 0, 0});
  run.settle();
  LC_UnitScanner_Base& kScanner = *kUnit.GetUnitScannerList()[0];
  kScanner.SetMainTargetUnit(kMain);
  kScanner.AddManulUnit(kPicked, false);
  // This second pick neither displaces the first nor gains its rank: when kPicked falls, the main
  // target at 20 still comes before kNear at 2.
  kScanner.AddManulUnit(kNear, false);
  EXPECT_THAT(scan(kUnit), ElementsAre(kPicked.m_uiID));
  kPicked.SetHP(0);
  EXPECT_THAT(scan(kUnit), ElementsAre(kMain.m_uiID));
  kMain.SetHP(0);
  EXPECT_THAT(scan(kUnit), ElementsAre(kNear.m_uiID));
}

TEST_F(Scanning, AFartherSightEndsWithTheUnit) {
  const LC_Actor_Unit& kFar = run.spawnEnemy(BRUTE, {15, 0, 0});
  LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA);
  run.settle();
  // Fifteen is beyond the sight this unit is born with. The addition must end with its life, since
  // the next spawn gets the same object and the same scanners.
  for (const auto& kScanner : kUnit.GetUnitScannerList()) kScanner->SetAdditionScanDistance(20);
  EXPECT_THAT(scan(kUnit), ElementsAre(kFar.m_uiID));
  run.units().DestroyUnit(kUnit.m_uiID);
  ASSERT_EQ(&run.spawnFriend(MILITIA), &kUnit);
  EXPECT_THAT(scan(kUnit), IsEmpty());
}

TEST_F(Scanning, TheDebugScannerTakesWhoeverHasItsTag) {
  LC_Actor_Unit &kUnit = run.spawnFriend(MILITIA), &kTagged = run.spawnFriend(BRUTE, {20, 0, 0});
  kTagged.object().tag = "Dummy";
  auto& kScanner = kUnit.object().add<LC_UnitScanner_Debug>();
  kScanner.m_kDebugUnitTag = "Dummy";
  kScanner.Init(&kUnit, &kUnit.UnitFilterMap());
  kScanner.UpdateScanner(10);
  // The second update must not enter the unit again. Sides do not matter to this scanner: a friend
  // ends up in the list of foes.
  kScanner.UpdateScanner(20);
  EXPECT_THAT(listed(kUnit, FT_ENEMY_GROUND), ElementsAre(kTagged.m_uiID));
}

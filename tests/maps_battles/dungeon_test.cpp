// How a dungeon is put together from the game's chunks, and what it does with them from visit to visit.
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "core/scripts/lua_component.h"
#include "core/shared/vectors.pb.h"
#include "harness/fight_run.h"
#include "maps/dungeon/scene_dungeon.h"
#include "maps/objects/mfo.h"
#include "reach.h"

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;
using Catalogue = UT_SceneChunkManager;

namespace {

// Enters dungeons of a chosen size or difficulty and checks how rooms are picked, turned and laid
// out, whether they can be walked to, and what is left over once the player has gone. The tests
// drive a DungeonRun: raise a troop, enter, close the brief where enemies or loot are needed, and
// leave before the next visit. Dungeon() reads the scene now shown, so it has to be called after
// entering; on another kind of scene the cast throws std::bad_cast.
// ExpectWaysToAllRoomsAndNoneOut() searches the ground once and holds the whole room list against
// it.
LC_Scene_Dungeon& Dungeon() {
  return dynamic_cast<LC_Scene_Dungeon&>(*LC_SceneManager::Instance()->GetCurrentShowScene());
}

struct DungeonRun : FightRun {
  using FightRun::FightRun;
  // The size is fixed on row 1 before that same row is entered; fixed afterwards, it would come
  // too late for the rooms of this visit.
  void enterOfSize(int iChunks) {
    fixDungeonSize(1, iChunks);
    enter(Fight::dungeon(1));
  }
};

// The rooms are drawn anew, so a way that only some of them leave open shows after a few visits.
void ExpectWaysToAllRoomsAndNoneOut() {
  const auto& kChunks = Dungeon().SceneChunkList();
  ASSERT_EQ(std::ssize(kChunks), Dungeon().m_iChunkWidthCount * Dungeon().m_iChunkHeightCount);
  // One search from the first room's rally point serves all rooms, so it also shows that they hang
  // together.
  const Reach kReach(kChunks.front()->m_kNode_TroopRallyPoint->worldPosition());
  for (const LC_SceneChunk* kChunk : kChunks) {
    SCOPED_TRACE(kChunk->object().name);
    EXPECT_EQ(kChunk->m_kNode_TroopRallyPoint->children().size(), 6u);
    for (const SceneObject* kPoint : kChunk->m_kNode_TroopRallyPoint->children())
      EXPECT_TRUE(kReach.has(kPoint->worldPosition()));
    for (const LC_MFO* kObject : kChunk->object().findBelow<LC_MFO_Single>())
      EXPECT_TRUE(kReach.has(kObject->object().worldPosition())) << kObject->object().name;
  }
  // The checks above would also hold for a Reach that says yes to any point, so one place has to
  // be out of reach.
  EXPECT_FALSE(kReach.has({25, 0, 25}));
}

}  // namespace

// A name carries the four side codes, and a turn by 90 degrees moves each code one place on: 1210
// turned by 180 gives 1012, the chunk for {1, 0, 1, 2}. Where no chunk has the codes as asked, 2
// to 4 are read as 1, so {0, 4, 3, 0} becomes 0110, which is 1100 turned by 90. A fit without a
// turn is 0 for codes taken as asked and 360 for codes read as 1.
TEST(ChunkCatalogue, GivesTheChunkThatFitsBestAndHowToTurnIt) {
  FightRun run;
  const struct {
    Catalogue::SideCodes sides;
    std::string name;
    int rotation;
  } kCases[] = {{{0, 0, 0, 0}, "Human_0000_1", 0},   {{3, 4, 0, 0}, "Human_3400_1", 0},
                {{2, 0, 0, 2}, "Human_2200_1", 270}, {{1, 0, 1, 2}, "Human_1210_1", 180},
                {{3, 1, 2, 0}, "Human_1110_1", 360}, {{0, 4, 3, 0}, "Human_1100_1", 90},
                {{0, 2, 0, 3}, "Human_1010_1", 270}, {{4, 3, 2, 1}, "Human_1111_1", 360}};
  for (const auto& kCase : kCases) {
    MapChunkDataEntry kEntry{URT_CREATURE_HUMAN, 1, kCase.sides};
    const Catalogue::Placement kFound = Catalogue::Instance()->GetChunkResName(kEntry);
    EXPECT_EQ(kFound.m_kResName, kCase.name);
    EXPECT_EQ(kFound.m_iRotation, kCase.rotation) << kCase.name;
    // The entry keeps the codes it came with, even where the match was made with others.
    EXPECT_EQ(kEntry.m_akSideCode, kCase.sides);
  }

  // The sides asked for are 1000, but the search ends at 1111, and the error carries that last
  // name.
  run.expectError("Can not find chunk name:Fantanstic_1111_2");
  MapChunkDataEntry kUnknown{URT_CREATURE_FANTANSTIC, 2, {1, 0, 0, 0}};
  EXPECT_EQ(Catalogue::Instance()->GetChunkResName(kUnknown).m_kResName, "Fantanstic_1111_2");
  // The two lists differ in one code: the left one leaves out 3, the right one 4.
  EXPECT_THAT(Catalogue::GetRandromList(Catalogue::SIDE_LEFT_HALF_BLOCK), testing::ElementsAre(1, 2, 4));
  EXPECT_THAT(Catalogue::GetRandromList(Catalogue::SIDE_RIGHT_HALF_BLOCK), testing::ElementsAre(1, 2, 3));
}

TEST(Dungeon, LiesAroundTheOriginWithAllFittedToIt) {
  DungeonRun run;
  run.raiseTroop(2500);
  // Asked for 0, the dungeon still has one room. Six rooms give 199 cells, not 6 * 33 = 198, so
  // the grid is rounded once for the full side and not room by room.
  for (const auto& [iAsked, iChunks, iCells] : {std::tuple{0, 1, 33}, {3, 3, 99}, {6, 6, 199}}) {
    run.enterOfSize(iAsked);
    const float fSide = static_cast<float>(iChunks * SCENE_CHUNK_WIDTH), fOutermost = (fSide - SCENE_CHUNK_WIDTH) / 2;
    const auto& kChunks = Dungeon().SceneChunkList();
    EXPECT_EQ(kChunks.front()->object().worldPosition(), (Vec3{-fOutermost, 0, -fOutermost}));
    EXPECT_EQ(kChunks.back()->object().worldPosition(), (Vec3{fOutermost, 0, fOutermost}));
    EXPECT_EQ(Dungeon().m_kPathGridConfig.m_iSizeX, iCells);
    EXPECT_EQ(LC_WorldManager::Instance()->m_kGameCamera->MaxBounds, (Vec3{fSide / 2, 0, fSide / 2}));
    EXPECT_EQ(FogOfWar::Instance()->Origin, (Vec3{-fSide / 2, 0, -fSide / 2}));
    EXPECT_TRUE(FogOfWar::Instance()->EnableFogOfWar);
    EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_RADERMAP));

    const auto& kExported = run.logic().m_kLuaComponent->m_kExportEntries_MultiObject.at(0).m_kNodeSceneObjects;
    // Stops here when the counts differ, as the loop below indexes both lists with one counter.
    // The order has to agree too.
    ASSERT_EQ(kExported.size(), kChunks.size());
    for (size_t i = 0; i < kChunks.size(); ++i) EXPECT_EQ(kExported[i].get(), &kChunks[i]->m_kMFOGroup->object());
    run.leave();
  }
}

TEST(Dungeon, HasAWayToEveryRoomAtEverySize) {
  DungeonRun run;
  run.raiseTroop(2500);
  for (const int iRow : {1, 3, 5, 7, 9})
    for (int iVisit = 0; iVisit < 8; ++iVisit) {
      run.enter(Fight::dungeon(iRow));
      ExpectWaysToAllRoomsAndNoneOut();
      run.leave();
    }
}

TEST(Dungeon, HasAWayThroughTheRareRoomsToo) {
  DungeonRun run;
  run.raiseTroop(2500);
  // The rooms with half-closed sides are rare: draw until each has been met.
  std::set<std::string> kToMeet{"Human_2200_1|", "Human_3400_1|", "Human_1210_1|"};
  for (int iVisit = 0; iVisit < 60 && !kToMeet.empty(); ++iVisit) {
    run.enterOfSize(3);
    size_t iNew = 0;
    // erase gives 1 when a kind is met for the first time and 0 afterwards, so the ways are
    // checked in just those dungeons that bring a new kind.
    for (const LC_SceneChunk* kChunk : Dungeon().SceneChunkList()) iNew += kToMeet.erase(kChunk->object().name);
    if (iNew > 0) ExpectWaysToAllRoomsAndNoneOut();
    run.leave();
  }
  EXPECT_THAT(kToMeet, testing::IsEmpty());
}

TEST(Dungeon, TheNextVisitHasEnemiesAndLootInTheSameRooms) {
  DungeonRun run;
  run.raiseTroop(2500);
  const LC_SceneChunk* kRoom = nullptr;
  // A visit need not have a chest, so visits go on until two have been opened.
  for (int iVisit = 0, iChestsOpened = 0; iChestsOpened < 2; ++iVisit) {
    ASSERT_LT(iVisit, 20);
    run.enterOfSize(1);
    // kBefore is null at the first visit; from the second on the very same room object has to come
    // back.
    const LC_SceneChunk* kBefore = std::exchange(kRoom, Dungeon().SceneChunkList().front());
    EXPECT_TRUE(!kBefore || kBefore == kRoom);
    run.closeBrief();
    EXPECT_TRUE(run.framesUntil([] { return FightRun::foes().size() >= 3; }, 45 * 3));
    run.wait(1);

    for (LC_MFO* kObject : kRoom->m_kMFOGroup->ActiveMFOList()) {
      if (kObject->object().name != "Chest") continue;
      kObject->SetStateType(LC_MFO::ST_ACTIVED, /*bForce=*/false);
      EXPECT_TRUE(run.framesUntil([&] { return !run.logic().PickedReward().empty(); }, 45 * 6));
      ++iChestsOpened;
    }
    run.leave();
    run.wait(1);
    EXPECT_THAT(run.living({}), testing::IsEmpty());
    EXPECT_THAT(FogOfWar::GetRevealers(FogOfWar::PLAYER_FACTION), testing::IsEmpty());
    // The room is still read after leaving, which relies on its being taken off the scene and
    // kept.
    EXPECT_FALSE(kRoom->object().onInScene());
    EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_MAPLOGIC));
  }
}

TEST(Dungeon, PaysItsLootOnceAndAsSoonAsTheResultShowsIt) {
  DungeonRun run;
  run.raiseTroop(2500);
  run.enterOfSize(1);
  run.closeBrief();
  const auto Coins = [&] { return run.player().m_kAsset_Cash.GetCash(CT_COIN); };
  const auto iBefore = Coins();
  run.logic().AddPickedReward(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 7));
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  ASSERT_TRUE(run.comesToEnd());
  run.frames(2);
  EXPECT_EQ(Coins(), iBefore + 7);
  // Leaving must not pay again: 14 coins more would mean that both the result and the way out pay.
  run.leave();
  EXPECT_EQ(Coins(), iBefore + 7);
}

TEST(Dungeon, AnEnemyBehindTheWallDrowns) {
  DungeonRun run;
  run.raiseTroop(2500);
  run.enterOfSize(1);
  run.closeBrief();
  ASSERT_TRUE(run.framesUntil([] { return !FightRun::foes().empty(); }));
  const Ref<LC_Actor_Unit> kThrown = FightRun::foes().front();
  kThrown->object().setWorldPosition({6, 0.2f, 6});
  EXPECT_TRUE(run.framesUntil([&] { return kThrown->Dead(); }, 10));
}

TEST(Dungeon, TheFogLiftsFromTheLastEnemiesAndIsBackAtTheNextVisit) {
  DungeonRun run;
  run.raiseTroop(2500);
  // The second pass finds the place hidden only if the lifted fog does not outlast the first
  // visit.
  for (int iVisit = 0; iVisit < 2; ++iVisit) {
    run.enterOfSize(4);
    run.closeBrief();
    run.wait(12);
    UnitList kEnemies = FightRun::foes();
    const Vec3 kTroopAt = run.troop().front()->Position();
    std::ranges::sort(kEnemies, {}, [&](const LC_Actor_Unit* kUnit) { return length(kUnit->Position() - kTroopAt); });
    // The place is copied, since the enemy itself may walk on. Being last after the sort and then
    // taken off the list, this enemy stays alive while the others die.
    const Vec3 kFarthest = kEnemies.back()->Position();
    EXPECT_TRUE(FogOfWar::Hides(kFarthest));
    kEnemies.pop_back();
    run.kill(kEnemies);
    run.wait(4);
    EXPECT_FALSE(FogOfWar::Hides(kFarthest));
    for (const Vec3 kCorner : {Vec3{-19, 0, -19}, Vec3{19, 0, 19}}) EXPECT_FALSE(FogOfWar::Hides(kCorner));
    run.leave();
  }
}

TEST(Dungeon, OfAnUnknownDifficultyLeadsBackToTheMainMap) {
  DungeonRun run;
  run.expectError("Can't find Dungeon difficult config 99");
  run.enter(Fight::dungeon(99));
  // No room is drawn for a row that does not exist, and the way back is taken without a call to
  // leave().
  EXPECT_THAT(Dungeon().SceneChunkList(), testing::IsEmpty());
  EXPECT_TRUE(run.comesTo(LC_SceneManager::ST_MAIN_MAP));
}

TEST(Dungeon, TheLargestIsLookedAtWithoutItsFog) {
  DungeonRun run(Show::Offscreen);
  run.raiseTroop(Fight::dungeon(10).strength());
  run.fixDungeonSize(10, 4);
  run.enter(Fight::dungeon(10));
  run.closeBrief();
  run.wait(4);
  // The fog would lie over the pictures, so it goes before they are taken.
  FogOfWar::CloseFogOfWar();
  run.lookFromAbove("dungeon_largest_above");
  run.lookAt({-12, 12}, "dungeon_largest_corner");
}

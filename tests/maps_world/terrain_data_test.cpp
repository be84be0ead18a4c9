/*
 * Loads small terrain files into UT_TerrainData and checks what becomes of whole, damaged and
 * missing content. The first test starts the game, tries inputs that must be refused, then reads
 * cells of an accepted file back. The second calls static direction helpers and needs neither game
 * nor file.
 */
#include "maps/world/terrain_data.h"
#include "harness/main_map_run.h"

namespace {

// The second Width wins, so x = 2 lies outside. The cells with ResID 8 each have one defect: an
// index outside the width, an index of one number, a decoration without a position.
constexpr const char* TILES = R"(<terrain>
  <globalConfig><v name="Width">9</v><v name="Width">2</v><v name="Height">3</v></globalConfig>
  <cellConfig>
    <c index="1,2" ResID="7" Rot="1" Height="4" Path="9">
      <decoration><d res="5" pos="1 2 3" rot="0 90 0" size="2 2"/></decoration>
    </c>
    <c index="2,0" ResID="8"/>
    <c index="0" ResID="8"/>
    <c index="0,1" ResID="8"><decoration><d res="5"/></decoration></c>
  </cellConfig>
</terrain>)";

TEST(TerrainData, ReadsWhatIsWholeAndRefusesTheRest) {
  TestRun run({.scene = "GameMain",
               .files = {{"Data/Tiles.xml", TILES}, {"Data/Bare.xml", "<terrain><globalConfig/></terrain>"}},
               .wholeGame = true});
  ASSERT_TRUE(run.framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); }));
  GS_Debug::EnableLog(true);
  for (const char* kError : {"Terrain", "Missing"}) run.expectError(kError);

  UT_TerrainData terrain;
  EXPECT_FALSE(terrain.LoadTerrainData("Missing"));
  EXPECT_FALSE(terrain.LoadTerrainData("Bare"));
  EXPECT_FALSE(terrain.Init(0, 5));
  EXPECT_FALSE(terrain.Init(5, 4097));
  for (const char* kText : {"Can't Open Terrain Data Missing", "Terrain Have Error RawData Bare", "Terrain Too Small"})
    EXPECT_EQ(run.logged(kText), 1) << kText;

  ASSERT_TRUE(terrain.LoadTerrainData("Tiles"));
  const UT_TerrainCellData& cell = *terrain.GetTerrainCell(1, 2);
  EXPECT_EQ(cell.m_iCellResID, 7);
  // Path 9 is binary 1001: bits 0 and 3 are set, bit 1 is not.
  EXPECT_TRUE(cell.GetPathData(3) && !cell.GetPathData(1));
  EXPECT_EQ(cell.m_kDecorationList.at(0).m_kPosition, (Vec3{1, 2, 3}));
  // The size has two numbers instead of three, so the scale stays zero.
  EXPECT_EQ(cell.m_kDecorationList.at(0).m_kScale, Vec3{});
  // Cells lie 2 apart: x is 1 * 2, z is 2 * 2, and Height 4 becomes y.
  EXPECT_EQ(terrain.GetTerrainCellPos(1, 2), (Vec3{2, 4, 4}));
  EXPECT_EQ(terrain.GetTerrainCell(2, 0), nullptr);
  EXPECT_EQ(terrain.GetTerrainCell(0, 1)->m_iCellResID, 1) << "an incomplete cell is skipped";
  EXPECT_EQ(terrain.ComputeCellToPosNeighbour(1, 1, {4, 0, 2}), 1);
}

TEST(TerrainData, DirectionsRunClockwise) {
  EXPECT_EQ(UT_TerrainData::GetTerrainNeighbourDir(1, -1), 3);
  // Two steps away is no neighbour, which gives -1.
  EXPECT_EQ(UT_TerrainData::GetTerrainNeighbourDir(2, 0), -1);
  EXPECT_EQ(UT_TerrainData::GetTerrainNeighbourOffset(0, 0, 5), (Vec3{-1, -1, 1}));
  EXPECT_EQ(UT_TerrainData::GetPathIndicatorPos(2), (Vec3{0.95f, 0.2f, 0}));
  EXPECT_EQ(UT_TerrainData::GetPathIndicatorPos(8), (Vec3{0, 0.2f, 0}));
}

}  // namespace

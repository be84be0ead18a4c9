// Where the water of the fields begins and ends.
#include "harness/fight_run.h"
#include "platform/picture/drawable.h"
#include "presentation/render_helper.h"
#include "presentation/scenery/chart_path.h"

namespace {

constexpr float WATER = -0.2f;  // its height in the world

float HeightAt(Vec3 kPlace) { return RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z); }

TEST(Water, OfGlassSteppeRunsFromTheFigureIntoTheSea) {
  FightRun run;
  run.enter(Fight::story(100011));
  const RD_ChartPath& kFigure = *run.find<RD_ChartPath>("Circle");
  int iStreams = 0;
  for (const RD_ChartPath* kPath : RD_ChartPath::All(kFigure.object())) {
    if (!kPath->object().name.ends_with("Crack")) continue;
    ++iStreams;
    const auto End = [&](Vec2 kPoint) { return kPath->object().worldMatrix().point({kPoint.x, 0, kPoint.y}); };
    EXPECT_NEAR(HeightAt(End(kPath->m_kPointList.front())), WATER, 0.001f) << kPath->object().name;
    EXPECT_TRUE(kFigure.Touches(End(kPath->m_kPointList.back()), 0)) << kPath->object().name;
  }
  EXPECT_EQ(iStreams, 8);
}

TEST(Water, OfVitriolFallsClingsToItsCliffAndReachesTheRiver) {
  FightRun run;
  run.enter(Fight::story(100010));
  run.frames(2);
  const MeshDrawable& kFall = *run.find<MeshDrawable>("Fall");
  ASSERT_TRUE(kFall.mesh);
  float fHighest = WATER, fLowest = 10;
  for (const Vec3 kPoint : kFall.mesh->points()) {
    const Vec3 kPlace = kFall.object().worldMatrix().point(kPoint);
    EXPECT_GT(kPlace.y, HeightAt(kPlace)) << "the cliff covers it at " << kPlace.x << " " << kPlace.z;
    EXPECT_LT(kPlace.y, HeightAt(kPlace) + 1) << "it hangs in the air at " << kPlace.x << " " << kPlace.z;
    fHighest = std::max(fHighest, kPlace.y);
    fLowest = std::min(fLowest, kPlace.y);
  }
  EXPECT_GT(fHighest, 2);
  EXPECT_NEAR(fLowest, WATER, 0.15f);
}

}  // namespace

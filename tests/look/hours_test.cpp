// The login scene and the main map around the clock, at the highest graphic level, to be looked at.
#include "harness/main_map_run.h"

#include "core/device/performance_manager.h"
#include "platform/picture/target.h"
#include "presentation/scenery/chart_path.h"
#include "presentation/scenery/scenery.h"

namespace {

// Averages each channel, on its scale of 0 to 255, over a fixed part of the screen. It reads what
// has already been drawn, so a caller lets frames pass first.
Vec3 meanColor() {
  const Image picture = capture({0, 100, 1334, 560});
  Vec3 sum;
  for (const Color8 pixel : picture.pixels) sum += Vec3{float(pixel.r), float(pixel.g), float(pixel.b)};
  return sum / static_cast<float>(picture.pixels.size());
}

TEST(Hours, TheNightIsBlueAndNearlyAsClearAsTheDay) {
  MainMapRun game(Show::Offscreen);
  game.withoutTutorials();
  LC_AssetManager& player = *LC_AssetManager::Instance();
  player.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
  player.m_kAsset_WorldArea.AddAreaEntry(100001);
  UT_PerformanceManager::Instance()->SetGraphicLevel(UT_PerformanceManager::GL_UTRAL);
  std::map<int, Vec3> means;
  for (const int hour : {0, 6, 12, 19}) {
    // The hour goes in as minutes: 19 becomes 1140.
    player.m_kAsset_WorldArea.m_ulWorldTotalTime = static_cast<uint64_t>(hour) * 60;
    game.wait(7);
    game.look("map_at_" + std::to_string(hour));
    means[hour] = meanColor();
  }
  // At midnight blue must exceed red by more than a fifth, and green must keep more than 72% of
  // its noon value: 150 at noon asks for over 108. The hours 6 and 19 are only kept as pictures.
  EXPECT_GT(means[0].z, means[0].x * 1.2f);
  EXPECT_GT(means[0].y, means[12].y * 0.72f);
}

TEST(Hours, TheLoginScreen) {
  TestRun run({.scene = "GameMain", .wholeGame = true, .show = Show::Offscreen});
  // The first 400 frames run without painting. It must be on again for the two frames before the
  // picture is kept and measured.
  single<Stage>().paints = false;
  run.frames(400);
  UT_PerformanceManager::Instance()->SetGraphicLevel(UT_PerformanceManager::GL_UTRAL);
  single<Stage>().paints = true;
  run.frames(2);
  keepPicture("login_at_its_best");
  EXPECT_GT(meanColor().y, 80);
}

TEST(Scenery, NothingOfTheMainMapStandsOnARoadOrInARiver) {
  MainMapRun game;
  game.frames(2);
  const SceneObject& map = *game.find("MainMap");
  int figures = 0;
  for (const RD_Scenery* scenery : map.findBelow<RD_Scenery>())
    for (const SceneObject* figure : scenery->object().children())
      for (const RD_ChartPath* path : map.findBelow<RD_ChartPath>()) {
        // Counts pairs, so 3 figures and 2 paths give 6. It stays 0 if either kind is not found,
        // and then the check after the loops fails instead of passing on nothing.
        ++figures;
        EXPECT_FALSE(path->Touches(figure->worldPosition(), 0))
          << figure->find<Card>()->sprite->name << " on " << path->object().name;
      }
  EXPECT_GT(figures, 0);
}

}  // namespace

/*
 * Times visual effects and the baking of a height map on a test stage. One benchmark shows an
 * effect and removes it at once, one updates 300 looping effects, and one samples a small hilly
 * field. What is shown or placed before a loop stays for all its rounds.
 */
#include "benchmarks.h"
#include "harness/stage_run.h"

#include "presentation/ground/height_map.h"

using namespace platform;

static constexpr const char* BATTLE_EFFECTS[] = {"Fx_Hit_Blade", "Fx_Hit_Spark", "Fx_DeadText_01", "Fx_Common_Buff"};

static void showAndTakeBackAnEffect(benchmark::State& state) {
  StageRun stage;
  size_t i = 0;
  // The id of the shown effect goes straight to its removal, so effects do not pile up; the 4 must
  // match the length of the list.
  for (auto _ : state) stage.effects.UnRegisterGfx(RD_Helper::ShowGfxAt(BATTLE_EFFECTS[i++ % 4], {}, 1));
}
TIMED_BENCHMARK(showAndTakeBackAnEffect, 5us);

// They loop, so that none has come to rest.
static void tickOf300Effects(benchmark::State& state) {
  StageRun stage;
  for (int i = 0; i < 300; ++i) {
    const int id = RD_Helper::ShowGfxAt(BATTLE_EFFECTS[i % 4], {}, RD_Helper::ENDLESS_GFX);
    stage.effect(id)->m_kAnimationPlayConfig.m_bPlayLoop = true;
  }
  for (auto _ : state) {
    state.PauseTiming();
    // The stage's own frame passes off the clock, and only the separate Update after it is
    // measured.
    stage.frames(1, 0.04f);
    state.ResumeTiming();
    stage.effects.Update();
  }
}
TIMED_BENCHMARK(tickOf300Effects, 0.3ms);

static void bakeHeightsOfAField(benchmark::State& state) {
  StageRun stage(
    StageRun::Files{{"Field.xml", R"(<object name="Field" layer="8"><Ground size="40 40" fineness="8"><heights>
    0 1 0
    1 2 1
    0 1 0
  </heights></Ground></object>)"}});
  GS_Debug::EnableLog(false);
  auto& map = stage.place("Field").add<RD_SceneHeightMap>();
  // The same 40 by 40 as the ground described above.
  map.m_iSceneWidth = map.m_iSceneHeight = 40;
  for (auto _ : state) map.SerialzateHeightData();
}
TIMED_BENCHMARK(bakeHeightsOfAField, 20ms);

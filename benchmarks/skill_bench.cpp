// Effects and projectiles.
#include "battle/skills/damage_and_effects.h"
#include "battle/skills/projectiles/projectile_base.h"
#include "battle/skills/projectiles/projectile_manager.h"
#include "benchmarks.h"
#include "harness/battle_run.h"

using namespace platform;

namespace {

// Two militia, far apart and without minds.
struct Range : BattleRun {
  Range() : BattleRun({.minds = false}) { settle(); }

  // Slow enough to stay in the air.
  void launch(int count) {
    constexpr std::string_view kinds[] = {"Projectile_Stone", "Projectile_Arrow", "Projectile_Bolt", "Projectile_Orb",
                                          "Projectile_Bee"};
    const Vec3 point = target.Position();
    for (int i = 0; i < count; ++i) {
      // Columns of 25 at height 1: for 500 projectiles x runs from -5 to 0.7 and z from -4 to 3.2.
      const Vec3 from{static_cast<float>(i / 25) * 0.3f - 5, 1, static_cast<float>(i % 25) * 0.3f - 4};
      ProjectileLaunch{kinds[i % 5],        from,    {},     1, shooter.m_uiID, 0, 0.01f, {&point, 1},
                       {&target.m_uiID, 1}, effects, filters}
        .Launch();
    }
  }

  // Members are initialised before the constructor's body, so both units already stand on the
  // field when settle() runs.
  LC_Actor_Unit &shooter = spawnFriend(111001, {-7, 0, 0}), &target = spawnEnemy(111001, {7, 0, 0});
  const std::vector<int> effects{20010301}, filters{1};
};

}  // namespace

// The whole frame: without them it takes next to nothing.
static void frameWith500Projectiles(benchmark::State& state) {
  Range range;
  for (int frames = 0; auto _ : state) {
    // Frames 0, 500, 1000 and so on start with a fresh volley, launched off the clock. The old
    // projectiles are destroyed first, so the number in the air does not grow from one volley to
    // the next.
    if (frames++ % 500 == 0) {
      state.PauseTiming();
      LC_ProjectileManager::Instance()->DestroyAllProjectile();
      range.launch(500);
      state.ResumeTiming();
    }
    range.frames(1);
  }
}
TIMED_BENCHMARK(frameWith500Projectiles, 0.5ms);

static void damageEffect(benchmark::State& state) {
  Range range;
  for (auto _ : state) {
    LC_SkillHelper::DoSkillEffect({}, &range.shooter, &range.target, range.effects[0]);
    // Without healing, the repeated damage would kill the target, and effects on a unit that has
    // left the field are skipped, so the loop would measure almost nothing. The healing is part of
    // the measured time.
    range.target.FullHP();
  }
}
TIMED_BENCHMARK(damageEffect, 1us);

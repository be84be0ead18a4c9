// A game may stay open for days. What happens in it keeps its pace.
#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/states/actor_state.h"
#include "harness/battle_run.h"
#include "platform/ground/system/game_clock.h"
#include "playerdata/records/asset_manager.h"

namespace {

constexpr int MILITIA = 111001;

// What a minute brings.
struct Minute {
  int iUpdatesOfAUnit = 0, iBlows = 0;
  float fHeroCooldown = 0;
};

Minute MinuteAfter(int iDays) {
  constexpr float A_DAY = 86400;
  BattleRun run;
  platform::advanceTime(static_cast<float>(iDays) * A_DAY);
  run.frames(1);
  LC_Actor_Unit &kUnit = run.spawnFriend(MILITIA), &kFoe = run.spawnEnemy(MILITIA, {0.6f, 0, 0});
  LC_Helper::SwitchUnitAI(kFoe, /*bOpen=*/false);
  run.settle();
  auto& kSkill = *Player().m_kAsset_Hero.GetFightHeroEntry()->m_kHeroSkillEntries.begin()->second;
  // More than the sixty seconds that follow, so the cooldown cannot reach its end and cut the
  // measurement short.
  kSkill.m_fSkillLeftCD = 100;

  Minute kMinute;
  float fLastStateTime = 0;
  for (int i = 0; i < 45 * 60; ++i) {
    // Healed before each frame, the foe outlives the minute and a blow shows as a loss within that
    // frame. Two blows in one frame count as one.
    kFoe.FullHP();
    const int iHP = kFoe.HP();
    run.frames(1);
    kMinute.iBlows += kFoe.HP() < iHP;
    const float fStateTime = kUnit.StateMachine()->GetCurrentStateProcessTime();
    // The state's time moves on just when the machine is updated, so a changed value marks an
    // update.
    kMinute.iUpdatesOfAUnit += std::exchange(fLastStateTime, fStateTime) != fStateTime;
  }
  kMinute.fHeroCooldown = 100 - kSkill.m_fSkillLeftCD;
  return kMinute;
}

}  // namespace

TEST(ALongSession, HasBattlesOfTheUsualPace) {
  // After two days, 172800 s, a 32-bit float can tell times apart only by 1/64 s, while a frame
  // lasts 1/45 s. A clock or timer kept that way would lose its pace.
  const Minute kFirst = MinuteAfter(0), kLater = MinuteAfter(2);
  EXPECT_NEAR(kLater.iUpdatesOfAUnit, kFirst.iUpdatesOfAUnit, 1);
  EXPECT_NEAR(kLater.iBlows, kFirst.iBlows, 1);
  EXPECT_NEAR(kLater.fHeroCooldown, kFirst.fHeroCooldown, 0.3f);
}

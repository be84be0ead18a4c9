// Whole frames of a battle: the game's own units of all walking and flying types, with their skills and projectiles,
// under the fog, all in view. Processor time is what counts here.
#include "benchmarks.h"

#include "harness/battle_run.h"
#include "platform/ground/basics/random.h"
#include "processor_time.h"

#include <algorithm>
#include <numeric>

namespace {

constexpr int FULL_ARMY = LC_Helper::MAX_UNIT_COUNT_IN_FIGHT / 2, SMALL_ARMY = 44;
constexpr int FIRST_BUILDING = 200001;  // creatures have smaller ids
constexpr int FIGHT_FRAMES = 30 * 45, DRAWN_FRAMES = 5 * 45;

double Mean(const std::vector<double>& kTimes) {
  return std::accumulate(kTimes.begin(), kTimes.end(), 0.0) / static_cast<double>(kTimes.size());
}

std::vector<int> CreatureTypes() {
  std::vector<int> kTypes = BattleRun::unitTypes();
  std::erase_if(kTypes, [](int iUnitTypeID) { return iUnitTypeID >= FIRST_BUILDING; });
  return kTypes;
}

struct Battle : BattleRun {
  explicit Battle(int iEachSide, platform::Show eShow = platform::Show::Nothing)
    : BattleRun({.show = eShow, .fog = true}), m_iEachSide(iEachSide) {
    aimCamera({}, 80);
    spawnArmies(m_kTypes, iEachSide);
    fight(FIGHT_FRAMES);  // warms the pools
  }

  // The time of each frame.
  std::vector<double> fight(int iFrames) {
    std::vector<double> kTimes;
    for (int i = 0; i < iFrames; ++i) {
      replaceTheFallen();
      kTimes.push_back(timeOfFrame());
    }
    return kTimes;
  }

  double timeOfFrame() {
    const double fStart = ProcessorSeconds();
    frames(1);
    return ProcessorSeconds() - fStart;
  }

  // So that the numbers stay what they are, each gives way to a new unit behind the front.
  void replaceTheFallen() {
    for (LC_Actor_Unit* kUnit : units().GetAllUnits()) kUnit->DeleteCorpse();
    const auto nextType = [&] { return m_kTypes[m_iReplaced++ % m_kTypes.size()]; };
    const auto behind = [](float x) { return platform::Vec3{x, 0, platform::gameRandom().real(-6, 6)}; };
    while (alive(LC_Helper::FGT_FRIEND) < m_iEachSide) spawnFriend(nextType(), behind(-3));
    while (alive(LC_Helper::FGT_ENEMY) < m_iEachSide) spawnEnemy(nextType(), behind(3));
  }

  const std::vector<int> m_kTypes = CreatureTypes();
  const int m_iEachSide;
  size_t m_iReplaced = 0;
};

const std::vector<double>& FramesOfAFullBattle() {
  static const std::vector<double> kTimes = Battle(FULL_ARMY).fight(FIGHT_FRAMES);
  return kTimes;
}

double battleFrameOf350() { return Mean(FramesOfAFullBattle()); }

double battleFrameOf350SlowestButOneInAThousand() {
  std::vector<double> kTimes = FramesOfAFullBattle();
  std::ranges::sort(kTimes, std::greater());
  return kTimes[kTimes.size() / 1000];
}

double battleFrameOf350AgainstFiveOf88() {
  const double fSmall = Mean(Battle(SMALL_ARMY).fight(FIGHT_FRAMES));
  setTarget("battleFrameOf350AgainstFiveOf88", std::chrono::duration<double>(5 * fSmall));
  return battleFrameOf350();
}

// The picture is painted by several threads: here the clock on the wall counts.
double battleFrameOf350Drawn() {
  Battle kBattle(FULL_ARMY, platform::Show::Offscreen);
  kBattle.draw(true);
  kBattle.fight(5);
  const auto kStart = std::chrono::steady_clock::now();
  kBattle.fight(DRAWN_FRAMES);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - kStart).count() / DRAWN_FRAMES;
}

double battleFrameOf350Corpses() {
  Battle kBattle(FULL_ARMY);
  for (LC_Actor_Unit* kUnit : kBattle.units().GetAllUnits()) kUnit->SetHP(0);
  kBattle.wait(4);
  std::vector<double> kTimes(DRAWN_FRAMES);
  std::ranges::generate(kTimes, [&] { return kBattle.timeOfFrame(); });
  return Mean(kTimes);
}

double battleSpawnFromAWarmPool() {
  Battle kBattle(FULL_ARMY);
  kBattle.spawnArmies(kBattle.m_kTypes, FULL_ARMY);
  kBattle.units().DestroyAllUnit();
  const double fStart = ProcessorSeconds();
  kBattle.spawnArmies(kBattle.m_kTypes, FULL_ARMY);
  return (ProcessorSeconds() - fStart) / (2 * FULL_ARMY);
}

}  // namespace

MEASURED_BENCHMARK(battleFrameOf350, 1.8ms);
MEASURED_BENCHMARK(battleFrameOf350SlowestButOneInAThousand, 6ms);
MEASURED_BENCHMARK(battleFrameOf350AgainstFiveOf88, 0ms);
MEASURED_BENCHMARK(battleFrameOf350Drawn, 22ms);
MEASURED_BENCHMARK(battleFrameOf350Corpses, 0.7ms);
MEASURED_BENCHMARK(battleSpawnFromAWarmPool, 50us);

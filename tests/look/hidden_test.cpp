// Wherever a foe stands on a field, the player sees something of him, be it only the bar above his head.
#include "battle/units/fog/fog_of_war.h"
#include "harness/battle_run.h"
#include "maps_battles/battle_list.h"
#include "maps_battles/reach.h"
#include "platform/picture/world.h"
#include "still.h"

#include <sstream>

using namespace LC_Helper;

namespace {

// Foes all over the ground that can be walked on, so far apart that none covers another.
std::vector<const LC_Actor_Unit*> SpreadFoes(const Reach& kReach) {
  constexpr int MILITIA = 111001;
  constexpr float FIRST = -19.4f, APART = 1.8f;
  std::vector<const LC_Actor_Unit*> kFoes;
  for (float x = FIRST; x < -FIRST; x += APART)
    for (float z = FIRST; z < -FIRST; z += APART) {
      if (!kReach.has({x, 0, z})) continue;
      kFoes.push_back(&BattleRun::spawnStill(MILITIA, BattleRun::config(MILITIA, FT_ENEMY_LOCAL), {x, 0, z}));
    }
  return kFoes;
}

constexpr int SMALLER = 2;  // for there are many places to look at

// From the feet to the bar.
int DifferentPixelsAt(const LC_Actor_Unit& kFoe, const Image& kOne, const Image& kOther) {
  constexpr float HEIGHT_WITH_BAR = 1.1f;
  const Vec2 kFeet = Finger::over(kFoe.Position()) / SMALLER;
  const Vec2 kTop = Finger::over(kFoe.Position() + Vec3{0, HEIGHT_WITH_BAR, 0}) / SMALLER;
  const int iHalfWidth = static_cast<int>(kTop.y - kFeet.y) / 2;
  int iDifferent = 0;
  for (int y = std::max(0, static_cast<int>(kFeet.y)); y < std::min<int>(kOne.height, kTop.y); ++y)
    for (int x = std::max<int>(0, kFeet.x - iHalfWidth); x < std::min<int>(kOne.width, kFeet.x + iHalfWidth); ++x)
      iDifferent += kOne.at(x, y) != kOther.at(x, y);
  return iDifferent;
}

struct Field : testing::TestWithParam<ListedBattle> {};

}  // namespace

TEST_P(Field, HidesNoFoeWholly) {
  constexpr float VIEW = 4;  // around its middle
  constexpr int ENOUGH = 10;
  FightRun run(Show::Offscreen);
  run.enter(GetParam().fight);
  FogOfWar::CloseFogOfWar();
  for (Sun* kSun : single<Suns>()) kSun->shadows = SunShadows::None;
  std::vector<const LC_Actor_Unit*> kFoes = SpreadFoes(Reach(StartOf(GetParam().fight)));
  ASSERT_GT(kFoes.size(), 50u);

  std::ostringstream kHidden;
  while (!kFoes.empty()) {
    const Vec3 kMiddle = kFoes.front()->Position();
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kMiddle, /*bSnap=*/true);
    run.wait(1.5f);  // until they have been seen, and are born
    const Image kWithFoes = TakeStill(SMALLER);
    const WithoutUnits kNobody;
    const Image kWithout = TakeStill(SMALLER);
    std::erase_if(kFoes, [&](const LC_Actor_Unit* kFoe) {
      const Vec3 kPlace = kFoe->Position();
      if (length(kPlace - kMiddle) > VIEW) return false;
      if (DifferentPixelsAt(*kFoe, kWithFoes, kWithout) < ENOUGH) kHidden << "(" << kPlace.x << " " << kPlace.z << ") ";
      return true;
    });
  }
  EXPECT_EQ(kHidden.str(), "");
}
INSTANTIATE_TEST_SUITE_P(, Field, testing::ValuesIn(AllFields()), [](const auto& kInfo) { return kInfo.param.name; });

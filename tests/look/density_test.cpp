// The same moment drawn with one pixel for each point of the picture, and with four.
#include "battle/units/actor/actor.h"
#include "core/device/performance_manager.h"
#include "harness/commander.h"
#include "harness/map_screens.h"
#include "platform/picture/display.h"

using namespace platform;

namespace {

Image DrawnWith(TestRun& run, float fDensity) {
  constexpr int UNTIL_IT_FOLLOWS = 3;
  display().fixDensity(fDensity);
  run.frames(UNTIL_IT_FOLLOWS, 0);
  return capture(display().pixels(), nullptr, fDensity);
}

int Light(Color8 kColor) { return kColor.r + kColor.g + kColor.b; }

// The greatest difference of squares that are a few points wide, as a share of white. Letters and edges may lie half a
// point apart, but nothing may be missing, shifted or have another colour.
float GreatestDifference(const Image& kOne, const Image& kOther) {
  constexpr int SIDE = 10, WHITE = 3 * 255;
  int iGreatest = 0;
  for (int y = 0; y + SIDE <= kOne.height; y += SIDE)
    for (int x = 0; x + SIDE <= kOne.width; x += SIDE) {
      int iSum = 0;
      for (int i = 0; i < SIDE * SIDE; ++i)
        iSum += Light(kOne.at(x + i % SIDE, y + i / SIDE)) - Light(kOther.at(x + i % SIDE, y + i / SIDE));
      iGreatest = std::max(iGreatest, std::abs(iSum));
    }
  return static_cast<float>(iGreatest) / (SIDE * SIDE * WHITE);
}

// How far the four pixels of a point differ. In a picture that is only enlarged they are nearly one.
double Detail(const Image& kFine) {
  int64_t iSum = 0;
  for (int y = 0; y < kFine.height; y += 2)
    for (int x = 0; x < kFine.width; x += 2) {
      const int iFour[] = {Light(kFine.at(x, y)), Light(kFine.at(x + 1, y)), Light(kFine.at(x, y + 1)),
                           Light(kFine.at(x + 1, y + 1))};
      iSum += std::ranges::max(iFour) - std::ranges::min(iFour);
    }
  return static_cast<double>(iSum) / static_cast<double>(kFine.pixels.size());
}

Image Enlarged(const Image& kCoarse) {
  Image kFine(kCoarse.width * 2, kCoarse.height * 2);
  const auto Part = [](int iNear, int iFar) { return static_cast<uint8_t>((3 * iNear + iFar + 2) / 4); };
  const auto Between = [&](Color8 kNear, Color8 kFar) {
    return Color8{Part(kNear.r, kFar.r), Part(kNear.g, kFar.g), Part(kNear.b, kFar.b), 255};
  };
  for (int y = 0; y < kFine.height; ++y)
    for (int x = 0; x < kFine.width; ++x) {
      const int iX = x / 2, iY = y / 2;
      const int iBesideX = std::clamp(x % 2 ? iX + 1 : iX - 1, 0, kCoarse.width - 1);
      const int iBesideY = std::clamp(y % 2 ? iY + 1 : iY - 1, 0, kCoarse.height - 1);
      kFine.at(x, y) = Between(Between(kCoarse.at(iX, iY), kCoarse.at(iBesideX, iY)),
                               Between(kCoarse.at(iX, iBesideY), kCoarse.at(iBesideX, iBesideY)));
    }
  return kFine;
}

void ExpectOnlyFiner(TestRun& run, const std::string& kScene) {
  SCOPED_TRACE(kScene);
  LoginRun::draw(true);
  const Image kCoarse = DrawnWith(run, 1), kFine = DrawnWith(run, 2);
  const Image kTaken = capture(display().pixels());  // as a screenshot is
  display().fixDensity(1);
  LoginRun::draw(false);
  keepPicture("Fine_" + kScene, kFine);
  ASSERT_EQ(kTaken.width, kCoarse.width);
  EXPECT_LT(GreatestDifference(kCoarse, kTaken), 0.1f);
  EXPECT_GT(Detail(kFine), 1.15 * Detail(Enlarged(kCoarse)));
}

// Where the troop and a foe have met.
Vec3 PlaceOfAMelee(FightRun& run) {
  constexpr int MOST_SECONDS = 120;
  constexpr float NEAR = 2;
  Commander kCommander(run);
  for (int iSecond = 0; iSecond < MOST_SECONDS; ++iSecond) {
    kCommander.think();
    run.wait(1);
    for (const LC_Actor_Unit* kUnit : FightRun::troop())
      for (const LC_Actor_Unit* kFoe : FightRun::foes())
        if (distance(kUnit->Position(), kFoe->Position()) < NEAR) return kFoe->Position();
  }
  throw std::runtime_error("nobody has met a foe");
}

}  // namespace

TEST(AFinePicture, ShowsTheSameWithMoreDetail) {
  MapScreenRun run(Show::Offscreen);
  UT_PerformanceManager::Instance()->SetGraphicLevel(UT_PerformanceManager::GL_UTRAL);
  ExpectOnlyFiner(run, "Map");
  run.ownEverything();
  run.open(UI_SYSTEM_SKETCHBOOK);  // mostly text
  ExpectOnlyFiner(run, "SketchBook");
  run.close(UI_SYSTEM_SKETCHBOOK);
  run.raiseTroop(2500);
  run.enter(Fight::story(100001));
  run.closeBrief();
  const Vec3 kPlace = PlaceOfAMelee(run);
  run.lookAt({kPlace.x, kPlace.z}, "Coarse_Melee");
  ExpectOnlyFiner(run, "Melee");
}

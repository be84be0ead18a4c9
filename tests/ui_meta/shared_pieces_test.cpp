// The pieces that screens share, where no screen of these tests shows them.
#include "harness/map_screens.h"

#include "platform/ground/description/templates.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/widgets/difficulty_stars.h"
#include "ui/framework/widgets/element_loops.h"
#include "ui/framework/widgets/ring_picker.h"

namespace {

// Each test hangs a copy of a shared template below the world manager's UI node and drives the
// widget directly, without a screen around it. The main map has to run first, because it is the
// world that the copy is placed in.
template<class T> T& placed(const char* kTemplate) {
  return *copyObject(*load<ObjectTemplate>(kTemplate), LC_WorldManager::Instance()->m_kUINode)->find<T>();
}

TEST(SharedPieces, StarsCountTheLevelsWithinTheirGroupOfTen) {
  MainMapRun game;
  auto& kStars = placed<UI_DifficultyStars>("UI/Common/DifficultyStars");
  const struct {
    int iLevel, iPips;
    const char* kStar;
  } kCases[] = {{0, 0, "icon_star_1"},  {10, 10, "icon_star_1"}, {11, 1, "icon_star_2"},
                {25, 5, "icon_star_3"}, {30, 10, "icon_star_3"}, {31, 10, "icon_star_3"}};
  // Level 25 is the fifth of the third group: 5 pips and the third star. A full ten stays in its
  // own group, so 10 shows 10 pips of the first star, and 31 is held at the look of 30.
  for (const auto& [iLevel, iPips, kStar] : kCases) {
    kStars.Show(iLevel);
    EXPECT_EQ(std::ranges::count_if(kStars.m_kImages_DifficultTip, [](auto& kPip) { return kPip->live(); }), iPips);
    EXPECT_EQ(kStars.m_kImage_DifficultStar->sprite, UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", kStar));
  }
}

TEST(SharedPieces, OpeningAndClosingARingEachEndTheOther) {
  MainMapRun game;
  auto& kRing = placed<UI_RingPicker>("UI/Common/Ring");
  // Closing and reopening after 0.1 s each interrupts both movements. A leftover of the closing
  // would hide the ring or leave its radius short of 110.
  kRing.Open();
  game.wait(0.1f);
  kRing.Close();
  game.wait(0.1f);
  kRing.Open();
  game.wait(1);
  EXPECT_TRUE(kRing.m_kUINode->live());
  EXPECT_FLOAT_EQ(kRing.m_kRadialLayout->radius, 110);
  EXPECT_FLOAT_EQ(kRing.m_kRadialLayout->minAngle, 360);
  kRing.Close();
  game.wait(0.3f);
  EXPECT_FALSE(kRing.m_kUINode->live());
}

TEST(SharedPieces, OneElementStirsAtATime) {
  MainMapRun game;
  auto& kLoops = placed<UI_ElementLoops>("UI/Common/ElementLoops");
  kLoops.Play(LC_Helper::URT_MAIGCCIRCLE_SOIL);
  kLoops.Play(LC_Helper::URT_MAIGCCIRCLE_FIRE);
  // The wait lets the particles that soil had already sent out die, so that 0 proves it was
  // stopped.
  game.wait(3);
  EXPECT_EQ(kLoops.m_kNativeGfx_Soil->living(), 0);
  EXPECT_GT(kLoops.m_kNativeGfx_Fire->living(), 0);
}

}  // namespace

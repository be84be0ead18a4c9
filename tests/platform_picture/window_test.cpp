#include "harness/test_run.h"
#include "platform/picture/display.h"

#include <gtest/gtest.h>
#include <cstdlib>

using namespace platform;

namespace {

// On a screen of 1024 x 768 that nobody sees.
TEST(Window, isSmallerThanASmallScreen) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);
  TestRun run({.show = Show::Window});
  run.frames(1);
  const Rect shown = display().surfaceOnWindow();
  EXPECT_LT(shown.width, 1000);
  EXPECT_GT(shown.width, 900);
  EXPECT_LT(shown.y, 1) << "it has the surface's form";
}

}  // namespace

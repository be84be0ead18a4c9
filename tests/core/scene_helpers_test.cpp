/*
 * Checks that a grid's cells and gaps grow with its rectangle, measured against a reference size.
 * The scaler does its work during a frame, so each change is followed by one.
 */
#include "core/helpers/scene_helpers.h"

#include "harness/test_run.h"
#include "platform/widgets/widget_rect.h"

#include <gtest/gtest.h>

namespace {

TEST(GridLayoutScaler, KeepsTheGridInProportion) {
  TestRun run;
  platform::SceneObject& object = platform::makeObject("Grid");
  object.add<platform::WidgetRect>().setSize({400, 100});
  auto& grid = object.add<platform::CellGrid>();
  auto& scaler = object.add<UT_GridLayoutScaler>();
  scaler.m_kStandCellSize = {50, 40};
  scaler.m_kStandSpace = {5, 4};
  scaler.m_kGridLayout = grid;
  grid.cell = {1, 1};
  run.frames(1);
  EXPECT_EQ(grid.cell, (platform::Vec2{1, 1}));  // without a reference size the layout stays as it is
  // The rectangle is twice as wide as the reference and equally high, so widths double, 50 to 100
  // and 5 to 10, and heights stay.
  scaler.m_kStandLayoutRectSize = {200, 100};
  run.frames(1);
  EXPECT_EQ(grid.cell, (platform::Vec2{100, 40}));
  EXPECT_EQ(grid.spacing, (platform::Vec2{10, 4}));
}

}  // namespace

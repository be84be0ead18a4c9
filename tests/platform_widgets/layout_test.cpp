/*
 * Places children under rows, columns, grids and rings and compares the resulting rectangles with
 * sums done by hand. A layout takes effect in the next frame, or at once through layoutNow, which
 * is why frames are run between a change and its check. Rectangles start at their lower left
 * corner, with y pointing up. The last test joins text and layouts: the height of a wrapped label
 * decides the size of the panel around it.
 */
#include "sample_screen.h"

#include "platform/widgets/label.h"

#include <cmath>

using namespace platform;

namespace {

struct Layouting : WidgetTest {
  // Only children that are on are listed, in their order. One scaled to zero still counts.
  static std::vector<float> lefts(const SceneObject& parent) {
    std::vector<float> lefts;
    for (const SceneObject* child : parent.children())
      if (child->on()) lefts.push_back(rectOf(*child)->screenRect().x);
    return lefts;
  }
};

TEST_F(Layouting, aRowKeepsTheGapOfWhatIsScaledAwayAndFollowsHints) {
  SceneObject& row = make("Row", &screen, {0, 0}, {400, 50});
  row.add<LineLayout>().spacing = 10;
  SceneObject& a = make("A", &row, {}, {50, 50});
  SceneObject& b = make("B", &row, {}, {50, 50});
  SceneObject& c = make("C", &row, {}, {50, 50});
  // Scaling does not take a child out of the row. The third one stays at 50 + 10 + 50 + 10 = 120
  // from the left end, which is 667 - 200 = 467.
  b.setScale({0, 0, 0});
  run.frames(1);
  EXPECT_EQ(rectOf(c)->screenRect().x, 467 + 120);
  auto& hint = a.add<SizeHint>();
  // The hint overrides the width of 50, so the third child moves to 80 + 10 + 50 + 10 = 150.
  hint.preferred.x = 80;
  run.frames(1);
  EXPECT_EQ(rectOf(c)->screenRect().x, 467 + 150);
  EXPECT_EQ(rectOf(a)->size(), (Vec2{80, 50}));
  // Switching off, unlike scaling, gives up both the width and the gap: 467 + 80 + 10 = 557.
  b.switchTo(false);
  run.frames(1);
  EXPECT_EQ(lefts(row), (std::vector<float>{467, 557}));
  a.placeUnder(nullptr);
  // No frame passes here, so the row must close up within this call.
  layoutNow(*rectOf(row));
  EXPECT_EQ(lefts(row), (std::vector<float>{467}));
}

TEST_F(Layouting, whatMovesByItselfStaysUntilTheLayoutIsDue) {
  SceneObject& row = make("Row", &screen, {0, 0}, {400, 50});
  row.add<LineLayout>();
  SceneObject& a = make("A", &row, {}, {50, 50});
  run.frames(1);
  const Vec3 laid = rectOf(a)->place;
  // Moving a child does not make its layout due, so an animation is not undone in the next frame.
  // Only the request below puts the child back.
  rectOf(a)->place.y += 10;
  run.frames(1);
  EXPECT_EQ(rectOf(a)->place.y, laid.y + 10);
  layoutLater(*rectOf(row));
  run.frames(1);
  EXPECT_EQ(rectOf(a)->place, laid);
}

TEST_F(Layouting, gridsFillRowByRowOrColumnByColumn) {
  SceneObject& object = make("Grid", &screen, {}, {300, 300});
  auto& grid = object.add<CellGrid>();
  grid.cell = {40, 30};
  grid.spacing = {10, 5};
  grid.count = 2;
  auto& hug = object.add<HugContent>();
  hug.width = hug.height = true;
  for (const char* name : {"0", "1", "2", "3", "4"}) make(name, &object, {}, {7, 7});
  run.frames(1);
  // Five cells in two columns need three rows: 2 * 40 + 10 wide and 3 * 30 + 2 * 5 high. The size
  // of 7 by 7 that the children came with is replaced by that of the cell.
  EXPECT_EQ(rectOf(object)->size(), (Vec2{90, 100}));
  const auto place = [&](size_t i) { return rectOf(*object.children()[i])->screenRect(); };
  const Rect whole = rectOf(object)->screenRect();
  // The fourth child is in the second column of the middle row, one cell and gap (30 + 5) above
  // the bottom. The fifth begins the lowest row.
  EXPECT_EQ(place(3), (Rect{whole.x + 50, whole.y + 35, 40, 30}));
  EXPECT_EQ(place(4), (Rect{whole.x, whole.y, 40, 30}));
  // With two fixed rows the children run down the columns, so the fourth is at the foot of the
  // second column. The width becomes 3 * 40 + 2 * 10 and the height 2 * 30 + 5.
  grid.fixed = CellGrid::Rows;
  run.frames(1);
  EXPECT_EQ(rectOf(object)->size(), (Vec2{140, 65}));
  EXPECT_EQ(place(3).x - place(0).x, 50);
  EXPECT_EQ(place(3).y - place(0).y, -35);
}

TEST_F(Layouting, ringsSpreadTheirChildrenEvenly) {
  SceneObject& object = make("Ring", &screen, {}, {300, 300});
  auto& ring = object.add<RingLayout>();
  for (int i = 0; i < 6; ++i) make("Child", &object, {}, {10, 10});
  ring.setRadius(114);
  ring.setAngles(360, 0);
  const auto angle = [&](size_t i) {
    const Vec3 at = object.children()[i]->position();
    EXPECT_NEAR(std::hypot(at.x, at.y), 114, 0.01f);
    const float degrees = platform::degrees(std::atan2(at.y, at.x));
    // Angles are brought into the range from 0 to 360. The small margin keeps a rounding error
    // just below zero from becoming nearly 360.
    return degrees < -0.01f ? degrees + 360 : degrees;
  };
  // The children follow each other clockwise, 360 / 6 = 60 degrees apart. No frame has passed, so
  // the setters alone must be enough.
  for (size_t i = 1; i < 6; ++i) EXPECT_NEAR(angle(i), 360 - 60 * static_cast<float>(i), 0.01f);
  object.children()[5]->switchTo(false);
  // A child that is switched off gives up its place, and the five others spread to 72 degrees.
  run.frames(1);
  for (size_t i = 1; i < 5; ++i) EXPECT_NEAR(angle(i), 360 - 72 * static_cast<float>(i), 0.01f);
}

TEST_F(Layouting, textsTellTheirSizeAndPanelsHugThem) {
  SceneObject& panel = make("Panel", &screen, {}, {10, 10});
  auto& column = panel.add<LineLayout>();
  column.vertical = true;
  column.padding = {10, 10, 10, 10};
  auto& hug = panel.add<HugContent>();
  hug.width = hug.height = true;
  SceneObject& text = make("Text", &panel, {}, {200, 0});
  text.add<HugContent>().height = true;
  auto& label = text.add<Label>();
  label.size = 20;
  label.text = "one";
  const float line = label.preferredHeight();
  EXPECT_GT(line, 15);
  EXPECT_GT(label.preferredWidth(), 20);
  label.text = "one two three four five six seven eight nine ten eleven twelve";
  // The preferred width is that of the text on one line, although the rectangle is only 200 wide.
  EXPECT_GT(label.preferredWidth(), 400);
  run.frames(1);
  EXPECT_GE(rectOf(text)->size().y, line * 2.9f);  // wrapped
  // The panel adds its padding of 10 on each side, and this must be right in the same frame in
  // which the text found its height.
  EXPECT_EQ(rectOf(panel)->size(), (Vec2{220, rectOf(text)->size().y + 20}));
  label.text = "Transubstantiations";
  label.size = 29;
  EXPECT_GT(label.preferredWidth(), 210);
  // The line height was taken at size 20, and one line at 29 is about 1.45 times as high. Below
  // twice the height there can be no second line.
  EXPECT_LT(label.preferredHeight(), 2 * line) << "a name sticks out";
  label.text = "at " + std::string(60, 'o');
  EXPECT_GT(label.preferredHeight(), 4 * line) << "a path is broken";
  label.size = 20;
  label.text = "a <color=red>b</color>";
  // Tags take up no width, so the text with its tag must measure exactly like the bare letters.
  const float tagged = label.preferredWidth();
  label.text = "a b";
  EXPECT_EQ(label.preferredWidth(), tagged);
  label.text = "a <color>b</color>";
  EXPECT_EQ(label.preferredWidth(), tagged) << "a tag without a colour";

  auto& own = *text.find<HugContent>();
  own.width = true;
  // Now the text is as wide as it needs to be up to 150, and longer text wraps at that limit.
  own.widest = 150;
  run.frames(1);
  EXPECT_EQ(rectOf(text)->size().x, tagged);
  label.text = "one two three four five six seven";
  run.frames(1);
  EXPECT_EQ(rectOf(text)->size(), (Vec2{150, label.preferredHeight()}));
  EXPECT_GT(label.preferredHeight(), 1.5f * line);
}

}  // namespace

/*
 * Moves the parts of one widget: its rectangle, its fade group, its label and a material. The
 * fixture puts the first three on a single object, which lets the tests show which kill reaches
 * which motion. The others compare places, colours and typed text partway and at the end.
 */
#include "platform/motion/widget_motions.h"
#include "harness/test_run.h"
#include "platform/picture/material.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "platform/widgets/widget_rect.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct WidgetMotions : testing::Test {
  TestRun run;
  SceneObject& object = makeObject("Panel");
  WidgetRect& rect = object.add<WidgetRect>();
  FadeGroup& group = object.add<FadeGroup>();
  Label& label = object.add<Label>();
};

TEST_F(WidgetMotions, aPopAndAFadeRunSideBySide) {
  std::string log;
  // Starts two motions on the rectangle but returns only the longer one, whose end writes the log.
  const auto pop = [&] {
    scaleAxisTo(rect, Axis::X, 2, 0.5f);
    return scaleAxisTo(rect, Axis::Y, 2, 1).whenDone([&] { log += "popped"; });
  };
  pop();
  fadeTo(group, 0, 1).whenDone([&] { log += "faded"; });
  run.frames(1, 0.5f);
  // Ends the pop halfway, while the fade on the same object goes on and logs its end.
  killMotions(rect);
  run.frames(2, 0.5f);
  EXPECT_EQ(log, "faded");
  EXPECT_EQ(group.alpha, 0);
  pop();
  killMotions(object);  // the rectangle and its object are one target
  run.frames(3, 0.5f);
  EXPECT_EQ(log, "faded");
}

TEST_F(WidgetMotions, placeSizeAndColour) {
  rect.place = {10, 20, 7};
  rect.extent = {100, 100};
  // The target place has two numbers; the depth of 7 must survive the motion.
  placeTo(rect, {110, 20}, 1).ease(Ease::Linear);
  extentTo(rect, {200, 100}, 1).ease(Ease::Linear);
  colorTo(label, {1, 0, 0, 0}, 1).ease(Ease::Linear);
  run.frames(1, 0.5f);
  EXPECT_EQ(rect.place, (Vec3{60, 20, 7}));
  EXPECT_EQ(rect.extent, (Vec2{150, 100}));
  // The label begins white and opaque, so halfway every part that goes to 0 stands at 0.5.
  EXPECT_EQ(label.color, (Color{1, 0.5f, 0.5f, 0.5f}));
  run.frames(1, 0.5f);
  placeAxisTo(rect, Axis::Y, 0, 1);
  fadeTo(label, 1, 1);
  run.frames(2, 0.5f);
  EXPECT_EQ(rect.place, (Vec3{110, 0, 7}));
  EXPECT_EQ(label.color, (Color{1, 0, 0, 1}));
}

TEST_F(WidgetMotions, textIsTypedCharacterByCharacter) {
  label.text = "old";
  typeText(label, "ab<color=red>cd</color>", 1);
  EXPECT_EQ(label.text, "old");
  run.frames(3, 0.25f);
  // Three of the four letters. Tags count as no time and are kept whole, so the closing one is
  // there from the start.
  EXPECT_EQ(label.text, "ab<color=red>c</color>");
  run.frames(1, 0.25f);
  EXPECT_EQ(label.text, "ab<color=red>cd</color>");

  typeText(label, "a<b אב", 1);  // no tag; letters of two bytes
  run.frames(1, 0.9f);
  // Six characters in a second make 5.4 after 0.9, so five are shown. Counting bytes would split a
  // letter.
  EXPECT_EQ(label.text, "a<b א");

  typeText(label, "<color=green>1234</color>", 1, true);
  run.frames(1, 0.5f);
  // With the last argument set, the text has its full length from the beginning, and digits stand
  // in for the characters still to come. An ASSERT, since the lines below index into the text.
  ASSERT_EQ(label.text.size(), std::string("<color=green>1234</color>").size());
  EXPECT_EQ(label.text.substr(0, 15), "<color=green>12");
  EXPECT_TRUE(std::isdigit(label.text[15]) && std::isdigit(label.text[16]));
}

TEST_F(WidgetMotions, aMaterialIsKilledByItselfAndEndsItsMotions) {
  auto material = Material::make("C3/UI_TextShine");
  auto shine = numberTo(material, "_ShineLocation", 1, 1).ease(Ease::Linear);
  run.frames(1, 0.25f);
  EXPECT_EQ(material->getFloat("_ShineLocation"), 0.25f);
  // The material is a target of its own, so a kill on the label does not reach it.
  killMotions(label);
  EXPECT_TRUE(shine.running());
  killMotions(material);
  EXPECT_FALSE(shine.running());
  shine = numberTo(material, "_ShineLocation", 1, 1);
  material.reset();
  // The motion does not keep the material alive and counts as ended at once; the frames after it
  // must cope with that.
  EXPECT_FALSE(shine.running());
  run.frames(2);
}

}  // namespace

/*
 * Plays motions that are written into an object's description. The fixture loads one object with a
 * looping move, which waits for its order, and a delayed fade, which starts by itself. The tests
 * step in quarter seconds, so each expected value follows from the linear ease.
 */
#include "platform/motion/authored_motion.h"
#include "harness/test_run.h"
#include "platform/ground/description/templates.h"
#include "platform/widgets/canvas.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct AuthoredMotions : testing::Test {
  TestRun run{{.files = {{"Pulse.xml", R"(<object name="Pulse" position="1 0 0"> <FadeGroup alpha="0.5"/>
    <AuthoredMotion id="move" kind="Move" end="5 0 0" length="1" ease="Linear" loops="true" loopKind="BackAndForth"/>
    <AuthoredMotion id="fade" kind="Fade" end="1 0 0" length="1" ease="Linear" delay="0.5" playsOnStart="true"/>
  </object>)"}}}};
  SceneObject& object = *copyObject(*load<ObjectTemplate>("Pulse"));
  AuthoredMotion& move = *object.find<AuthoredMotion>();
};

TEST_F(AuthoredMotions, arePlayedPausedAndRewound) {
  run.frames(1, 0.25f);
  EXPECT_EQ(object.position().x, 1);  // idle until played
  move.play();
  run.frames(1, 0.25f);
  EXPECT_EQ(object.position().x, 2);
  move.pause();
  EXPECT_FALSE(move.playing());
  run.frames(2, 0.25f);
  EXPECT_EQ(object.position().x, 2);
  move.play();
  // With the 0.25 from before the pause this makes 1.5 seconds: one way out to 5, then half of the
  // way back to 1.
  run.frames(5, 0.25f);
  EXPECT_EQ(object.position().x, 3);  // on its way back
  move.rewind();
  EXPECT_EQ(object.position().x, 1);
  move.restart();
  run.frames(1, 0.25f);
  EXPECT_EQ(object.position().x, 2);
}

TEST_F(AuthoredMotions, mayPlayFromTheStart) {
  const FadeGroup& group = *object.find<FadeGroup>();
  // The first frame stands at 0 and the next two use up the delay of 0.5, so alpha has not moved
  // yet. Two more bring it halfway from 0.5 to 1.
  run.frames(3, 0.25f);
  EXPECT_EQ(group.alpha, 0.5f);
  run.frames(2, 0.25f);
  EXPECT_EQ(group.alpha, 0.75f);
  run.frames(5, 0.25f);
  EXPECT_EQ(group.alpha, 1);
}

}  // namespace

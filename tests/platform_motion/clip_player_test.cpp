/*
 * Plays keyed clips on a small figure and picture sequences on a sprite. The figure, its clips and
 * its pictures come from descriptions held in memory, and the tests look at the nodes after frames
 * of chosen length. Between them they cover clip time, the pose a clip starts from, when a player
 * rests, and what is logged about faulty descriptions.
 */
#include "platform/motion/clip_player.h"
#include "harness/test_run.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/system/game_clock.h"
#include "platform/picture/camera.h"

#include <gtest/gtest.h>
#include <cmath>

using namespace platform;

namespace {

const char* const atlas =
  "<atlas size='8'> <sprite name='a' plate='disc'/> <sprite name='b' plate='disc'/> <sprite name='c' plate='disc'/> </atlas>";
// Push and Turn touch different properties of the same Arm, so anything left over from one shows
// in the other. Figure has no Tail, so that track finds no node.
const char* const clips = R"(<clips>
  <clip name="Push" length="1">
    <track node="Arm"> <key at="0" position="0 0 0"/> <key at="1" position="10 0 0"/> </track>
  </clip>
  <clip name="Turn" length="1" loops="true">
    <track node="Arm"> <key at="0" angles="0 350 0"/> <key at="1" angles="0 10 0"/> </track>
    <track node="Arm/Hand">
      <key at="0" sprite="Pictures/a"/> <key at="0.5" sprite="Pictures/b" scale="2 2 2"/>
    </track>
    <track node="Tail"> <key at="0" position="9 9 9"/> </track>
  </clip>
</clips>)";
const char* const figure = R"(<object name="Figure">
  <ClipPlayer clips="Clips"/>
  <object name="Arm" position="0 3 0"> <object name="Hand"> <Card sprite="Pictures/c"/> </object> </object>
</object>)";

// The order of the members matters: the files must be there before the object is loaded, and the
// object before its nodes are looked up.
struct Clips : testing::Test {
  TestRun run{{.files = {{"Pictures.xml", atlas}, {"Clips.xml", clips}, {"Figure.xml", figure}}}};
  SceneObject& object = *copyObject(*load<ObjectTemplate>("Figure"));
  ClipPlayer& player = *object.find<ClipPlayer>();
  SceneObject& arm = *run.find("Figure/Arm");
  SceneObject& hand = *run.find("Figure/Arm/Hand");
};

TEST_F(Clips, moveTheNodesBelow) {
  player.speed = 2;
  player.show("Push");
  run.frames(1, 0.25f);
  // Key positions are added to the authored one: at speed 2 the clip is at 0.5, which gives 5 0 0
  // on top of 0 3 0.
  EXPECT_EQ(arm.position(), (Vec3{5, 3, 0}));
  // Showing the clip that already runs does not start it over, and an unknown name changes
  // nothing; only restart() goes back to 0.
  player.show("Push");
  player.show("Unknown");
  EXPECT_EQ(arm.position(), (Vec3{5, 3, 0}));
  setGameSpeed(0);
  run.frames(1, 0.25f);
  EXPECT_EQ(arm.position(), (Vec3{5, 3, 0}));
  setGameSpeed(1);
  run.frames(3, 0.25f);
  EXPECT_EQ(arm.position(), (Vec3{10, 3, 0}));  // holds its last frame
  player.restart("Push");
  EXPECT_EQ(arm.position(), (Vec3{0, 3, 0}));
  EXPECT_TRUE(run.errors().empty());
}

TEST_F(Clips, anotherStateBeginsFromTheAuthoredPose) {
  player.show("Push");
  run.frames(2, 0.25f);
  player.show("Turn");
  // Turn has no position keys for Arm, so the offset of Push must be gone at once, before a frame
  // has run.
  EXPECT_EQ(arm.position(), (Vec3{0, 3, 0}));
  run.frames(1, 0.5f);
  // From 350 to 10 the middle is 0 and not 180. The remainder makes 0 and 360 count as the same.
  EXPECT_NEAR(std::remainder(arm.rotation().angles().y, 360), 0, 0.01f);  // the shorter way
  EXPECT_EQ(hand.find<Card>()->sprite->name, "b");
  EXPECT_EQ(hand.scale(), (Vec3{2, 2, 2}));
  run.frames(3, 0.25f);  // round again
  // 1.25 seconds are 0.25 into the second round: 350 plus a quarter of 20 degrees.
  EXPECT_NEAR(arm.rotation().angles().y, 355, 0.01f);
  EXPECT_EQ(hand.find<Card>()->sprite->name, "a");
  player.show("Push");
  // Push has no track for Hand, so its picture falls back to the authored one.
  EXPECT_EQ(hand.find<Card>()->sprite->name, "c");
}

TEST_F(Clips, standStillWhileOffOrUnseen) {
  player.show("Push");
  object.switchTo(false);
  run.frames(2, 0.25f);
  object.switchTo(true);
  EXPECT_EQ(player.time(), 0);
  player.restsUnseen = true;
  // Without a camera the player runs on even though it may rest unseen.
  run.frames(2, 0.125f);  // there is no camera
  EXPECT_EQ(player.time(), 0.25f);
  SceneObject& camera = makeObject("Camera");
  camera.setPosition({0, 0, -10});
  camera.add<Camera>();
  run.frames(2, 0.125f);
  EXPECT_EQ(player.time(), 0.5f);
  camera.setRotation(fromAngles({0, 180, 0}));
  // The first frame after the camera has turned away still counts, 0.5 + 0.125; the five after it
  // do not.
  run.frames(1, 0.125f);
  run.frames(5, 0.125f);
  EXPECT_EQ(player.time(), 0.625f);
}

TEST(ClipFiles, sayWhatIsWrongWithThem) {
  TestRun run(
    {.files = {
       {"A.xml", "<clips><clip name='A'><track><key at='1'/><key at='0' scale='big'/></track></clip></clips>"}}});
  // One file with three faults: each is logged, not just the first, and no set comes back.
  EXPECT_FALSE(load<ClipSet>("A"));
  EXPECT_EQ(run.logged("a track without a node"), 1);
  EXPECT_EQ(run.logged("not in order"), 1);
  EXPECT_EQ(run.logged("scale is no"), 1);
}

TEST(SpriteSequences, showTheirPictures) {
  TestRun run({.files = {{"Pictures.xml", atlas}, {"Day.xml", R"(<object name="Day">
    <SpriteSequence sprite="Pictures/c"> <rows>
      <item name="day_show" length="1"> <sprites><item>Pictures/a</item><item>Pictures/b</item></sprites> </item>
    </rows> </SpriteSequence> </object>)"}}});
  SpriteSequence& day = *copyObject(*load<ObjectTemplate>("Day"))->find<SpriteSequence>();
  EXPECT_EQ(day.sprite->name, "c");
  day.setAnimation(0, "day_show", false);
  EXPECT_EQ(day.sprite->name, "a");
  // Two pictures share one second, so the second one begins at 0.5.
  run.frames(1, 0.6f);
  EXPECT_EQ(day.sprite->name, "b");
  run.frames(3, 0.6f);
  EXPECT_EQ(day.sprite->name, "b");  // holds the last one
  day.setAnimation(0, "day_show", true);
  // 1.2 seconds in a loop are 0.2 into the second round, so the first picture is back.
  run.frames(2, 0.6f);
  EXPECT_EQ(day.sprite->name, "a");
  // The same unknown name is logged once however often it is asked for, and the picture stays.
  for (int i = 0; i < 3; ++i) day.setAnimation(0, "night", true);
  EXPECT_EQ(run.logged("night"), 1);
  EXPECT_EQ(day.sprite->name, "a");
  day.toRestPose();
  EXPECT_EQ(day.sprite->name, "c");
}

}  // namespace

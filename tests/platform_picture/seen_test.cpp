/*
 * Checks when components are told that their object has come into view or left it. Scene sets up a
 * camera, a cube with bounds and a Watcher, which writes "+" and "-" into a string. after()
 * empties that string, runs frames and returns what was added, so each expectation covers only the
 * changes made since the call before it.
 */
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"
#include "platform_picture/watcher.h"

#include <gtest/gtest.h>

using namespace platform;

PLATFORM_CLASS(Watcher)

namespace {

class Destroyer : public Component {
public:
  Ref<SceneObject> victim;
  // The victim is tested first, since it may be gone already. The component then destroys its own
  // object while it is still being called.
  void onSeen() override {
    if (victim) destroy(*victim);
    destroy(object());
  }
  BOOST_DESCRIBE_CLASS(Destroyer, (Component), (), (), ())
};
PLATFORM_CLASS(Destroyer)

struct Scene : TestRun {
  Camera& camera = makeObject("Camera").add<Camera>();
  SceneObject& cube = makeObject("Cube");
  Watcher& watcher = cube.add<Watcher>();
  BoundsDrawable& bounds = cube.add<BoundsDrawable>();
  Scene() { camera.object().setPosition({0, 0, -10}); }
  std::string after(int count) {
    watcher.calls.clear();
    frames(count);
    return watcher.calls;
  }
};

}  // namespace

TEST(Seen, isToldOnceForEachChange) {
  Scene scene;
  scene.cube.setPosition({10.7f, 0, 0});
  EXPECT_EQ(scene.after(3), "+");
  scene.cube.setPosition({12, 0, 0});
  EXPECT_EQ(scene.after(3), "-");
  scene.cube.setPosition({0, 0, 0});
  EXPECT_EQ(scene.after(3), "+");
  // Takes layer 0, where the cube lies, out of the camera's mask. Layer 4 is still in it.
  scene.camera.layers = ~1u;
  EXPECT_EQ(scene.after(3), "-");
  scene.cube.layer = 4;
  EXPECT_EQ(scene.after(3), "+");
}

TEST(Seen, isNeverToldWithoutACamera) {
  Scene scene;
  scene.camera.enable(false);
  EXPECT_EQ(scene.after(100), "");
}

TEST(Seen, isToldAnewWhenTheObjectComesBack) {
  Scene scene;
  EXPECT_EQ(scene.after(2), "+");
  scene.cube.switchTo(false);
  EXPECT_EQ(scene.after(2), "") << "the last answer stays";
  scene.cube.setPosition({50, 0, 0});
  scene.cube.switchTo(true);
  EXPECT_EQ(scene.after(1), "-");
  scene.cube.switchTo(false);
  // Off and on within one frame is enough for the answer to be told again, although it is the
  // same.
  scene.cube.switchTo(true);
  EXPECT_EQ(scene.after(2), "-");
}

TEST(Seen, countsAllDrawablesOfTheObjectAndNoOthers) {
  Scene scene;
  SceneObject& child = makeObject("Child", &scene.cube);
  child.add<BoundsDrawable>();
  scene.bounds.centre = {50, 0, 0};
  EXPECT_EQ(scene.after(2), "-") << "the child in view does not count";
  BoundsDrawable& second = scene.cube.add<BoundsDrawable>();
  EXPECT_EQ(scene.after(2), "+");
  second.enable(false);
  EXPECT_EQ(scene.after(2), "-");
  // With no drawable enabled there is nothing to judge, so not even a "-" comes.
  scene.bounds.enable(false);
  EXPECT_EQ(scene.after(2), "");
}

TEST(Seen, standsCallbacksThatDestroy) {
  Scene scene;
  SceneObject& first = makeObject("First");
  first.add<BoundsDrawable>();
  Destroyer& destroyer = first.add<Destroyer>();
  destroyer.victim = scene.cube;
  Ref<SceneObject> cube = scene.cube, other = first;
  // Put first so that it can destroy the cube before the cube's own turn comes.
  destroyer.object().moveToFirst();
  scene.frames(3);
  EXPECT_FALSE(cube);
  EXPECT_FALSE(other);
  EXPECT_TRUE(scene.errors().empty());
}

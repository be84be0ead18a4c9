#include "harness/test_run.h"
#include "platform/ground/class_registration.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

std::vector<std::string> calls;

class Recorder : public Component {
public:
  void created() override { note("created"); }
  void switchedOn() override { note("switchedOn"); }
  void switchedOff() override { note("switchedOff"); }
  void firstFrame() override { note("firstFrame"); }
  void frame() override { note("frame"); }
  void destroyed() override { note("destroyed"); }
  void note(const char* call) { calls.push_back(object().name + " " + call); }
  Ref<SceneObject> m_kOther;
  BOOST_DESCRIBE_CLASS(Recorder, (Component), (m_kOther), (), ())
};
PLATFORM_CLASS(Recorder)

using Calls = std::vector<std::string>;
Calls taken() { return std::exchange(calls, {}); }

struct SceneObjects : testing::Test {
  TestRun run;
  void SetUp() override { calls.clear(); }
};

TEST_F(SceneObjects, componentsGetTheirCallbacksInOrder) {
  SceneObject& object = makeObject("A");
  object.add<Recorder>();
  EXPECT_EQ(taken(), (Calls{"A created", "A switchedOn"}));
  run.frames(1);
  EXPECT_EQ(taken(), (Calls{"A firstFrame", "A frame"}));
  object.switchTo(false);
  run.frames(1);
  object.switchTo(true);
  run.frames(1);
  EXPECT_EQ(taken(), (Calls{"A switchedOff", "A switchedOn", "A frame"}));
}

}  // namespace

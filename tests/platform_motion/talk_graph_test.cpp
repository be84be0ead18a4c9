/*
 * Runs small conversations through a graph of states and compares what their actions wrote. The
 * graph creates the actions by name, enters them with their state and moves on when an event or
 * the end of all actions matches a transition. Two actions made for these tests write into one
 * shared string, which is cleared before each test. The rest checks variables, switching off,
 * endless circles and the faults logged for a bad description.
 */
#include "platform/motion/talk_graph.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/system/game_clock.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// Global because the graph makes the actions from a description, which leaves them no way to reach
// the fixture.
std::string talk;  // what the actions did

// Shows a line; asks for the next one or for the end, as the screen would.
class PrepareLine : public GraphAction {
public:
  int line = 0;
  int last = 0;
  void update() override {
    talk += "prepare" + std::to_string(line) + " ";
    finish();
    graph().send(line > last ? "EndTalk" : "ContinueTalk");
  }
  BOOST_DESCRIBE_CLASS(PrepareLine, (GraphAction), (line, last), (), ())
};

class Say : public GraphAction {
public:
  std::string text;
  Ref<SceneObject> speaker;
  bool waits = false;
  std::string event;
  // The text of a Say whose description gives none, so such actions can be seen in the log.
  void reset() override { text = "..."; }
  // Writes before it sends, so the log shows the action even when its event ends the state.
  void entered() override {
    talk += (speaker ? speaker->name + ":" : "") + text + " ";
    if (!event.empty()) graph().send(event);
    if (!waits) finish();
  }
  void left() override { talk += "(left) "; }
  BOOST_DESCRIBE_CLASS(Say, (GraphAction), (text, speaker, waits, event), (), ())
};
PLATFORM_CLASS(PrepareLine)
PLATFORM_CLASS(Say)

const char* const story = R"(<object name="Talk">
  <TalkGraph start="Wait">
    <int name="First"/> <int name="Last"/> <int name="Now"/>
    <state name="Wait" on="Start:First"/>
    <state name="First" on="finished:Prepare"> <setInt name="Now" to="$First"/> </state>
    <state name="Prepare" on="ContinueTalk:Show EndTalk:End"> <PrepareLine line="$Now" last="$Last"/> </state>
    <state name="Show" on="Tap:Next FastEndTalk:End"> <Say text="line"/> </state>
    <state name="Next" on="finished:Prepare"> <addInt name="Now" value="1"/> </state>
    <state name="End" on="finished:Wait"> <Say text="end"/> <wait seconds="0.2"/> </state>
  </TalkGraph>
</object>)";

struct TalkGraphs : testing::Test {
  void SetUp() override { talk.clear(); }
  static TalkGraph& graphOf(const char* path) { return *copyObject(*load<ObjectTemplate>(path))->find<TalkGraph>(); }
};

TEST_F(TalkGraphs, leadFromLineToLine) {
  TestRun run({.files = {{"Talk.xml", story}}});
  TalkGraph& graph = graphOf("Talk");
  EXPECT_EQ(graph.state(), "Wait");
  graph.setInt("First", 1);
  graph.setInt("Last", 2);
  graph.send("Tap");  // nobody waits for it
  graph.send("Start");
  // Start leads to First, whose only action finishes at once, so the graph is in Prepare within
  // the same call.
  EXPECT_EQ(graph.state(), "Prepare");
  EXPECT_EQ(talk, "");
  run.frames(1);
  // One frame goes from Prepare to Show, because Say acts as soon as it is entered.
  EXPECT_EQ(talk, "prepare1 line ");
  graph.send("Tap");
  run.frames(1);
  graph.send("Tap");
  run.frames(1);
  EXPECT_EQ(talk, "prepare1 line prepare2 line prepare3 end ");
  run.frames(1, 0.1f);
  // The line is said, but the state lasts until its wait of 0.2 is over too.
  EXPECT_EQ(graph.state(), "End");
  run.frames(2, 0.1f);
  EXPECT_EQ(graph.state(), "Wait");
  EXPECT_TRUE(run.errors().empty());

  // Switching off leaves the state. The Start sent meanwhile is lost, and switching on begins anew
  // with fresh variables, so First is 0 again.
  graph.object().switchTo(false);
  EXPECT_EQ(graph.state(), "");
  graph.send("Start");
  graph.object().switchTo(true);
  EXPECT_EQ(graph.state(), "Wait");
  EXPECT_EQ(graph.getInt("First"), 0);
}

TEST_F(TalkGraphs, anEventFromWithinEndsTheStateBehindIt) {
  TestRun run({.files = {{"Talk.xml", R"(<object name="Talk"> <object name="Bat"/>
    <TalkGraph start="A"> <text name="Word" value="hello"/> <object name="Who"/>
      <state name="A" on="go:B"> <Say text="$Word" waits="true"/> <Say event="go"/> <Say text="never"/> </state>
      <state name="B" on="on:C"> <Say text="b" speaker="Bat"/> <sendEvent event="on"/> </state>
      <state name="C"> <Say speaker="$Who" waits="true"/> </state>
    </TalkGraph> </object>)"}}});
  TalkGraph& graph = graphOf("Talk");
  // All of this happens while the object is copied, before any frame. Only the first Say was still
  // waiting when go ended the state, hence a single (left), and the Say behind the event is never
  // entered.
  EXPECT_EQ(talk, "hello ... (left) Bat:b ... ");
  // Filled in after C was entered, so the Say that waits there does not speak again.
  graph.setObject("Who", run.find("Talk/Bat"));
  graph.object().switchTo(false);
  EXPECT_EQ(talk, "hello ... (left) Bat:b ... (left) ");
}

TEST_F(TalkGraphs, aCircleWithoutAWaitIsStopped) {
  TestRun run({.files = {{"Talk.xml", R"(<object name="Talk"> <TalkGraph start="A">
    <state name="A" on="finished:B"/> <state name="B" on="finished:A"/> </TalkGraph> </object>)"}}});
  // Neither state has an action, so both are finished on entering. Without a stop the graph would
  // pass from one to the other forever.
  graphOf("Talk");
  run.frames(3);
  EXPECT_EQ(run.logged("runs in a circle"), 1);
}

TEST_F(TalkGraphs, sayWhatTheyLack) {
  TestRun run({.files = {{"Talk.xml", story},
                         {"Bad.xml", R"(<object name="Bad"> <TalkGraph start="Nowhere">
    <text name="Word"/>
    <state name="A" on="x:Y"> <Shout/> <Say volume="3"/> <Say text="$Missing"/> <Say waits="$Word"/> </state> </TalkGraph> </object>)"},
                         {"Empty.xml", R"(<object name="Empty"><TalkGraph/></object>)"}}});
  // Loading alone finds the six faults, each logged once; no copy is made.
  load<ObjectTemplate>("Bad");
  for (const char* fault : {"no such state: Nowhere", "leads to no state: x:Y", "unknown action Shout",
                            "volume: unknown field", "unknown variable Missing", "cannot hold the variable Word"})
    EXPECT_EQ(run.logged(fault), 1) << fault;
  graphOf("Empty");
  // Drops what was logged so far, so that the two errors counted below come from setText and
  // getInt alone.
  run.forgetLog();
  TalkGraph& graph = graphOf("Talk");
  graph.setText("First", "one");
  EXPECT_EQ(graph.getInt("Nothing"), 0);
  EXPECT_EQ(run.errors().size(), 2u);
  // A text does not go into a number variable, and the old value stays.
  EXPECT_EQ(graph.getInt("First"), 0);
}

}  // namespace

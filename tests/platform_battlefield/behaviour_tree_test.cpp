/*
 * Runs small behaviour trees from XML held in memory and compares the trail that their tasks
 * leave. The Say tasks write into one string shared by the whole file: "!" for set-up, "(" for
 * start, "." for a tick and ")" for the end, while a second shared string scripts what they
 * answer. A test first makes its TestRun with the files, then loads the unit whose runner names
 * the tree, runs frames and takes the trail.
 */
#include "platform/battlefield/behaviour_tree.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/templates.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// Answers what its runner's variable "answers" says, a letter for each tick: f, s, r; the last one for ever.
std::string steps, answers;

class Say : public Task {
public:
  std::string word;
  int times = 0;
  void setUp() override { add(word, '!'); }
  void start() override { add(word, '('); }
  static void add(std::string_view text, char mark) { steps.append(text), steps.push_back(mark); }
  void end() override { steps += ")"; }
  TaskResult tick() override {
    steps += ".";
    if (act) act();
    // The count belongs to the task and goes on over restarts. With "fs" a task fails at its first
    // tick and succeeds at every later one. The string must hold at least one letter, since size()
    // - 1 would wrap round at zero.
    const char answer = answers[std::min(answers.size() - 1, static_cast<size_t>(times++))];
    return answer == 'r' ? TaskResult::Running : answer == 's' ? TaskResult::Success : TaskResult::Failure;
  }
  // One hook serves all Say tasks and runs before the answer is picked, so the tick still finishes
  // after the hook has switched its runner off.
  static inline std::function<void()> act;
  BOOST_DESCRIBE_CLASS(Say, (Task), (word), (), ())
};
PLATFORM_CLASS(Say)

class Measure : public Task {
public:
  float least = 2;
  std::string path;
  // Each condition checks another kind of look-up: a number, a list of objects in order, a
  // variable that nobody declared, and the owner.
  TaskResult tick() override {
    const TreeVariable& points = variable(path);
    return variable("Distance").number >= least && points.objects.size() == 2 && points.objects[1]->name == "B" &&
               !variable("Nobody").object && owner().name == "Unit"
             ? TaskResult::Success
             : TaskResult::Failure;
  }
  BOOST_DESCRIBE_CLASS(Measure, (Task), (least, path), (), ())
};
PLATFORM_CLASS(Measure)

struct Trees : testing::Test {
  // The strings and the hook outlive a test, and a hook may hold references to locals of the test
  // before.
  void SetUp() override { steps.clear(), answers.assign(1, 'f'), Say::act = nullptr; }
  static TestSetup files(std::string tree, std::string variables = "") {
    return {.files = {{"AI/Tree.xml", tree},
                      {"Unit.xml", "<object name='Unit'><TreeRunner tree='AI/Tree'>" + variables +
                                     "</TreeRunner>"
                                     "<object name='A'/><object name='B'/></object>"}}};
  }
  static TreeRunner& unit() { return *copyObject(*load<ObjectTemplate>("Unit"))->find<TreeRunner>(); }
  // Taking empties the trail, so the next check sees just the steps made since.
  static std::string taken() { return std::exchange(steps, ""); }
};

TEST_F(Trees, SelectorsTakeTheFirstSuccessAndSequencesTheFirstFailure) {
  TestRun run(
    files("<selector><sequence><Say word='a'/><Say word='b'/></sequence><Say word='c'/><Say word='d'/></selector>"));
  // In the first frame a, c and d fail, and b is not even set up. In the second a succeeds, b
  // fails on its first answer, and c succeeds, which ends the selector before d.
  answers = "fs";
  unit();
  run.frames(1);
  EXPECT_EQ(taken(), "a!a(.)c!c(.)d!d(.)");
  run.frames(1);
  EXPECT_EQ(taken(), "a(.)b!b(.)c(.)");
}

TEST_F(Trees, ARunningTaskGoesOnAlone) {
  TestRun run(files("<sequence><selector><Say word='a'/></selector><Say word='b'/></sequence>"));
  answers = "srr";
  TreeRunner& runner = unit();
  run.frames(1);
  EXPECT_EQ(taken(), "a!a(.)b!b(.)") << "both succeed at first";
  run.frames(3);
  // From its second answer on, a is running: one start, then a tick for each of the three frames,
  // and b is not reached.
  EXPECT_EQ(taken(), "a(...");
  runner.enable(false);
  // Disabling ends the running task at once, without another frame.
  EXPECT_EQ(taken(), ")");
  run.frames(1);
  EXPECT_EQ(taken(), "");
  runner.enable(true);
  run.frames(1);
  EXPECT_EQ(taken(), "a(.") << "from the root, without another set-up";
}

TEST_F(Trees, ATaskMaySwitchItsRunnerOff) {
  TestRun run(files("<selector><Say word='a'/><Say word='b'/></selector>"));
  TreeRunner& runner = unit();
  Say::act = [&] { runner.object().switchTo(false); };
  run.frames(2);
  // The task gets its end mark, but b does not follow, and the second frame adds nothing.
  EXPECT_EQ(taken(), "a!a(.)");
  Say::act = nullptr;
  runner.object().switchTo(true);
  run.frames(1);
  EXPECT_EQ(taken(), "a(.)b!b(.)");
}

TEST_F(Trees, TasksReadTheVariablesOfTheirRunner) {
  // The 1.5 equals the Distance below and just passes; the default of 2 would fail, so this also
  // shows that the attribute is read.
  TestRun run(files("<sequence><Measure path='Patrol' least='1.5'/><Say word='yes'/></sequence>",
                    "<variables><item name='Distance' number='1.5'/>"
                    "<item name='Patrol'><objects><item>A</item><item>B</item></objects></item></variables>"));
  unit();
  run.frames(1);
  EXPECT_EQ(taken(), "yes!yes(.)");
  EXPECT_TRUE(run.errors().empty());
}

TEST_F(Trees, AVariantReplacesTheNodesThatItNames) {
  TestSetup setup = files("<variant of='AI/Plain'><Say id='middle' word='x'/><Say id='none' word='y'/></variant>");
  setup.files["AI/Plain.xml"] =
    "<selector><Say word='a'/><sequence id='middle'><Say word='b'/></sequence><Say id='last' word='c'/></selector>";
  TestRun run(setup);
  unit();
  run.frames(1);
  // The whole sequence with b gives way to x. The id that matches no node costs an error but
  // leaves the rest of the tree working.
  EXPECT_EQ(taken(), "a!a(.)x!x(.)c!c(.)");
  EXPECT_EQ(run.errors(), std::vector<std::string>{"AI/Tree.xml:1: Say.id: no node of \"AI/Plain\" has it"});
}

TEST_F(Trees, MistakesAreNamed) {
  TestRun run(files("<selector><Say word='a' volume='3'/><Shout/></selector>"));
  unit();
  run.frames(1);
  // An unknown field does not stop its task, and an unknown task is left out while its neighbours
  // run.
  EXPECT_EQ(taken(), "a!a(.)");
  EXPECT_EQ(run.logged("AI/Tree.xml:1: Say.volume: unknown field"), 1);
  EXPECT_EQ(run.logged("AI/Tree.xml:1: Shout is no task"), 1);
}

}  // namespace

/*
 * Times the engine's objects: a frame over 5000 components, the copy of a tree, the reading of a
 * weak reference and a start with its first frame. Idle is the component that fills the objects;
 * it has no work of its own, so that the cost around it shows.
 */
#include "benchmarks.h"

#include "harness/test_run.h"

#include "platform/ground/description/class_registration.h"

using namespace platform;

namespace {

class Idle : public Component {
public:
  Ref<SceneObject> m_kTarget;
  int m_iValue = 3;
  BOOST_DESCRIBE_CLASS(Idle, (Component), (m_kTarget, m_iValue), (), ())
};
PLATFORM_CLASS(Idle)

void frameOverManyComponents(benchmark::State& state) {
  TestRun run;
  for (int i = 0; i < 500; ++i) {
    SceneObject& object = makeObject("Unit");
    for (int part = 0; part < 10; ++part) object.add<Idle>();
  }
  run.frames(1);
  for (auto _ : state) run.run().step(0.02f);
}
TIMED_BENCHMARK(frameOverManyComponents, 0.1ms);

void copyTree(benchmark::State& state) {
  TestRun run;
  SceneObject& root = makeObject("Template");
  root.switchTo(false);
  // Every fourth part hangs on the root and the next three on that part: 1 on the root, 2 and 3
  // below it, 4 on the root, 5 to 7 below 4. With the root that makes 40 objects.
  for (int i = 1; i < 40; ++i)
    makeObject("Part", i % 4 == 0 ? &root : root.children().empty() ? &root : root.children().back());
  int components = 0;
  // The 60 components point at objects within the tree, so that the copy has references to deal
  // with too.
  for (SceneObject* object : {&root, root.children()[0], root.children()[1]})
    for (int i = 0; i < 20; ++i, ++components) object->add<Idle>().m_kTarget = root.children()[i % 3];
  for (auto _ : state) {
    SceneObject* copy = copyObject(root);
    state.PauseTiming();
    destroy(*copy);
    // An untimed step after the destruction, before the next copy is made.
    run.run().step(0);
    state.ResumeTiming();
  }
}
TIMED_BENCHMARK(copyTree, 60us);

void readWeakReference(benchmark::State& state) {
  TestRun run;
  const Ref<SceneObject> reference = &makeObject("Target");
  for (auto _ : state) {
    // Makes the compiler assume that the reference may have changed; otherwise it could read it
    // once for all rounds.
    benchmark::DoNotOptimize(&reference);
    benchmark::DoNotOptimize(reference.get());
  }
}
TIMED_BENCHMARK(readWeakReference, 2ns);

void startToTheFirstFrame(benchmark::State& state) {
  for (auto _ : state) TestRun({.scene = "Scene_Splash", .wholeGame = true}).frames(1);
}
TIMED_BENCHMARK(startToTheFirstFrame, 500ms);

}  // namespace

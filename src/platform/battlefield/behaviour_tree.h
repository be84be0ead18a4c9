// Behaviour trees: files of nested <selector> and <sequence> elements whose leaves are tasks, named after their
// class, with attributes for the task's described fields:
//
//   <selector>
//     <sequence> <AI_Condition_CheckHPBelow m_fHPBelowPercent="0.2"/> <AI_Behavior_ScareMove/> </sequence>
//     <AI_Behavior_RescanTarget/>
//   </selector>
//
// A file <variant of="AI/Fighter"> is that tree, in which each of its own children replaces the node with the same id.
//
// A TreeRunner runs its tree once in every frame while it is live, and starts again at the root when the tree has
// ended. A task that answers Running is asked again in the next frame, the tasks before it are not. Each runner has
// its own tasks; they live until startAnew(), also over the lives of a pooled object.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/resources.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class TaskResult { Failure, Success, Running };

// A value that tasks of a tree share. The tasks name it; the runner sets it, or leaves it empty.
struct TreeVariable {
  std::string name;
  MayBeNone<SceneObject> object;
  float number = 0;
  std::vector<Ref<SceneObject>> objects;
};
BOOST_DESCRIBE_STRUCT(TreeVariable, (), (name, object, number, objects))

class TreeRunner;

class Task {
public:
  virtual ~Task() = default;
  virtual void setUp() {}  // once, before the first start
  virtual void start() {}  // each time the task is entered
  virtual TaskResult tick() = 0;
  virtual void end() {}  // left with whatever result, or switched off

  SceneObject& owner() const;
  const TreeVariable& variable(std::string_view name) const;  // an empty one when the runner has none of this name

private:
  friend class TreeRunner;
  TreeRunner* m_runner = nullptr;
};
BOOST_DESCRIBE_STRUCT(Task, (), ())

class BehaviourTree;  // load<BehaviourTree>("AI/Soldier")
template<> struct ResourceKind<BehaviourTree> {
  static constexpr std::string_view endings[] = {".xml"};
  static std::shared_ptr<BehaviourTree> read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(BehaviourTree&) {}
};

class TreeRunner : public Component {
public:
  std::shared_ptr<BehaviourTree> tree;
  std::vector<TreeVariable> variables;

  void startAnew();  // empties the variables; the next frame runs fresh tasks

  void frame() override;
  void switchedOff() override;

  TreeRunner();
  ~TreeRunner() override;

  BOOST_DESCRIBE_CLASS(TreeRunner, (Component), (tree, variables), (), ())

private:
  struct OwnTask;
  void makeTasks();
  TaskResult run(int node, bool goesOn);
  TaskResult runTask(OwnTask&, bool goesOn);

  std::shared_ptr<BehaviourTree> m_made;  // what the tasks were made for
  std::vector<OwnTask> m_tasks;
  std::vector<int> m_at;         // of each node: the child that is running
  OwnTask* m_running = nullptr;  // from the last frame
  bool m_busy = false, m_leave = false, m_stale = false;
};

}  // namespace platform

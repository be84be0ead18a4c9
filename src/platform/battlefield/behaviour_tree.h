// Behaviour trees: files of nested <selector> and <sequence> elements whose leaves are tasks, named after their
// class, with attributes for the task's described fields.
//
// A TreeRunner runs its tree once in every frame while it is live, and starts again at the root when the tree has
// ended. A task that answers Running is asked again in the next frame, the tasks before it are not. Each runner has
// its own tasks; they live as long as the runner, also over the lives of a pooled object.
#pragma once

#include "platform/ground/component.h"
#include "platform/ground/resources.h"
#include "platform/ground/scene_object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class TaskResult { Failure, Success, Running };

// A value that tasks of a tree share. The tree's tasks name it; the runner sets it, or leaves it empty.
struct TreeVariable {
  std::string name;
  MayBeNone<SceneObject> object;
  float number = 0;
  std::vector<Ref<SceneObject>> objects;
};
BOOST_DESCRIBE_STRUCT(TreeVariable, (), (name, object, number, objects))

class Task {
public:
  virtual ~Task() = default;
  virtual void setUp() {}                // once, before the first start
  virtual void start() {}                // each time the task is entered
  virtual TaskResult tick() = 0;
  virtual void end() {}                  // left with whatever result, or switched off

  SceneObject& owner() const { return *m_owner; }
  const TreeVariable& variable(std::string_view name) const;   // an empty one when the runner has none of this name

private:
  friend class TreeRunner;
  SceneObject* m_owner = nullptr;
};
BOOST_DESCRIBE_STRUCT(Task, (), ())

class BehaviourTree;                     // load<BehaviourTree>("AI/Soldier")
using TreeRef = std::shared_ptr<BehaviourTree>;
template<> struct ResourceKind<BehaviourTree> {
  static constexpr std::string_view endings[] = {".xml"};
  static std::shared_ptr<BehaviourTree> read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(BehaviourTree&) {}
};

class TreeRunner : public Component {
public:
  TreeRef tree;
  std::vector<TreeVariable> variables;

  void frame() override;
  void switchedOff() override;

  TreeRunner();
  ~TreeRunner() override;

  BOOST_DESCRIBE_CLASS(TreeRunner, (Component), (tree, variables), (), ())

private:
  friend class Task;
  struct State;
  std::unique_ptr<State> m_state;
};

}  // namespace platform

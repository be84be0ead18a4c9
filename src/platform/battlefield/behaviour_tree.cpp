/*
 * Reads behaviour trees from XML and runs them for an object frame by frame. TreeFileReader turns
 * elements into a flat list of nodes, linked by index, and a list of authored tasks; several
 * runners can share these, since makeTasks gives each TreeRunner copies of its own. frame then
 * walks from node 0, and run and runTask leave a running task in m_running and the way to it in
 * m_at, so that the next frame goes on there.
 */
#include "platform/battlefield/behaviour_tree.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/fault_place.h"
#include "platform/ground/description/field_reader.h"
#include "platform/ground/system/log.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

PLATFORM_CLASS(TreeVariable)
PLATFORM_CLASS(Task)
PLATFORM_CLASS(TreeRunner)
PLATFORM_RESOURCE(BehaviourTree)

// A task made by its class's name.
struct TaskDeleter {
  const ClassInfo* info = nullptr;
  void operator()(void* task) const { info->end(task); }
};
using TaskObject = std::unique_ptr<void, TaskDeleter>;

class BehaviourTree {
public:
  struct Node {
    enum class Kind { selector, sequence, task } kind;
    std::vector<int> children;
    // Index into tasks, and into a runner's m_tasks, which keeps the same order; -1 for a selector
    // or sequence.
    int task = -1;
  };
  std::vector<Node> nodes;        // the root first
  std::vector<TaskObject> tasks;  // with their authored fields; runners work with copies
};

// ---- Reading

namespace {

class TreeFileReader : FieldReader {
public:
  TreeFileReader(BehaviourTree& tree, std::string path) : m_tree(tree), m_path(std::move(path)) {}

  bool readFile(Element root) { return root.name() == "variant" ? readVariant(root) : readNode(root, m_path) >= 0; }

private:
  bool readVariant(Element variant) {
    const std::string path(variant.attribute("of"));
    const auto plain = std::static_pointer_cast<XmlFile>(readAhead<XmlFile>(path));
    if (!plain) throw std::runtime_error("there is no tree \"" + path + "\"");
    m_ownNodes = variant.children();
    // The tree that the variant names has to be plain: readNode would look up a root called
    // "variant" as a task.
    const bool isRead = readNode(plain->root, path) >= 0;
    // Left over are nodes whose id the plain tree lacks, or whose counterpart lay below a node
    // that was itself replaced and so was never visited.
    for (Element unused : m_ownNodes) {
      beginTask(unused, m_path);
      fault("id", "no node of \"" + path + "\" has it");
    }
    return isRead;
  }

  // What a variant puts in its place, if anything.
  Element takeOwnNodeFor(Element element) {
    const auto own =
      std::ranges::find(m_ownNodes, element.attribute("id"), [](Element e) { return e.attribute("id"); });
    if (!element.has("id") || own == m_ownNodes.end()) return {};
    element = *own;
    m_ownNodes.erase(own);
    return element;
  }

  int readNode(Element element, std::string file) {
    using Kind = BehaviourTree::Node::Kind;
    if (const Element own = takeOwnNodeFor(element)) {
      element = own;
      file = m_path;
    }
    const std::string_view name = element.name();
    const int index = static_cast<int>(m_tree.nodes.size());
    if (name == "selector" || name == "sequence") {
      // The parent goes in before its children, which puts the root at 0: a selector with two
      // tasks gives nodes 0, 1 and 2, with children 1 and 2.
      m_tree.nodes.push_back({name == "selector" ? Kind::selector : Kind::sequence, {}, -1});
      // The parent is looked up by index each time, as reading a child can grow nodes and move
      // them. A child that cannot be read is left out and its siblings stay.
      for (Element child : element.children())
        if (const int node = readNode(child, file); node >= 0) m_tree.nodes[index].children.push_back(node);
      return index;
    }
    beginTask(element, file);
    const ClassInfo* info = findClassInfo(name);
    if (!info || !info->make || !info->derivesFrom(classOf<Task>())) {
      fault("", "is no task");
      return -1;
    }
    TaskObject task(info->make(), {info});
    read(element, *info, task.get());
    m_tree.nodes.push_back({Kind::task, {}, static_cast<int>(m_tree.tasks.size())});
    m_tree.tasks.push_back(std::move(task));
    return index;
  }

  void beginTask(Element element, const std::string& file) {
    m_at = element;
    m_file = file;
    m_task = element.name();
  }

  bool isNoField(std::string_view attribute) const override { return attribute == "id"; }
  void fault(std::string_view field, const std::string& what) override {
    logMessage(LogKind::error,
               placeOf(m_at, m_file) + ": " + m_task + (field.empty() ? " " : "." + std::string(field) + ": ") + what);
  }
  BehaviourTree& m_tree;
  const std::string m_path;
  std::string m_file, m_task;       // being read: a variant's nodes come from two files
  std::vector<Element> m_ownNodes;  // of a variant: those that have not yet found their place
};

}  // namespace

std::shared_ptr<BehaviourTree> ResourceKind<BehaviourTree>::read(const std::string& path,
                                                                 std::span<const uint8_t> bytes) {
  const auto file = ResourceKind<XmlFile>::read(path, bytes);
  auto tree = std::make_shared<BehaviourTree>();
  if (!TreeFileReader(*tree, path).readFile(file->root)) return nullptr;
  return tree;
}

// ---- Running

SceneObject& Task::owner() const { return m_runner->object(); }

const TreeVariable& Task::variable(std::string_view name) const {
  static const TreeVariable none;
  for (const TreeVariable& variable : m_runner->variables)
    if (variable.name == name) return variable;
  return none;
}

struct TreeRunner::OwnTask {
  TaskObject object;
  Task* task;
  bool isSetUp = false;
};

TreeRunner::TreeRunner() = default;
TreeRunner::~TreeRunner() = default;

void TreeRunner::makeTasks() {
  m_made = tree;
  m_stale = false;
  m_tasks.clear();
  m_running = nullptr;
  m_at.assign(tree->nodes.size(), 0);
  for (const TaskObject& authored : tree->tasks) {
    const ClassInfo& info = *authored.get_deleter().info;
    TaskObject object(info.make(), {&info});
    info.copyFields(authored.get(), object.get());
    Task* task = static_cast<Task*>(info.asBase(object.get(), classOf<Task>()));
    task->m_runner = this;
    m_tasks.push_back({std::move(object), task});
  }
}

void TreeRunner::startAnew() {
  switchedOff();
  variables.clear();
  // Only marked, not rebuilt here: a task may call this while run is still using m_tasks. The next
  // frame makes the copies.
  m_stale = true;
}

void TreeRunner::frame() {
  if (!tree) return;
  if (m_made != tree || m_stale) makeTasks();
  struct Busy {
    TreeRunner& runner;
    explicit Busy(TreeRunner& r) : runner(r) {
      runner.m_busy = true;
      runner.m_leave = false;
    }
    ~Busy() { runner.m_busy = false; }
  } busy(*this);
  run(0, m_running != nullptr);
}

void TreeRunner::switchedOff() {
  m_leave = true;  // the step under way ends, nothing more runs
  // During a frame runTask ends the task itself, once its tick returns.
  if (m_busy || !m_running) return;
  // Cleared before end runs, so a call back into here from end finds nothing running.
  std::exchange(m_running, nullptr)->task->end();
}

TaskResult TreeRunner::run(int index, bool goesOn) {
  using Kind = BehaviourTree::Node::Kind;
  const BehaviourTree::Node& node = m_made->nodes[index];
  if (node.kind == Kind::task) return runTask(m_tasks[node.task], goesOn);

  const TaskResult decides = node.kind == Kind::selector ? TaskResult::Success : TaskResult::Failure;
  // Goes on with the child that was running, and only that one is not started anew. In a sequence
  // whose second child runs on, m_at is 1: the next frame skips child 0, ticks child 1, and after
  // its success starts child 2.
  for (size_t child = goesOn ? m_at[index] : 0; child < node.children.size(); ++child, goesOn = false) {
    const TaskResult result = run(node.children[child], goesOn);
    m_at[index] = static_cast<int>(child);
    if (m_leave || result == TaskResult::Running || result == decides) return result;
  }
  // No child decided: a selector has failed, a sequence succeeded, also when it has no children.
  return decides == TaskResult::Success ? TaskResult::Failure : TaskResult::Success;
}

TaskResult TreeRunner::runTask(OwnTask& own, bool goesOn) {
  if (!std::exchange(own.isSetUp, true)) own.task->setUp();
  m_running = &own;
  if (!goesOn) own.task->start();
  const TaskResult result = own.task->tick();
  // When the runner was switched off during the step, even a task that wants to go on is ended;
  // m_running is then null, so the next frame begins at the root.
  if (result == TaskResult::Running && !m_leave) return result;
  m_running = nullptr;
  own.task->end();
  return result;
}

}  // namespace platform

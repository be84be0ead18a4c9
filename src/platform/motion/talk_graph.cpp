#include "platform/motion/talk_graph.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/field_reader.h"
#include "platform/ground/description/value_text.h"
#include "platform/ground/objects/guarded.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/log.h"

#include <algorithm>

namespace platform {

PLATFORM_CLASS(GraphAction)
PLATFORM_CLASS(TalkGraph)

enum VariableKind { Int, Text, Object };

struct TalkGraph::Variable {
  std::string name;
  int kind = Int;
  int number = 0;
  std::string text;
  Ref<SceneObject> object;
};

// ---- What the file says

struct TalkPlan {
  struct Link {
    const FieldInfo* field;
    int variable;  // -1: an object, by its path
    std::string path;
  };
  struct Action {
    const ClassInfo* info;
    std::shared_ptr<void> settings;  // an action of the class that never runs
    std::vector<Link> links;
  };
  struct Exit {
    std::string event;
    int state;
  };
  struct State {
    std::string name;
    std::vector<Exit> exits;
    std::vector<Action> actions;
  };
  struct First {
    std::string name;
    int kind;
    int number;
    std::string text;
  };
  std::vector<First> variables;
  std::vector<State> states;

  int findState(std::string_view name) const {
    const auto found = std::ranges::find(states, name, &State::name);
    return found == states.end() ? -1 : static_cast<int>(found - states.begin());
  }
};

namespace {

// The actions that every graph knows.

class SetInt : public GraphAction {
public:
  std::string name;
  int to = 0;
  void entered() override { graph().setInt(name, to), finish(); }
  BOOST_DESCRIBE_CLASS(SetInt, (GraphAction), (name, to), (), ())
};

class AddInt : public GraphAction {
public:
  std::string name;
  int value = 1;
  void entered() override { graph().setInt(name, graph().getInt(name) + value), finish(); }
  BOOST_DESCRIBE_CLASS(AddInt, (GraphAction), (name, value), (), ())
};

class Wait : public GraphAction {
public:
  float seconds = 0;
  void entered() override { m_until = gameTime() + seconds; }
  void update() override {
    if (gameTime() >= m_until) finish();
  }
  BOOST_DESCRIBE_CLASS(Wait, (GraphAction), (seconds), (), ())
private:
  double m_until = 0;
};

class SendEvent : public GraphAction {
public:
  std::string event;
  void entered() override { finish(), graph().send(event); }
  BOOST_DESCRIBE_CLASS(SendEvent, (GraphAction), (event), (), ())
};

PLATFORM_CLASS(SetInt)
PLATFORM_CLASS(AddInt)
PLATFORM_CLASS(Wait)
PLATFORM_CLASS(SendEvent)

const ClassInfo* actionClass(std::string_view element) {
  if (element == "setInt") return &classOf<SetInt>();
  if (element == "addInt") return &classOf<AddInt>();
  if (element == "wait") return &classOf<Wait>();
  if (element == "sendEvent") return &classOf<SendEvent>();
  const ClassInfo* info = findClassInfo(element);
  return info && info->make && info->derivesFrom(classOf<GraphAction>()) ? info : nullptr;
}

GraphAction& asAction(const ClassInfo& info, void* whole) {
  return *static_cast<GraphAction*>(info.asBase(whole, classOf<GraphAction>()));
}

bool isReference(const ValueType& type) {
  return type.kind == ValueKind::objectRef || type.kind == ValueKind::componentRef;
}

class PlanReader : FieldReader {
public:
  PlanReader(TalkPlan& plan, const TellFault& tell) : m_plan(plan), m_tell(tell) {}

  void read(const Element& graph) {
    for (Element element : graph.children()) {
      if (element.name() == "state") m_plan.states.push_back({std::string(element.attribute("name")), {}, {}});
      else readVariable(element);
    }
    size_t next = 0;
    for (Element element : graph.children("state")) readState(element, m_plan.states[next++]);
  }

private:
  void fault(std::string_view field, const std::string& what) override { m_tell(std::string(field) + ": " + what); }

  void readVariable(Element element) {
    TalkPlan::First first{std::string(element.attribute("name")), Int, 0, std::string(element.attribute("value"))};
    if (element.name() == "text") first.kind = Text;
    else if (element.name() == "object") first.kind = Object;
    else if (element.name() != "int") return fault(element.name(), "is no state and no kind of variable");
    if (first.kind == Int && element.has("value") && !readValue(valueType<int>, first.text, &first.number))
      fault(first.name, "is no whole number");
    m_plan.variables.push_back(std::move(first));
  }

  void readState(Element element, TalkPlan::State& state) {
    std::string_view exits = element.attribute("on");
    for (std::string_view exit; !(exit = takePiece(exits)).empty();) {
      const size_t colon = exit.find(':');
      const int target = colon == exit.npos ? -1 : m_plan.findState(exit.substr(colon + 1));
      if (target < 0) fault(state.name, "leads to no state: " + std::string(exit));
      else state.exits.push_back({std::string(exit.substr(0, colon)), target});
    }
    for (Element action : element.children()) {
      if (const ClassInfo* info = actionClass(action.name())) readAction(action, *info, state.actions.emplace_back());
      else fault(state.name, "unknown action " + std::string(action.name()));
    }
  }

  void readAction(Element element, const ClassInfo& info, TalkPlan::Action& action) {
    action.info = &info;
    action.settings = {info.make(), info.end};
    asAction(info, action.settings.get()).reset();
    for (const auto& [name, text] : element.attributes()) {
      const FieldInfo* field = info.findField(name);
      if (!field) fault(name, "unknown field of " + std::string(info.name));
      else if (text.starts_with('$')) link(*field, text.substr(1), action);
      else if (isReference(*field->type)) action.links.push_back({field, -1, std::string(text)});
      else readField(*field, text, action.settings.get());
    }
  }

  void link(const FieldInfo& field, std::string_view variable, TalkPlan::Action& action) {
    const auto found = std::ranges::find(m_plan.variables, variable, &TalkPlan::First::name);
    if (found == m_plan.variables.end()) return fault(field.name, "unknown variable " + std::string(variable));
    const ValueKind kind = field.type->kind;
    const bool fits = found->kind == Int    ? kind == ValueKind::integer && field.type->size == sizeof(int)
                      : found->kind == Text ? kind == ValueKind::text
                                            : isReference(*field.type);
    if (!fits) return fault(field.name, "cannot hold the variable " + std::string(variable));
    action.links.push_back({&field, static_cast<int>(found - m_plan.variables.begin()), {}});
  }

  TalkPlan& m_plan;
  const TellFault& m_tell;
};

SceneObject* findNear(SceneObject& from, std::string_view path) {
  if (path == ".") return &from;
  for (SceneObject* object = &from; object; object = object->parent())
    if (SceneObject* found = childByPath(object->children(), path)) return found;
  return nullptr;
}

void refer(const FieldInfo& field, void* action, SceneObject* target) {
  Referable* wanted = target;
  if (target && field.type->kind == ValueKind::componentRef) wanted = target->findClass(field.type->className);
  referenceAt(field.in(action)) = wanted;
}

}  // namespace

void TalkGraph::readElement(const Element& element, const TellFault& tell) {
  plan = std::make_shared<TalkPlan>();
  PlanReader(*plan, tell).read(element);
  if (plan->findState(start) < 0) tell("start: no such state: " + start);
}

// ---- Variables

TalkGraph::TalkGraph() = default;
TalkGraph::~TalkGraph() = default;

TalkGraph::Variable* TalkGraph::find(std::string_view variable, int kind) const {
  for (const Variable& present : m_variables)
    if (present.name == variable && present.kind == kind) return const_cast<Variable*>(&present);
  static constexpr const char* kinds[] = {"integer", "text", "object"};
  logMessage(LogKind::error,
             "The graph of \"" + object().name + "\" has no " + kinds[kind] + " variable " + std::string(variable));
  return nullptr;
}

void TalkGraph::setInt(std::string_view variable, int value) {
  if (Variable* found = find(variable, Int)) found->number = value;
}
void TalkGraph::setText(std::string_view variable, std::string value) {
  if (Variable* found = find(variable, Text)) found->text = std::move(value);
}
void TalkGraph::setObject(std::string_view variable, SceneObject* value) {
  if (Variable* found = find(variable, Object)) found->object = value;
}
int TalkGraph::getInt(std::string_view variable) const {
  const Variable* found = find(variable, Int);
  return found ? found->number : 0;
}

// ---- Running

struct TalkGraph::Present {
  int state;
  std::vector<std::shared_ptr<GraphAction>> actions;
  size_t entered = 0;  // of them
  int next = -1;       // the state that an event asked for
  bool busy = false;   // inside a callback of one of its actions
  bool toldFinished = false;
};

std::string_view TalkGraph::state() const {
  return m_present ? std::string_view(plan->states[m_present->state].name) : std::string_view();
}

void TalkGraph::switchedOn() {
  if (!plan || plan->states.empty()) return;
  m_variables.clear();
  for (const TalkPlan::First& first : plan->variables)
    m_variables.push_back({first.name, first.kind, first.number, first.kind == Text ? first.text : "", nullptr});
  enter(std::max(plan->findState(start), 0));
  follow();
}

void TalkGraph::switchedOff() { leave(); }

void TalkGraph::frameBegin() {
  m_enteredNow = false;
  m_switches = 0;
}

void TalkGraph::frame() {
  const auto present = m_present;
  if (!present || m_enteredNow) return;
  for (size_t i = 0; i < present->actions.size() && present->next < 0 && present == m_present; ++i)
    if (!present->actions[i]->m_finished) run(*present, i, &GraphAction::update);
  askWhetherFinished(*present);
  follow();
}

void TalkGraph::send(std::string_view event) {
  if (!m_present || m_present->next >= 0) return;
  for (const TalkPlan::Exit& exit : plan->states[m_present->state].exits)
    if (exit.event == event) m_present->next = exit.state;
  if (!m_present->busy) follow();
}

bool TalkGraph::knows(std::string_view event) const {
  const auto leadsOn = [&](const TalkPlan::State& state) {
    return std::ranges::find(state.exits, event, &TalkPlan::Exit::event) != state.exits.end();
  };
  return plan && std::ranges::any_of(plan->states, leadsOn);
}

void TalkGraph::follow() {
  while (m_present && m_present->next >= 0) {
    if (++m_switches > 1000) {
      logMessage(LogKind::error,
                 "The graph of \"" + object().name + "\" runs in a circle through " + std::string(state()));
      m_present->next = -1;
      return;
    }
    const int next = m_present->next;
    leave();
    enter(next);
  }
}

void TalkGraph::enter(int state) {
  const auto present = m_present = std::make_shared<Present>(Present{state, {}});
  m_enteredNow = true;
  for (const TalkPlan::Action& planned : plan->states[state].actions) {
    const std::shared_ptr<void> whole(planned.info->make(), planned.info->end);
    auto action = std::shared_ptr<GraphAction>(whole, &asAction(*planned.info, whole.get()));
    action->reset();
    planned.info->copyFields(planned.settings.get(), whole.get());
    action->m_graph = this;
    for (const TalkPlan::Link& link : planned.links)
      if (link.variable < 0) refer(*link.field, whole.get(), findNear(object(), link.path));
    present->actions.push_back(std::move(action));
  }
  while (present->entered < present->actions.size() && present->next < 0 && present == m_present)
    run(*present, present->entered++, &GraphAction::entered);
  askWhetherFinished(*present);
}

void TalkGraph::leave() {
  const auto present = std::exchange(m_present, nullptr);
  if (!present) return;
  for (size_t i = 0; i < present->entered; ++i)
    if (!present->actions[i]->m_finished) run(*present, i, &GraphAction::left);
}

void TalkGraph::askWhetherFinished(Present& present) {
  const bool finished = std::ranges::all_of(present.actions, [](const auto& action) { return action->m_finished; });
  if (!finished || present.toldFinished || m_present.get() != &present) return;
  present.toldFinished = true;
  present.busy = true;  // whoever asks follows
  send("finished");
  present.busy = false;
}

void TalkGraph::run(Present& present, size_t index, void (GraphAction::*callback)()) {
  GraphAction& action = *present.actions[index];
  void* const whole = dynamic_cast<void*>(&action);
  for (const TalkPlan::Link& link : plan->states[present.state].actions[index].links) {
    if (link.variable < 0) continue;
    void* const value = link.field->in(whole);
    const Variable& variable = m_variables[link.variable];
    if (variable.kind == Int) *static_cast<int*>(value) = variable.number;
    else if (variable.kind == Text) *static_cast<std::string*>(value) = variable.text;
    else refer(*link.field, whole, variable.object);
  }
  const bool busy = std::exchange(present.busy, true);
  guarded(action.graph().object().name, [&] { (action.*callback)(); });
  present.busy = busy;
}

}  // namespace platform

// A small state machine that a template file describes; it paces talks. Each state runs its actions; when all have
// finished, the state sends itself "finished". Events lead from state to state; one that the present state does not
// name is dropped.
//
//   <TalkGraph start="Wait">
//     <int name="Now"/> <text name="Speaker" value="Bat"/> <object name="Model"/>
//     <state name="Wait" on="Start:Show"/>
//     <state name="Show" on="Tap:Next EndTalk:Wait"> <PM_UISys_Talk_TalkBubble talkID="$Now"/> </state>
//     <state name="Next" on="finished:Show"> <addInt name="Now" value="1"/> </state>
//   </TalkGraph>
//
// Besides the game's own actions there are <setInt name to>, <addInt name value>, <wait seconds> (game time) and
// <sendEvent event>.
//
// Switching the object on gives the variables their first values and enters the start state inside that call.
// From outside, send() switches at once; from inside an action it switches when that callback returns, and the old
// state's other actions do not run.
#pragma once

#include "platform/ground/description/element.h"
#include "platform/ground/objects/scene_object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class TalkGraph;
struct TalkPlan;  // what the file says; shared by all copies

// Something that a state does, made anew each time the state is entered. Its described fields are its settings. One
// written as "$Name" is a variable of the graph and holds its present value in every callback; an object may also be
// named by its path from the nearest object that has it, from the graph's own upwards.
class GraphAction {
public:
  virtual ~GraphAction() = default;
  virtual void reset() {}    // the defaults, before the file's settings
  virtual void entered() {}  // its state was entered
  virtual void update() {}   // every later frame until it has finished
  virtual void left() {}     // its state was left or switched off before it had finished
  void finish() { m_finished = true; }
  TalkGraph& graph() const { return *m_graph; }
  BOOST_DESCRIBE_CLASS(GraphAction, (), (), (), ())
private:
  friend class TalkGraph;
  TalkGraph* m_graph = nullptr;
  bool m_finished = false;
};

class TalkGraph : public Component, public ElementLanguage {
public:
  // An unknown variable, or one of another kind: one error, and nothing changes; reading gives 0, "" or none.
  void setInt(std::string_view variable, int);
  void setText(std::string_view variable, std::string);
  void setObject(std::string_view variable, SceneObject*);
  int getInt(std::string_view variable) const;

  void send(std::string_view event);
  bool knows(std::string_view event) const;  // some state leads on at it
  std::string_view state() const;            // empty while switched off

  TalkGraph();
  ~TalkGraph() override;
  void readElement(const Element&, const TellFault&) override;
  void switchedOn() override;
  void switchedOff() override;
  void frameBegin() override;
  void frame() override;

private:
  struct Variable;
  struct Present;
  Variable* find(std::string_view variable, int kind) const;
  void run(Present&, size_t action, void (GraphAction::*callback)());
  void enter(int state);
  void leave();
  void follow();
  void askWhetherFinished(Present&);

  std::string start;
  std::shared_ptr<TalkPlan> plan;
  std::vector<Variable> m_variables;
  std::shared_ptr<Present> m_present;  // the state that runs now
  bool m_enteredNow = false;           // in this frame
  int m_switches = 0;                  // in this frame

  BOOST_DESCRIBE_CLASS(TalkGraph, (Component), (), (), (start, plan))
};

}  // namespace platform

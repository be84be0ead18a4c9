// A small state machine that a template file describes; it paces talks. Each state runs its actions; when all have
// finished, the state sends itself "finished". Events lead from state to state; one that the present state does not
// name is dropped.
//
//   <TalkGraph start="Wait">
//     <int name="Now"/>
//     <state name="Wait" on="Start:First"/>
//     <state name="First" on="finished:Show"> <setInt name="Now" to="$FirstLine"/> </state>
//     <state name="Show" on="Tap:Next EndTalk:End"> <PM_UISys_Talk_TalkBubble talkID="$Now"/> </state>
//   </TalkGraph>
//
// Switching the object on gives the variables their first values and enters the start state inside that call.
// From outside send() switches at once; from inside an action it switches when that callback returns, and the old
// state's other actions do not run.
#pragma once

#include "platform/ground/scene_object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class TalkGraph;

// Something that a state does. A described class whose fields are its settings: a setting written as "$Name" in the
// file is a variable of the graph and holds its present value in every callback.
class GraphAction {
public:
  virtual ~GraphAction() = default;
  virtual void reset() {}                             // the defaults, before the file's settings
  virtual void entered() {}                           // its state was entered
  virtual void update() {}                            // every later frame until it has finished
  virtual void left() {}                              // its state was left, or switched off, before it had finished
  void finish() { m_finished = true; }
  TalkGraph& graph() const { return *m_graph; }
  BOOST_DESCRIBE_CLASS(GraphAction, (), (), (), ())
private:
  friend class TalkGraph;
  TalkGraph* m_graph = nullptr;
  bool m_finished = false;
};

class TalkGraph : public Component {
public:
  // An unknown variable, or one of another kind: one error, and nothing changes; reading gives 0, "" or none.
  void setInt(std::string_view variable, int);
  void setText(std::string_view variable, std::string);
  void setObject(std::string_view variable, SceneObject*);
  int getInt(std::string_view variable) const;
  std::string getText(std::string_view variable) const;
  SceneObject* getObject(std::string_view variable) const;

  void send(std::string_view event);
  std::string_view state() const;                     // empty while switched off

  TalkGraph();
  ~TalkGraph() override;
  void switchedOn() override;
  void switchedOff() override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(TalkGraph, (Component), (), (), ())

private:
  struct Plan;
  struct Life;
  std::shared_ptr<const Plan> m_plan;                 // as the file says; shared by all copies
  std::unique_ptr<Life> m_life;                       // variables and the present state
};

}  // namespace platform

// The bases of a unit's states and of its machine. A state stands on the unit's own object or, as skills do, on a
// child of it; either way it moves and turns its actor's object, never its own.
#pragma once

#include "core/states/state_machine.h"
#include "presentation/models/animation_name.h"

class LC_ActorBase;
class LC_Actor_Unit;
class RD_VisibleBase;

class LC_State_ActorBase : public LC_State_Base {
public:
  void Init() override;  // finds the actor

  LC_ActorBase* m_kActor = nullptr;  // lives as long as its states

protected:
  LC_Actor_Unit* _unit() const { return m_kUnit; }  // none when the actor is no unit
  RD_VisibleBase* _look() const;                    // the visible model while the avatar shows it, else none
  RD_VisibleBase* _seenLook() const;                // the same, and only in view and revealed
  void _flip(RD_VisibleBase& kLook) const;          // a paper figure to the side that it faces
  static void _play(RD_VisibleBase& kLook, AnimationName eName, bool bForce);  // at speed 1
  void _flipAndPlay(RD_VisibleBase& kLook, AnimationName eName) const;         // from its beginning

private:
  LC_Actor_Unit* m_kUnit = nullptr;

  BOOST_DESCRIBE_CLASS(LC_State_ActorBase, (LC_State_Base), (), (), ())
};

class LC_StateMachine_ActorBase : public LC_StateMachine_Base {
  BOOST_DESCRIBE_CLASS(LC_StateMachine_ActorBase, (LC_StateMachine_Base), (), (), ())
};

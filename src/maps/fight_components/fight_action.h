// A component of a battle that acts instead of judging. The battle that lists it calls it; the kinds stand in
// troop_actions.h and steering_actions.h.
#pragma once

#include "platform/ground/objects/component.h"

class LC_GameEvent;
class LC_MapLogic_FightBase;

class LC_FightActionBase : public platform::Component {
public:
  virtual void InitAction(LC_MapLogic_FightBase* kMapLogic) { m_kMapLogic = kMapLogic; }
  virtual void StartAction() {}
  virtual void UpdateAction() {}  // each frame of the fight
  virtual void EndAction() {}
  virtual void NotifyGameEvent(const LC_GameEvent&) {}
  virtual int GetWaitSpawnEnemyCount() const { return 0; }

  BOOST_DESCRIBE_CLASS(LC_FightActionBase, (platform::Component), (), (), ())

protected:
  LC_MapLogic_FightBase* m_kMapLogic = nullptr;  // the only one that calls it
};

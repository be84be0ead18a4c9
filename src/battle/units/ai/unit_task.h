// The leaves of the units' behaviour trees (content/AI) are actions and conditions. A tree runs in every frame, also
// out of view, and only queues requests: the unit's machine starts the skills, and they walk up to their targets.
//
// Nearly all tasks work on the unit on their own object, and fail without one. A unit's tasks are made anew for each of
// its lives.
#pragma once

#include "platform/battlefield/behaviour_tree.h"

class LC_Actor_Unit;

class AI_UnitTask : public platform::Task {
public:
  void setUp() final;
  platform::TaskResult tick() final;

protected:
  virtual void _setUp(LC_Actor_Unit&) {}
  virtual bool _succeeds(LC_Actor_Unit& kUnit) = 0;

  LC_Actor_Unit* m_kUnitComponent = nullptr;  // lives as long as the tree beside it

  BOOST_DESCRIBE_CLASS(AI_UnitTask, (platform::Task), (), (), ())
};

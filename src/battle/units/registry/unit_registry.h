// The registry of all units of a battle, with the grid in which they are looked up by place. The grid is made on a
// background thread during start-up.
#pragma once

#include "platform/ground/system/background.h"

#include <memory>

class LC_ActorManager_Unit {
public:
  static LC_ActorManager_Unit* Instance();
  void AsyncInit();
  bool IsBackThreadInitFinished() const { return m_kInitWork && m_kInitWork->done(); }
  const std::string& BackThreadError() const { return m_kInitWork->error(); }  // why the grid could not be made
  void UnInit() { m_kInitWork.reset(); }
  void Update() {}
  int GetAllUnitsCount() const { return 0; }

private:
  std::shared_ptr<platform::BackgroundWork> m_kInitWork;
};

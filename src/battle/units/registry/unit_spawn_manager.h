// Spreads the appearance of many units over time: some lanes spawn one unit after the other.
#pragma once

#include "platform/ground/objects/component.h"

class LC_UnitSpawnManager : public platform::Component {
public:
  static LC_UnitSpawnManager* Instance();
  void Init(int iLaneCount) { m_iLaneCount = iLaneCount; }

private:
  int m_iLaneCount = 0;

  BOOST_DESCRIBE_CLASS(LC_UnitSpawnManager, (platform::Component), (), (), ())
};

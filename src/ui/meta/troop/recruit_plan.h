// How many units the player can recruit at once with what they own. The lowest rank is served first, and each type
// takes as many as fit into its capacity and can still be paid. Planning changes nothing.
#pragma once

#include "playerdata/commands/logic_command.h"

#include <vector>

struct RecruitPlan {
  struct Line {
    int m_iUnitTypeID = 0;
    int m_iRecruitCount = 0;  // its free capacity
    int m_iRealCount = 0;     // what is planned
  };
  std::vector<Line> m_kLines;   // in the order in which they were served
  ContentList m_kRealCostList;  // of all together, each thing once

  LC_LogicCommand::UnitCounts Counts() const;  // of the types that get any
};

RecruitPlan PlanRecruiting(std::vector<int> kUnitTypeIDs);  // types of one rank keep their order

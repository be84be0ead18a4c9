// Tests a battle beside the plan of its script, which Battle.lua would otherwise take as it is: no part is misspelt,
// the map objects and events that it names are those of the scene, and the scene's goals and counters have what keeps
// them up to date. Otherwise the battle could not be won, or would be won at once.
#pragma once

#include "platform/ground/scripts/scripts.h"

#include <map>
#include <string>

class LC_MapLogic_FightBase;

class PlanCheck {
public:
  PlanCheck();
  void Check(LC_MapLogic_FightBase& kBattle, const std::string& kScene);  // each fault is one error in the log
  platform::ScriptTable Run(const std::string& kScript);                  // as the game does; a failure tells itself

private:
  platform::Scripts m_kScripts;
  platform::ScriptTable m_kParts;
};

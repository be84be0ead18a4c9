// Tests the plan of a battle's script, which Battle.lua would otherwise take as it is: no part is misspelt, and the map
// objects and events that it names are those of the scene.
#pragma once

#include "platform/ground/scripts/scripts.h"

#include <map>
#include <string>

class LC_MapLogic_FightBase;

class PlanCheck {
public:
  PlanCheck();
  void Check(LC_MapLogic_FightBase& kBattle);  // each fault is one error in the log

private:
  platform::Scripts m_kScripts;
  platform::ScriptTable m_kParts;
};

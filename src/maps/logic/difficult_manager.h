// Which difficulty of a battle fits a given strength of troops. Still empty: there are no battles yet.
#pragma once

class LC_MapLogicDifficultManager {
public:
  static LC_MapLogicDifficultManager* Instance();
  void Init() {}
};

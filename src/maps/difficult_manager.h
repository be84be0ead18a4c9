// Which difficulty of a battle fits a given strength of troops.
#pragma once

class LC_MapLogicDifficultManager {
public:
  static LC_MapLogicDifficultManager* Instance();
  void Init() {}
};

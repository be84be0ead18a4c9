// The registry of the drops that lie in a battle.
#pragma once

class LC_DropManager {
public:
  static LC_DropManager* Instance();
  void Init() {}
  void Update() {}
};

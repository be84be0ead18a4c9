// The registry of the drops that lie in a battle. Still empty: there are no battles yet.
#pragma once

class LC_DropManager {
public:
  static LC_DropManager* Instance();
  void Init() {}
  void Update() {}
};

// The registry of running visual effects. Still empty: the first effects come with the battles.
#pragma once

class RD_GfxManager {
public:
  static RD_GfxManager* Instance();
  void Init() {}
  void Update() {}
};

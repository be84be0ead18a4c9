// The registry of running visual effects.
#pragma once

class RD_GfxManager {
public:
  static RD_GfxManager* Instance();
  void Init() {}
  void Update() {}
};

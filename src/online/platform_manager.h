// The login platforms: who the player is, and which platform said so.
#pragma once

class SDK_PlatformManager {
public:
  static SDK_PlatformManager* Instance();
  void Init() {}
  void UnInit() {}
};

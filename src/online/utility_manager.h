// Starts and stops the outside services: analytics, attribution, rewarded videos, community.
#pragma once

class SDK_UtilityManager {
public:
  static SDK_UtilityManager* Instance();
  void Init() {}
  void UnInit() {}
};

// Messages to the player, queued by channel.
#pragma once

class LC_MessageManager {
public:
  static LC_MessageManager* Instance();
  void Init() {}
};

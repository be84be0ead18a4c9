// Hands each finished request to the handler of its address. In server mode only.
#pragma once

class NW_HandlerManager {
public:
  static NW_HandlerManager* Instance();
  void Init() {}
  void Update() {}
};

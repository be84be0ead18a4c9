// The registry of the game's screens: it loads, shows, hides and updates them.
#pragma once

#include "platform/ground/component.h"
#include "ui/framework/ui_type.h"

class UI_Manager : public platform::Component {
public:
  static UI_Manager* Instance();
  void Init() {}
  bool ShowUISystem(UIType /*eUIType*/) { return false; }
  void UpdateLogic() {}

  BOOST_DESCRIBE_CLASS(UI_Manager, (platform::Component), (), (), ())
};

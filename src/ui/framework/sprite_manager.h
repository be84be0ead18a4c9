// The sprites of the interface by atlas and name.
#pragma once

#include "platform/ground/component.h"

class UI_SpriteManager : public platform::Component {
public:
  static UI_SpriteManager* Instance();
  void Init() {}
  BOOST_DESCRIBE_CLASS(UI_SpriteManager, (platform::Component), (), (), ())
};

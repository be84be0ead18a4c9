// Picks the music for each scene and moves on to another track from time to time.
#pragma once

#include "platform/ground/component.h"

class AD_BGMManager : public platform::Component {
public:
  static AD_BGMManager* Instance();
  void Init() {}
  BOOST_DESCRIBE_CLASS(AD_BGMManager, (platform::Component), (), (), ())
};

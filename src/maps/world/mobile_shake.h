// A shake of the device collects what all lands have produced.
#pragma once

#include "platform/ground/objects/component.h"

class UT_MobileShake : public platform::Component {
public:
  void frame() override;
  void Acceleration();  // takes this frame's reading
  void Vibration();     // what a shake does

  BOOST_DESCRIBE_CLASS(UT_MobileShake, (platform::Component), (Vibration), (), ())

private:
  float previousAccY = 0, currentAccY = 0, dAccY = 0;
};

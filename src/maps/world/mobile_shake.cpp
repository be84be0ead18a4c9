#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/component.h"
#include "platform/ground/system/device.h"
#include "playerdata/commands/logic_command.h"

// A shake of the device collects what all lands have produced.
class UT_MobileShake : public platform::Component {
public:
  void frame() override;
  void Acceleration();  // takes this frame's reading
  void Vibration();     // what a shake does

  BOOST_DESCRIBE_CLASS(UT_MobileShake, (platform::Component), (Vibration), (), ())

private:
  float previousAccY = 0, currentAccY = 0, dAccY = 0;
};

PLATFORM_CLASS(UT_MobileShake)

namespace {
constexpr float SHAKING_RISE = 2;  // of the reading, from one frame to the next
}

void UT_MobileShake::frame() {
  Acceleration();
  if (dAccY > SHAKING_RISE) Vibration();
}

void UT_MobileShake::Acceleration() {
  currentAccY = platform::device().accelerationY();
  dAccY = currentAccY - previousAccY;
  previousAccY = currentAccY;
}

void UT_MobileShake::Vibration() {
  platform::device().vibrate();
  LC_LogicCommand::Command_RecvWorldAreaAutoProductAll();
}

#include "maps/world/mobile_shake.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/device.h"
#include "playerdata/commands/logic_command.h"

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

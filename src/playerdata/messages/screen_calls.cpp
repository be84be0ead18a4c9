/*
 * Holds the one current LC_ScreenCalls object, a plain one until Replace installs another.
 */
#include "playerdata/messages/screen_calls.h"

#include "platform/ground/system/run.h"

namespace {
struct Present {
  std::unique_ptr<LC_ScreenCalls> kScreens = std::make_unique<LC_ScreenCalls>();
};
}  // namespace

LC_ScreenCalls& LC_ScreenCalls::Instance() { return *platform::single<Present>().kScreens; }
// This destroys the former object, so a reference from Instance must not be kept across the call.
void LC_ScreenCalls::Replace(std::unique_ptr<LC_ScreenCalls> kScreens) {
  platform::single<Present>().kScreens = std::move(kScreens);
}

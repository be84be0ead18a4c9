/*
 * Turns seconds into text, rounding first and splitting by 100 afterwards, so 99.6 carries over to
 * "1:00".
 */
#include "tools/common/tool_widgets.h"

#include "platform/ground/description/class_registration.h"

#include <cmath>
#include <cstdio>

PLATFORM_CLASS(UI_Tab_Still)

std::string FormatSeconds(float fSeconds) {
  const long iWhole = std::lround(fSeconds);
  char kText[32];
  std::snprintf(kText, sizeof kText, "%ld:%02ld", iWhole / 100, iWhole % 100);
  return kText;
}

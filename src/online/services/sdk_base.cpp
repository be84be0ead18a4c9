/*
 * Joins a record and its arguments into one debug line, each argument closed by a bar: "Sent" with
 * "a" and "b" ends as "Sent  Params:a|b|".
 */
#include "online/services/sdk_base.h"

#include "core/debug/debug.h"
#include "platform/ground/system/calendar.h"

void SDK_Base::_recordDebugLog(const std::string& kRecord, const std::vector<std::string>& kArguments) {
  if (!GS_Debug::DebugModel()) return;
  std::string kText = "[" + platform::formatLocal(platform::localNow(), "yyyy_MM_dd_HH_mm_ss") + "]:" + kRecord;
  if (!kArguments.empty()) kText += "  Params:";
  for (const std::string& kArgument : kArguments) kText += kArgument + "|";
  GS_Debug::Log(kText);
}

/*
 * Puts the presentation's complaints into the error log, repeated ones only once.
 */
#include "presentation/complaints.h"

#include "core/debug/debug.h"
#include "platform/ground/system/news.h"

#include <string>

void RD_Helper::LogErrorOnce(std::string_view kText, std::string_view kName) {
  // Text and name joined are the key, so each faulty name gets its own line.
  const std::string kLine = std::string(kText).append(kName);
  if (platform::isNews(kLine)) GS_Debug::LogError(kLine);
}

void RD_Helper::RefuseAuthoring() { GS_Debug::LogError("Don't Use This API in runtime"); }

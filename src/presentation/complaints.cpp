#include "presentation/complaints.h"

#include "core/debug/debug.h"
#include "platform/ground/system/singles.h"

#include <set>
#include <string>

namespace {
struct Complaints {
  std::set<std::string> m_kLogged;
};
}  // namespace

void RD_Helper::LogErrorOnce(std::string_view kText, std::string_view kName) {
  const auto [kLine, bNew] = platform::single<Complaints>().m_kLogged.insert(std::string(kText).append(kName));
  if (bNew) GS_Debug::LogError(*kLine);
}

void RD_Helper::RefuseAuthoring() { GS_Debug::LogError("Don't Use This API in runtime"); }

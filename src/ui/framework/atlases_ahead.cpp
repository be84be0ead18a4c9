#include "ui/framework/atlases_ahead.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_AtlasesAhead)

void UI_AtlasesAhead::firstFrame() {
  for (const std::string& kPath : m_kAtlasPaths) m_kRequests.push_back(platform::loadAsync<platform::Atlas>(kPath));
}

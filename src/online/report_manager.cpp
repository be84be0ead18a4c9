/*
 * Puts events into a waiting map, one entry for each target platform. Each entry gets a fresh ID
 * from a shared counter, which is both its key and its first field.
 */
#include "online/report_manager.h"

#include "core/manager.h"

UT_ReportManager* UT_ReportManager::Instance() { return TheManager<UT_ReportManager>(); }

void UT_ReportManager::ReportEventAsync(ReportType eReportType, ReportPlatform eTargetPlatform) {
  const uint32_t uiID = ++m_uiLastID;
  m_kWaitReportMap[uiID] = {uiID, {}, eReportType, eTargetPlatform, {}};
}

void UT_ReportManager::ReportToAnalyticsAndAttribution(ReportType eReportType) {
  ReportEventAsync(eReportType, RP_FIRE_BASE);
  ReportEventAsync(eReportType, RP_APPSFLYER);
}

// One call makes two entries, both of type RT_CUSTOM, so the name tells events apart.
void UT_ReportManager::ReportCustomEvent(const std::string& kEventName, const std::vector<Parameter>& kParameters) {
  for (ReportPlatform ePlatform : {RP_FIRE_BASE, RP_TALKING_DATA}) {
    const uint32_t uiID = ++m_uiLastID;
    m_kWaitReportMap[uiID] = {uiID, kEventName, RT_CUSTOM, ePlatform, kParameters};
  }
}

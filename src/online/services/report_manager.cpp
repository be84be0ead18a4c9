/*
 * Turns queued reports into calls on the wrappers that SDK_UtilityManager holds. The reporting
 * methods build an entry and leave it to _queue, which numbers it. OnUpdate walks the waiting
 * entries in the order of their numbers, asks _canUse about the target of each, and gives the
 * usable ones to Send. Send parts custom events, which bring their own name and parameters, from
 * predefined ones, which it looks up in EVENTS and whose facts are gathered at that point. An
 * entry whose service is not ready stays in the map and is tried again at the next pass.
 */
#include "online/services/report_manager.h"

#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/helpers/manager.h"
#include "core/shared/time_manager.h"
#include "online/services/utility_appsflyer.h"
#include "online/services/utility_fire_base.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_talking_data.h"
#include "online/sign_in/platform_manager.h"
#include "platform/ground/description/description.h"
#include "platform/ground/system/game_clock.h"

namespace {

using Manager = UT_ReportManager;

// The comparison in OnUpdate is strict: after a pass at 10.0 an update at 11.0 still waits, and
// one at 11.02 sends.
constexpr float PASS_SECONDS = 1;

// What an event tells, under the names that the two services know it by.
struct Fact {
  const char* kProductName;
  const char* kAttributionName;
  // SendToAppsflyer reads text and int64_t only. A double in an event that has an attribution name
  // would make std::get throw there.
  std::variant<std::string, int64_t, double> kValue;
};
using Facts = std::vector<Fact>;

Facts ClockFacts() {
  const UT_TimeManager* kTime = UT_TimeManager::Instance();
  // Without a time manager the event still goes out, with an empty text for the time.
  return {{"Open_GMT_Time", "af_client_gmt_time", kTime ? kTime->GetClientGMTTime() : std::string()}};
}

Facts AccountFacts() {
  return {{"Account_Platform", "af_account_platform",
           platform::enumText(SDK_PlatformManager::Instance()->CurrentSDKPlatform())}};
}

Facts DeviceFacts() {
  const UT_DeviceInformation& kDevice = *UT_DeviceInformation::Instance();
  // The braces of int64_t{...} accept only conversions that cannot lose a value, so a getter
  // changed to a wider or floating type fails to compile instead of being cut.
  return {
    {"Device_ID", "af_device_id", kDevice.DeviceID()},
    {"Device_Mode", "af_device_mode", kDevice.DeviceMode()},
    {"Device_OS_Version", "af_device_os_version", kDevice.OSVersion()},
    {"Device_Processor_Type", "af_device_processor_type", kDevice.ProcessorType()},
    {"Device_Processor_Count", "af_device_processor_count", int64_t{kDevice.ProcessorCount()}},
    {"Device_Processor_Frequency", "af_device_processor_frequency", int64_t{kDevice.ProcessorFrequency()}},
    {"Device_Graphics_Name", "af_graphics_name", kDevice.GraphicsName()},
    {"Device_System_Memory_Size", "af_device_system_memory_size", int64_t{kDevice.SystemMemorySize()}},
    {"Device_Graphics_Memory_Size", "af_device_grahpic_memory_size", int64_t{kDevice.GraphicMemorySize()}},
  };
}

// A predefined event by its names at the two services. One that is not named here is not sent.
struct EventNames {
  Manager::ReportType eType;
  const char* kProductEvent;      // none: the service has a name of its own for it
  const char* kAttributionEvent;  // none: not for this service
  // Null for an event that is only a name. It is called once for each service at sending, so the
  // two reports of one event can carry different clock times.
  Facts (*kFacts)() = nullptr;
};
// The order of the rows has no meaning, since Send compares types. A report of a type without a
// row, such as RT_LAUNCHER_START, still leaves the queue.
constexpr EventNames EVENTS[] = {
  {Manager::RT_APP_OPEN, nullptr, "af_app_open", ClockFacts},
  {Manager::RT_START_DOWNLOAD_OBB, "Start_Download_OBB", nullptr},
  {Manager::RT_OBB_DOWNLOAD_SUCCESS, "Download_OBB_Success", nullptr},
  {Manager::RT_START_GAME_INIT, "Start_Game_Init", "af_start_init_game"},
  {Manager::RT_GAME_INIT_SUCCESS, "Game_Init_Success", "af_init_game_success"},
  {Manager::RT_START_GAME_LOGIN, "Start_Login_Game", "af_start_login_game"},
  {Manager::RT_GAME_LOGIN_ERROR, "Login_Game_Error", "af_login_game_error"},
  {Manager::RT_GAME_LOGIN_SUCCESS, "Login_Game_Success", "af_login_game_success", AccountFacts},
  {Manager::RT_START_PLAY_VIDORA_ADS, "Start_Play_Unit_Ads", "af_start_play_vidora_ads"},
  {Manager::RT_PLAY_VIDORA_ADS_FAILED, "Play_Unit_Ads_Failed", "af_play_vidora_ads_failed"},
  {Manager::RT_PLAY_VIDORA_ADS_SKIPPED, "Play_Unit_Ads_Skipped", "af_play_vidora_ads_skipped"},
  {Manager::RT_PLAY_VIDORA_ADS_FINISHED, "WatchAdvertisment", "WatchAdvertisment"},
  {Manager::RT_DEVICE_INFORMATION, "Device_Info", "af_device_info", DeviceFacts},
};

void SendToFireBase(const std::string& kEventName, const SDK_Utility_FireBase::Parameters& kParameters) {
  SDK_Utility_FireBase& kAnalytics = *SDK_UtilityManager::Instance()->m_kSDK_FireBase;
  // Both overloads end in the same _logEvent, the first with an empty list. They differ in the
  // debug line that they leave.
  if (kParameters.empty()) kAnalytics.AnalyticsLogEvent(kEventName);
  else kAnalytics.AnalyticsLogEvent(kEventName, kParameters);
}

void SendToFireBase(const EventNames& kEvent) {
  SDK_Utility_FireBase::Parameters kParameters;
  // The list is a temporary that lives as long as the loop, so its values can be moved out instead
  // of copied.
  if (kEvent.kFacts)
    for (Fact& kFact : kEvent.kFacts()) kParameters.push_back({kFact.kProductName, std::move(kFact.kValue)});
  // RT_APP_OPEN is the one row without a product name. Its name comes from the service itself.
  if (kEvent.kProductEvent) SendToFireBase(kEvent.kProductEvent, kParameters);
  else SendToFireBase(OutsideServices::Instance().m_kProductAnalytics->AppOpenEvent(), kParameters);
}

void SendToAppsflyer(const EventNames& kEvent) {
  // The report counts as done all the same: RT_START_DOWNLOAD_OBB queued for both services takes
  // two entries, and only product analytics hears of it.
  if (!kEvent.kAttributionEvent) return;
  SDK_Utility_Appsflyer& kAttribution = *SDK_UtilityManager::Instance()->m_kSDK_Appsflyer;
  if (!kEvent.kFacts) return kAttribution.TrackEvent(kEvent.kAttributionEvent, "");
  TextMap kValues;
  for (const Fact& kFact : kEvent.kFacts()) {
    const auto* kText = std::get_if<std::string>(&kFact.kValue);
    // This service takes text alone, so a count of 8 is sent as "8".
    kValues[kFact.kAttributionName] = kText ? *kText : std::to_string(std::get<int64_t>(kFact.kValue));
  }
  kAttribution.TrackRichEvent(kEvent.kAttributionEvent, kValues);
}

// Picks the type that game analytics sees for the 64 stored bits. A PK_INT value has to fit 32
// bits, as 4294967297 would arrive as 1. With PK_ULONG a stored -1 becomes 18446744073709551615.
GameAnalytics::EventValue ValueOf(const Manager::Parameter& kParameter) {
  switch (kParameter.m_eKind) {
    case Manager::PK_LONG: return kParameter.m_lValue;
    case Manager::PK_ULONG: return static_cast<uint64_t>(kParameter.m_lValue);
    default: return static_cast<int32_t>(kParameter.m_lValue);
  }
}

void SendCustom(const Manager::ReportEntry& kEntry) {
  if (kEntry.m_eTargetPlatform == Manager::RP_FIRE_BASE) {
    SDK_Utility_FireBase::Parameters kParameters;
    for (const auto& [kName, lValue, eKind] : kEntry.m_kParameters) kParameters.push_back({kName, lValue});
    SendToFireBase(kEntry.m_kEventName, kParameters);
  } else if (kEntry.m_eTargetPlatform == Manager::RP_TALKING_DATA) {
    GameAnalytics::EventValues kValues;
    // Values are filed by name, so of two parameters with the same name the later one stands. The
    // list for FireBase above keeps both.
    for (const auto& kParameter : kEntry.m_kParameters) kValues[kParameter.m_kName] = ValueOf(kParameter);
    SDK_UtilityManager::Instance()->m_kSDK_TalkingData->OnEvent(kEntry.m_kEventName, kValues);
  }
}

void Send(const Manager::ReportEntry& kEntry) {
  if (kEntry.m_eReportType == Manager::RT_CUSTOM) return SendCustom(kEntry);
  for (const EventNames& kEvent : EVENTS) {
    // The search goes on after a match. Each type has one row now, and a second row for it would
    // send a second event.
    if (kEvent.eType != kEntry.m_eReportType) continue;
    if (kEntry.m_eTargetPlatform == Manager::RP_FIRE_BASE) SendToFireBase(kEvent);
    if (kEntry.m_eTargetPlatform == Manager::RP_APPSFLYER) SendToAppsflyer(kEvent);
  }
}

}  // namespace

UT_ReportManager* UT_ReportManager::Instance() { return TheManager<UT_ReportManager>(); }

// ---- Queueing

void UT_ReportManager::_queue(ReportEntry kEntry) {
  kEntry.m_uiID = ++m_uiLastID;
  // std::move is only a cast here, and the entry is emptied by the assignment itself, after the
  // key was read. Keys count up from 1, so the map keeps the order of reporting.
  m_kWaitReportMap[kEntry.m_uiID] = std::move(kEntry);
}

void UT_ReportManager::ReportEventAsync(ReportType eReportType, ReportPlatform eTargetPlatform) {
  _queue({.m_eReportType = eReportType, .m_eTargetPlatform = eTargetPlatform});
}

void UT_ReportManager::ReportEventAsync(ReportPlatform eTargetPlatform, const std::string& kEventName) {
  // The type stays at its default RT_CUSTOM, which is what leads Send to SendCustom. The two
  // methods below rely on the same default.
  _queue({.m_kEventName = kEventName, .m_eTargetPlatform = eTargetPlatform});
}

void UT_ReportManager::ReportEventAsync_ToFireBase(const std::string& kEventName,
                                                   const std::vector<Parameter>& kParameters) {
  _queue({.m_kEventName = kEventName, .m_eTargetPlatform = RP_FIRE_BASE, .m_kParameters = kParameters});
}

void UT_ReportManager::ReportEventAsync_ToTalkingData(const std::string& kEventName,
                                                      const std::vector<Parameter>& kParameters) {
  _queue({.m_kEventName = kEventName, .m_eTargetPlatform = RP_TALKING_DATA, .m_kParameters = kParameters});
}

void UT_ReportManager::ReportToAnalyticsAndAttribution(ReportType eReportType) {
  // Two entries with numbers of their own, so they leave independently: if only Appsflyer is
  // ready, its report goes and the one for FireBase waits.
  ReportEventAsync(eReportType, RP_FIRE_BASE);
  ReportEventAsync(eReportType, RP_APPSFLYER);
}

void UT_ReportManager::ReportCustomEvent(const std::string& kEventName, const std::vector<Parameter>& kParameters) {
  ReportEventAsync_ToFireBase(kEventName, kParameters);
  ReportEventAsync_ToTalkingData(kEventName, kParameters);
}

// ---- Sending

void UT_ReportManager::OnUpdate() {
  // Returning before the time is touched lets a report that follows a quiet spell go out at the
  // next update.
  if (m_kWaitReportMap.empty()) return;
  const double fNow = platform::realTime();
  if (fNow <= m_fLastReportTime + PASS_SECONDS) return;
  m_fLastReportTime = fNow;

  m_kReportedIDList.clear();
  for (const auto& [uiID, kEntry] : m_kWaitReportMap) {
    // A skipped entry has no limit on its waiting, and its check logs one warning at every pass.
    if (!_canUse(kEntry.m_eTargetPlatform)) continue;
    Send(kEntry);
    // Send gives no result, so an entry is done once it was handed over. Erasing it here would
    // invalidate the iterator that the loop stands on, hence the list.
    m_kReportedIDList.push_back(uiID);
  }
  for (const uint32_t uiID : m_kReportedIDList) m_kWaitReportMap.erase(uiID);
}

bool UT_ReportManager::_canUse(ReportPlatform ePlatform) const {
  switch (ePlatform) {
    case RP_FIRE_BASE: return CanUseFireBase();
    case RP_APPSFLYER: return CanUseAppsflyer();
    case RP_TALKING_DATA: return CanUseTalkingData();
  }
  return false;
}

// Asks for Available rather than IsInit, because FireBase is initialised before its dependency
// check has answered. The other two services are judged by IsInit alone.
bool UT_ReportManager::CanUseFireBase() const {
  if (SDK_UtilityManager::Instance()->m_kSDK_FireBase->Available()) return true;
  GS_Debug::LogWarning("Warning: The FireBase SDK is not available,can not report event to FireBase Event Center.");
  return false;
}

bool UT_ReportManager::CanUseAppsflyer() const {
  if (SDK_UtilityManager::Instance()->m_kSDK_Appsflyer->IsInit()) return true;
  GS_Debug::LogWarning("Warning: The Appsflyer SDK is not available,can not report event to Appsflyer Event Center.");
  return false;
}

bool UT_ReportManager::CanUseTalkingData() const {
  if (SDK_UtilityManager::Instance()->m_kSDK_TalkingData->IsInit()) return true;
  GS_Debug::LogWarning("Warning: The TalkingData SDK is not Init,can not report event to TalkingData Event Center.");
  return false;
}

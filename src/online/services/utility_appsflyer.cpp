/*
 * Starts the install attribution service and passes events on to it. Init provides the scene
 * object that the service calls back, sets the options, starts the service and only then raises
 * m_bInit. The tracking methods do not look at that flag, so callers ask IsInit first, as the
 * report queue does.
 */
#include "online/services/utility_appsflyer.h"

#include "core/debug/debug.h"
#include "core/main/build_config.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/settings.h"

PLATFORM_CLASS(AppsFlyerTrackerCallbacks)

namespace {
constexpr const char* CALLBACK_OBJECT = "AppsFlyerTrackerCallbacks";
constexpr bool COLLECT_IMEI = true;
InstallAttribution& Service() { return *OutsideServices::Instance().m_kInstallAttribution; }
}  // namespace

void SDK_Utility_Appsflyer::Init() {
  m_kTrackerCallback = platform::findFirst<AppsFlyerTrackerCallbacks>();
  // A component already in the scene is used again, so a repeated Init adds no second one.
  if (!m_kTrackerCallback) m_kTrackerCallback = platform::makeObject(CALLBACK_OBJECT).add<AppsFlyerTrackerCallbacks>();

  const std::string kDevKey = platform::deployment("AppsflyerDevKey");
  Service().SetDevKey(kDevKey);
  Service().SetDebug(GS_Debug::DebugModel());
  Service().SetAppID(std::string(UT_GameConfiguration::PackageIdenification));
  Service().SetCollectIMEI(COLLECT_IMEI);
  // The name is taken from the object in use, since one that was found may be called something
  // other than CALLBACK_OBJECT.
  Service().Start(kDevKey, m_kTrackerCallback->object().name);
  m_bInit = true;
  if (GS_Debug::DebugModel()) GS_Debug::Log("Appsflyer SDK Init Success.");
}

void SDK_Utility_Appsflyer::UnInit() {
  SDK_Base::UnInit();
  // From here on CanUseAppsflyer says no, and reports for this service wait in the queue.
  m_bInit = false;
}

void SDK_Utility_Appsflyer::TrackEvent(const std::string& kEventName, const std::string& kEventValue) {
  Service().TrackEvent(kEventName, kEventValue);
  if (!GS_Debug::DebugModel()) return;
  GS_Debug::Log("Appsflyer track event,event name:", kEventName, "|event value:", kEventValue);
}

void SDK_Utility_Appsflyer::TrackRichEvent(const std::string& kEventName, const TextMap& kEventValues) {
  Service().TrackRichEvent(kEventName, kEventValues);
  if (!GS_Debug::DebugModel()) return;
  std::string kText;
  for (const auto& [kKey, kValue] : kEventValues) kText += "key:" + kKey + "|value:" + kValue + "|";
  GS_Debug::Log("Appsflyer track event,event name:", kEventName, "|event value:", kText);
}

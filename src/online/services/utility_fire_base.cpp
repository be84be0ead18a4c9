/*
 * Sends named events to product analytics once its dependency check has succeeded. Init only
 * prepares the wrapper. Authenticate starts the check, whose answer _checked writes into the
 * shared Check that Available reads. Every AnalyticsLogEvent overload goes through _logEvent,
 * which lets an event pass only when the wrapper is initialised and the check was positive.
 */
#include "online/services/utility_fire_base.h"

#include "core/debug/debug.h"
#include "platform/ground/basics/text.h"

namespace {
ProductAnalytics& Service() { return *OutsideServices::Instance().m_kProductAnalytics; }
}  // namespace

void SDK_Utility_FireBase::Init() {
  m_kCheck = std::make_shared<Check>();
  _recordDebugLog("FireBase SDK Init");
  m_bInit = true;
}

void SDK_Utility_FireBase::UnInit() {
  SDK_Base::UnInit();
  // A fresh Check makes Available false at once. An answer still under way writes into the old
  // one, which its callback keeps alive, and so cannot switch a stopped wrapper on again.
  m_kCheck = std::make_shared<Check>();
  _recordDebugLog("FireBase SDK UnInit");
  m_bInit = false;
}

void SDK_Utility_FireBase::Authenticate(std::function<void(bool)> kCallback) {
  if (GS_Debug::DebugModel()) GS_Debug::Log("Start Authenticate FireBase SDK.");
  // The callback holds the Check and not this, so it can outlive the wrapper. bInit is the state
  // when the check was started, not when it is answered. kCallback runs on the thread that brings
  // the answer, and also after UnInit.
  const std::string kError = Service().CheckDependencies(
    [kCheck = m_kCheck, bInit = m_bInit, kCallback = std::move(kCallback)](const std::string& kStatus) {
      _checked(*kCheck, kStatus);
      const bool bAvailable = kCheck->m_bAvailable;
      _recordDebugLog("FireBase Authenticate Callback,status:" + kStatus,
                      {"InitState:" + platform::toText(bInit), "Available:" + platform::toText(bAvailable)});
      if (kCallback) kCallback(bAvailable);
    });
  if (!kError.empty()) _recordDebugLog("FireBase SDK Authenticate Error!!! Error Message:" + kError);
}

void SDK_Utility_FireBase::_checked(Check& kCheck, const std::string& kStatus) {
  if (kStatus != ProductAnalytics::AVAILABLE) {
    kCheck.m_bAvailable = false;
    return GS_Debug::LogError("Could not resolve all Firebase dependencies: ", kStatus);
  }
  if (GS_Debug::DebugModel())
    GS_Debug::Log("<color=green>FireBase SDK Init Success,eDependencyStatus:", kStatus, "</color>");
  kCheck.m_kFireBaseApp = Service().DefaultApp();
  // Set last: the flag is atomic, so a thread that reads true also sees the app stored before it.
  kCheck.m_bAvailable = true;
}

void SDK_Utility_FireBase::_logEvent(const std::string& kEventName, const Parameters& kParameters) {
  if (m_bInit && Available()) return Service().LogEvent(kEventName, kParameters);
  // The event is dropped here, not kept for later. Waiting for the service is the work of the
  // report queue.
  GS_Debug::LogError("LogEvent Error!!! FireBase sdk is not available.LogEventName:", kEventName);
}

void SDK_Utility_FireBase::AnalyticsLogEvent(const std::string& kEventName) {
  _logEvent(kEventName, {});
  _recordDebugLog("Analytics Log Event:" + kEventName);
}

void SDK_Utility_FireBase::AnalyticsLogEvent(const std::string& kEventName, const std::string& kParamName,
                                             float fParamValue) {
  // The value is widened to double for the service, while the debug line shows the float as it was
  // given.
  _logOneParameter(kEventName, {kParamName, double{fParamValue}}, "fParamValue:" + platform::toText(fParamValue));
}

void SDK_Utility_FireBase::AnalyticsLogEvent(const std::string& kEventName, const std::string& kParamName,
                                             int iParamValue) {
  _logOneParameter(kEventName, {kParamName, int64_t{iParamValue}}, "iParamValue:" + std::to_string(iParamValue));
}

void SDK_Utility_FireBase::AnalyticsLogEvent(const std::string& kEventName, const std::string& kParamName,
                                             const std::string& kParamValue) {
  _logOneParameter(kEventName, {kParamName, kParamValue}, "kParamValue:" + kParamValue);
}

// kRecord is the value already written as text with its label, so that one method can serve all
// three value types.
void SDK_Utility_FireBase::_logOneParameter(const std::string& kEventName,
                                            const ProductAnalytics::Parameter& kParameter, const std::string& kRecord) {
  _logEvent(kEventName, {kParameter});
  _recordDebugLog("FireBase Analytics Log Event:" + kEventName, {"kParamName:" + kParameter.m_kName, kRecord});
}

void SDK_Utility_FireBase::AnalyticsLogEvent(const std::string& kEventName, const Parameters& kParameters) {
  _logEvent(kEventName, kParameters);
  _recordDebugLog("FireBase Analytics Rich Log Event.EventName:" + kEventName);
}

/*
 * Shows rewarded videos and tells both the caller and the reports how each one ended. ShowAd
 * stores the caller's callbacks and hands the service a function that leads to _showResult; that
 * one reports the result, runs the callback that belongs to it and then the one to continue with.
 * Init prepares the service and does nothing when it is initialized already.
 */
#include "online/services/utility_vidora_ads.h"

#include "core/debug/debug.h"
#include "online/services/report_manager.h"
#include "platform/ground/system/settings.h"

namespace {

constexpr bool TEST_MODE = false;
constexpr const char* NO_GAME_ID = "0000000";  // enough for the local stand-in

RewardedVideo& Service() { return *OutsideServices::Instance().m_kRewardedVideo; }

void Report(UT_ReportManager::ReportType eType) {
  UT_ReportManager::Instance()->ReportToAnalyticsAndAttribution(eType);
}

// A copy is called: the callback may show the next video and so replace itself.
void Call(SDK_Utility_VidoraAds::Callback kCallback) {
  if (kCallback) kCallback();
}

std::optional<std::string> Placement(const std::string& kPlacementID) {
  // No value stands for an empty id, so the service is never asked for a placement named "".
  return kPlacementID.empty() ? std::nullopt : std::optional(kPlacementID);
}

}  // namespace

void SDK_Utility_VidoraAds::Init() {
  if (Service().IsInitialized()) return;
  std::string kGameID = platform::deployment("VidoraGameID");
  // From here on the id is never empty, so a deployment without one does not stop Init.
  if (kGameID.empty()) kGameID = NO_GAME_ID;
  if (!Service().IsSupported())
    return GS_Debug::LogError("Vidora Ads is not support this platform or game id is null or empty.");
  Service().Init(kGameID, TEST_MODE);
  GS_Debug::Log("Vidora Ads init:", Service().IsInitialized(), ",test mode:", TEST_MODE);
}

bool SDK_Utility_VidoraAds::IsSupported() const { return Service().IsSupported(); }
bool SDK_Utility_VidoraAds::IsInitialized() const { return Service().IsInitialized(); }
bool SDK_Utility_VidoraAds::IsShowing() const { return Service().IsShowing(); }
bool SDK_Utility_VidoraAds::IsReady(const std::string& kPlacementID) const {
  return Service().IsReady(Placement(kPlacementID));
}

void SDK_Utility_VidoraAds::ShowAd(const std::string& kPlacementID, Callback kFinished, Callback kSkipped,
                                   Callback kFailed, Callback kContinue) {
  m_kFinishedCallback = std::move(kFinished);
  m_kSkippedCallback = std::move(kSkipped);
  m_kFailedCallback = std::move(kFailed);
  m_kContinueCallback = std::move(kContinue);
  // Counts the attempt, not the showing: when no video is ready, this report is followed at once
  // by the failed one below.
  Report(UT_ReportManager::RT_START_PLAY_VIDORA_ADS);
  if (IsReady(kPlacementID)) {
    GS_Debug::Log("Showing ad now...");
    return Service().Show(Placement(kPlacementID),
                          WhileInUse([this](RewardedVideo::Result eResult) { _showResult(eResult); }));
  }
  Report(UT_ReportManager::RT_PLAY_VIDORA_ADS_FAILED);
  GS_Debug::LogWarning("Unable to show ad. The ad placement id ", kPlacementID.empty() ? "default" : kPlacementID,
                       " is not ready.");
}

void SDK_Utility_VidoraAds::_showResult(RewardedVideo::Result eResult) {
  switch (eResult) {
    case RewardedVideo::FAILED:
      Report(UT_ReportManager::RT_PLAY_VIDORA_ADS_FAILED);
      Call(m_kFailedCallback);
      break;
    case RewardedVideo::SKIPPED:
      Report(UT_ReportManager::RT_PLAY_VIDORA_ADS_SKIPPED);
      Call(m_kSkippedCallback);
      break;
    case RewardedVideo::FINISHED:
      Report(UT_ReportManager::RT_PLAY_VIDORA_ADS_FINISHED);
      Call(m_kFinishedCallback);
      break;
    // An unknown result runs none of the three callbacks above, but kContinue still follows, so a
    // game that waits for it goes on.
    default: GS_Debug::LogError("The ad show result is unknow.");
  }
  Call(m_kContinueCallback);
}

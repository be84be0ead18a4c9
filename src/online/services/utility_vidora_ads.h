// Rewarded videos. Each show replaces the callbacks of the one before, so the end of an earlier show
// reaches those of the later one.
#pragma once

#include "online/services/outside_services.h"
#include "online/services/sdk_base.h"

class SDK_Utility_VidoraAds : public SDK_Base {
public:
  using Callback = std::function<void()>;

  void Init() override;
  bool IsSupported() const;
  bool IsInitialized() const;
  bool IsShowing() const;
  bool IsReady(const std::string& kPlacementID = {}) const;  // empty: the service's own placement

  // After the end of a video comes the callback for its result, then kContinue. Without a ready video none comes.
  void ShowAd(const std::string& kPlacementID = {}, Callback kFinished = {}, Callback kSkipped = {},
              Callback kFailed = {}, Callback kContinue = {});

private:
  void _showResult(RewardedVideo::Result eResult);
  Callback m_kFinishedCallback, m_kSkippedCallback, m_kFailedCallback, m_kContinueCallback;
};

// The outside services that the game reports to and plays with, each behind a wrapper of its own: product analytics,
// rewarded videos, community, install attribution and game analytics.
#pragma once

#include <functional>
#include <memory>

class SDK_Utility_Appsflyer;
class SDK_Utility_FireBase;
class SDK_Utility_KTPlay;
class SDK_Utility_TalkingData;
class SDK_Utility_VidoraAds;

class SDK_UtilityManager {
public:
  static SDK_UtilityManager* Instance();
  SDK_UtilityManager();
  ~SDK_UtilityManager();
  void Init();
  void OnUpdate(double fCurrentTime);  // only install attribution is told the time
  void UnInit();
  void AuthenticateFireBase(std::function<void(bool bAvailable)> kCallback);
  bool CanUseKTPlay() const;

  const std::unique_ptr<SDK_Utility_FireBase> m_kSDK_FireBase;
  const std::unique_ptr<SDK_Utility_VidoraAds> m_kSDK_VidoraAds;
  const std::unique_ptr<SDK_Utility_KTPlay> m_kSDK_KTPlay;
  const std::unique_ptr<SDK_Utility_Appsflyer> m_kSDK_Appsflyer;
  const std::unique_ptr<SDK_Utility_TalkingData> m_kSDK_TalkingData;
};

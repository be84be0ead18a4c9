// The outside services that the game reports to and plays with, each behind a wrapper of its own: product analytics,
// rewarded videos, community, install attribution and game analytics.
#pragma once

#include "online/utility_appsflyer.h"
#include "online/utility_fire_base.h"
#include "online/utility_ktplay.h"
#include "online/utility_talking_data.h"
#include "online/utility_vidora_ads.h"

class SDK_UtilityManager {
public:
  static SDK_UtilityManager* Instance();
  void Init();
  void UnInit();
  void AuthenticateFireBase(std::function<void(bool bAvailable)> kCallback);
  bool CanUseKTPlay() const { return m_kSDK_KTPlay->KTPlayEnable(); }

  const std::unique_ptr<SDK_Utility_FireBase> m_kSDK_FireBase = std::make_unique<SDK_Utility_FireBase>();
  const std::unique_ptr<SDK_Utility_VidoraAds> m_kSDK_VidoraAds = std::make_unique<SDK_Utility_VidoraAds>();
  const std::unique_ptr<SDK_Utility_KTPlay> m_kSDK_KTPlay = std::make_unique<SDK_Utility_KTPlay>();
  const std::unique_ptr<SDK_Utility_Appsflyer> m_kSDK_Appsflyer = std::make_unique<SDK_Utility_Appsflyer>();
  const std::unique_ptr<SDK_Utility_TalkingData> m_kSDK_TalkingData = std::make_unique<SDK_Utility_TalkingData>();
};

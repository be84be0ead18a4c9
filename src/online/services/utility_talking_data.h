// Game analytics: the player's account and what happens in play. It starts when the player enters the game from the
// login screen; until then it takes nothing.
#pragma once

#include "online/services/outside_services.h"
#include "online/services/sdk_base.h"
#include "online/sign_in/platform_base.h"

class SDK_Utility_TalkingData : public SDK_Base {
public:
  void UnInit() override;
  void InitTalkingDataSDK(const std::string& kAccountID);  // empty: the account of the device
  void SetAccountName(const std::string& kName);
  void SetAccountType(SDK_Define::SDKPlatform ePlatform);
  void SetGameLevel(int iLevel);
  void OnEvent(const std::string& kEventName, const GameAnalytics::EventValues& kValues);

private:
  std::shared_ptr<GameAnalytics::Account> m_kAccount;
};

// Signs in with the games service. Its last id token stays in the store for credentials until the player signs out.
#pragma once

#include "online/sign_in/platform_base.h"

class SDK_Platform_GooglePlay : public SDK_PlatformBase {
public:
  SDK_Platform_GooglePlay() : SDK_PlatformBase(SDK_Define::SPT_GOOGLE_PLAY) {}
  void Init() override;
  void SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) override;
  void SignOut() override;

private:
  void _authenticated(bool bSuccess, const std::string& kError);
  void _getPlatformUserInfo() override;
  void _clearLocalData() override;
};

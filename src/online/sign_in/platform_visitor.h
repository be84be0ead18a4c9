// Play without an outside account. Every sign-in makes a new visitor.
#pragma once

#include "online/sign_in/platform_base.h"

class SDK_Platform_Visitor : public SDK_PlatformBase {
public:
  SDK_Platform_Visitor() : SDK_PlatformBase(SDK_Define::SPT_VISITOR) {}
  void Init() override;
  void SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) override;
  void SignOut() override;
};

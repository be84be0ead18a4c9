// The login platforms behind one door: who the player is, and which platform said so. The last platform used is
// remembered beyond the run.
#pragma once

#include "online/sign_in/platform_base.h"

#include <memory>

class SDK_Platform_Facebook;
class SDK_Platform_GooglePlay;
class SDK_Platform_Visitor;

class SDK_PlatformManager {
public:
  using CompleteCallback = SDK_PlatformBase::CompleteCallback;
  using Callback = std::function<void()>;
  static SDK_PlatformManager* Instance();
  SDK_PlatformManager();
  ~SDK_PlatformManager();
  void Init();
  void UnInit();

  // Calls nobody back for the platform that the player is signed in with already, nor for one that is not offered.
  void SignIn(SDK_Define::SDKPlatform eSDKPlatform, CompleteCallback kCompleteCallback, Callback kFailureCallback);
  void SignOut();

  SDK_Define::SDKPlatform CurrentSDKPlatform() const { return m_eCurrentSDKPlatform; }
  bool IsAvailable(SDK_Define::SDKPlatform ePlatform) const;  // its service is there to be asked
  int LastLoginPlatform() const;                              // -1: none yet
  void SetLastLoginPlatform(int iPlatform);

  // Of the visitor while nobody is signed in.
  std::string GetCurrentPlatformUserID() const;
  std::string GetCurrentPlatformUserName() const;
  platform::TextureRef GetCurrentPlatformUserHeadTexture() const;

  bool FacebookShareEnable() const { return true; }
  bool TwitterShareEnable() const { return false; }
  void ShareLinkFacebook(const std::string& kTitle, const std::string& kDescript, Callback kSuccessCallback,
                         Callback kFailureCallback);
  void ShareTwitter(const std::string& /*kContent*/, const std::string& /*kPhotoURL*/, const std::string& /*kHashtags*/,
                    Callback /*kSuccess*/, Callback /*kFailure*/, Callback /*kCancel*/) {}

private:
  SDK_PlatformBase* _platform(SDK_Define::SDKPlatform ePlatform) const;  // none for those that are not offered

  const std::unique_ptr<SDK_Platform_GooglePlay> m_kSDKGooglePlay;
  const std::unique_ptr<SDK_Platform_Facebook> m_kSDKFacebook;
  const std::unique_ptr<SDK_Platform_Visitor> m_kSDKVisitor;
  SDK_Define::SDKPlatform m_eCurrentSDKPlatform = SDK_Define::SPT_NONE;
};

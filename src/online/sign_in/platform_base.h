// A login platform: it tells who the player is. What it signs in with is a secret, kept in the store for credentials
// and never logged.
#pragma once

#include "online/services/sdk_base.h"
#include "platform/picture/texture.h"

#include <boost/describe.hpp>
#include <functional>
#include <string>

namespace SDK_Define {
enum SDKPlatform : int { SPT_NONE, SPT_VISITOR, SPT_GOOGLE_PLAY, SPT_FACEBOOK, SPT_TWITTER, SPT_GAME_CENTER };
BOOST_DESCRIBE_ENUM(SDKPlatform, SPT_NONE, SPT_VISITOR, SPT_GOOGLE_PLAY, SPT_FACEBOOK, SPT_TWITTER, SPT_GAME_CENTER)
}  // namespace SDK_Define

class SDK_PlatformBase : public SDK_Base {
public:
  using CompleteCallback = std::function<void(const std::string& kToken, const std::string& kTokenSecret)>;
  using FailureCallback = std::function<void()>;

  void Init() override { _reset(); }
  void UnInit() override;
  virtual void SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback);
  virtual void SignOut();
  void ClearLocalData() { _clearLocalData(); }

  bool IsSignIn() const { return m_bSignIn; }
  const std::string& GetToken() const { return m_kToken; }
  const std::string& GetTokenSecret() const { return m_kTokenSecret; }

  std::string m_kPlatformUserID, m_kPlatformUserName;
  platform::TextureRef m_kAccountHeadTexture;  // none unless the platform gives one

protected:
  explicit SDK_PlatformBase(SDK_Define::SDKPlatform ePlatform) : m_eCurSDKPlatform(ePlatform) {}
  void _reset();
  void _signedIn();  // tells whoever asked
  void _signInFailed();
  virtual void _getPlatformUserInfo() {}
  virtual void _clearLocalData() {}

  SDK_Define::SDKPlatform m_eCurSDKPlatform;
  bool m_bSignIn = false;
  std::string m_kToken, m_kTokenSecret;

private:
  CompleteCallback m_kSignInCompleteCallback;
  FailureCallback m_kSignInFailureCallback;
};

// Signs in with the social network, and shares links and pictures there. A sign-in is complete before the player's name
// and picture have arrived. What the service answers is personal, so only its outcome is logged.
#pragma once

#include "online/services/outside_services.h"
#include "online/sign_in/platform_base.h"

class SDK_Platform_Facebook : public SDK_PlatformBase {
public:
  using DoneCallback = std::function<void()>;
  using UploadCallback = std::function<void(bool bSuccess, const std::string& kText)>;

  SDK_Platform_Facebook();
  void Init() override;
  void UnInit() override;
  void SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) override;
  void SignOut() override;
  bool IsLogged() const;

  // Without the service nobody is called back.
  void ShareLink(const std::string& kContentTitle, const std::string& kDescript, const std::string& kPhotoURL,
                 DoneCallback kSuccessCallback, DoneCallback kFailureCallback);
  void FeedShare(const SocialNetwork::Story& kStory, DoneCallback kSuccessCallback, DoneCallback kFailureCallback);
  void UploadScreenShot(UploadCallback kCallback);  // always called back

private:
  void _initCompleted();
  void _loginAnswered(const SocialNetwork::Answer& kAnswer);
  void _getPlatformUserInfo() override;
  void _requestUserFieldsCallback(const SocialNetwork::Answer& kAnswer);
  void _requestUserPhotoCallback(const SocialNetwork::Answer& kAnswer);
  void _upload(const std::string& kPath, const std::vector<uint8_t>& kImage, UploadCallback kCallback);
  void _clearLocalData() override;

  std::string m_kContentURL;  // the game's own page, where every shared link leads
  SocialNetwork::AccessToken m_kCurLoginToken;
};

// The community service: a window of its own over the game, with its own sign-in. While it is open the game's time
// stands still, and while it plays sound the game's music is silent.
#pragma once

#include "online/services/outside_services.h"
#include "online/services/sdk_base.h"

class SDK_Utility_KTPlay : public SDK_Base {
public:
  void Init() override;
  void UnInit() override;
  bool KTPlayEnable() const;
  void Login();
  void Logout();
  void ShowKTPlay();
  void HideKTPlay();
  void ShareScreenShot(const std::string& kTitile, const std::string& kDescript);
  void ShareImage(const std::string& kImageURL, const std::string& kTitile, const std::string& kDescript);
  void ShareVideo(const std::string& kVideoURL, const std::string& kTitile, const std::string& kDescript);

  // Each takes the place of the one before.
  void RegisterAvailabilityChanged(std::function<void(bool bAvailable)> kCallback);
  void RegisterUnreadMessageChanged(std::function<void(bool bUnread)> kCallback);

private:
  void _loginAnswered(const CommunityService::User* kUser, const CommunityService::Error* kError);
  std::optional<CommunityService::User> m_kKTPlay_User;
};

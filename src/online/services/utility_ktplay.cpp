/*
 * Connects the game to the community service's window, sign-in and sharing. Init installs handlers
 * that act on game speed and sound, and each is wrapped in WhileInUse, so UnInit silences them
 * without removing them from the service. Showing the window also signs the player in, and the
 * answer arrives later in _loginAnswered, which keeps the user until Logout.
 */
#include "online/services/utility_ktplay.h"

#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/device/performance_manager.h"
#include "platform/ground/system/game_clock.h"
#include "ui/framework/ui_manager.h"

namespace {
CommunityService& Service() { return *OutsideServices::Instance().m_kCommunity; }
}  // namespace

// The player's own volume stays stored all the while.
void SDK_Utility_KTPlay::Init() {
  CommunityService::Handlers& kHandlers = Service().m_kHandlers;
  kHandlers.m_kWindowShown = WhileInUse([] { platform::setGameSpeed(0); });
  kHandlers.m_kWindowClosed = WhileInUse([] { platform::setGameSpeed(1); });
  kHandlers.m_kSoundStarted = WhileInUse([] { UT_PerformanceManager::Instance()->SetAudioVolumn(0); });
  // LoadSetting brings back the stored settings, so the volume before the silence need not be
  // remembered here.
  kHandlers.m_kSoundStopped = WhileInUse([] { UT_PerformanceManager::Instance()->LoadSetting(); });
  const std::string kCountryCode = UT_DeviceInformation::Instance()->CountryCode();
  Service().SetLanguage(kCountryCode, {});
  m_bInit = true;
  GS_Debug::Log("KTPlay SDK Init Success, System Country Code:", kCountryCode);
}

void SDK_Utility_KTPlay::UnInit() {
  SDK_Base::UnInit();
  Logout();
  HideKTPlay();
}

bool SDK_Utility_KTPlay::KTPlayEnable() const { return Service().IsEnabled(); }

void SDK_Utility_KTPlay::Login() {
  if (Service().IsLoggedIn()) return;
  // The lambda may hold this because WhileInUse checks a token that goes with the object: an
  // answer after UnInit or destruction is ignored.
  Service().ShowLogin(false, WhileInUse([this](auto* kUser, auto* kError) { _loginAnswered(kUser, kError); }));
}

void SDK_Utility_KTPlay::_loginAnswered(const CommunityService::User* kUser, const CommunityService::Error* kError) {
  if (kError)
    return GS_Debug::LogError("KTPlay Login Error,Code:", kError->m_iCode, "\n Error Desc:", kError->m_kDescription);
  // kUser is read only when there is no error. The user is copied, so nothing here depends on how
  // long the service keeps its own.
  m_kKTPlay_User = *kUser;
  GS_Debug::Log("KTPlay Login Successed.user id:", kUser->m_kGameUserID, "|nick name:", kUser->m_kNickName);
}

void SDK_Utility_KTPlay::Logout() {
  Service().LogOut();
  m_kKTPlay_User.reset();
}

void SDK_Utility_KTPlay::ShowKTPlay() {
  Service().Show();
  // Does nothing for a player who is already signed in, so this can be called at each opening.
  Login();
}

void SDK_Utility_KTPlay::HideKTPlay() { Service().Dismiss(); }

void SDK_Utility_KTPlay::ShareScreenShot(const std::string& kTitile, const std::string& kDescript) {
  UI_Manager::Instance()->TakeScreenShot(
    WhileInUse([this, kTitile, kDescript](const std::string& kPath, const std::vector<uint8_t>&) {
      if (kPath.empty()) return GS_Debug::LogError("Error:Take screen shot failure.");
      ShareImage(kPath, kTitile, kDescript);
    }));
}

void SDK_Utility_KTPlay::ShareImage(const std::string& kImageURL, const std::string& kTitile,
                                    const std::string& kDescript) {
  Service().ShareImage(kImageURL, kTitile, kDescript);
}

void SDK_Utility_KTPlay::ShareVideo(const std::string& kVideoURL, const std::string& kTitile,
                                    const std::string& kDescript) {
  Service().ShareVideo(kVideoURL, kTitile, kDescript);
}

void SDK_Utility_KTPlay::RegisterAvailabilityChanged(std::function<void(bool)> kCallback) {
  // kCallback has to hold a function, since only the token is tested before the call. After UnInit
  // it stays silent even if Init runs again, because Init sets just the window and sound handlers,
  // so it must be registered anew. The same holds for the method below.
  Service().m_kHandlers.m_kAvailabilityChanged = WhileInUse(std::move(kCallback));
}

void SDK_Utility_KTPlay::RegisterUnreadMessageChanged(std::function<void(bool)> kCallback) {
  Service().m_kHandlers.m_kUnreadChanged = WhileInUse(std::move(kCallback));
}

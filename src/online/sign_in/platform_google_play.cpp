/*
 * Signs the player in through the games service and keeps the id token. SignIn leads to
 * _authenticated, which on success fills id, name and token before it calls back, and on failure
 * signs out first. The token lives in m_kToken and in the credential store, and the stored one
 * steps in when the service gives none.
 */
#include "online/sign_in/platform_google_play.h"

#include "core/debug/debug.h"
#include "online/services/outside_services.h"
#include "platform/ground/system/settings.h"

namespace {
constexpr std::string_view ID_TOKEN = "GOOGLE_PLAY_SDK_ID_TOKEN";
GamesSignIn& Service() { return *OutsideServices::Instance().m_kGamesSignIn; }
}  // namespace

// The service's own log may hold tokens, so it is kept to debug versions.
void SDK_Platform_GooglePlay::Init() {
  SDK_PlatformBase::Init();
  Service().Init(
    {.m_bRequestEmail = true, .m_bRequestServerAuthCode = true, .m_bForceRefresh = true, .m_bRequestIdToken = true});
  if (GS_Debug::DebugModel()) Service().EnableDebugLog(true);
  m_bInit = true;
}

void SDK_Platform_GooglePlay::SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) {
  SDK_PlatformBase::SignIn(std::move(kCompleteCallback), std::move(kFailureCallback));
  // Already signed in, so the caller gets the token at hand without a new question to the service.
  if (m_bSignIn) return _signedIn();
  Service().Activate();
  Service().Authenticate(
    WhileInUse([this](bool bSuccess, const std::string& kError) { _authenticated(bSuccess, kError); }));
}

void SDK_Platform_GooglePlay::_authenticated(bool bSuccess, const std::string& kError) {
  m_bSignIn = bSuccess;
  GS_Debug::Log("Google Play SDK authenticate Result:", bSuccess);
  if (!bSuccess) {
    GS_Debug::LogError("Google Play SDK authenticate failure.Error:", kError);
    // Also drops the stored token. The callbacks survive it, so _signInFailed below still reaches
    // the caller.
    SignOut();
    return _signInFailed();
  }
  Service().PlacePopupsAtTop();
  _getPlatformUserInfo();
  _signedIn();
}

void SDK_Platform_GooglePlay::_getPlatformUserInfo() {
  m_kPlatformUserID = Service().UserID();
  m_kPlatformUserName = Service().UserName();
  GS_Debug::Log("User ID:", m_kPlatformUserID);
  GS_Debug::Log("User Name:", m_kPlatformUserName);
  if (const std::string kToken = Service().IdToken(); !kToken.empty()) {
    m_kToken = kToken;
    platform::credentials().set(ID_TOKEN, kToken);
    return;
  }
  GS_Debug::LogWarning("Get the‘Google Play’id token is null empty.");
  // With no stored token either, m_kToken stays as it was and the sign-in still completes.
  if (const auto kStored = platform::credentials().get(ID_TOKEN)) m_kToken = *kStored;
  else GS_Debug::LogError("There have no 'Google Play'SDK id token.");
}

void SDK_Platform_GooglePlay::SignOut() {
  SDK_PlatformBase::SignOut();
  if (Service().IsAuthenticated()) Service().SignOut();
  // Otherwise _getPlatformUserInfo could fall back on this token for the next player.
  _clearLocalData();
  m_bSignIn = false;
}

void SDK_Platform_GooglePlay::_clearLocalData() { platform::credentials().remove(ID_TOKEN); }

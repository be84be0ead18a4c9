/*
 * Signs the player in through the social network service, gathers id, name and picture, and shares
 * links, stories and screenshots. Init leads to _initCompleted when the service has to be started;
 * SignIn goes by way of _loginAnswered when there is no login yet, which takes the token, tells
 * the caller and then asks for the name and picture, each with an answer function of its own.
 * Sharing needs an initialized service but checks for no login here.
 */
#include "online/sign_in/platform_facebook.h"

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "platform/ground/system/settings.h"
#include "ui/framework/ui_manager.h"

#include <filesystem>

namespace {

using Answer = SocialNetwork::Answer;

const std::vector<std::string> LOGIN_PERMISSIONS = {"public_profile", "email", "user_friends"};

SocialNetwork& Service() { return *OutsideServices::Instance().m_kSocialNetwork; }

void Call(const SDK_Platform_Facebook::DoneCallback& kCallback) {
  if (kCallback) kCallback();
}

}  // namespace

SDK_Platform_Facebook::SDK_Platform_Facebook()
  : SDK_PlatformBase(SDK_Define::SPT_FACEBOOK), m_kContentURL(platform::deployment("ContentURL")) {}

// ---- The service

void SDK_Platform_Facebook::Init() {
  SDK_PlatformBase::Init();
  // UnInit leaves the service running, so a later Init may find it ready and only has to activate
  // the app.
  if (Service().IsInitialized()) return Service().ActivateApp();
  Service().Init(WhileInUse([this] { _initCompleted(); }),
                 [](bool bGameShown) { GS_Debug::Log("Facebook shows the game:", bGameShown); });
}

void SDK_Platform_Facebook::_initCompleted() {
  // Completion alone does not mean success, so the service is asked for its state.
  m_bInit = Service().IsInitialized();
  if (!m_bInit) return GS_Debug::LogError("Facebook init failure...");
  Service().ActivateApp();
  Service().GetAppLink([](const SocialNetwork::AppLink& kLink) {
    if (!kLink.m_kError.empty()) return GS_Debug::LogError("Request facebook app link error:", kLink.m_kError);
    GS_Debug::Log("Request facebook app link result,TargetUrl:", kLink.m_kTargetUrl);
    GS_Debug::Log("Request facebook app link result,Ref:", kLink.m_kRef);
    GS_Debug::Log("Request facebook app link result,Url:", kLink.m_kUrl);
  });
  GS_Debug::Log("Facebook init completed.");
}

void SDK_Platform_Facebook::UnInit() {
  SDK_PlatformBase::UnInit();
  m_kCurLoginToken = {};
}

bool SDK_Platform_Facebook::IsLogged() const { return Service().IsInitialized() && Service().IsLoggedIn(); }

// ---- Signing in

void SDK_Platform_Facebook::SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) {
  SDK_PlatformBase::SignIn(std::move(kCompleteCallback), std::move(kFailureCallback));
  if (!Service().IsInitialized()) return _signInFailed();
  // A login that the service still holds is taken over without asking for permissions again, and
  // the complete callback runs before SignIn returns.
  if (Service().IsLoggedIn()) {
    m_kToken = Service().CurrentAccessToken().m_kText;
    return _signedIn();
  }
  Service().LogInWithReadPermissions(LOGIN_PERMISSIONS,
                                     WhileInUse([this](const Answer& kAnswer) { _loginAnswered(kAnswer); }));
}

void SDK_Platform_Facebook::_loginAnswered(const Answer& kAnswer) {
  if (!kAnswer.m_kError.empty()) GS_Debug::LogError("Facebook login error:", kAnswer.m_kError);
  // The service's state decides, not the answer: a login given up without an error text also ends
  // in failure, and an error is only logged if the service is logged in all the same.
  m_bSignIn = Service().IsLoggedIn();
  if (!m_bSignIn) {
    GS_Debug::Log("Facebook login failured.");
    return _signInFailed();
  }
  // Has to come before _signedIn, which passes on the m_kToken that is filled here.
  _getPlatformUserInfo();
  _signedIn();
  Service().Get("/me?fields=id,first_name,last_name",
                WhileInUse([this](const Answer& kFields) { _requestUserFieldsCallback(kFields); }));
  Service().Get("/me/picture?type=square&height=128&width=128",
                WhileInUse([this](const Answer& kPhoto) { _requestUserPhotoCallback(kPhoto); }));
}

void SDK_Platform_Facebook::_getPlatformUserInfo() {
  m_kCurLoginToken = Service().CurrentAccessToken();
  m_kToken = m_kCurLoginToken.m_kText;
  // Gives the player an id at once; the fields requested later may put their own in its place.
  m_kPlatformUserID = m_kCurLoginToken.m_kUserID;
}

void SDK_Platform_Facebook::_requestUserFieldsCallback(const Answer& kAnswer) {
  GS_Debug::Log("Request Facebook user fields callback:", kAnswer.m_kError.empty() ? "answered" : "failed");
  if (!kAnswer.m_kError.empty()) return GS_Debug::LogError("Request Facebook user fields Error:", kAnswer.m_kError);
  // An answer may bring neither an error nor fields; id and name then stay as they were.
  if (!kAnswer.m_kResult) return;
  const TextMap& kFields = *kAnswer.m_kResult;
  if (const auto kID = kFields.find("id"); kID != kFields.end()) m_kPlatformUserID = kID->second;
  const auto kFirst = kFields.find("first_name"), kLast = kFields.find("last_name");
  // Both parts are needed, and they are joined as they come: "Red" and "Fox" give "RedFox". If one
  // is missing, the former name stays.
  if (kFirst != kFields.end() && kLast != kFields.end()) m_kPlatformUserName = kFirst->second + kLast->second;
  const GameMain* kGame = GameMain::Instance();
  // There may be no game or no session when the answer arrives. The session gets the name as it
  // stands, even if this answer brought none.
  if (kGame && kGame->m_kStandaloneSession) kGame->m_kStandaloneSession->m_kUserName = m_kPlatformUserName;
}

void SDK_Platform_Facebook::_requestUserPhotoCallback(const Answer& kAnswer) {
  GS_Debug::Log("Request Facebook user photo callback:", kAnswer.m_kError.empty() ? "answered" : "failed");
  if (!kAnswer.m_kError.empty()) return GS_Debug::LogError("Request Facebook user photo Error:", kAnswer.m_kError);
  if (!kAnswer.m_kPicture) return;
  m_kAccountHeadTexture = kAnswer.m_kPicture;
  GS_Debug::Log("Request Facebook user photo:", "received");
}

void SDK_Platform_Facebook::SignOut() {
  SDK_PlatformBase::SignOut();
  if (IsLogged()) Service().LogOut();
  m_kCurLoginToken = {};
  m_bSignIn = false;
  GS_Debug::Log("Facebook sdk logout,FB.IsLoggedIn:", Service().IsLoggedIn());
}

void SDK_Platform_Facebook::_clearLocalData() { platform::credentials().remove("FACEBOOK_SDK_ID_TOKEN"); }

// ---- Sharing

void SDK_Platform_Facebook::ShareLink(const std::string& kContentTitle, const std::string& kDescript,
                                      const std::string& kPhotoURL, DoneCallback kSuccessCallback,
                                      DoneCallback kFailureCallback) {
  if (!Service().IsInitialized()) return GS_Debug::LogError("Share Link Error:Facebook SDK is not Initialized.");
  Service().ShareLink(m_kContentURL, kContentTitle, kDescript, kPhotoURL,
                      WhileInUse([kSuccessCallback, kFailureCallback](const Answer& kAnswer) {
                        // A share given up by the player counts as a failure, though its error
                        // text may be empty.
                        if (kAnswer.m_bCancelled || !kAnswer.m_kError.empty()) {
                          GS_Debug::LogError("ShareLink Error: ", kAnswer.m_kError);
                          return Call(kFailureCallback);
                        }
                        GS_Debug::Log("ShareLink success!");
                        Call(kSuccessCallback);
                      }));
}

void SDK_Platform_Facebook::FeedShare(const SocialNetwork::Story& kStory, DoneCallback kSuccessCallback,
                                      DoneCallback kFailureCallback) {
  if (!Service().IsInitialized()) return GS_Debug::LogError("Share Error:Facebook SDK is not Initialized.");
  // The callbacks are captured by value, as the parameters are gone once FeedShare has returned.
  Service().FeedShare(kStory, WhileInUse([kSuccessCallback, kFailureCallback](const Answer& kAnswer) {
                        if (kAnswer.m_bCancelled || !kAnswer.m_kError.empty()) {
                          GS_Debug::Log("FeedShare error:", kAnswer.m_kError);
                          return Call(kFailureCallback);
                        }
                        GS_Debug::Log("FeedShare success!");
                        Call(kSuccessCallback);
                      }));
}

void SDK_Platform_Facebook::UploadScreenShot(UploadCallback kCallback) {
  // Calling an empty std::function throws, so a missing callback is replaced by one that does
  // nothing, and the calls below and in _upload need no test.
  if (!kCallback) kCallback = [](bool, const std::string&) {};
  if (!Service().IsInitialized()) {
    GS_Debug::LogError("Upload Error:Facebook SDK is not Initialized.");
    return kCallback(false, {});
  }
  UI_Manager::Instance()->TakeScreenShot(
    WhileInUse([this, kCallback](const std::string& kPath, const std::vector<uint8_t>& kImage) {
      _upload(kPath, kImage, kCallback);
    }));
}

void SDK_Platform_Facebook::_upload(const std::string& kPath, const std::vector<uint8_t>& kImage,
                                    UploadCallback kCallback) {
  // Either one empty means that there is no picture to send; it ends here with false, before the
  // service is asked.
  if (kPath.empty() || kImage.empty()) {
    GS_Debug::LogError("Take screen shot error.");
    return kCallback(false, {});
  }
  GS_Debug::Log("Upload Screen shot to facebook.");
  // Only the last part of the path goes along: "shots/a.png" is sent as "a.png", so the device's
  // folders stay out of the post.
  Service().Post("me/photos", {std::filesystem::path(kPath).filename().string(), "Share Screenshot", kImage},
                 WhileInUse([kCallback](const Answer& kAnswer) {
                   const bool bSuccess = !kAnswer.m_bCancelled && kAnswer.m_kError.empty();
                   if (bSuccess) GS_Debug::Log("Upload screen shot to facebook success.");
                   else
                     GS_Debug::LogError("Upload screen shot to facebook cancel:", kAnswer.m_bCancelled,
                                        "| error:", kAnswer.m_kError);
                   // The text is empty here as in the other two calls, so a caller learns the
                   // outcome from bSuccess alone.
                   kCallback(bSuccess, {});
                 }));
}

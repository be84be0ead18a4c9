/*
 * Leads sign-in, sign-out and questions about the player to the platform object in use.
 * m_eCurrentSDKPlatform says which one that is; it changes only when a sign-in succeeds, on
 * SignOut and on UnInit. _platform turns the enum into the object, and the getters go through it.
 * On success the platform's number is also written to the settings, where it outlasts SignOut.
 */
#include "online/sign_in/platform_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "online/services/outside_services.h"
#include "online/sign_in/platform_facebook.h"
#include "online/sign_in/platform_google_play.h"
#include "online/sign_in/platform_visitor.h"
#include "platform/ground/description/description.h"
#include "platform/ground/system/settings.h"

using namespace SDK_Define;

namespace {
constexpr std::string_view LAST_PLATFORM = "LAST_LOGIN_PLATFORM";
}

SDK_PlatformManager* SDK_PlatformManager::Instance() { return TheManager<SDK_PlatformManager>(); }

SDK_PlatformManager::SDK_PlatformManager()
  : m_kSDKGooglePlay(std::make_unique<SDK_Platform_GooglePlay>()),
    m_kSDKFacebook(std::make_unique<SDK_Platform_Facebook>()),
    m_kSDKVisitor(std::make_unique<SDK_Platform_Visitor>()) {}
// Defined here because the header only declares the platform classes, and unique_ptr needs them
// complete to delete them.
SDK_PlatformManager::~SDK_PlatformManager() = default;

void SDK_PlatformManager::Init() {
  m_kSDKGooglePlay->Init();
  m_kSDKFacebook->Init();
  m_kSDKVisitor->Init();
}

void SDK_PlatformManager::UnInit() {
  m_kSDKGooglePlay->UnInit();
  m_kSDKFacebook->UnInit();
  m_kSDKVisitor->UnInit();
  m_eCurrentSDKPlatform = SPT_NONE;
}

SDK_PlatformBase* SDK_PlatformManager::_platform(SDKPlatform ePlatform) const {
  switch (ePlatform) {
    case SPT_GOOGLE_PLAY: return m_kSDKGooglePlay.get();
    case SPT_FACEBOOK: return m_kSDKFacebook.get();
    case SPT_TWITTER:
    case SPT_GAME_CENTER: return nullptr;
    // SPT_NONE comes here as well as SPT_VISITOR, so the result is null only for the two cases
    // above.
    default: return m_kSDKVisitor.get();
  }
}

void SDK_PlatformManager::SignIn(SDKPlatform eSDKPlatform, CompleteCallback kCompleteCallback,
                                 Callback kFailureCallback) {
  // While nobody is signed in, this also turns down SPT_NONE, which _platform would take for the
  // visitor.
  if (eSDKPlatform == m_eCurrentSDKPlatform)
    return GS_Debug::LogError("This SDK platform is already sign in.sdk platform:", platform::enumText(eSDKPlatform));
  SDK_PlatformBase* kPlatform = _platform(eSDKPlatform);
  if (!kPlatform) return;
  kPlatform->SignIn(
    [this, eSDKPlatform, kCompleteCallback](const std::string& kToken, const std::string& kTokenSecret) {
      // Set before the caller is told, so its callback already finds the new platform: after a
      // Facebook sign-in CurrentSDKPlatform gives SPT_FACEBOOK and the settings hold 3. A failed
      // sign-in leaves both as they were.
      m_eCurrentSDKPlatform = eSDKPlatform;
      SetLastLoginPlatform(eSDKPlatform);
      if (kCompleteCallback) kCompleteCallback(kToken, kTokenSecret);
    },
    std::move(kFailureCallback));
}

void SDK_PlatformManager::SignOut() {
  // Without this, _platform would give the visitor for SPT_NONE and sign it out.
  if (m_eCurrentSDKPlatform == SPT_NONE) return;
  if (SDK_PlatformBase* kPlatform = _platform(m_eCurrentSDKPlatform)) kPlatform->SignOut();
  m_eCurrentSDKPlatform = SPT_NONE;
}

bool SDK_PlatformManager::IsAvailable(SDKPlatform ePlatform) const {
  const OutsideServices& kServices = OutsideServices::Instance();
  if (ePlatform == SPT_GOOGLE_PLAY) return kServices.m_kGamesSignIn->IsAvailable();
  if (ePlatform == SPT_FACEBOOK) return kServices.m_kSocialNetwork->IsInitialized();
  // True for the visitor and for SPT_NONE, false for Twitter and Game Center.
  return _platform(ePlatform) != nullptr;
}

// -1 can't be mistaken for a platform, as the enum starts at 0. Its order must not change, because
// the numbers stay in the settings between runs.
int SDK_PlatformManager::LastLoginPlatform() const { return platform::settings().getInt(LAST_PLATFORM, -1); }
void SDK_PlatformManager::SetLastLoginPlatform(int iPlatform) { platform::settings().setInt(LAST_PLATFORM, iPlatform); }

std::string SDK_PlatformManager::GetCurrentPlatformUserID() const {
  const SDK_PlatformBase* kPlatform = _platform(m_eCurrentSDKPlatform);
  return kPlatform ? kPlatform->m_kPlatformUserID : std::string();
}

std::string SDK_PlatformManager::GetCurrentPlatformUserName() const {
  const SDK_PlatformBase* kPlatform = _platform(m_eCurrentSDKPlatform);
  return kPlatform ? kPlatform->m_kPlatformUserName : std::string();
}

platform::TextureRef SDK_PlatformManager::GetCurrentPlatformUserHeadTexture() const {
  const SDK_PlatformBase* kPlatform = _platform(m_eCurrentSDKPlatform);
  return kPlatform ? kPlatform->m_kAccountHeadTexture : nullptr;
}

void SDK_PlatformManager::ShareLinkFacebook(const std::string& kTitle, const std::string& kDescript,
                                            Callback kSuccessCallback, Callback kFailureCallback) {
  m_kSDKFacebook->ShareLink(kTitle, kDescript, {}, std::move(kSuccessCallback), std::move(kFailureCallback));
}

/*
 * Owns the five service wrappers and starts and stops them together. The constructor creates them
 * all, so the pointers can be used before Init, though the services behind them are not started
 * yet. FireBase alone needs a second step, the check that AuthenticateFireBase begins.
 */
#include "online/services/utility_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "online/services/utility_appsflyer.h"
#include "online/services/utility_fire_base.h"
#include "online/services/utility_ktplay.h"
#include "online/services/utility_talking_data.h"
#include "online/services/utility_vidora_ads.h"

SDK_UtilityManager* SDK_UtilityManager::Instance() { return TheManager<SDK_UtilityManager>(); }

SDK_UtilityManager::SDK_UtilityManager()
  : m_kSDK_FireBase(std::make_unique<SDK_Utility_FireBase>()),
    m_kSDK_VidoraAds(std::make_unique<SDK_Utility_VidoraAds>()),
    m_kSDK_KTPlay(std::make_unique<SDK_Utility_KTPlay>()),
    m_kSDK_Appsflyer(std::make_unique<SDK_Utility_Appsflyer>()),
    m_kSDK_TalkingData(std::make_unique<SDK_Utility_TalkingData>()) {}
// Defined here because unique_ptr needs the complete wrapper types to destroy them, and the header
// only declares their names.
SDK_UtilityManager::~SDK_UtilityManager() = default;

bool SDK_UtilityManager::CanUseKTPlay() const { return m_kSDK_KTPlay->KTPlayEnable(); }

void SDK_UtilityManager::Init() {
  m_kSDK_FireBase->Init();
  // The empty callback means that nobody is told the outcome. Available shows it later.
  AuthenticateFireBase({});
  m_kSDK_VidoraAds->Init();
  m_kSDK_KTPlay->Init();
  m_kSDK_Appsflyer->Init();
  m_kSDK_TalkingData->Init();
}

void SDK_UtilityManager::OnUpdate(double fCurrentTime) { m_kSDK_Appsflyer->OnUpdate(fCurrentTime); }

void SDK_UtilityManager::UnInit() {
  m_kSDK_FireBase->UnInit();
  m_kSDK_VidoraAds->UnInit();
  m_kSDK_KTPlay->UnInit();
  m_kSDK_Appsflyer->UnInit();
  m_kSDK_TalkingData->UnInit();
}

void SDK_UtilityManager::AuthenticateFireBase(std::function<void(bool)> kCallback) {
  // Init puts a fresh check in place, so running it again would throw away an availability already
  // gained.
  if (!m_kSDK_FireBase->IsInit()) m_kSDK_FireBase->Init();
  if (!m_kSDK_FireBase->Available()) return m_kSDK_FireBase->Authenticate(std::move(kCallback));
  GS_Debug::LogWarning("FireBase SDK is already Authenticated.");
  // In this case the answer comes within the call itself.
  if (kCallback) kCallback(true);
}

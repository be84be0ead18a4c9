/*
 * Shows the title screen, plays its entrance and takes the player into the game. OnShow fills the
 * widgets, picks a platform and starts the intro, a list of timed pops with a routine beside it
 * for the lens and the camera. OnBtn_GameStart signs in at the picked platform unless that is the
 * current one already; both ways meet in _signedIn. From there _enterGame sets up the analytics
 * and then logs in at the server or starts a standalone game, by the game mode.
 */
#include "ui/framework/shell/login.h"

#include "core/main/build_config.h"
#include "core/main/game_main.h"
#include "core/shared/protocol_enums.h"
#include "maps/world/world_manager.h"
#include "online/server/network_manager.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_talking_data.h"
#include "online/sign_in/platform_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/device.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"
#include "platform/ground/system/settings.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/camera/camera.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/sprite_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Login_TitleWord)
PLATFORM_CLASS(UI_Sys_Login)

namespace {

// What each row's plates are coloured by: the seven metals; salt, sulfur and acid.
constexpr int FIRST_METAL = CT_LEAD, FIRST_SALT = CT_SALT;
constexpr float INTRO_DELAY = 1, TIMER_SECONDS = 0.1f;

bool IsOffered(int iPlatform) {
  return iPlatform == SDK_Define::SPT_VISITOR || iPlatform == SDK_Define::SPT_GOOGLE_PLAY;
}

}  // namespace

void UI_Com_Login_TitleWord::SetData(int iCashType) {
  if (m_kImage_Back) m_kImage_Back->color = UT_ColorPlatte::Instance()->GetCashColor(iCashType);
}

// ---- Showing

void UI_Sys_Login::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  _fillWidgets();
  _selectLastPlatform();  // before the intro, which hides the tabs until their time
  PlayAnimation(AnimationName::UI_SHOW, INTRO_DELAY);
}

// The routine waits on its own clock, so ending the pops alone would still let the camera and its
// sound start later.
void UI_Sys_Login::_tidyUp() {
  m_kIntroEnd.stop();
  EndMotions(this);
}

void UI_Sys_Login::_fillWidgets() {
  // The place in the list chooses the colour, so the words must stand in the order of the CT_
  // values: word 0 takes CT_LEAD, word 2 takes CT_LEAD + 2.
  for (size_t i = 0; i < m_kComs_TitleWord_1.size(); ++i)
    m_kComs_TitleWord_1[i]->SetData(FIRST_METAL + static_cast<int>(i));
  for (size_t i = 0; i < m_kComs_TitleWord_2.size(); ++i)
    m_kComs_TitleWord_2[i]->SetData(FIRST_SALT + static_cast<int>(i));
  m_kGameVersion->text = "V " + std::string(UT_GameConfiguration::ClientVersion);
  m_kSystemPlatformIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("MiscIcon", "Platform_Android");
  for (UI_Tab* kTab : m_kTabs_AccountPlatform) UI_Helper::SetActive(kTab, IsOffered(kTab->m_iIdentifyID));
  m_kNativeGfx_CameraLens->stop();
}

// A new player is not sent to a service that this system lacks.
void UI_Sys_Login::_selectLastPlatform() {
  const SDK_PlatformManager& kPlatforms = *SDK_PlatformManager::Instance();
  // A value of 0 or less counts as no earlier login, and the choice below applies.
  if (const int iLast = kPlatforms.LastLoginPlatform(); iLast > 0) return OnAccountPlatformSelect(iLast);
  const bool bGames = kPlatforms.IsAvailable(SDK_Define::SPT_GOOGLE_PLAY);
  OnAccountPlatformSelect(bGames ? SDK_Define::SPT_GOOGLE_PLAY : SDK_Define::SPT_VISITOR);
}

float UI_Sys_Login::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return eAnimationName == AnimationName::UI_SHOW ? _playIntro(fDelay) : 0;
}

// fAt carries the start of the next pop; std::exchange hands out the old value and moves it on.
// With seven and three words the first row starts at 1.2 to 2.4, the second at 2.6 to 3.2, the
// emblem at 3.5 and the button at 3.7. Four tabs then start at 3.9 to 4.2, the version at 4.3, and
// the result is 4.4, without fDelay.
float UI_Sys_Login::_playIntro(float fDelay) {
  constexpr auto WORD = UI_SFXHelper::SET_UI_NOTE_SHOW_1, BUTTON = UI_SFXHelper::SET_UI_NOTE_SHOW_2;
  std::vector<UI_PopStep> kSteps{{1, m_kRect_RectBack_1, 0.3f}, {1.1f, m_kRect_RectBack_2, 0.3f}};
  float fAt = 1.2f;
  for (const auto& kWord : m_kComs_TitleWord_1) kSteps.push_back({std::exchange(fAt, fAt + 0.2f), kWord, 0.4f, WORD});
  for (const auto& kWord : m_kComs_TitleWord_2) kSteps.push_back({std::exchange(fAt, fAt + 0.3f), kWord, 0.5f, WORD});
  kSteps.push_back({fAt, m_kBtn_Announcement, 0.5f, BUTTON});
  kSteps.push_back({fAt + 0.2f, m_kBtn_EnterGame, 0.5f, BUTTON});
  fAt += 0.4f;
  for (const auto& kTab : m_kTabs_AccountPlatform)
    kSteps.push_back({std::exchange(fAt, fAt + 0.1f), kTab, 0.3f, {}, PopKind::Whole});
  kSteps.push_back({fAt, m_kNode_Version, 0.3f});
  PlayPops(kSteps, fDelay);

  const float fEnd = fAt + 0.1f;
  // A replay must stop the earlier routine, or the camera would start twice.
  m_kIntroEnd.stop();
  // With fDelay = 1 and fEnd = 4.4 the lens plays at 1.1 seconds and the camera at 5.5.
  m_kIntroEnd = start(*this, _moveCamera(fDelay + TIMER_SECONDS, fDelay + fEnd + TIMER_SECONDS));
  return fEnd;
}

Routine UI_Sys_Login::_moveCamera(float fLensDelay, float fCameraDelay) {
  co_await seconds(fLensDelay);
  m_kNativeGfx_CameraLens->play();
  // Waits only for the rest, since fLensDelay has passed already.
  co_await seconds(fCameraDelay - fLensDelay);
  if (ClipPlayer* kAnimator = LC_WorldManager::Instance()->m_kGameCamera->m_kAnimator) {
    kAnimator->enable(true);
    kAnimator->restart("Login_Start");
  }
  PlayEffectSound("UE_FallDown");
}

// ---- Signing in

void UI_Sys_Login::OnAccountPlatformSelect(int iAccountPlaform) {
  m_iCurrentSelectSDKPlatform = iAccountPlaform;
  m_kTabGroup_AccountPlatform->SetTabSelect(iAccountPlaform);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_NOTE_SHOW_1);
}

// Who comes back after a lost connection is signed in still. A platform that refuses leads to the visitor, who is
// never refused.
void UI_Sys_Login::OnBtn_GameStart() {
  SDK_PlatformManager& kPlatforms = *SDK_PlatformManager::Instance();
  const auto ePlatform = static_cast<SDK_Define::SDKPlatform>(m_iCurrentSelectSDKPlatform);
  if (ePlatform != SDK_Define::SPT_NONE && ePlatform == kPlatforms.CurrentSDKPlatform()) return _signedIn();
  // Sign-in may answer after the screen is gone, so the callbacks test this reference before they
  // use it.
  const Ref<UI_Sys_Login> kSelf(this);
  kPlatforms.SignIn(
    ePlatform,
    [kSelf](const std::string&, const std::string&) {
      if (kSelf) kSelf->_signedIn();
    },
    [kSelf] {
      if (!kSelf) return;
      // Set directly, so the selected tab stays as it was and its sound does not play. The second
      // try then takes the visitor.
      kSelf->m_iCurrentSelectSDKPlatform = SDK_Define::SPT_VISITOR;
      kSelf->OnBtn_GameStart();
    });
}

void UI_Sys_Login::_signedIn() {
  const SDK_PlatformManager& kPlatforms = *SDK_PlatformManager::Instance();
  _enterGame(kPlatforms.GetCurrentPlatformUserID(), kPlatforms.GetCurrentPlatformUserName());
}

void UI_Sys_Login::_enterGame(const std::string& kUserID, const std::string& kUserName) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  SDK_Utility_TalkingData& kAnalytics = *SDK_UtilityManager::Instance()->m_kSDK_TalkingData;
  kAnalytics.InitTalkingDataSDK(kUserID);
  kAnalytics.SetAccountName(kUserName);
  kAnalytics.SetAccountType(SDK_PlatformManager::Instance()->CurrentSDKPlatform());
  kAnalytics.SetGameLevel(Player().m_kAsset_Troop.GetMaxMC());

  GameMain& kGameMain = *GameMain::Instance();
  // Only these two modes lead on from here; in any other nothing more happens.
  if (kGameMain.m_eGameMode == GameMain::GM_WITHSERVER) {
    LC_LogicCommand::Command_LoginAccount();
    NW_NetworkManager::Instance()->SetNetState(NW_NetworkManager::CONNECTING, false);
  } else if (kGameMain.m_eGameMode == GameMain::GM_STANDALONE) {
    kGameMain.m_kStandaloneSession->m_kUserName = kUserName;
    kGameMain.StateMachine()->SetNextState(LC_StateDefine::ST_GAME_PLAY);
  }
}

void UI_Sys_Login::OnBtn_PrivacyPolicy() {
  const std::string kAddress = deployment("PrivacyPolicyURL");
  // Without a configured address the page in the package is opened.
  device().openAddress(kAddress.empty() ? "file://" + packageFolder() + "/PrivacyPolicy.html" : kAddress);
}

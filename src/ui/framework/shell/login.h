// The first screen: the game's title, the choice of a login platform and the way into the game. It signs the player in
// and then either logs in at the game server or goes straight to play.
#pragma once

#include "platform/ground/objects/routine.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/tab.h"

#include <string>
#include <vector>

// A word of the title on a plate in the colour of a metal or a salt. A plate may be an ornament without a word.
class UI_Com_Login_TitleWord : public UI_Base {
public:
  void SetData(int iCashType);

  platform::MayBeNone<platform::Picture> m_kImage_Back;
  platform::Ref<platform::Label> m_kText_Word;
  BOOST_DESCRIBE_CLASS(UI_Com_Login_TitleWord, (UI_Base), (m_kImage_Back, m_kText_Word), (), ())
};

class UI_Sys_Login : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  void OnAccountPlatformSelect(int iAccountPlaform);
  void OnBtn_GameStart();
  void OnBtn_PrivacyPolicy();

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<platform::WidgetRect> m_kRect_RectBack_1, m_kRect_RectBack_2, m_kNode_Version;
  std::vector<platform::Ref<UI_Com_Login_TitleWord>> m_kComs_TitleWord_1, m_kComs_TitleWord_2;
  platform::Ref<platform::WidgetRect> m_kBtn_Announcement;  // an emblem
  platform::Ref<platform::PushButton> m_kBtn_EnterGame;
  std::vector<platform::Ref<UI_Tab>> m_kTabs_AccountPlatform;  // their ids are those of the platforms
  platform::Ref<UI_TabGroup> m_kTabGroup_AccountPlatform;
  platform::Ref<platform::Picture> m_kSystemPlatformIcon;
  platform::Ref<platform::Label> m_kGameVersion;
  platform::Ref<platform::Emitter> m_kNativeGfx_CameraLens;

  BOOST_DESCRIBE_CLASS(UI_Sys_Login, (UI_Base),
                       (m_kCanvas, m_kRect_RectBack_1, m_kRect_RectBack_2, m_kNode_Version, m_kComs_TitleWord_1,
                        m_kComs_TitleWord_2, m_kBtn_Announcement, m_kBtn_EnterGame, m_kTabs_AccountPlatform,
                        m_kTabGroup_AccountPlatform, m_kSystemPlatformIcon, m_kGameVersion, m_kNativeGfx_CameraLens,
                        OnAccountPlatformSelect, OnBtn_GameStart, OnBtn_PrivacyPolicy),
                       (), ())

private:
  void _tidyUp() override;
  void _fillWidgets();
  void _selectLastPlatform();
  float _playIntro(float fDelay);
  platform::Routine _moveCamera(float fLensDelay, float fCameraDelay);
  void _signedIn();
  void _enterGame(const std::string& kUserID, const std::string& kUserName);

  int m_iCurrentSelectSDKPlatform = 2;  // Google Play
  platform::RoutineRef m_kIntroEnd;
};

// The screens around the game, as the player meets them: login, settings, the lost connection.
#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "core/main/game_main.h"
#include "harness/login_run.h"
#include "harness/recorded_services.h"
#include "maps/world/world_manager.h"
#include "online/sign_in/platform_manager.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/settings.h"
#include "playerdata/messages/message_manager.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/audio/bgm_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/net_state.h"
#include "ui/framework/shell/login.h"
#include "ui/framework/shell/setting.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>

using namespace platform;
using testing::AnyOf;
using testing::Each;
using testing::HasSubstr;
using testing::MatchesRegex;

namespace {

using Scenes = LC_SceneManager;

// Starts at the login and adds the short forms that these tests use.
struct Game : LoginRun {
  using LoginRun::LoginRun;
  // Counts in frames, 45 to the second, and drops the fraction: 0.6 s is 27 frames and 2.1 s is
  // 94.
  void wait(float fSeconds) { frames(static_cast<int>(fSeconds * 45)); }
  void tap(const char* kPath) { finger.tap(*find(kPath)); }
  UI_Sys_Login& login() { return *UI_Manager::Instance()->GetUISystem<UI_Sys_Login>(UI_SYSTEM_LOGIN); }
  // -7 means that the key was never stored, which a default of 0 could not tell from a stored 0.
  int stored(std::string_view kKey) { return settings().getInt(kKey, -7); }
};

// Parts that pop in start with no height, so the first frame with some height is the moment they
// begin.
bool Shown(const SceneObject& kObject) { return kObject.scale().y > 0; }

// ---- Login

TEST(Login, PopsInStepByStepAndTheCameraFalls) {
  Game game;
  const UI_Sys_Login& login = game.login();
  EXPECT_EQ(login.m_kGameVersion->text, "V 0.1.1");
  ASSERT_EQ(login.m_kComs_TitleWord_1.size(), 7u);
  ASSERT_EQ(login.m_kComs_TitleWord_2.size(), 3u);
  EXPECT_NE(login.m_kSystemPlatformIcon->sprite, nullptr);
  EXPECT_EQ(login.m_kComs_TitleWord_1[6]->m_kImage_Back->color, UT_ColorPlatte::Instance()->GetCashColor(27));
  EXPECT_EQ(login.m_kComs_TitleWord_2[2]->m_kImage_Back->color, UT_ColorPlatte::Instance()->GetCashColor(3));

  // The camera's fall is an animation whose player stays disabled until its step comes, so
  // enabled() marks the start.
  const ClipPlayer& animator = *LC_WorldManager::Instance()->m_kGameCamera->m_kAnimator;
  // The steps are listed in the order of their times, in seconds after the screen was shown. The
  // loop needs this order: it runs the game forward and cannot go back.
  const struct {
    const char* kWhat;
    float fAt;
    std::function<bool()> begins;
  } steps[] = {{"lens", 1.1f, [&] { return login.m_kNativeGfx_CameraLens->playing(); }},
               {"first word", 2.2f, [&] { return Shown(login.m_kComs_TitleWord_1[0]->object()); }},
               {"enter button", 4.7f, [&] { return Shown(login.m_kBtn_EnterGame->object()); }},
               {"first tab", 4.9f, [&] { return Shown(login.m_kTabs_AccountPlatform[0]->object()); }},
               {"camera", 5.3f, [&] { return animator.enabled(); }}};
  const float fShown = login.StartShowTime();
  for (const auto& [kWhat, fAt, begins] : steps) {
    // The step must not have begun by the time the previous one is found. Then frames run until it
    // begins, and the time may differ by 0.07 s, about three frames.
    EXPECT_FALSE(begins()) << kWhat;
    EXPECT_TRUE(game.framesUntil(begins)) << kWhat;
    EXPECT_NEAR(gameTime() - fShown, fAt, 0.07f) << kWhat;
  }
}

TEST(Login, LeavesNothingBehindWhenItEndsEarly) {
  Game game;
  const ClipPlayer& animator = *LC_WorldManager::Instance()->m_kGameCamera->m_kAnimator;
  game.wait(3);
  // At 3 s the camera's step, due at 5.3 s, is still to come. The 4 s after this go past that
  // moment, so a step left waiting would enable the player.
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_LOGIN, true);
  game.wait(4);
  EXPECT_FALSE(animator.enabled());
}

TEST(Login, TakesAVisitorIntoTheGame) {
  Game game;
  EXPECT_EQ(game.stored("LAST_LOGIN_PLATFORM"), -7);
  // The enter button pops in at about 4.7 s, so a tap needs this wait.
  game.wait(6);
  game.tap("m_kBtn_EnterGame");
  // A new visitor is given a name that ends in 32 hexadecimal digits, so only its form can be
  // checked.
  EXPECT_THAT(GameMain::Instance()->m_kStandaloneSession->m_kUserName, MatchesRegex("VisitorUser[0-9a-f]{32}"));
  EXPECT_EQ(SDK_PlatformManager::Instance()->CurrentSDKPlatform(), SDK_Define::SPT_VISITOR);
  EXPECT_TRUE(game.comesTo(Scenes::ST_MAIN_MAP));
  EXPECT_EQ(GameMain::Instance()->StateMachine()->CurrentStateType(), LC_StateDefine::ST_GAME_PLAY);
  EXPECT_EQ(UI_Manager::Instance()->GetUISystem(UI_SYSTEM_LOGIN), nullptr);
  game.wait(1);
  // The platform is stored once the login has succeeded, and not merely because a tab was chosen.
  EXPECT_EQ(game.stored("LAST_LOGIN_PLATFORM"), SDK_Define::SPT_VISITOR);
}

TEST(Login, ProposesTheGamesServiceWhereThereIsOneUntilAnotherWasUsed) {
  Game game;
  const auto Chosen = [&] {
    // The proposal is made while the screen is loading, so it is unloaded and shown again for each
    // question. -1 would mean that no tab is selected.
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_LOGIN, true);
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_LOGIN);
    for (const UI_Tab* kTab : game.login().m_kTabs_AccountPlatform)
      if (kTab->State() == UI_Helper::TS_SELECT) return kTab->m_iIdentifyID;
    return -1;
  };
  EXPECT_EQ(Chosen(), SDK_Define::SPT_VISITOR);
  // With a games service present it is proposed by default. Once the visitor has been used last,
  // that choice wins over the service.
  Replace<RecordedGamesSignIn>(OutsideServices::Instance().m_kGamesSignIn);
  EXPECT_EQ(Chosen(), SDK_Define::SPT_GOOGLE_PLAY);
  SDK_PlatformManager::Instance()->SetLastLoginPlatform(SDK_Define::SPT_VISITOR);
  EXPECT_EQ(Chosen(), SDK_Define::SPT_VISITOR);
}

TEST(Login, FallsBackToTheVisitor) {
  Game game;
  game.expectError("Google Play SDK authenticate failure");
  game.wait(6);
  // The second tab asks for the games service, which is missing in this run. The error is logged,
  // and the player enters as a visitor instead of being stuck at the login.
  game.tap("m_kTabs_AccountPlatform_1");
  game.tap("m_kBtn_EnterGame");  // no such service here
  EXPECT_TRUE(game.comesTo(Scenes::ST_MAIN_MAP));
  EXPECT_EQ(SDK_PlatformManager::Instance()->CurrentSDKPlatform(), SDK_Define::SPT_VISITOR);
}

TEST(Login, LetsWhoIsSignedInStillComeBack) {
  Game game;
  game.wait(6);
  game.tap("m_kBtn_EnterGame");
  ASSERT_TRUE(game.comesTo(Scenes::ST_MAIN_MAP));
  // A copy, because the session may change when the game goes back to the login.
  const std::string kName = GameMain::Instance()->m_kStandaloneSession->m_kUserName;
  GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_LOGIN);
  ASSERT_TRUE(game.comesTo(Scenes::ST_LOGIN));
  game.wait(6);
  game.tap("m_kBtn_EnterGame");
  EXPECT_TRUE(game.comesTo(Scenes::ST_MAIN_MAP));
  // The same name shows that the returning player is recognized and not made into a new visitor.
  EXPECT_EQ(GameMain::Instance()->m_kStandaloneSession->m_kUserName, kName);
}

TEST(Login, DrawsThoseWhoWillSpeakFirst) {
  Game game;
  game.wait(1);
  for (const char* kAtlas : {"UI/Sprites/Characters", "UI/Sprites/Holders"})
    EXPECT_GT(load<Atlas>(kAtlas).use_count(), 1) << kAtlas;
}

TEST(Login, ShowsThePrivacyPolicy) {
  Game game;
  game.wait(3);
  game.tap("Btn_PrivacyPolicy");
  // The device of the run only records what it is asked to open.
  ASSERT_EQ(game.device.opened.size(), 1u);
  EXPECT_THAT(game.device.opened[0], testing::EndsWith("/PrivacyPolicy.html"));
}

// ---- Settings

struct Settings : testing::Test {
  // The screen is shown by a call and not by the fixture, so that a test can change the values
  // first.
  Game game;
  UI_Sys_Setting* screen = nullptr;
  void show() {
    game.wait(3);  // until the curtain is open
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_SETTING);
    screen = UI_Manager::Instance()->GetUISystem<UI_Sys_Setting>(UI_SYSTEM_SETTING);
    game.wait(0.6f);
  }
};

TEST_F(Settings, ActAtOnceAndAreStoredByTheCloseButton) {
  show();
  // Both volumes start at 5. Two steps down and one step up give 3 and 6, which the audio manager
  // uses as 0.3 and 0.6.
  EXPECT_EQ(screen->m_kText_AudioVolumn->text, "5");
  for (int i = 0; i < 2; ++i) game.tap("Btn_AudioLess");
  game.tap("Btn_SFXMore");
  EXPECT_EQ(screen->m_kText_AudioVolumn->text, "3");
  EXPECT_EQ(screen->m_kText_SFXVolumn->text, "6");
  EXPECT_FLOAT_EQ(AD_AudioManager::Instance()->GetVolumeByChannel(AD_AudioManager::ACT_BGM), 0.3f);
  EXPECT_FLOAT_EQ(AD_AudioManager::Instance()->GetVolumeByChannel(AD_AudioManager::ACT_SFX), 0.6f);
  game.frames(1);
  // The sound has already changed, but nothing is stored until the panel is closed.
  EXPECT_EQ(game.stored("Setting_AudioVolumn"), -7);

  game.tap("UI_Sys_Setting|/m_kUINode/Btn_Close");
  game.wait(0.6f);
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_SETTING));
  EXPECT_EQ(game.stored("Setting_AudioVolumn"), 3);

  // A new start must read the stored 3 again, so the value did not just survive in memory.
  game.restart();
  ASSERT_TRUE(game.comesTo(Scenes::ST_LOGIN));
  EXPECT_EQ(UT_PerformanceManager::Instance()->CurrentAudioVolumn(), 3);
}

TEST_F(Settings, AreStoredWhenTheGameEndsUnderTheOpenPanel) {
  show();
  for (int i = 0; i < 2; ++i) game.tap("Btn_AudioLess");
  // The panel is still open, so the close button has stored nothing. The end of the game has to do
  // it.
  game.restart();
  ASSERT_TRUE(game.comesTo(Scenes::ST_LOGIN));
  EXPECT_EQ(UT_PerformanceManager::Instance()->CurrentAudioVolumn(), 3);
}

TEST_F(Settings, StayWithinTheirLimits) {
  // Set before the panel opens, so that it starts at both ends of the range, 0 to 10. One step
  // further must leave the values as they are.
  UT_PerformanceManager::Instance()->SetAudioVolumn(10);
  UT_PerformanceManager::Instance()->SetSFXVolumn(0);
  show();
  game.tap("Btn_AudioMore");
  game.tap("Btn_SFXLess");
  EXPECT_EQ(screen->m_kText_AudioVolumn->text, "10");
  EXPECT_EQ(screen->m_kText_SFXVolumn->text, "0");
  // A value between two steps is set directly and the handler called by hand, as a tap could not
  // give such a value. It must still lead to a proper level.
  screen->m_kSlider_Graphic->value = 2.7f;  // of a slider without whole steps
  screen->OnSlider_Graphic();
  EXPECT_EQ(UT_PerformanceManager::Instance()->CurrentGraphicLevel(), UT_PerformanceManager::GL_HIGH);
  game.tap("Btn_ChangeName");
  // Takes the message from the queue itself, so the test does not depend on the message screen.
  const auto kWarning = LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_WARNING);
  ASSERT_NE(kWarning, nullptr);
  EXPECT_EQ(kWarning->m_kMessageContent, "You can't change name in this demo version");
}

// ---- The lost connection

TEST(NetState, ShowsItsLooksAndLeadsBackToTheLogin) {
  Game game;
  game.expectError("client is not started");
  game.expectError("Tutorial Fail 10001");
  game.expectError("UI Sys Tutorial Not Show");
  GameMain::Instance()->m_eGameMode = GameMain::GM_WITHSERVER;
  GameMain::Instance()->m_kGameServerSession = std::make_shared<NW_Session>();
  // Any id other than 0 will do, so that the reset to 0 at the end can be seen.
  GameMain::Instance()->m_kGameServerSession->m_ullUserID = 9;
  NW_NetworkManager& network = *NW_NetworkManager::Instance();
  // The state is set before the overlay is shown, so that its first frame already has the right
  // look.
  network.SetNetState(NW_NetworkManager::CONNECTING, true);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_NETSTATE);
  game.frames(1);
  const Ref<UI_Sys_NetState> overlay = UI_Manager::Instance()->GetUISystem<UI_Sys_NetState>(UI_SYSTEM_NETSTATE);
  EXPECT_EQ(overlay->m_kLabel_Tip->text, "Conneting ....");
  EXPECT_TRUE(overlay->m_kNode_State_Connecting->on());
  // A tap counts only after the connection is lost. While connecting, the same tap must leave the
  // state alone.
  game.finger.tap(Vec2{300, 300});
  EXPECT_EQ(network.GetNetState(), NW_NetworkManager::CONNECTING) << "a tap does nothing yet";

  network.SetNetState(NW_NetworkManager::DISCONNECT, true);
  game.frames(1);
  EXPECT_EQ(overlay->m_kLabel_Tip->text, "Disconnected");
  EXPECT_TRUE(overlay->m_kNode_State_Disconnected->on());
  EXPECT_FALSE(overlay->m_kNode_State_Connecting->on());
  // The way back is tried from the main map, so that coming to the login is a real change of
  // scene.
  game.enterMainMap();
  game.wait(3);
  game.finger.tap(Vec2{300, 300});
  // One tap clears everything that belonged to the lost connection: the network state, the user id
  // and the overlay. Then the login scene comes.
  EXPECT_EQ(network.GetNetState(), NW_NetworkManager::NONE);
  EXPECT_EQ(GameMain::Instance()->m_kGameServerSession->m_ullUserID, 0u);
  EXPECT_EQ(UI_Manager::Instance()->GetUISystem(UI_SYSTEM_NETSTATE), nullptr);
  EXPECT_TRUE(game.comesTo(Scenes::ST_LOGIN));
}

// ---- All of it

TEST(FirstMinute, FromTheSplashToTheMainMap) {
  // Begins at the splash scene with the whole game, unlike the tests above, so the wait of 6 s has
  // to cover the way to the login as well as its pop-in.
  Game game({.scene = "Scene_Splash", .wholeGame = true});
  game.wait(6);
  game.tap("m_kTabs_AccountPlatform_0");
  game.tap("m_kBtn_EnterGame");
  ASSERT_TRUE(game.comesTo(Scenes::ST_MAIN_MAP));
  // The music follows a little after the scene, so its type is asked for only after about two
  // seconds.
  game.wait(2.1f);
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_MAINWORLD_NIGHT);
  // The map and its tutorials ask for screens that may not exist yet.
  EXPECT_THAT(game.errors(),
              Each(AnyOf(HasSubstr("Can't Load UI"), HasSubstr("Can't Show UI"), HasSubstr("Tutorial Start Fail"))));
}

}  // namespace

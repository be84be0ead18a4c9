// Pictures of what speaks to the player on the main map.
#include "harness/main_map_run.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "playerdata/messages/message_manager.h"
#include "ui/framework/shell/talk.h"
#include "ui/framework/shell/tutorial.h"

namespace {

using Messages = LC_MessageManager;
using Notify = LC_Asset_Notify;

// One game runs through all the scenes, and a scene starts from what the one before it left, so
// the order of the calls in the test matters. hand() uses overlay() without a null check and
// relies on guide() having waited for that screen.
struct Speakers : MainMapRun {
  Speakers() : MainMapRun(Show::Offscreen) {}
  UI_Sys_Tutorial* overlay() { return screen<UI_Sys_Tutorial>(UI_SYSTEM_TUTORIAL); }

  void guide() {
    const auto speaks = [&] { return overlay() && overlay()->IsShowPage(LC_TutorialOverlay::PT_GUID); };
    // Gives the guide at most 100 frames of 0.1 s, ten seconds of game time. If it stays silent
    // the loop just ends and the picture is taken all the same.
    for (int i = 0; i < 100 && !speaks(); ++i) frames(1, 0.1f);
    frames(10, 0.1f);
    look("guide");
  }
  void hand() {
    overlay()->HidePage(LC_TutorialOverlay::PT_GUID);
    overlay()->ShowClickBtn({"m_kCom_SoftMask", UST_UICAMERA, {180, 120}, {}}, [] {});
    // The sign is asked for before its target is a button. The hand keeps looking for the name,
    // and the 12 frames that follow leave 1.2 s for finding it and closing in.
    find("m_kCom_SoftMask")->add<PushButton>();
    frames(12, 0.1f);
    look("hand");
    // Puts tutorials and overlay away, so that neither lies over the pictures of the later scenes.
    withoutTutorials();
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_TUTORIAL, true);
  }
  void messages() {
    Messages& queue = *Messages::Instance();
    queue.PushMessage(Messages::MT_INFO, "You have gained salt", UT_Helper::NewVec4Int(VT_CASH, 1, 0, 4));
    queue.PushMessage(Messages::MT_ERROR, "Not enough sulfur");
    // Takes the first row of the table instead of a fixed ID. The table must have at least one
    // row.
    const int achivement = Tables().m_kCSVAchivementConfig.begin()->_iID;
    queue.PushMessage(Messages::MT_ACHIVEMENT, "", UT_Helper::NewVec4Int(achivement, 1, 1, 0));
    frames(8, 0.1f);
    look("messages_toasts");
    frames(15, 0.3f);
    queue.PushMessage(Messages::MT_DIALOG, "Retreat=Do you want give up?");
    frames(8, 0.2f);
    look("messages_dialog");
    // Answers the dialog before the reward is queued, so that the two don't share a picture.
    finger.tap(*find("m_kBtn_Confirm"));
    queue.PushMessage(Messages::MT_IMPORTANT_REWARD, "Unlock new system",
                      UT_Helper::NewVec4Int(VT_UI_SYSTEM, UI_SYSTEM_TROOP, 0, 0));
    frames(8, 0.2f);
    look("messages_reward");
    finger.tap({300, 300});
  }
  void notifications() {
    Player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
    for (Notify::NotifyType type : {Notify::NT_WORLDAREA_CANUNLOCK, Notify::NT_WORLDAREA_REBEL,
                                    Notify::NT_ADVERTISEMENT, Notify::NT_MARKET, Notify::NT_AUTOPRODUCT_FULL})
      LC_Helper::PushNotify(type, 100001);
    frames(10, 0.2f);
    // Index 3 needs at least four entries in the list; five were pushed above.
    finger.tap(*find("m_kLayout_NotifyList")->children()[3]);  // the longest text
    frames(5, 0.1f);
    look("notifications");
  }
  void settings() {
    // A name of 43 characters, set before the screen opens, shows how the layout copes with a long
    // one.
    GameMain::Instance()->m_kStandaloneSession->m_kUserName = "VisitorUser0d8a6b40c9e84db0a8d3b6f0c4d2e9b8";
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_SETTING);
    // Both amounts change while the screen is open, one up and one down.
    Player().m_kAsset_Cash.AddCash(CT_SALT, 70);
    Player().m_kAsset_Cash.ReduceCash(CT_ACID, 30);
    frames(5, 0.1f);
    look("settings");
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_SETTING, false);
  }
  void talk() {
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TALK);
    screen<UI_Sys_Talk>(UI_SYSTEM_TALK)->Init(11, nullptr);
    frames(25, 0.1f);
    look("talk_right");
    finger.tap({667, 700});
    frames(15, 0.1f);
    look("talk_left");
  }
};

TEST(SpeakingScreens, AreLookedAt) {
  Speakers game;
  game.expectError("Can not found world are");
  game.guide();
  game.hand();
  game.messages();
  game.notifications();
  game.settings();
  game.talk();
}

}  // namespace

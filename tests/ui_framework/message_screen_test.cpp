// Messages to the player, from the queue to his tap.
#include "harness/main_map_run.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "playerdata/messages/message_manager.h"
#include "ui/framework/shell/message.h"

namespace {

using Messages = LC_MessageManager;

// Joins the message queue, into which the tests push, with the live message screen of the main
// map, from which they read the result.
struct MessageRun : MainMapRun {
  Messages& queue = *Messages::Instance();
  UI_Sys_Message& messages = *screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE);
  // Finds the label through the name of the panel's object. The reference is to the label's own
  // text, so it changes with the label.
  const std::string& said(UI_Com_Message_Base& kPanel) {
    return find<Label>(kPanel.object().name + "/m_kText_Content")->text;
  }
};

TEST(Messages, ToastsReplaceEachOtherAndGoByThemselves) {
  MessageRun game;
  auto& toast = *game.messages.m_kCom_SystemEntry;
  // A warning and an error share the system entry and take turns in it, while the info has an
  // entry of its own and shows beside them.
  game.queue.PushMessage(Messages::MT_WARNING, "First");
  game.queue.PushMessage(Messages::MT_ERROR, "Second");
  game.queue.PushMessage(Messages::MT_INFO, "Beside them");
  game.wait(0.2f);
  EXPECT_EQ(game.said(toast), "First");
  EXPECT_TRUE(game.messages.m_kCom_InfoEntry->IsVisible());
  game.wait(0.2f);
  EXPECT_EQ(game.said(toast), "Second");
  // 3.2 s after the pushes "Second" still stands. One second more and both entries must be gone.
  game.wait(2.8f);
  EXPECT_TRUE(toast.IsVisible());
  game.wait(1);
  EXPECT_FALSE(toast.IsVisible());
  EXPECT_FALSE(game.messages.m_kCom_InfoEntry->IsVisible());
}

TEST(Messages, DialogsWaitForEachOther) {
  MessageRun game;
  auto& dialog = *game.messages.m_kCom_DialogEntry;
  int confirmed = 0;
  // The text is cut at each "=": "Retreat" becomes the title and the next part the content. The
  // second dialog has no "=", so its title node is switched off.
  game.queue.PushMessage(Messages::MT_DIALOG, "Retreat=Do you want give up?=Really?", nullptr, [&] { ++confirmed; });
  game.queue.PushMessage(Messages::MT_DIALOG, "Are you sure to reset the skill?", nullptr, [&] { ++confirmed; });
  game.wait(1.5f);
  EXPECT_EQ(dialog.m_kText_Title->text, "Retreat");
  EXPECT_EQ(dialog.m_kText_Content->text, "Do you want give up?");
  game.finger.tap(*game.find("m_kBtn_Confirm"));
  EXPECT_EQ(confirmed, 1);
  game.wait(1.5f);
  EXPECT_EQ(dialog.m_kText_Content->text, "Are you sure to reset the skill?");
  EXPECT_FALSE(dialog.m_kRectTransform_Title->object().on());
  game.finger.tap(*game.find("m_kBtn_Cancel"));
  EXPECT_EQ(confirmed, 1);
  EXPECT_FALSE(dialog.IsVisible());
}

TEST(Messages, ARewardIsLookedAtForASecond) {
  MessageRun game;
  game.wait(3);  // the curtain has opened
  game.queue.PushMessage(Messages::MT_IMPORTANT_REWARD, "Unlock new system",
                         UT_Helper::NewVec4Int(VT_UI_SYSTEM, UI_SYSTEM_TROOP, 0, 0));
  auto& reward = *game.messages.m_kCom_ImportantReward;
  ASSERT_TRUE(game.framesUntil([&] { return reward.IsVisible(); }));
  // The first tap comes half a second after the reward appears and must be ignored. The second
  // comes at about 1.1 s and closes it.
  game.wait(0.5f);
  game.finger.tap({300, 300});
  game.wait(0.6f);
  EXPECT_TRUE(reward.IsVisible());
  game.finger.tap({300, 300});
  game.wait(0.6f);
  EXPECT_FALSE(reward.IsVisible());
}

TEST(Messages, AnUnknownAchievementIsTold) {
  MessageRun game;
  game.expectError("Can't find achivement config -5");
  // No achievement has the id -5. The failed lookup is logged, and the panel appears all the same.
  game.queue.PushMessage(Messages::MT_ACHIVEMENT, "", UT_Helper::NewVec4Int(-5, 1, 1, 0));
  game.wait(0.3f);
  EXPECT_TRUE(game.messages.m_kCom_Achivement->IsVisible());
  EXPECT_TRUE(game.logged("Can't find achivement config -5"));
}

}  // namespace

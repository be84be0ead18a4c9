// Conversations, tapped through as the player does.
#include "harness/main_map_run.h"

#include "platform/ground/description/element.h"
#include "presentation/audio/bgm_manager.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/shell/talk.h"

namespace {

struct TalkRun : MainMapRun {
  int ended = 0;
  TalkRun() {
    withoutTutorials();
    frames(30, 0.1f);  // the curtain has opened
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TALK);
  }
  UI_Sys_Talk* talk() { return screen<UI_Sys_Talk>(UI_SYSTEM_TALK); }
  std::string said() {  // by the one bubble that is on the screen
    std::string text;
    for (const auto& bubble : talk()->m_kComs_TalkBubble)
      if (bubble->m_kRectTransform->place.x > -2000) text += bubble->m_kLabel_TalkText->text;
    return text;
  }
};

TEST(Talks, GoOnWithEachTapAndCallBack) {
  TalkRun game;
  game.talk()->Init(11, [&](int iTalkID) {
    game.ended = iTalkID;
    EXPECT_EQ(game.talk(), nullptr) << "it may open another screen";
  });
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_STORY);
  for (const char* line : {"Halt!", "How much", "All of it", "Then we would"}) {
    game.wait(1.8f);
    EXPECT_THAT(game.said(), testing::StartsWith(line));
    EXPECT_EQ(game.find("m_kTempNode")->findBelow<UI_RDAnimator>().size(), 2u);
    game.finger.tap({667, 700});
  }
  game.wait(0.5f);
  EXPECT_EQ(game.ended, 11);
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_NONE);
  EXPECT_THAT(game.errors(), testing::IsEmpty());

  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TALK);
  game.talk()->Init(12, nullptr);
  game.wait(2.5f);
  EXPECT_THAT(game.said(), testing::StartsWith("The gate is yours"));
}

TEST(Talks, ThatCantBePlayedEndAtOnce) {
  TalkRun game;
  game.expectError("Can't Open Talk File");
  game.talk()->Init(7, [&](int iTalkID) { game.ended = iTalkID; });
  EXPECT_EQ(game.ended, 7);
  EXPECT_TRUE(game.logged("Can't Open Talk File Talk_7"));
}

TEST(TalkFiles, HaveTheirSectionsInAnyOrder) {
  const std::string event = "<eventConfig><e id='2' event='Go'/></eventConfig>";
  const std::string rest =
    "<globalConfig><g ID='5' FSMID='1' TalkContentID_Start='1' TalkContentID_Max='2'/></globalConfig>"
    "<contentConfig><c id='1' bubble='1' bubblepos='3 4' content='A'/><c id='2' bubblepos='3,4'/></contentConfig><variableConfig/>"
    "<localvariableConfig><v id='2' type='int' name='n' value='1'/><v id='2' type='int' name='m' value='x'/></localvariableConfig>";
  const auto Read = [](const std::string& kText, int iTalkID) {
    return UI_TalkFile::Read(parseXml("<talk>" + kText + "</talk>")->root, iTalkID);
  };
  const auto kFile = Read(event + rest, 5);
  ASSERT_TRUE(kFile);
  EXPECT_EQ(kFile->m_kTalkContentMap.at(1).m_kBubblePos, (Vec2{3, 4}));
  EXPECT_EQ(kFile->m_kTalkContentMap.at(2).m_kBubblePos, (Vec2{0, 0}));
  EXPECT_EQ(kFile->m_kTalkEventMap.at(2), "Go");
  EXPECT_EQ(kFile->m_kTalkLocalVariableMap.at(2).size(), 2u);
  EXPECT_FALSE(Read(rest, 5)) << "without its events";
  EXPECT_FALSE(Read(event + rest, 6)) << "another talk's file";
}

}  // namespace

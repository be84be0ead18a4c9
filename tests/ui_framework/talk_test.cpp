// Conversations, tapped through as the player does.
#include "harness/main_map_run.h"

#include "platform/ground/description/element.h"
#include "platform/ground/description/templates.h"
#include "presentation/audio/bgm_manager.h"
#include "presentation/models/visible_animator.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/shell/talk.h"

namespace {

using Files = std::map<std::string, std::string>;

// Opens the talk screen on a main map without tutorials, so that a test can call Init at once.
// talk() gives null after a conversation has ended, because the screen is gone by then.
struct TalkRun : MainMapRun {
  // The ID handed to the callback at the end of a talk; 0 means that it was not called.
  int ended = 0;
  // The files map a path to its text and are given to the run along with its own; most tests of
  // the screen need none.
  explicit TalkRun(Files kFiles = {}) : MainMapRun(Show::Nothing, std::move(kFiles)) {
    withoutTutorials();
    frames(30, 0.1f);  // the curtain has opened
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TALK);
  }
  UI_Sys_Talk* talk() { return screen<UI_Sys_Talk>(UI_SYSTEM_TALK); }
  std::string said() {  // by the one bubble that is on the screen
    std::string text;
    // A bubble placed at -2000 or further left counts as put away. The texts of all others are
    // joined, so no visible bubble gives an empty string and two would run together.
    for (const auto& bubble : talk()->m_kComs_TalkBubble)
      if (bubble->m_kRectTransform->place.x > -2000) text += bubble->m_kLabel_TalkText->text;
    return text;
  }
};

// Talk 11 has four lines. A tap after each leads to the next, and the fourth tap ends the talk.
TEST(Talks, GoOnWithEachTapAndCallBack) {
  TalkRun game;
  game.talk()->Init(11, [&](int iTalkID) {
    game.ended = iTalkID;
    // The screen is taken down before the callback runs, so a callback that shows a new screen
    // doesn't have it closed again.
    EXPECT_EQ(game.talk(), nullptr) << "it may open another screen";
  });
  // Init itself switches the music, before a single frame has passed; the end of the talk sets it
  // back to BST_NONE.
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_STORY);
  for (const char* line : {"Halt!", "How much", "All of it", "Then we would"}) {
    // The line gets 1.8 s to appear before it is read and tapped on.
    game.wait(1.8f);
    EXPECT_THAT(game.said(), testing::StartsWith(line));
    EXPECT_EQ(game.find("m_kTempNode")->findBelow<UI_RDAnimator>().size(), 2u);
    game.finger.tap({667, 700});
  }
  game.wait(0.5f);
  EXPECT_EQ(game.ended, 11);
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_NONE);
  EXPECT_THAT(game.errors(), testing::IsEmpty());

  // The screen can be shown again after it has closed itself, and a talk may go without a
  // callback.
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TALK);
  game.talk()->Init(12, nullptr);
  game.wait(2.5f);
  EXPECT_THAT(game.said(), testing::StartsWith("The gate is yours"));
}

// Init calls back before it returns when the talk has no file. That is why the ID is checked
// without waiting for a frame: whoever waits for the end of a talk is not left hanging.
TEST(Talks, ThatCantBePlayedEndAtOnce) {
  TalkRun game;
  game.expectError("Can't Open Talk File");
  game.talk()->Init(7, [&](int iTalkID) { game.ended = iTalkID; });
  EXPECT_EQ(game.ended, 7);
  EXPECT_TRUE(game.logged("Can't Open Talk File Talk_7"));
}

// Contents 1 to 3 are announced. The first names a bubble 9 that doesn't exist, the second is
// absent, and the third is sound. The talk must get past the first two and still say "Heard", with
// each fault logged exactly once.
TEST(Talks, TellWhatTheirFileGetsWrongAndGoOn) {
  // Nobody.xml loads but holds no animator, which gives the Alloc fault, and the variable of type
  // float gives the type fault. The empty eventConfig has to stay, as a file without that section
  // is refused as a whole.
  TalkRun game(Files{{"Models/Nobody.xml", R"(<object name="Nobody"/>)"}, {"Talk/Talk_5.xml", R"(<talk>
    <globalConfig><talk ID="5" FSMID="1" TalkContentID_Start="1" TalkContentID_Max="3"/></globalConfig>
    <variableConfig><set type="float" name="Line" value="1"/><set type="string" name="Left" value="Nobody"/></variableConfig>
    <contentConfig><line id="1" bubble="9" content="Unheard"/><line id="3" content="Heard"/></contentConfig>
    <eventConfig/></talk>)"}});
  const char* kFaults[] = {"UnKonw Variable Type", "Can't Alloc UI RDAnimator Nobody", "Can'f Find Bubble 9",
                           "Can't Find Talk Content 2"};
  for (const char* kFault : kFaults) game.expectError(kFault);
  game.talk()->Init(5, nullptr);
  for (int i = 0; i < 3; ++i) {
    game.wait(1.2f);
    game.finger.tap({667, 700});
  }
  game.wait(1.2f);
  EXPECT_EQ(game.said(), "Heard");
  for (const char* kFault : kFaults) EXPECT_EQ(game.logged(kFault), 1) << kFault;
}

// Enter takes a model from its store and puts it under Wings, Act moves it to Mark and plays the
// gesture for 2 s, and Leave gives it back. In the attributes a plain "Model" names the variable
// to be filled, while "$Model" and "$Gesture" read what a variable holds.
TEST(TalkGraphs, TakeAModelPlaceItPlayItAndGiveItBack) {
  TalkRun game(Files{{"Stage.xml", R"(<object name="Stage">
    <object name="Wings"/><object name="Mark" position="3 4 5"/>
    <TalkGraph start="Enter">
      <object name="Model"/><text name="Gesture" value="IDLE_2"/>
      <state name="Enter" on="finished:Act">
        <PM_UIRDAnimator_Alloc m_kResName="UI_Character_Bat" m_kParentTransform="Wings" m_kUIRDAnimator="Model"/>
      </state>
      <state name="Act" on="finished:Leave">
        <PM_Transform_Align m_kMovedObject="$Model" m_kTargetObject="Mark"/>
        <PM_PlayAnim_UIRDAnimator_ByString m_kUIRDAnimator="$Model" m_kAnimationName="$Gesture" m_fPlayTime="2"/>
      </state>
      <state name="Leave"><PM_UIRDAnimator_Dealloc m_kUIRDAnimator="$Model"/></state>
    </TalkGraph></object>)"}});
  const SceneObject& kStage = *copyObject(*load<ObjectTemplate>("Stage"));
  const TalkGraph& kGraph = *kStage.find<TalkGraph>();
  // The model is there to be looked up once Act is reached, since Enter has finished by then.
  ASSERT_TRUE(game.framesUntil([&] { return kGraph.state() == "Act"; }));
  const SceneObject& kModel = findFirst<UI_RDAnimator>()->object();
  EXPECT_EQ(kModel.worldPosition(), (Vec3{3, 4, 5}));
  EXPECT_EQ(kModel.find<UI_RDAnimator>()->m_kVisibleData->GetCurrentAnimaionName(), AnimationName::IDLE_2);
  // The gesture lasts 2 s: after 1.9 s the model must still stand in the scene, and at 2.1 s Leave
  // has run. children()[0] is Wings, which has to be empty again.
  game.wait(1.9f);
  EXPECT_TRUE(kModel.onInScene());
  game.wait(0.2f);
  EXPECT_THAT(kStage.children()[0]->children(), testing::IsEmpty());
}

// The events come first here although event 2 belongs to a content that is read later, so reading
// must not depend on the order of the sections.
TEST(TalkFiles, HaveTheirSectionsInAnyOrder) {
  const std::string event = "<eventConfig><e id='2' event='Go'/></eventConfig>";
  const std::string rest =
    "<globalConfig><g ID='5' FSMID='1' TalkContentID_Start='1' TalkContentID_Max='2'/></globalConfig>"
    "<contentConfig><c id='1' bubble='1' bubblepos='3 4' content='A'/><c id='2' bubblepos='3,4'/></contentConfig><variableConfig/>"
    "<localvariableConfig><v id='2' type='int' name='n' value='1'/><v id='2' type='int' name='m' value='x'/></localvariableConfig>";
  // Wraps the sections in the root element. The result tests as false when the file is refused.
  const auto Read = [](const std::string& kText, int iTalkID) {
    return UI_TalkFile::Read(parseXml("<talk>" + kText + "</talk>")->root, iTalkID);
  };
  const auto kFile = Read(event + rest, 5);
  ASSERT_TRUE(kFile);
  EXPECT_EQ(kFile->m_kTalkContentMap.at(1).m_kBubblePos, (Vec2{3, 4}));
  // The two numbers have to be parted by a space: "3 4" is read as (3, 4), but "3,4" falls back to
  // (0, 0).
  EXPECT_EQ(kFile->m_kTalkContentMap.at(2).m_kBubblePos, (Vec2{0, 0}));
  EXPECT_EQ(kFile->m_kTalkEventMap.at(2), "Go");
  // Two variables under the same id 2 are both kept, even though the second has "x" as its int
  // value.
  EXPECT_EQ(kFile->m_kTalkLocalVariableMap.at(2).size(), 2u);
  EXPECT_FALSE(Read(rest, 5)) << "without its events";
  EXPECT_FALSE(Read(event + rest, 6)) << "another talk's file";
}

}  // namespace

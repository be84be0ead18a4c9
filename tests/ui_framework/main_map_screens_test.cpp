// The screens that frame the main map, as the player meets them: top bar and main menu.
#include "harness/map_screens.h"

#include "core/pools/prefab_pool_manager.h"
#include "core/shared/protocol_enums.h"
#include "harness/recorded_services.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/framework/shell/gather_resource.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_helper.h"

using Switch = LC_Asset_Tutorial;

namespace {

// All screens are open.
struct MainMap : testing::Test {
  // Must stay the first member: finger is bound to a part of it.
  MainMapRun game;
  Finger& finger = game.finger;
  UI_Sys_TopBar* bar = nullptr;
  UI_Sys_MainMenu* menu = nullptr;

  MainMap() {
    // The tutorials are put out of the way first, then the switches are set one by one, because
    // buttons and counters show only when their switch is on.
    game.withoutTutorials();
    Switch& kTutorials = player().m_kAsset_Tutorial;
    for (const auto eSwitch :
         {Switch::TST_UISYS_TROOP, Switch::TST_UISYS_UNITPACK, Switch::TST_UISYS_ITEMPACK, Switch::TST_UISYS_CHAT,
          Switch::TST_UISYS_RANK, Switch::TST_UISYS_UNITLAB, Switch::TST_UISYS_ITEMLAB, Switch::TST_UISYS_SKETCHBOOK,
          Switch::TST_UISYS_CHALLENGE, Switch::TST_UISYS_ACHIVEMENT, Switch::TST_UISYS_HERO, Switch::TST_MAINWORLD_UI})
      kTutorials.SetTutorialSwitch(eSwitch, true);
    wait(4);
    bar = game.screen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR);
    menu = game.screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
    // What was logged while the screens opened is dropped, so the tests count only their own
    // messages.
    game.forgetLog();
  }
  void wait(float fSeconds) { game.wait(fSeconds); }
  LC_AssetManager& player() { return *LC_AssetManager::Instance(); }
  // Sets both clocks to the same minute, so that the total time and the time of day agree.
  void setMinute(uint32_t uiMinute) {
    LC_Asset_WorldArea& kWorld = player().m_kAsset_WorldArea;
    kWorld.m_ulWorldTotalTime = kWorld.m_uiWorldDayTime = uiMinute;
  }
  // Gives the icon's object, which is what the finger taps. A type without a button throws, so the
  // test ends there instead of tapping nothing.
  SceneObject& button(UIType eScreen) {
    for (const auto& kButton : menu->m_akSystemButtons)
      if (kButton->m_eUIType == eScreen) return kButton->m_kImage_SystemIcon->object();
    throw std::runtime_error("no such button");
  }
  // Counts the pieces that are on at the top level. A piece that has landed is switched off and
  // drops out of the count.
  int flying() {
    return static_cast<int>(std::ranges::count_if(topLevelObjects(0), [](const SceneObject* kObject) {
      return kObject->on() && kObject->name.starts_with("UI_Com_GatherResource");
    }));
  }
};

// ---- Main menu

TEST_F(MainMap, LeadsIntoTheSettingsAndBack) {
  finger.tap(button(UI_SYSTEM_SETTING));
  wait(1);
  ASSERT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_SETTING));
  finger.tap(*game.find("UI_Sys_Setting|/m_kUINode/Btn_Close"));
  wait(1);
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_SETTING));
  // No wait after this tap: the screen counts as shown at once, also when it is opened a second
  // time.
  finger.tap(button(UI_SYSTEM_SETTING));
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_SETTING));
}

TEST_F(MainMap, EachButtonOpensItsScreen) {
  const struct {
    SceneObject& kButton;
    UIType eScreen;
    const char* kTemplate;
  } cases[] = {{button(UI_SYSTEM_TROOP), UI_SYSTEM_TROOP, "UI_Sys_Troop"},
               {menu->m_kCom_SketchBook->m_kUINode->object(), UI_SYSTEM_SKETCHBOOK, "UI_Sys_SketchBook"},
               {bar->m_kNode_WorldMagicForce->object(), UI_SYSTEM_HERO, "UI_Sys_Hero"},
               {bar->m_kNode_Achivement->object(), UI_SYSTEM_ACHIVEMENT, "UI_Sys_Achivement"}};
  for (const auto& [kButton, eScreen, kTemplate] : cases) {
    finger.tap(kButton);
    ASSERT_TRUE(UI_Manager::Instance()->IsShowUISystem(eScreen)) << kTemplate;
    // Looked up anew for each case, once the tap has opened the screen. The close button is then
    // searched below that screen, as others may have one of the same name.
    const UI_Base* kScreen = UI_Manager::Instance()->GetUISystem(eScreen);
    wait(3);
    finger.tap(*MapScreenRun::below(kScreen->object(), "m_kNode_Close"));
    wait(3);
    EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(eScreen)) << kTemplate;
  }
}

TEST_F(MainMap, NoButtonOfTheMenuLeadsToAScreenThatIsNotThere) {
  for (const auto& kButton : menu->m_akSystemButtons) {
    ASSERT_TRUE(menu->IsMaxmize());
    // Calls the handler directly, so a button is tried even where a finger could not reach it.
    kButton->OnBtn_Select();
    EXPECT_THAT(game.errors(), testing::IsEmpty());
    UI_Manager::Instance()->HideUISystem(kButton->m_eUIType, /*bUnload=*/true);
    // Choosing a button may fold the menu away. It is unfolded again here, and the next pass
    // asserts that this has worked.
    menu->PlayAnimation(AnimationName::UI_MAXIMIZE, 0);
    wait(1);
  }
}

TEST(MainMenu, SaysThatThereIsNoCommunity) {
  MapScreenRun game;
  game.tapMenuButton(UI_SYSTEM_CHAT);
  EXPECT_TRUE(game.tells("The community is not available on this system"));
}

TEST_F(MainMap, MenuTakesNoPressUntilItStands) {
  EXPECT_TRUE(menu->IsMaxmize());
  // Playing the unfolding again makes the menu unready until it ends, so the tap right after it is
  // lost.
  menu->PlayAnimation(AnimationName::UI_MAXIMIZE, 0);
  finger.tap(button(UI_SYSTEM_SETTING));
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_SETTING));
  const float fAllButtons = 0.1f * static_cast<float>(menu->m_akSystemButtons.size());
  // The length is 0.1 seconds for each button. The delay of 2 that is passed in is not part of the
  // result.
  EXPECT_NEAR(menu->PlayAnimation(AnimationName::UI_MINIMIZE, 2), fAllButtons, 1e-4f);
  wait(1);
  EXPECT_FALSE(menu->IsMaxmize()) << "what came before it must not end later";
  EXPECT_FALSE(LC_ScreenCalls::Instance().IsMainMenuMaximised());
  // With the chat button hidden there is one less to unfold, which shortens the animation by 0.1.
  player().m_kAsset_Tutorial.SetTutorialSwitch(Switch::TST_UISYS_CHAT, false);
  wait(0.1f);
  EXPECT_NEAR(menu->PlayAnimation(AnimationName::UI_MAXIMIZE, 0), fAllButtons - 0.1f, 1e-4f)
    << "a hidden button takes no time";
  wait(0.3f);
  EXPECT_TRUE(menu->IsMaxmize());
}

TEST_F(MainMap, ButtonsFollowTheTutorialAndTheNews) {
  // Index 2 is the button that follows TST_UISYS_ITEMPACK, so this test depends on the order of
  // the buttons.
  UI_Com_MainMenu_SystemButton& kItems = *menu->m_akSystemButtons[2];
  // Kept before the button is hidden, because hiding sets the width to 0 and it must come back
  // unchanged.
  const float fWidth = rectOf(kItems.object())->size().x;
  player().m_kAsset_Tutorial.SetTutorialSwitch(Switch::TST_UISYS_ITEMPACK, false);
  player().m_kAsset_Tutorial.SetTutorialSwitch(Switch::TST_UISYS_SKETCHBOOK, false);
  wait(1.1f);
  EXPECT_FALSE(kItems.m_kUINode->object().on());
  EXPECT_EQ(rectOf(kItems.object())->size().x, 0) << "the others close up";
  EXPECT_FALSE(menu->m_kCom_SketchBook->m_kUINode->object().on());
  player().m_kAsset_Tutorial.SetTutorialSwitch(Switch::TST_UISYS_ITEMPACK, true);
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ITEM, 5);
  wait(1);
  EXPECT_TRUE(kItems.m_kUINode->object().on());
  EXPECT_EQ(rectOf(kItems.object())->size().x, fWidth);
  EXPECT_TRUE(kItems.m_kCom_NewContentNotify->m_kUINode->on());
}

TEST_F(MainMap, SphereTurnsAndZoomsTheCamera) {
  RD_Camera& camera = *LC_WorldManager::Instance()->m_kGameCamera;
  const Vec2 middle = Finger::middleOf(*game.find("m_kCom_CameraRotator/m_kUINode/Disc"));
  const float fRotation = camera.Rotation, fDistance = camera.Distance;
  finger.drag(middle, middle + Vec2{40, 0});
  // How far the camera turns is left open between 5 and 90. What is fixed is that a sideways drag
  // leaves the distance exactly as it was.
  EXPECT_GT(camera.Rotation, fRotation + 5);
  EXPECT_LT(camera.Rotation, fRotation + 90);
  EXPECT_EQ(camera.Distance, fDistance);
  finger.drag(middle, middle + Vec2{0, 30});
  EXPECT_LT(camera.Distance, fDistance);
}

TEST_F(MainMap, AConversationHasTheScreenForItself) {
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TALK);
  // Checked without a wait: menu and bar give way within the call that shows the conversation.
  EXPECT_FALSE(menu->IsMaxmize());
  EXPECT_EQ(bar->CurrentShowType(), UI_Sys_TopBar::ST_NONE);
  wait(1);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_TALK, true);
  wait(1);
  EXPECT_TRUE(menu->IsMaxmize());
  // The bar returns to the groups it showed before, not merely to some visible state.
  EXPECT_EQ(bar->CurrentShowType(), UI_Sys_TopBar::ST_FUNC_AND_MAINCASH_AND_COIN);
}

// ---- Top bar

TEST_F(MainMap, TellsHowAmountsChange) {
  UI_Com_TopBar_CashEntry& kSalt = *bar->m_kCom_MainCashEntries[0];
  LC_Asset_Cash& kCash = player().m_kAsset_Cash;
  // The new text is compared with this amount plus 7, so the test does not depend on what the
  // player starts with.
  const uint64_t ullBefore = kCash.GetCash(CT_SALT);
  EXPECT_EQ(kSalt.m_kLabel_CashCount->text, UI_Helper::FormatCashString(ullBefore));
  kCash.AddCash(CT_SALT, 7);
  wait(0.3f);
  EXPECT_EQ(kSalt.m_kLabel_CashCount->text, UI_Helper::FormatCashString(ullBefore + 7));
  EXPECT_EQ(kSalt.m_kLabel_ChangeValue->text, "+7");
  EXPECT_TRUE(kSalt.m_kImage_CashIcon->material);
  // A reference to the live children, so the same name shows the sparks of the gain first and
  // those of the loss later.
  const auto& kSparks = kSalt.m_kNode_GfxAchor_CashChage->children();
  // Compares only the beginning of the name, since objects made from a template carry more after
  // it.
  const auto named = [](const char* kName) { return testing::Field(&SceneObject::name, testing::StartsWith(kName)); };
  EXPECT_THAT(kSparks, testing::ElementsAre(named("Fx_UI_CashAdd")));
  wait(1);
  kCash.ReduceCash(CT_SALT, 1);
  wait(0.3f);
  EXPECT_EQ(kSalt.m_kLabel_ChangeValue->text, "-1");
  // Exactly one element: the sparks of the gain must be gone by now, not just joined by new ones.
  EXPECT_THAT(kSparks, testing::ElementsAre(named("Fx_UI_CashSub")));
  // After this wait the gain is 2.8 seconds old and the loss 1.5. The light belongs to the loss
  // alone.
  wait(1.2f);
  EXPECT_TRUE(kSalt.m_kImage_CashIcon->material) << "the end of the first light does not put out the second";
  wait(2);
  EXPECT_THAT(kSparks, testing::IsEmpty());
  EXPECT_EQ(kSalt.m_kLabel_ChangeValue->text, "");
  EXPECT_FALSE(kSalt.m_kImage_CashIcon->material);
}

TEST_F(MainMap, AmountsWaitForWhatStillFlies) {
  UI_Com_TopBar_CashEntry& kCoin = *bar->m_kCom_CoinEntry;
  const std::string kBefore = kCoin.m_kLabel_CashCount->text;
  // The hold has to come before the coins are added, or the label would change while they are
  // still in the air.
  LC_ScreenCalls::Instance().HoldTopBarCash(10);
  player().m_kAsset_Cash.AddCash(CT_COIN, 25);
  bar->PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 25), {600, 300, 0});
  // 25 coins fly as 10 pieces, whereas small amounts such as 5 fly one for one.
  EXPECT_EQ(flying(), 10);
  wait(1.8f);
  EXPECT_EQ(kCoin.m_kLabel_CashCount->text, kBefore);
  wait(0.5f);
  EXPECT_EQ(kCoin.m_kLabel_ChangeValue->text, "+25");
  EXPECT_EQ(flying(), 0);
}

TEST_F(MainMap, OnlyFittingThingsFly) {
  // The refusals below are logged as errors, so they are announced to the run beforehand.
  game.expectError("Error: Only");
  // The bar refuses a currency it has no target for, and items altogether. The menu does the
  // reverse and takes items only.
  bar->PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_CASH, CT_CHALLENGE_COIN, 0, 5), {});
  bar->PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_ITEM, 211002, 0, 5), {});
  EXPECT_EQ(game.logged("Error: Only Cash valid"), 2);
  menu->PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 5), {});
  EXPECT_EQ(game.logged("Error: Only Item valid"), 1);
  // An amount of 0 is a valid kind of thing, but sends nothing off.
  menu->PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_ITEM, 211002, 0, 0), {});
  EXPECT_EQ(flying(), 0);
  menu->PlayGatherResourceEffect(UT_Helper::NewVec4Int(VT_ITEM, 211002, 0, 3), {});
  bar->PlayMagicForceEffect(12, {600, 300, 0}, 0);
  // 3 items and 12 pieces of magic force. The items land first, which leaves 12 after 1.3 seconds.
  EXPECT_EQ(flying(), 15);
  wait(1.3f);
  EXPECT_EQ(flying(), 12);
  wait(2);
  EXPECT_EQ(flying(), 0);
}

TEST_F(MainMap, NothingFliesToACounterThatDoesNotShow) {
  const ContentVector kTin = UT_Helper::NewVec4Int(VT_CASH, CT_TIN, 0, 5);
  bar->PlayGatherResourceEffect(kTin, {600, 300, 0});
  EXPECT_EQ(flying(), 0) << "the metals show in the shops only";
  // Without this switch the bar has no counter for the magic force, so the 12 pieces further down
  // have nowhere to go.
  player().m_kAsset_Tutorial.SetTutorialSwitch(Switch::TST_UISYS_HERO, false);
  bar->SetShowType(UI_Sys_TopBar::ST_ALLCASH_AND_COIN, 0);
  // The metals need time to unfold. Only then do they count as a target.
  wait(2);
  bar->PlayMagicForceEffect(12, {600, 300, 0}, 0);
  EXPECT_EQ(flying(), 0);
  bar->PlayGatherResourceEffect(kTin, {600, 300, 0});
  EXPECT_EQ(flying(), 5);
  // Playing the show animation folds the metals without switching them off. The wait is also long
  // enough for the five pieces above to land, so a count of 0 means that no new ones left.
  bar->PlayAnimation(AnimationName::UI_SHOW, 0);
  wait(1.6f);
  bar->PlayGatherResourceEffect(kTin, {600, 300, 0});
  EXPECT_EQ(flying(), 0) << "the metals are folded, though still on";
}

TEST_F(MainMap, AUnitFliesToItsPlaceInTwoSeconds) {
  // Taken from the pool directly, so that start, end and delay are in the hands of the test and
  // not of the bar.
  auto& kIcon = *UT_PrefabPoolManager::Instance()
                   ->Alloc(PT_UI, "UI_Com_GatherResource_UnitCorpse")
                   ->find<UI_Com_GatherResource_UnitCorpse>();
  const Vec3 kEnd = bar->GetCashEntryWorldPos(CT_COIN);
  kIcon.SetData(UT_Helper::NewVec4Int(VT_UNIT, 111001, 0, 1), {600, 300, 0}, kEnd);
  EXPECT_TRUE(kIcon.m_kImage_UnitIcon->sprite);
  // The result of 3 is not the time of arrival: with a delay of 0.5 and a flight of 2 the icon
  // lands at 2.5, between the two checks below.
  EXPECT_EQ(kIcon.PlayAnimation(AnimationName::UI_SHOW, 0.5f), 3);
  wait(2.4f);
  EXPECT_EQ(flying(), 1);
  wait(0.2f);
  EXPECT_EQ(flying(), 0);
  // The object is switched off but still exists after landing, so its last position can be read.
  EXPECT_LT(length(kIcon.m_kUINode->object().worldPosition() - kEnd), 1);
}

TEST_F(MainMap, TellsOfUnreadMessagesOfTheCommunity) {
  auto& kCommunity = Replace<RecordedCommunity>(OutsideServices::Instance().m_kCommunity);
  // Showing the menu again lets it register its handlers with the new service, so the service has
  // to be replaced first.
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
  const UI_Com_MainMenu_ChatNewMsgTip& kTip = *menu->m_kCom_ChatNewMsg;
  EXPECT_FALSE(kTip.m_kMainNode->object().on());
  // The test plays the part of the service and calls the handler the menu has left there.
  kCommunity.m_kHandlers.m_kUnreadChanged(true);
  EXPECT_TRUE(kTip.m_kMainNode->object().on());
  EXPECT_EQ(kTip.m_kContent->text, "You have new unread message.");
  kCommunity.m_kHandlers.m_kUnreadChanged(false);
  EXPECT_FALSE(kTip.m_kMainNode->object().on());
}

TEST_F(MainMap, ShowsTheBatteryWhereThereIsOne) {
  constexpr int UNKNOWN = 0, CHARGING = 1;
  // A charge of -1 stands for a device without a battery: the node is hidden and the fill goes
  // back to full.
  for (const auto& [fCharge, iState, fShown] : {std::tuple{0.4f, CHARGING, 0.4f}, {-1.0f, UNKNOWN, 1.0f}}) {
    game.device.charge = fCharge;
    game.device.chargeState = iState;
    wait(5.1f);
    EXPECT_EQ(bar->m_kNode_Battery->on(), fCharge >= 0);
    EXPECT_EQ(bar->m_kBatteryFill->fill, fShown);
    EXPECT_EQ(bar->m_kBattertInCharge->object().on(), iState == CHARGING);
  }
}

TEST_F(MainMap, GroupsComeAndGoWithTheShowType) {
  using Bar = UI_Sys_TopBar;
  // Gives one letter for each group that is on, in the fixed order F, M, S, C, X. That is why
  // coins with challenge coins read "CX".
  const auto shown = [&] {
    std::string kShown;
    for (const auto& [kNode, cSign] : {std::pair{&bar->m_kNode_Func, 'F'},
                                       {&bar->m_kNode_MainCash, 'M'},
                                       {&bar->m_kNode_SubCash, 'S'},
                                       {&bar->m_kNode_Coin, 'C'},
                                       {&bar->m_kNode_ChallengeCoin, 'X'}})
      if ((*kNode)->object().on()) kShown += cSign;
    return kShown;
  };
  // The length depends on what showed before, so the order of the cases matters.
  // ST_ALLCASH_AND_COIN takes 0.35 when the main cash and the coins are there already, but 0.8
  // coming from nothing. The first case takes 0 because the bar is in that state from the start.
  const struct {
    Bar::ShowType eType;
    float fLength;
    const char* kShown;
  } cases[] = {{Bar::ST_FUNC_AND_MAINCASH_AND_COIN, 0, "FMC"},
               {Bar::ST_MAINCASH_AND_COIN, 0.4f, "MC"},
               {Bar::ST_ALLCASH_AND_COIN, 0.35f, "MSC"},
               {Bar::ST_SUBCASH, 0.45f, "S"},
               {Bar::ST_SUBCASH_AND_COIN, 0.3f, "SC"},
               {Bar::ST_CHALLENGECASH_AND_COIN, 0.65f, "CX"},
               {Bar::ST_NONE, 0.6f, ""},
               {Bar::ST_ALLCASH_AND_COIN, 0.8f, "MSC"}};
  for (const auto& [eType, fLength, kShown] : cases) {
    EXPECT_NEAR(bar->SetShowType(eType, 0), fLength, 1e-4f) << eType;
    // Longer than the longest change, so each case starts from a bar at rest.
    wait(3.2f);
    EXPECT_EQ(shown(), kShown) << eType;
  }
  bar->SetShowType(Bar::ST_FUNC_AND_MAINCASH_AND_COIN, 0);
  // Asked for in the same frame as the change before, so the folding that has just begun must not
  // win in the end.
  bar->SetShowType(Bar::ST_ALLCASH_AND_COIN, 0);
  wait(4);
  EXPECT_EQ(shown(), "MSC") << "the metals were on their way out when they were asked for again";
  EXPECT_GT(bar->m_kCom_7MetalCashEntries[0]->object().scale().y, 0.9f);
}

TEST_F(MainMap, TheDayWidgetFollowsTheWorldClock) {
  using Timer = UI_Com_TopBar_Timer;
  Timer& kTimer = *bar->m_kCom_DayTime;
  // The minute is set again before every step of half a second, because the world's clock runs on
  // by itself. A call with 1.5 seconds makes three steps.
  const auto at = [&](uint32_t uiMinute, float fSeconds) {
    for (float fPassed = 0; fPassed < fSeconds; fPassed += 0.5f) {
      setMinute(uiMinute);
      game.frames(1, 0.5f);
    }
    return kTimer.CurrentDayTimeType();
  };
  // Minutes of the day: 1081 is 18:01, 360 is 6:00 and 725 is 12:05. Night fades out at 360, and
  // the day's own animation follows from 361.
  at(1081, 20);
  EXPECT_EQ(kTimer.CurrentDayTimeType(), Timer::DTT_NIGHT_LOOP);
  EXPECT_EQ(at(360, 1.5f), Timer::DTT_NIGHT_HIDE);
  EXPECT_EQ(at(361, 3), Timer::DTT_DAY_SHOW);
  EXPECT_EQ(at(725, 5), Timer::DTT_DAY_LOOP);
  // The last digit is left out, since the clock may have moved on a little from 12:05.
  EXPECT_EQ(kTimer.m_kLabel_WorldDayTime->text.substr(0, 4), "12:0");
  EXPECT_EQ(kTimer.m_kSunAndMoon->state(), "day_update");
}

TEST_F(MainMap, TheSphereStandsUprightForACameraWithoutDistance) {
  // A greatest distance of 0 leaves no range to place the camera in, and dividing by it would give
  // no usable number.
  LC_WorldManager::Instance()->m_kGameCamera->MaxDistance = 0;
  game.wait(1);
  const Vec3 kUp = menu->m_kCom_CameraRotator->m_kNode_Cube->rotation() * Vec3{0, 1, 0};
  // The cube's own up axis, turned into the world, must still point up. The check fails as well if
  // the rotation holds no valid numbers.
  EXPECT_NEAR(kUp.y, 1, 1e-3);
}

}  // namespace

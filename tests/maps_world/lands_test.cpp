/*
 * Plays the main map through its lands, their panels and the camera, and checks what the player
 * would see, collect or be told. A test usually changes the records through Lands, lets game time
 * run so that the map takes the change in, and then reads states, widgets, badges or balances. The
 * records, the world clock and the tables are shared game data, so the order matters: own the
 * lands first, then alter their entries, then wait. Tests that take or compare pictures run with
 * Show::Offscreen.
 */
#include "lands.h"
#include "core/shared/game_event.h"
#include "core/tables/game_data.h"
#include "platform/ground/system/input.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/pointer.h"
#include "playerdata/messages/screen_calls.h"
#include "presentation/effects/gfx_manager.h"
#include "presentation/render_helper.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/widgets/difficulty_stars.h"
#include "ui/framework/widgets/ring_picker.h"

using namespace testing;

namespace {

Color GreyOf(const LC_WorldArea& kArea) { return kArea.m_akRendererArray[0]->materials[0]->getColor("_GreyColor"); }
bool Shows(UI_Node kNode) { return kNode->onInScene(); }
bool IsOpen(UIType eScreen) { return UI_Manager::Instance()->IsShowUISystem(eScreen); }
// Casts away const so that a test can alter the loaded row itself. Change it before the code that
// reads it runs.
CF_WorldAreaConfig::DataEntry& RowOf(int iID) {
  return const_cast<CF_WorldAreaConfig::DataEntry&>(*Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iID));
}

LC_GameEvent EventAt(LC_GameEvent::GameEventType eType, int iWorldAreaID) {
  LC_GameEvent kEvent(eType);
  kEvent.VariableMap().SetInt("WorldAreaID", iWorldAreaID);
  return kEvent;
}

TEST(Lands, OpenOneAfterTheOther) {
  Lands game;
  // Gathers the IDs in the order of the map's own list, so a later check sees the states as they
  // are at that moment.
  const auto InState = [&](LC_WorldArea::StateType eState) {
    std::vector<int> kIDs;
    for (const LC_WorldArea* kArea : game.map.m_kWorldAreaList)
      if (kArea->CurrentStateType() == eState) kIDs.push_back(kArea->m_iWorldAreaID);
    return kIDs;
  };
  EXPECT_THAT(InState(LC_WorldArea::ST_CANUNLOCK), Contains(MARSH));
  EXPECT_THAT(InState(LC_WorldArea::ST_LOCK), IsSupersetOf({MINE, GROVE, ORCHARD, WHARF, ARCADE, KEEP}));
  EXPECT_EQ(findObject(game.map.WorldAreaObjectPath(MINE)), &game.area(MINE).m_kNode_WorldArea_State->object());

  game.ownUpTo(MARSH);
  game.refresh();
  EXPECT_THAT(InState(LC_WorldArea::ST_IDLE), ElementsAre(MARSH));
  // One owned land can open several: with MARSH both MINE and GROVE become available, while
  // ORCHARD still waits.
  EXPECT_THAT(InState(LC_WorldArea::ST_CANUNLOCK), AllOf(IsSupersetOf({MINE, GROVE}), Not(Contains(ORCHARD))));
  // MINE is not owned yet, only ready to be unlocked, and the search already returns it. A land
  // that is still locked gives null.
  EXPECT_EQ(game.map.SearchWorldArea(LC_Helper::WFT_MINIGAME_DICE), &game.area(MINE));
  EXPECT_EQ(game.map.SearchWorldArea(LC_Helper::WFT_MARKET), nullptr) << "still locked";
}

TEST(Lands, TheWheelZoomsOverALandsButtonButNotUnderAScreen) {
  Lands game;
  game.ownUpTo(MARSH);
  game.refresh();
  game.goTo(MINE);
  // A reference to the camera's own field, so each read sees the present distance. ComesNearerAt
  // must therefore copy the value before it turns the wheel.
  const float& fDistance = LC_WorldManager::Instance()->m_kGameCamera->Distance;
  const auto ComesNearerAt = [&](Vec2 kPlace) {
    const float fBefore = fDistance;
    single<Input>().feedMouse(kPlace);
    single<Input>().feedWheel({0, 1});
    game.frames(1);
    return fDistance < fBefore;
  };
  const Vec2 kButton = Finger::middleOf(*UI_Node(game.panel(MINE).m_kCom_State->m_kNode_StateCanUnlock).Get());
  // Makes sure that a widget really lies at this point; otherwise the next check would only prove
  // that the wheel works over open land.
  ASSERT_TRUE(widgetAt(kButton));
  EXPECT_TRUE(ComesNearerAt(kButton));
  for (const UIType eScreen : {UI_SYSTEM_RESPAWN, UI_SYSTEM_UNITPACK, UI_SYSTEM_SETTING}) {
    UI_Manager::Instance()->ShowUISystem(eScreen);
    game.wait(2);
    // Besides the button, points near the left edge, in the middle and far to the right are tried,
    // so a screen must stop the wheel even where it may draw nothing.
    for (const Vec2 kPlace : {kButton, Vec2{30, 400}, Vec2{667, 200}, Vec2{1300, 700}})
      EXPECT_FALSE(ComesNearerAt(kPlace)) << eScreen << " at " << kPlace.x << " " << kPlace.y;
    // Each screen is closed and given time to go before the next opens, so that every one is
    // tested by itself.
    UI_Manager::Instance()->HideUISystem(eScreen, /*bUnload*/ true);
    game.wait(1);
  }
}

TEST(Lands, EachStateHasItsLookItsPanelAndItsBadge) {
  Lands game;
  LC_WorldArea& area = game.area(MINE);
  // Counted before the first change of look. The two rounds below may leave at most two more
  // materials alive than this.
  const int iMaterials = Material::living();
  const auto Badges = [&] {
    return std::pair(game.notified(LC_Asset_Notify::NT_WORLDAREA_CANUNLOCK, MINE),
                     game.notified(LC_Asset_Notify::NT_WORLDAREA_REBEL, MINE));
  };
  const auto Widgets = [&] {
    const UI_Page_WorldArea& kPanel = game.panel(MINE);
    return std::tuple(Shows(kPanel.m_kCom_State->m_kNode_StateCanUnlock),
                      Shows(kPanel.m_kCom_State->m_kNode_StateRebel), Shows(kPanel.m_kCom_AutoProduct->m_kUINode3D),
                      Shows(kPanel.m_kCom_Func));
  };
  // The second round walks through locked, open, owned and risen again, which shows that each look
  // is fully undone and that copies made for tinting are released.
  for (int iRound = 0; iRound < 2; ++iRound) {
    EXPECT_EQ(GreyOf(area), (Color{0.6f, 0.6f, 0.6f, 1}));
    EXPECT_TRUE(Shows(area.m_kNode_Locked));
    EXPECT_EQ(area.UICom_WorldArea(), nullptr);
    // The first value tells of the badge for a land that can be unlocked, the second of the one
    // for a rebellion.
    EXPECT_EQ(Badges(), std::pair(false, false));

    game.ownUpTo(MARSH);
    game.refresh();
    EXPECT_EQ(GreyOf(area), Color{});
    EXPECT_FALSE(Shows(area.m_kNode_Locked));
    EXPECT_EQ(Widgets(), std::tuple(true, false, false, false));
    EXPECT_EQ(Badges(), std::pair(true, false));

    game.ownUpTo(MINE);
    game.refresh();
    // Compares the material itself and not its colour: an owned land must wear the shared one
    // again, not a copy that looks the same.
    EXPECT_EQ(area.m_akRendererArray[0]->materials[0], load<Material>("Data/Materials/Area"));
    EXPECT_TRUE(Shows(area.m_kVisibleNode_IDLE->m_kMainNode));
    EXPECT_EQ(Widgets(), std::tuple(false, false, true, true));
    EXPECT_EQ(Badges(), std::pair(false, false));

    game.raise(MINE, 1);
    game.wait(2.2f);
    EXPECT_EQ(GreyOf(area), (Color{1, 0.5f, 0.5f, 1}));
    EXPECT_FALSE(Shows(area.m_kVisibleNode_IDLE->m_kMainNode));
    // A rebellion hides the idle look but keeps the production badge and the building on the
    // panel; below, the building's button is dead and both sleep effects play.
    EXPECT_EQ(Widgets(), std::tuple(false, true, true, true));
    EXPECT_EQ(Badges(), std::pair(false, true));
    EXPECT_FALSE(game.panel(MINE).m_kCom_Func->m_kBtn_Select->pressable);
    EXPECT_TRUE(game.panel(MINE).m_kCom_Func->m_kNativeGfx_FunSleep->playing());
    EXPECT_TRUE(game.panel(MINE).m_kCom_AutoProduct->m_kNativeGfx_Sleep->playing());

    // MARSH has to go as well, because owning it is what makes MINE available. The map is then
    // initialised afresh so that MINE is locked when the next round begins.
    game.owned.RemoveAreaEntry(MINE);
    game.owned.RemoveAreaEntry(MARSH);
    game.map.InitLogic({});  // as after a battle
    game.map.StartLogic();
    game.refresh();
  }
  EXPECT_LE(Material::living(), iMaterials + 2) << "grey copies must not add up";
}

TEST(Lands, LampsBurnFromTenInTheEveningToEightInTheMorning) {
  Lands game;
  // The hours on either side of both changes: 7 is still dark, 8 is day, 21 is still day and 22 is
  // dark.
  for (const auto& [iHour, bDay] : {std::pair{7, false}, {8, true}, {21, true}, {22, false}}) {
    // The time of day is kept in minutes, so 22 o'clock is 1320.
    game.owned.m_uiWorldDayTime = iHour * 60;
    game.area(KEEP).UpdateLogic(/*bForce=*/true);
    EXPECT_EQ(Shows(game.area(KEEP).m_kVisibleNode_IDLE_DayLight->m_kMainNode), bDay) << iHour;
    // The dark look must be the exact opposite of bDay, so the two are never shown together or
    // both missing.
    EXPECT_NE(Shows(game.area(KEEP).m_kVisibleNode_IDLE_DayDark->m_kMainNode), bDay) << iHour;
  }
}

TEST(Lands, WalkersComeBackAfterEveryShowing) {
  Lands game;
  game.ownUpTo(MARSH);
  for (int iShowing = 0; iShowing < 2; ++iShowing) {
    game.map.InitLogic({});
    game.map.StartLogic();
    game.wait(16);
    const SceneObject& kWalker = *UT_Helper::FindChildRecursive(game.area(MARSH).object(), "m_kMovingNode");
    EXPECT_TRUE(kWalker.onInScene());
    // Exactly one child also in the second showing: the walker must return, but not be added
    // beside an old one.
    EXPECT_THAT(kWalker.children(), SizeIs(1));
  }
}

TEST(Lands, AnEventLeftForTheMapTakesTheCameraThere) {
  Lands game;
  RD_Camera& camera = *LC_WorldManager::Instance()->m_kGameCamera;
  // Leaves the event in the queue and lets the map fetch it. Arrival is measured on the ground
  // plane only, so the height of the camera's target does not count, and some effect must exist
  // too.
  const auto Arrives = [&](LC_GameEvent::GameEventType eType, int iID) {
    LC_WorldManager::Instance()->PuchLazyProcessGameEvent(EventAt(eType, iID));
    game.refresh();
    const Vec3 kWay = camera.LookAt - game.area(iID).object().worldPosition();
    return std::hypot(kWay.x, kWay.z) < 0.01f && RD_GfxManager::Instance()->Count() > 0;
  };
  EXPECT_FALSE(Arrives(LC_GameEvent::ET_WORLD_AREA_UNLOCK, MINE)) << "not before the hero is introduced";
  game.player.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
  // Runs through all twelve IDs from 100001 to 100012, so the lands without a name here are
  // visited as well.
  for (int iID = MARSH; iID <= KEEP; ++iID) EXPECT_TRUE(Arrives(LC_GameEvent::ET_WORLD_AREA_UNLOCK, iID)) << iID;
  game.wait(2);
  EXPECT_TRUE(Arrives(LC_GameEvent::ET_WORLD_AREA_LIBERATE, GROVE));
}

TEST(Lands, AnEventThatAnotherOneCausesIsDeliveredToo) {
  struct Screens : LC_ScreenCalls {
    int shown = 0;
    void ShowNewFormula(int) override {
      // The first call queues another event while its own is still being delivered. Later calls
      // only count, so the chain ends at two.
      if (++shown == 1) Discover();
    }
    static void Discover() {
      LC_WorldManager::Instance()->PuchLazyProcessGameEvent(LC_GameEvent(LC_GameEvent::ET_DISCOVER_FORMULA));
    }
  };
  Lands game;
  auto kOwned = std::make_unique<Screens>();
  // Taken before the pointer is moved away; the count is read through it once the object belongs
  // to LC_ScreenCalls.
  const Screens& screens = *kOwned;
  LC_ScreenCalls::Replace(std::move(kOwned));
  Screens::Discover();
  game.wait(4);
  EXPECT_EQ(screens.shown, 2);
}

TEST(Lands, OnlyASharpRiseOfTheDeviceCollects) {
  Lands game;
  game.ownUpTo(MINE);
  // Both stores need something in them, or the zero at the end would prove nothing.
  game.entry(MARSH).m_iAutoProductHour = game.entry(MINE).m_iAutoProductHour = 5;
  // From 2 to 4 is a rise of exactly 2, which is not enough, and from 4 to 0 is a fall, which does
  // not count however large it is.
  for (float fReading : {2.0f, 4.0f, 0.0f}) {
    game.device.acceleration = fReading;
    game.frames(1);
  }
  EXPECT_EQ(game.device.vibrations, 0);
  // From 0 to 2.01 is just over the limit. The reading then stays there for three frames and must
  // still set off only one vibration.
  game.device.acceleration = 2.01f;
  game.frames(3);
  EXPECT_EQ(game.device.vibrations, 1);
  EXPECT_EQ(game.entry(MARSH).m_iAutoProductHour + game.entry(MINE).m_iAutoProductHour, 0);
}

// ---- The panel

TEST(AreaPanel, StarsTellTheDifficulty) {
  Lands game;
  for (const auto& [iID, kStar, iPips] :
       {std::tuple{GROVE, "icon_star_1", 10}, {ORCHARD, "icon_star_2", 4}, {ARCADE, "icon_star_2", 10}}) {
    // Owning everything before iID makes it the next land to be fought for, whose panel shows the
    // stars. The IDs rise from case to case, so lands owned earlier do no harm.
    game.ownUpTo(iID - 1);
    game.refresh();
    const UI_DifficultyStars& kStars = *game.panel(iID).m_kCom_State->m_kNode_Difficult;
    EXPECT_EQ(kStars.m_kImage_DifficultStar->sprite, load<Sprite>(std::string("UI/Sprites/MainUI/") + kStar));
    // Counts the pips that are visible: a second star with 4 pips for ORCHARD, for example, and
    // with all 10 for ARCADE.
    EXPECT_EQ(std::ranges::count_if(kStars.m_kImages_DifficultTip, Shows), iPips) << iID;
  }
}

TEST(AreaPanel, TheFirstFightButtonIsInViewAndLeadsThroughTheTalkToTheConfirmation) {
  Lands game;
  // The camera is deliberately not moved first: the button must be within reach where a new game
  // begins.
  game.tap(game.panel(MARSH), "Button");
  game.wait(1);
  ASSERT_TRUE(IsOpen(UI_SYSTEM_TALK));
  EXPECT_FALSE(IsOpen(UI_SYSTEM_FIGHTCONFIRM));
  // Taps on until the confirmation opens or the talk ends. The limit of 60 turns a talk that never
  // ends into a failure instead of a hang.
  for (int iTap = 0; iTap < 60 && IsOpen(UI_SYSTEM_TALK) && !IsOpen(UI_SYSTEM_FIGHTCONFIRM); ++iTap) {
    game.finger.tap(Vec2{667, 600});
    game.wait(1);
  }
  EXPECT_TRUE(IsOpen(UI_SYSTEM_FIGHTCONFIRM));
}

TEST(AreaPanel, WithoutATalkTheConfirmationOpensAtOnceAtEveryZoomAndTurn) {
  for (const auto& [fDistance, fRotation] : {std::pair{20.0f, 200.0f}, {40.0f, -60.0f}}) {
    // A new game for each view, so that the confirmation opened in one round is not already there
    // in the next.
    Lands game;
    // Zero means no talk before the fight, so the tap must lead straight to the confirmation.
    RowOf(GROVE)._iTalkIDBeforeStoryFight = 0;
    game.ownUpTo(MARSH);
    game.goTo(GROVE);
    // Set after goTo, which first brings the land into view; the wait then gives the camera time
    // to reach the new zoom and turn.
    LC_WorldManager::Instance()->m_kGameCamera->Distance = fDistance;
    LC_WorldManager::Instance()->m_kGameCamera->Rotation = fRotation;
    game.wait(2);
    game.tap(game.panel(GROVE), "Button");
    EXPECT_TRUE(IsOpen(UI_SYSTEM_FIGHTCONFIRM));
  }
}

TEST(AreaPanel, TheBuildingOpensItsScreenOnThePlainMapOnly) {
  Lands game;
  game.ownUpTo(MARSH);
  game.refresh();
  // The call returns how long the animation lasts, so the wait covers it and one second more.
  game.wait(UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_MINIMIZE, 0) + 1);
  // Calls the handler directly, so it is the handler that must refuse while the main menu is
  // minimised. The second attempt uses a real tap.
  game.panel(MARSH).m_kCom_Func->OnBtn_Func();
  EXPECT_FALSE(IsOpen(UI_SYSTEM_RESPAWN));
  game.wait(UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_MAXIMIZE, 0) + 1);
  game.tap(*game.panel(MARSH).m_kCom_Func, "m_kImage_Back");
  EXPECT_TRUE(IsOpen(UI_SYSTEM_RESPAWN));
}

TEST(Lands, TwoWithSomethingToCollectBringAButtonForAll) {
  Lands game(Show::Offscreen);
  game.ownUpTo(MINE);
  game.refresh();
  const SceneObject& button = *game.find("MainMap/CollectAll/m_kUINode");
  // Waits before it looks, because the button follows the stores only as the map runs on.
  const auto isThere = [&] {
    game.wait(1);
    return button.onInScene();
  };
  EXPECT_FALSE(isThere());
  game.entry(MARSH).m_iAutoProductHour = 5;
  EXPECT_FALSE(isThere()) << "one is tapped as quickly";
  game.entry(MINE).m_iAutoProductHour = 5;
  EXPECT_TRUE(isThere());
  game.look("map_collect_all");

  game.finger.tap(button);
  // No wait in between: the tap itself must empty both stores, while the button may take a moment
  // to vanish.
  EXPECT_EQ(game.entry(MARSH).m_iAutoProductHour + game.entry(MINE).m_iAutoProductHour, 0);
  EXPECT_FALSE(isThere());
}

TEST(AreaPanel, ProductionIsCollectedAndChanged) {
  Lands game;
  game.ownUpTo(MARSH);
  game.refresh();
  UI_Com_WorldArea_AutoProduct& badge = *game.panel(MARSH).m_kCom_AutoProduct;
  const auto& selector = *badge.m_kCom_ContentSelector;
  const LC_Asset_Cash& cash = game.player.m_kAsset_Cash;
  // The balances at the start are kept so that the checks below measure only what was collected.
  const uint64_t ulSalt = cash.GetCash(CT_SALT), ulLead = cash.GetCash(CT_LEAD);
  EXPECT_EQ(badge.m_kText_Count->text, "0");
  EXPECT_EQ(badge.m_kImage_AutoProductIcon->color, (Color{0.6f, 0.6f, 0.6f, 1}));

  // Salt comes at 48 a day, which is 2 an hour, so five hours give 10. The fill is measured
  // against a limit of 24 hours, hence 5 / 24.
  game.passMinutes(5 * 60);
  EXPECT_EQ(badge.m_kText_Count->text, "10");
  EXPECT_FLOAT_EQ(badge.m_kImage_AutoProductCDFill->fill, 5 / 24.0f);
  game.tap(badge, "Change");
  game.wait(1);
  game.finger.tap(Vec2{1200, 400});
  EXPECT_FALSE(selector.m_kRing->IsOpen()) << "a tap beside the ring closes it";
  game.wait(0.5f);
  game.tap(badge, "Change");
  game.wait(1);
  EXPECT_EQ(selector.m_kCanSelectEntries[0]->m_kProductCountPerDay->text, "48.0/day");
  EXPECT_EQ(selector.m_kCanSelectEntries[3]->m_kProductCountPerDay->text, "24.0/day");
  // Changes from salt to lead. The 10 salt that lay ready must be paid out rather than lost or
  // turned into lead.
  game.tap(*selector.m_kCanSelectEntries[3], "m_kImage_ContentBackGround");
  EXPECT_EQ(cash.GetCash(CT_SALT), ulSalt + 10) << "what was ready comes first";

  // Lead comes at 24 a day, or 1 an hour. Thirty hours would give 30, but the store stops at its
  // limit of 24 hours, so 24 is shown and the notice of a full store appears.
  game.passMinutes(30 * 60);
  EXPECT_EQ(badge.m_kText_Count->text, "24");
  EXPECT_TRUE(badge.m_kNativeGfx_Sleep->playing());
  EXPECT_THAT(game.player.m_kAsset_Notify.GetNotifyListByType(LC_Asset_Notify::NT_AUTOPRODUCT_FULL), SizeIs(1));
  game.tap(badge, "Collect");
  // The second tap finds an empty store and must add nothing: the balance grows by 24, not 48.
  game.tap(badge, "Collect");
  EXPECT_NE(findObject("UI_Com_AddResourceTip|"), nullptr);
  game.wait(0.5f);
  EXPECT_EQ(cash.GetCash(CT_LEAD), ulLead + 24);
  EXPECT_FALSE(badge.m_kNativeGfx_Sleep->playing());
  EXPECT_FALSE(game.notified(LC_Asset_Notify::NT_AUTOPRODUCT_FULL, MARSH));
}

TEST(AreaPanel, RingOfABadgeAtTheEdgeStaysOnTheScreen) {
  Lands game;
  game.ownUpTo(MARSH);
  game.refresh();
  UI_Com_WorldArea_AutoProduct& badge = *game.panel(MARSH).m_kCom_AutoProduct;
  // Two places towards opposite corners, where a ring centred on the badge would reach beyond the
  // screen.
  for (const Vec3 place : {Vec3{-900, -400, 0}, Vec3{900, 500, 0}}) {
    badge.m_kRectTransform_SelectorCenter->place = place;
    badge.OnBtn_SelectContent();
    game.wait(1);
    ASSERT_TRUE(badge.m_kCom_ContentSelector->m_kRing->IsOpen());
    for (const auto& cell : badge.m_kCom_ContentSelector->m_kCanSelectEntries) {
      EXPECT_TRUE(UI_Helper::IsInUICameraRect(cell->object().worldPosition(), /*bStrict*/ true));
      EXPECT_LT(cell->object().worldPosition().y, 660) << "under the top bar";
    }
    // Shut before the next place is tried, so that the ring is opened anew and has to find its
    // position again.
    badge.m_kCom_ContentSelector->m_kRing->Shut();
  }
}

TEST(AreaPanel, BearsRowsAndRecordsThatMakeNoSense) {
  Lands game;
  game.ownUpTo(GROVE);
  // Written after ownUpTo, which sets this index to 0 itself. Since 99 is beyond the list, the map
  // must put it back to 0.
  game.entry(MARSH).m_iAutoProductContentIndex = 99;
  // A list that cannot be read leaves nothing to produce, so the badge is hidden.
  RowOf(MINE)._kAutoProduct_ContentList = "xx";
  // With a limit of zero the fill cannot be a share of it: it has to be 0, and the store must not
  // be reported as full.
  RowOf(GROVE)._iAutoProduct_TimeLimit = 0;
  game.passMinutes(60);
  EXPECT_EQ(game.entry(MARSH).m_iAutoProductContentIndex, 0);
  EXPECT_FALSE(Shows(game.panel(MINE).m_kCom_AutoProduct->m_kUINode3D));
  EXPECT_EQ(game.panel(GROVE).m_kCom_AutoProduct->m_kImage_AutoProductCDFill->fill, 0);
  EXPECT_FALSE(game.notified(LC_Asset_Notify::NT_AUTOPRODUCT_FULL, GROVE));
}

TEST(Lands, StandOnDryGround) {
  // SLOPE is how far a land may stand above or below the ground at its middle: with ground at 3,
  // heights from 2.6 to 3.4 pass. The ground itself must be higher than WATER.
  constexpr float SLOPE = 0.4f, WATER = 0;  // some stand on a steep hill
  Lands game;
  for (const LC_WorldArea* kArea : game.map.m_kWorldAreaList) {
    const Vec3 kPlace = kArea->object().worldPosition();
    const float fGround = RD_Helper::GetTerrainHeightFromScene(kPlace.x, kPlace.z);
    EXPECT_NEAR(kPlace.y, fGround, SLOPE) << kArea->m_iWorldAreaID;
    EXPECT_GT(fGround, WATER) << kArea->m_iWorldAreaID;
  }
}

// However he turns the view, at the borders of what he may look at.
TEST(Lands, LieInASeaThatFillsTheFarthestView) {
  // In degrees: 24 directions at each of the four corners of the camera's bounds.
  constexpr int TURN = 15;
  Lands game;
  const Box kSea = findObject("Land")->find<MeshDrawable>()->bounds();
  RD_Camera& kCamera = *LC_WorldManager::GameCamera();
  kCamera.Smoothing = false;
  kCamera.Distance = kCamera.MaxDistance;
  const Vec3 kLow = kCamera.MinBounds, kHigh = kCamera.MaxBounds;
  for (const Vec3 kCorner : {kLow, kHigh, Vec3{kLow.x, 0, kHigh.z}, Vec3{kHigh.x, 0, kLow.z}})
    for (kCamera.Rotation = 0; kCamera.Rotation < 360; kCamera.Rotation += TURN) {
      kCamera.JumpTo(kCorner, /*bSnap=*/true);
      game.frames(1);
      // Both upper corners of the picture are followed down to the plane y = 0. One that looks
      // over the horizon meets no point there, and the test stops before reading it.
      for (const Vec2 kOfPicture : {Vec2{0, surfaceSize.y}, surfaceSize}) {
        const auto kSeen = kCamera.m_kCameraComponent->onPlane(kOfPicture, {}, {0, 1, 0});
        ASSERT_TRUE(kSeen);
        EXPECT_TRUE(kSeen->x > kSea.low.x && kSeen->x < kSea.high.x && kSeen->z > kSea.low.z && kSeen->z < kSea.high.z)
          << kSeen->x << " " << kSeen->z << " lies beyond it, turned by " << kCamera.Rotation;
      }
    }
}

// What a widget's middle shows must not change when all mountains, trees and houses are taken away.
TEST(Lands, NoSceneryCoversACallToBattle) {
  Lands game(Show::Offscreen);
  // Captures a rectangle around the widget's middle: 160 by 40 reaches 80 to each side and 20 up
  // and down.
  const auto Shown = [&](const SceneObject& kWidget, Vec2 kSize, bool bScenery) {
    // The search must include objects that are off, since the call for the next land has to find
    // the scenery that the last one switched off.
    for (const char* kLand : {"MiddleLand", "EastLand", "SouthLand"})
      findObject(kLand, /*alsoOff*/ true)->switchTo(bScenery);
    game.draw(true);
    game.frames(1, 0);
    game.draw(false);
    const Vec2 kMiddle = Finger::middleOf(kWidget);
    return capture({kMiddle.x - kSize.x / 2, kMiddle.y - kSize.y / 2, kSize.x, kSize.y}).pixels;
  };
  for (const auto& kLand : Tables().m_kCSVWorldAreaConfig) {
    const int iID = kLand._iID;
    // For the first land this owns nothing. For the others it makes iID the next one, so that its
    // call to battle is shown.
    game.ownUpTo(iID - 1);
    game.refresh();
    game.goTo(iID);
    const UI_Com_WorldArea_State& kCall = *game.panel(iID).m_kCom_State;
    const SceneObject& kButton = *UT_Helper::FindChildRecursive(kCall.object(), "Button");
    // Button and stars are checked apart, each with a size that stays on the widget, so that
    // little of the land behind is compared.
    for (const auto& [kWidget, kSize] :
         {std::pair{&kButton, Vec2{160, 40}}, {&kCall.m_kNode_Difficult->object(), {120, 8}}})
      EXPECT_TRUE(Shown(*kWidget, kSize, true) == Shown(*kWidget, kSize, false)) << iID << " " << kWidget->name;
  }
}

TEST(Lands, Pictures) {
  Lands game(Show::Offscreen);
  game.look("lands_new_game");
  game.ownUpTo(MINE);
  game.refresh();
  game.wait(1);
  game.look("lands_empty_store");
  game.raise(MINE, 12);
  // Eleven hours fill part of the MARSH store while MINE is in revolt, so one picture shows both.
  game.passMinutes(11 * 60);
  game.wait(3);
  game.look("lands_owned_and_open");
  game.draw(true);
  game.panel(MARSH).m_kCom_AutoProduct->OnBtn_SelectContent();
  game.draw(false);
  game.wait(1);
  game.look("lands_ring");
  game.panel(MARSH).m_kCom_AutoProduct->m_kCom_ContentSelector->OnBtn_Mask();
  game.goTo(MINE);
  game.wait(1);
  game.look("lands_risen");
  // Given straight to the map and not through the queue. The record of WHARF is left as it is, so
  // the picture shows what the event alone brings about.
  game.map.NotifyGameEvent(EventAt(LC_GameEvent::ET_WORLD_AREA_LIBERATE, WHARF));
  game.wait(0.6f);
  game.look("lands_liberated");
}

}  // namespace

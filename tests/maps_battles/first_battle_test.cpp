// A new player's way to the first land, with the tutorials and by the finger alone.
#include "core/helpers/scene_search.h"
#include "harness/fight_run.h"
#include "harness/map_screens.h"
#include "harness/tapping_player.h"
#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_area.h"
#include "maps/world/world_manager.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/battle/confirm/fight_confirm.h"
#include "ui/battle/confirm/story_page.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/meta/worldarea/area_panel.h"

namespace {

constexpr int MARSH = 100001;
constexpr Vec2 MIDDLE_OF_SCREEN{667, 375};

bool IsShown(UIType eScreen) { return MapScreenRun::isShown(eScreen); }

// The order of the members matters: player is built from game, so game must be declared, and thus
// constructed, first.
struct FirstBattle : testing::Test {
  MainMapRun game{Show::Offscreen};
  TappingPlayer player{game};

  // Looks a node up by name under a screen that must already be up, since the screen is
  // dereferenced unchecked. The result is falsy when there is no such node, which fight() relies
  // on; callers that dereference it need the node to exist.
  SceneObject* below(UIType eScreen, std::string_view kName) {
    return MapScreenRun::below(game.screen<UI_Base>(eScreen)->object(), kName);
  }

  // What lies in the world can only be tapped through a camera that is on.
  template<class Place> void tapInTheWorld(const Place& kPlace) {
    // The camera is on just for the tap, with one frame before it so that the enabling takes
    // effect and one after it so that the tap is handled before the camera goes off again.
    Camera& kCamera = *LC_WorldManager::Instance()->m_kGameCamera->m_kCameraComponent;
    kCamera.enable(true);
    game.frames(1);
    game.finger.tap(kPlace);
    game.frames(1);
    kCamera.enable(false);
  }

  // Checks before each tap, so nothing is tapped if the condition already holds. It gives up after
  // 100 taps at 0.7 apart, about 70 seconds of game time. The ASSERT leaves just this helper, so
  // callers must check for the failure themselves.
  void tapUntil(const std::function<bool()>& holds) {
    for (int iTap = 0; iTap < 100 && !holds(); ++iTap) {
      game.finger.tap(Vec2{667, 600});
      game.wait(0.7f);
    }
    if (!holds()) game.look("first_battle_stuck");
    ASSERT_TRUE(holds());
  }

  // Until nobody has spoken for a while.
  void hearTheGuides() {
    const auto IsSpokenTo = [] {
      return IsShown(UI_SYSTEM_TUTORIAL) || LC_ScreenCalls::Instance().IsImportantRewardShown();
    };
    while (player.waitUntil(IsSpokenTo, 4) && !HasFailure()) tapUntil([&] { return !IsSpokenTo(); });
  }

  void fillTheTroop() {
    // If no button matches, nothing is tapped and the check for the troop screen below fails.
    for (const auto& kButton : game.screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU)->m_akSystemButtons)
      if (kButton->m_eUIType == UI_SYSTEM_TROOP) game.finger.tap(kButton->m_kImage_SystemIcon->object());
    game.wait(2);
    ASSERT_TRUE(IsShown(UI_SYSTEM_TROOP));
    const Vec2 kMilitia = Finger::middleOf(*below(UI_SYSTEM_TROOP, "UI_Com_Troop_UnitFormula|111001"));
    game.finger.drag(kMilitia, Finger::middleOf(*below(UI_SYSTEM_TROOP, "m_kCom_ValidDropArea")), 20);
    game.wait(1);
    ASSERT_GT(FightRun::player().m_kAsset_Troop.GetUnitCountInTroop(), 0u);
    game.finger.tap(*below(UI_SYSTEM_TROOP, "m_kNode_Close"));
    game.wait(2);
  }

  void claimTheLand() {
    // The cast is to a reference, so it throws if another kind of map is showing.
    auto& kMap = dynamic_cast<LC_MapLogic_MainMap&>(*LC_SceneManager::Instance()->GetCurrentShowSceneMapLogic());
    tapInTheWorld(*UT_Helper::FindChildRecursive(kMap.GetWorldArea(MARSH)->UICom_WorldArea()->object(), "Button"));
    game.wait(1);
    ASSERT_NO_FATAL_FAILURE(tapUntil([] { return IsShown(UI_SYSTEM_FIGHTCONFIRM); }));
    ASSERT_TRUE(player.tap(game.screen<UI_Sys_FightConfirm>(UI_SYSTEM_FIGHTCONFIRM)->m_kPage_Story->m_kBtn_Fight));
    ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_WORLD_AREA));
  }

  // The camera stands in for the player's drag.
  void sendTheTroopTo(Vec2 kPlace) {
    // The place is on the ground: its y becomes the world's z, with height 0. Once the camera has
    // jumped there, a tap in the middle of the screen orders the troop to that place.
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(Vec3{kPlace.x, 0, kPlace.y}, /*bSnap=*/true);
    game.wait(0.5f);
    tapInTheWorld(MIDDLE_OF_SCREEN);
  }

  void fight() {
    hearTheGuides();
    ASSERT_TRUE(
      player.tap(game.screen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC)->m_kPage_FightConditionBrief->m_kBtn_Minimize));
    hearTheGuides();
    EXPECT_FALSE(below(UI_SYSTEM_TOPBAR, "m_kNode_Func"));
    game.finger.tap(*below(UI_SYSTEM_FIGHTTROOP, "m_kNode_SelectAll"));
    const auto Foes = [] { return FightRun::living({.iFactionGroupType = LC_Helper::FGT_ENEMY}).size(); };
    // Each stop pairs a place with the number of foes that may still live before moving on: 5,
    // then 3, then none.
    for (const auto& [kBeforeTheCamp, iFoesLeft] :
         {std::pair{Vec2{6.4f, -9}, 5u}, {Vec2{-8.7f, 0.8f}, 3u}, {Vec2{-3.4f, 9.4f}, 0u}}) {
      // Counted before the order, so that the first wait sees the fight begin and the second sees
      // it through. With 5 foes left at the second stop, the first wait ends at 4 and the second
      // at 3. At least one foe must be alive here, or the count could never drop.
      const size_t iFoes = Foes();
      sendTheTroopTo(kBeforeTheCamp);
      ASSERT_TRUE(player.waitUntil([&] { return Foes() < iFoes; }, 60));
      if (iFoesLeft == 0) game.look("first_battle_gate");
      ASSERT_TRUE(player.waitUntil([&] { return Foes() <= iFoesLeft; }, 60));
    }
  }
};

}  // namespace

TEST_F(FirstBattle, ANewPlayerTapsHisWayToSaltmarshGateAndOwnsIt) {
  hearTheGuides();
  ASSERT_NO_FATAL_FAILURE(fillTheTroop());
  ASSERT_NO_FATAL_FAILURE(claimTheLand());
  ASSERT_NO_FATAL_FAILURE(fight());
  ASSERT_TRUE(player.waitUntil([] { return IsShown(UI_SYSTEM_FIGHTRESULT); }));

  ASSERT_NO_FATAL_FAILURE(
    tapUntil([] { return LC_SceneManager::Instance()->GetCurrentShowSceneType() == LC_SceneManager::ST_MAIN_MAP; }));
  game.wait(3);
  EXPECT_TRUE(FightRun::player().m_kAsset_WorldArea.GetAreaEntry(MARSH));
  // The same node was absent during the battle, so finding it now shows that the first victory
  // brought it in.
  EXPECT_TRUE(below(UI_SYSTEM_TOPBAR, "m_kNode_Func"));
}

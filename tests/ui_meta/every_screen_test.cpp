// What holds for every screen over the main map. The table stands in harness/map_screens.cpp.
#include "harness/map_screens.h"
#include "harness/random_finger.h"
#include "harness/tapping_player.h"
#include "platform/widgets/controls.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/ui_helper.h"

namespace {

// Puts each screen that mapScreens() lists through the same checks. A test builds a MapScreenRun,
// opens the screen of its row, disturbs it by closing, unloading, tapping or random moves, and
// then asks the run whether the screen is gone and, in most tests, whether the menu stands.
// pooledBelow finds pooled objects that a screen still holds after it has left.
struct EveryScreen : testing::TestWithParam<MapScreenRow> {
  const MapScreenRow& row = GetParam();
};

// What the pools gave bears a bar in its name.
std::vector<std::string> pooledBelow(const SceneObject& kRoot) {
  std::vector<std::string> kNames;
  for (const SceneObject* kChild : kRoot.children()) {
    if (kChild->name.find('|') != std::string::npos) kNames.push_back(kChild->name);
    // The children of a pooled object are searched as well. The returned list lives as long as the
    // loop, so its strings can be moved out.
    for (std::string& kName : pooledBelow(*kChild)) kNames.push_back(std::move(kName));
  }
  return kNames;
}

TEST_P(EveryScreen, OpensAndClosesInANewGameAndLateAndKeepsNothing) {
  MapScreenRun game(Show::Offscreen);
  // The late round reuses the run of the new one, so it also opens a screen that was closed
  // before.
  for (const std::string kWhen : {"new", "late"}) {
    SCOPED_TRACE(kWhen);
    if (kWhen == "late") game.ownEverything();
    const UI_Base& kScreen = game.open(row.type);
    EXPECT_FALSE(kScreen.IsPlayAnimation());
    game.look(row.name + ("_" + kWhen));
    game.close(row.type);
    EXPECT_FALSE(game.isShown(row.type));
    EXPECT_TRUE(game.menuStands());
    EXPECT_THAT(pooledBelow(kScreen.object()), testing::IsEmpty());
  }
}

TEST_P(EveryScreen, CanBeTakenAwayAtAnyMomentAndOpensAgain) {
  MapScreenRun game;
  game.ownEverything();
  for (const float fSeconds : {0.0f, 0.4f, 0.9f, 1.5f}) {
    SCOPED_TRACE(fSeconds);
    row.open(game);
    game.wait(fSeconds);
    // Fetched before the unload, because the check at the end of the round still looks through the
    // screen's object.
    const UI_Base* kScreen = UI_Manager::Instance()->GetUISystem(row.type);
    ASSERT_TRUE(kScreen);
    UI_Manager::Instance()->UnLoadUISystem(row.type);
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TOPBAR);
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
    game.wait(3);
    EXPECT_THAT(pooledBelow(kScreen->object()), testing::IsEmpty());
  }
  game.open(row.type);
  game.close(row.type);
  EXPECT_FALSE(game.isShown(row.type));
}

TEST_P(EveryScreen, TapsOnCloseFromTheFirstFrameOnLeaveTheMenuStanding) {
  MapScreenRun game;
  row.open(game);
  // The limit makes a screen that will not close fail below instead of hanging the run.
  for (int i = 0; i < 300 && game.isShown(row.type); ++i) {
    game.closeButton(row.type).find<PushButton>()->clicked->fire();
    // Asked again because the signal fired above may have closed the screen already.
    if (game.isShown(row.type)) game.finger.tap(game.closeButton(row.type));
  }
  game.wait(2);
  EXPECT_FALSE(game.isShown(row.type));
  EXPECT_TRUE(game.menuStands());
}

TEST_P(EveryScreen, TakesNoMoreTapsWhileItCloses) {
  MapScreenRun game;
  if (!dynamic_cast<UI_MapScreen*>(&game.open(row.type))) return;  // small slips have no curtain
  const SceneObject& close = game.closeButton(row.type);
  game.finger.tap(close);
  // Either outcome will do: the screen is gone, or its button is still there but out of reach.
  EXPECT_FALSE(game.isShown(row.type) && TappingPlayer::canReach(close));
}

TEST_P(EveryScreen, CanBeLeftWhileARewardLiesOverIt) {
  MapScreenRun game;
  game.open(row.type);
  game.open(UI_SYSTEM_REWARDLIST);
  EXPECT_TRUE(TappingPlayer::canReach(game.closeButton(row.type)));
}

TEST_P(EveryScreen, BearsTheRandomFinger) {
  MapScreenRun game;
  game.ownEverything();
  game.open(row.type);
  const auto& menu = *game.screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  // Measured before the random moves, while nothing else lies over the screen.
  const bool coversTheMenu =
    !TappingPlayer::canReach(*menu.m_akSystemButtons[0]->m_kImage_SystemIcon->object().parent());
  RandomFinger finger(game, 20);
  finger.avoid(row.close);
  if (row.leadsAway) finger.avoid(row.leadsAway);
  for (int i = 0; i < 250 && game.isShown(row.type); ++i) finger.makeOneMove();

  // Whatever lies over it by now, it can still be closed.
  game.wait(8);
  if (game.isShown(row.type)) UI_Helper::PlayUISystemAnimation(row.type, AnimationName::UI_HIDE, 0);
  game.wait(3);
  EXPECT_FALSE(game.isShown(row.type));
  // A screen that left the menu in reach let the random finger tap there too, so the menu is only
  // demanded of one that covered it.
  EXPECT_TRUE(game.menuStands() || !coversTheMenu);
}

INSTANTIATE_TEST_SUITE_P(Table, EveryScreen, testing::ValuesIn(mapScreens().begin(), mapScreens().end()),
                         [](const auto& kInfo) { return kInfo.param.name; });

}  // namespace

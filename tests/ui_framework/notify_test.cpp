// The badges beside the main map.
#include "harness/main_map_run.h"

#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_area.h"
#include "ui/framework/shell/notify.h"
#include "ui/meta/worldarea/area_panel.h"
#include "ui/meta/worldarea/area_production.h"

namespace {

using Notify = LC_Asset_Notify;

// Takes away the unlock notice of area 100001, so that the tests find just the badges of their own
// pushes and may use badges()[0]. The last frame lets the main map take up the changed state.
struct NotifyRun : MainMapRun {
  NotifyRun() {
    withoutTutorials();
    LC_Helper::PopNotify(Notify::NT_WORLDAREA_CANUNLOCK, 100001);
    Player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
    frames(1);
  }
  // Gives the badges in the order of the layout. Ask again after a push or a pop, since the list
  // may have been rebuilt.
  std::vector<SceneObject*> badges() { return find("m_kLayout_NotifyList")->children(); }
  static std::string textOf(const SceneObject& kBadge) {
    return kBadge.find<UI_Com_Notify_Entry>()->m_kText_NotifyDescript->text;
  }
};

TEST(Notifications, StandInTheOrderOfTheirKinds) {
  NotifyRun game;
  for (int area = 1; area <= 3; ++area) LC_Helper::PushNotify(Notify::NT_AUTOPRODUCT_FULL, area);
  LC_Helper::PushNotify(Notify::NT_NEW_UNIT, 1);  // has no place in the world
  LC_Helper::PushNotify(Notify::NT_MARKET);
  for (int area = 1; area <= 3; ++area) LC_Helper::PushNotify(Notify::NT_WORLDAREA_REBEL, area);
  game.wait(0.6f);
  std::vector<std::string> texts;
  for (const SceneObject* badge : game.badges()) texts.push_back(game.textOf(*badge));
  const std::string rebel = "This area is rebel.", full = "Warehouse is full.";
  // Eight notices were pushed. The new unit gets no badge, and of the remaining seven only six are
  // listed, so the third full warehouse is left out. Kinds are sorted regardless of the order of
  // pushing: the rebels were pushed last and stand first.
  EXPECT_THAT(texts, testing::ElementsAre(rebel, rebel, rebel, "A merchant is arrived.", full, full));

  UI_Sys_Notify& list = *game.screen<UI_Sys_Notify>(UI_SYSTEM_NOTIFY);
  EXPECT_FLOAT_EQ(list.PlayAnimation(AnimationName::UI_MINIMIZE, 0), 0.3f);
  game.wait(1);
  EXPECT_EQ(game.badges()[5]->find<UI_Com_Notify_Entry>()->m_kRectTransform_UINode->place.x, -300);
  // With the merchant gone, the warehouse that was left out moves up, so there is a badge at index
  // 5 again. It must start at -300 like the others, because the list is still minimized.
  LC_Helper::PopNotify(Notify::NT_MARKET);
  game.wait(0.6f);
  EXPECT_EQ(game.badges()[5]->find<UI_Com_Notify_Entry>()->m_kRectTransform_UINode->place.x, -300)
    << "news does not bring the badges back over an open screen";
  list.PlayAnimation(AnimationName::UI_MAXIMIZE, 0);
  game.wait(1);
  EXPECT_EQ(game.badges()[5]->find<UI_Com_Notify_Entry>()->m_kRectTransform_UINode->place.x, 0);
}

TEST(Notifications, KeepTheirColumnWhenTheListIsBuiltAnew) {
  NotifyRun game;
  LC_Helper::PushNotify(Notify::NT_MARKET);
  game.wait(1);
  const Vec3 place = game.badges()[0]->worldPosition();
  // A new unit brings no badge but still changes the notices, so the market badge must end up
  // exactly where it was.
  LC_Helper::PushNotify(Notify::NT_NEW_UNIT, 1);
  game.wait(1);
  EXPECT_EQ(game.badges()[0]->worldPosition(), place);
}

TEST(Notifications, OpenWithATapAndCloseByThemselves) {
  NotifyRun game;
  // Opening the badge also looks for the market's area on the map, and this player has none.
  game.expectError("Can not found world are");
  LC_Helper::PushNotify(Notify::NT_MARKET);
  game.wait(3);
  const auto& badge = *game.badges()[0]->find<UI_Com_Notify_Entry>();
  const auto isOpen = [&] { return badge.m_kRectTransform_DetailNode->object().on(); };
  EXPECT_FALSE(isOpen());
  game.finger.tap(badge.m_kRectTransform_SimpleNode->object());
  EXPECT_TRUE(isOpen());
  // The detail is still open after 9.5 s and closed by 10.7 s, so it closes by itself at some
  // moment between them.
  game.wait(9.5f);
  EXPECT_TRUE(isOpen());
  game.wait(1.2f);
  EXPECT_FALSE(isOpen());
}

TEST(Notifications, ShowTheirPlace) {
  NotifyRun game;
  game.expectError("Can not found world are");
  LC_Helper::PushNotify(Notify::NT_MARKET);
  game.wait(1);
  auto& badge = *game.badges()[0]->find<UI_Com_Notify_Entry>();
  badge.OnBtn_DetailNode();
  EXPECT_TRUE(game.logged("Can not found world are with func type:WFT_MARKET"));
  // The area must be in the player's data before StartLogic runs again. After that, the same call
  // that failed above finds the market and turns the camera to it.
  Player().m_kAsset_WorldArea.AddAreaEntry(100005);
  game.find<LC_MapLogic_MainMap>("MainMap/m_kMapLogic")->StartLogic();
  badge.OnBtn_DetailNode();
  const Vec3 target = LC_WorldManager::Instance()->m_kGameCamera->LookAt;
  EXPECT_FLOAT_EQ(target.x, 18.4f);
  EXPECT_FLOAT_EQ(target.z, 0.6f);
}

TEST(Notifications, OfAFullStoreShowItsBadge) {
  constexpr int LAND = 100001;
  NotifyRun game;
  Player().m_kAsset_WorldArea.AddAreaEntry(LAND);
  game.wait(3);
  LC_Helper::PushNotify(Notify::NT_AUTOPRODUCT_FULL, LAND);
  game.wait(1);
  game.finger.tap(*game.badges().back());
  const LC_WorldArea& land = *game.find<LC_MapLogic_MainMap>("MainMap/m_kMapLogic")->GetWorldArea(LAND);
  const Vec3 store = land.UICom_WorldArea()->m_kCom_AutoProduct->m_kUINode3D->object().worldPosition();
  // Makes sure that the store and the area's state node are more than 0.1 apart. Otherwise the
  // checks below, with their tolerance of 0.01, could pass with the camera on the wrong one.
  ASSERT_GT(length(store - land.m_kNode_WorldArea_State->object().worldPosition()), 0.1f);
  const Vec3 target = LC_WorldManager::Instance()->m_kGameCamera->LookAt;
  EXPECT_NEAR(target.x, store.x, 0.01f);
  EXPECT_NEAR(target.z, store.z, 0.01f);
}

TEST(Notifications, ThatCloseWhileTheyLeaveDoNotStayOverTheScreen) {
  NotifyRun game;
  LC_Helper::PushNotify(Notify::NT_WORLDAREA_REBEL, 100001);
  game.wait(1);
  auto& badge = *game.badges()[0]->find<UI_Com_Notify_Entry>();
  badge.OnBtn_SimpleNode();
  // The minimizing starts at 9.9 s, just before the badge is due to close by itself, so the two
  // overlap. The closing must not pull the badge back from -300.
  game.wait(9.9f);
  badge.PlayAnimation(AnimationName::UI_MINIMIZE, 0.2f);
  game.wait(1);
  EXPECT_EQ(badge.m_kRectTransform_UINode->place.x, -300);
}

}  // namespace

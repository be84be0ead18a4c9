// The unit pack with its feeding and evolving, played with the finger.
#include "harness/map_screens.h"
#include "harness/sounds.h"

#include "harness/tables.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/widgets/tooltip.h"
#include "ui/meta/unitpack/unit_pack_screen.h"

using Pack = UI_Sys_UnitPack;
using List = UI_Page_UnitPack_UnitFormulaList;

namespace {

constexpr int MILITIA = 111001, SLINGER = 111002, GUARD = 111102;
constexpr int MUD = 211001, PORRIDGE = 211002, BREAD = 211003, CIRCLE = 233001;
constexpr size_t RANGED_ATTACK = 1, HIT_POINTS = 6;

template<Show eShow> struct Played : testing::Test {
  MapScreenRun game{eShow};
  LC_AssetManager& player = MapScreenRun::player();
  LC_Asset_ItemPack& items = player.m_kAsset_ItemPack;
  Pack* pack = nullptr;
  List* list = nullptr;
  UI_Page_UnitPack_UnitFormulaDetail* detail = nullptr;
  UI_Page_UnitPack_ItemList* food = nullptr;
  UI_Page_UnitPack_FormulaEvolve* evolve = nullptr;

  Played() { useRoundMilitia(); }
  void open() {
    pack = &game.open<Pack>(UI_SYSTEM_UNITPACK);
    list = pack->m_kPage_UnitFormulaList;
    detail = pack->m_kPage_UnitFormulaDetail;
    food = pack->m_kPage_ItemList;
    evolve = pack->m_kPage_FormulaEvolve;
  }
  void tap(UI_Node kWidget, float fThen = 1.2f) {
    game.finger.tap(*kWidget.Get());
    game.wait(fThen);
  }
  void filter(int iFilter) {
    tap(list->m_kTabGroup_FormulaRankFilter->object().children().at(static_cast<size_t>(iFilter)));
  }
  static UI_Tab& cell(const UI_LoopScrollRect& kList, int iID) {
    for (UI_Tab* kTab : kList.object().findBelow<UI_Tab>())
      if (kTab->m_iIdentifyID == iID) return *kTab;
    throw std::runtime_error("the list shows no such cell");
  }
  UI_Tab& unitCell(int iID) { return cell(*list->m_kUnitFormulaLoopScrollRect, iID); }
  UI_Tab& foodCell(int iID) { return cell(*food->m_kItemLoopScrollRect, iID); }
  Vec2 foodAt(int iID) { return Finger::middleOf(foodCell(iID).object()); }
  Vec2 portrait() { return Finger::middleOf(detail->m_kEmblem->object()); }
  std::string row(size_t i) {
    const auto& kRow = *detail->m_kComs_UnitAttribute_ChartEntry[i];
    return kRow.m_kLabel_AttributeValue->text + kRow.m_kLabel_AttributeState->text;
  }
  int eaten(int iUnit, int iFood) { return player.m_kAsset_Unit.GetUnitUsedFoodItemCount(iUnit, iFood); }
};
using UnitPack = Played<Show::Nothing>;
using UnitPackSeen = Played<Show::Offscreen>;

TEST_F(UnitPack, ANewPlayerReadsTheMilitiaAndHasNeitherTroopNorFood) {
  open();
  EXPECT_EQ(detail->FormulaID(), MILITIA);
  EXPECT_EQ(unitCell(MILITIA).State(), UI_Helper::TS_SELECT);
  EXPECT_EQ(row(HIT_POINTS), "50/60");
  EXPECT_EQ(row(RANGED_ATTACK), "0/0LOCK");
  const auto& kRates = detail->m_kChart->m_kCom_UnitAttributeGraph_Attribute->VerticesDistances;
  const auto& kStarRates = detail->m_kChart->m_kCom_UnitAttributeGraphBorder_StarCeil->VerticesDistances;
  EXPECT_FLOAT_EQ(kRates[HIT_POINTS], 0.5f);
  EXPECT_FLOAT_EQ(kStarRates[HIT_POINTS], 0.6f);
  EXPECT_FLOAT_EQ(kRates[RANGED_ATTACK], 0.1f);
  EXPECT_FLOAT_EQ(kStarRates[RANGED_ATTACK], 0.1f);

  filter(List::UFT_IN_TROOP);
  EXPECT_THAT(list->ListedIDs(), testing::Contains(MILITIA)) << "an empty troop is refused";
  EXPECT_TRUE(game.tells("There is nobody in your troop"));

  tap(detail->m_kBtn_ShowItemList);
  EXPECT_EQ(pack->PageState(), Pack::PST_SHOW_ITEM_LIST);
  EXPECT_TRUE(game.below(food->object(), "Empty"));
  EXPECT_FALSE(pack->m_kNode_Close->live());
  EXPECT_FALSE(food->m_kBtn_EatFood->ButtonEnable());
  tap(food->m_kBtn_EatFood);
  tap(pack->m_kNode_Back);
  EXPECT_TRUE(detail->m_kBtn_ShowItemList->on());
  game.close(UI_SYSTEM_UNITPACK);
  EXPECT_TRUE(game.menuStands());
}

TEST_F(UnitPack, AnotherBandOpensAtItsFirstUnitWhereverTheLastOneStood) {
  game.ownEverything();
  open();
  list->m_kUnitFormulaLoopScrollRect->setNormalisedPlace({0, 0});
  game.wait(0.5f);
  filter(List::UFT_RANK_4_6);
  EXPECT_EQ(detail->FormulaID(), list->ListedIDs().front());
  EXPECT_EQ(unitCell(list->ListedIDs().front()).State(), UI_Helper::TS_SELECT);
}

TEST_F(UnitPack, ChangesAreToldAndThenGiveWayToTheNewValues) {
  player.m_kAsset_Formula.DiscoverFormula(SLINGER);
  open();
  const auto& kMorale = *detail->m_kCom_UnitAttribute_Morale;
  const auto Face = [](const char* kName) { return UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", kName); };
  player.m_kAsset_Unit.AddUnitDynamicAttribute(MILITIA, UAT_MAX_HP, 99);
  player.m_kAsset_Unit.ChangeUnitMorale(MILITIA, 150);
  game.wait(0.3f);
  EXPECT_EQ(row(HIT_POINTS), "+10");
  EXPECT_EQ(kMorale.m_kText_Morale->text, "+150");
  EXPECT_EQ(kMorale.m_kImage_Emotion->sprite, Face("emotion_disappoint"));
  EXPECT_FLOAT_EQ(detail->m_kChart->m_kCom_UnitAttributeGraph_Attribute->VerticesDistances[HIT_POINTS], 0.599f);
  game.wait(3.2f);
  EXPECT_EQ(row(HIT_POINTS), "60/60MAX");
  EXPECT_EQ(kMorale.m_kImage_Emotion->sprite, Face("emotion_happy"));
  player.m_kAsset_Unit.ChangeUnitMorale(MILITIA, 1);
  game.wait(3.5f);
  EXPECT_EQ(kMorale.m_kImage_Emotion->sprite, Face("emotion_bigsmile"));

  // The slinger has no melee attack: the militia's change must not end on that row.
  player.m_kAsset_Unit.ReduceUnitDynamicAttribute(MILITIA, UAT_ATT_PHYSICS_MELEE, 3);
  game.wait(0.3f);
  EXPECT_EQ(row(0), "-3");
  tap(unitCell(SLINGER), 3.5f);
  EXPECT_EQ(row(0), "0/0LOCK");
  EXPECT_EQ(detail->m_kComs_UnitAttribute_ChartEntry[0]->m_kLabel_AttributeValue->color, Color{});
}

TEST_F(UnitPackSeen, OneCircleEarnsTheSecondStar) {
  editable(Tables().m_kCSVItemConfig.GetEntryPtr(CIRCLE))._fPrice = 25;
  items.AddItem(CIRCLE, 1);
  open();
  tap(detail->m_kBtn_ShowFormula);
  game.look("UnitPack_evolve");
  EXPECT_EQ(evolve->m_kCom_MagicCircleItem->m_kText_ItemCount->text, "1/1");

  game.doubleTap(Finger::middleOf(evolve->m_kBtn_Evolve->object()));
  game.wait(0.2f);
  EXPECT_EQ(player.m_kAsset_Unit.GetUnitEntry(MILITIA)->m_iUnitCapacityEXP, 25);
  EXPECT_TRUE(evolve->m_kStarEffect_EvolveFormula_CapacityLevel->m_kImages_Star[1]->live());
  EXPECT_EQ(evolve->m_kText_UnitCapacity->text, "13");
  EXPECT_EQ(evolve->m_kCom_MagicCircleItem->m_kText_ItemCount->text, "1/<color=red>0</color>");
  EXPECT_FALSE(evolve->m_kBtn_Evolve->ButtonEnable());
  game.wait(0.4f);
  EXPECT_EQ(sounding("UE_Capacity_LevelUp"), 1);
  game.look("UnitPack_evolved");
  tap(pack->m_kNode_Back);
  EXPECT_EQ(row(HIT_POINTS), "50/70");
}

TEST_F(UnitPack, TheEvolvePageFollowsTheListAndStopsAtFiveStars) {
  player.m_kAsset_Formula.DiscoverFormula(GUARD);
  player.m_kAsset_Unit.AddUnitCapacityEXP(GUARD, 100'000);
  items.AddItem(CIRCLE, 3);
  open();
  tap(detail->m_kBtn_ShowFormula);
  EXPECT_TRUE(evolve->m_kBtn_Evolve->ButtonEnable());
  tap(unitCell(GUARD));
  EXPECT_EQ(evolve->m_kSliderEffect_EvolveFormula_CapacityEXP->m_kLabel_SliderValue->text, "MAX");
  EXPECT_FALSE(evolve->m_kBtn_Evolve->ButtonEnable());
}

TEST_F(UnitPack, QuickTapsFeedOnlyTheChosenFood) {
  items.AddItem(MUD, 3);
  items.AddItem(PORRIDGE, 1);
  open();
  const Vec2 kFeed = Finger::middleOf(*detail->m_kBtn_ShowItemList);
  for (const float fThen : {0.4f, 1.0f}) {
    game.finger.tap(kFeed);
    game.wait(fThen);
  }
  EXPECT_EQ(items.GetItemCount(MUD), 3) << "a double click only opens the list";
  tap(foodCell(PORRIDGE));
  for (int i = 0; i < 4; ++i) tap(food->m_kBtn_EatFood, 0.25f);
  EXPECT_EQ(items.GetItemCount(PORRIDGE), 0);
  EXPECT_EQ(items.GetItemCount(MUD), 3);
  tap(foodCell(MUD).object(), 0);
  tap(food->m_kBtn_EatFood, 0);
  EXPECT_EQ(items.GetItemCount(MUD), 2) << "who touches a food means it";
}

TEST_F(UnitPack, DoubleTapsFeedWhatLiesThereUntilItHasRunOut) {
  for (const auto& [iFood, iCount] : {std::pair{MUD, 2}, {PORRIDGE, 1}, {BREAD, 3}}) items.AddItem(iFood, iCount);
  open();
  tap(detail->m_kBtn_ShowItemList);
  game.doubleTap(foodAt(MUD));
  const Vec2 kPorridge = foodAt(PORRIDGE);
  for (int i = 0; i < 3; ++i) {
    game.doubleTap(kPorridge);
    game.wait(0.2f);
  }
  EXPECT_EQ(items.GetItemCount(MUD), 1);
  EXPECT_EQ(items.GetItemCount(PORRIDGE), 0);
  EXPECT_EQ(items.GetItemCount(BREAD), 3);
}

TEST_F(UnitPackSeen, FoodIsEatenByButtonDoubleTapAndDrag) {
  for (const int iFood : {MUD, PORRIDGE, BREAD}) items.AddItem(iFood, 2);
  items.AddItem(CIRCLE, 1);
  open();
  tap(detail->m_kBtn_ShowItemList);
  EXPECT_THAT(food->ListedIDs(), testing::ElementsAre(MUD, PORRIDGE, BREAD));
  tap(food->m_kBtn_EatFood);
  EXPECT_EQ(items.GetItemCount(MUD), 1);
  game.doubleTap(foodAt(BREAD) + Vec2{-100, 30});  // on its picture, far from the cell's middle
  game.wait(0.8f);
  EXPECT_EQ(eaten(MILITIA, BREAD), 1);

  game.finger.drag(foodAt(BREAD), foodAt(BREAD) + Vec2{250, 0});
  EXPECT_EQ(items.GetItemCount(BREAD), 1) << "dropped beside the unit";
  EXPECT_FALSE(food->m_kDraggingNode->live());
  game.wait(0.6f);
  game.finger.press(foodAt(BREAD));
  game.finger.slideTo(portrait() + Vec2{160, -120}, 4);
  game.look("UnitPack_feeding");
  game.finger.lift();
  game.wait(1);
  EXPECT_EQ(eaten(MILITIA, BREAD), 2);
  EXPECT_THAT(food->ListedIDs(), testing::ElementsAre(MUD, PORRIDGE));
  EXPECT_EQ(food->SelectItemTypeID(), MUD);
  EXPECT_EQ(foodCell(MUD).State(), UI_Helper::TS_SELECT);
}

TEST_F(UnitPack, TheBarBesideAListGoesWithThePointer) {
  game.ownEverything();
  open();
  tap(detail->m_kBtn_ShowItemList);
  const UI_LoopScrollRect& kList = *food->m_kItemLoopScrollRect;
  const SceneObject& kBar = kList.barUpright->object();
  const Vec2 kTop = Finger::middleOf(kBar);
  game.finger.drag(kTop, kTop - Vec2{0, 150});
  game.wait(1);
  EXPECT_NEAR(Finger::middleOf(kBar).y, kTop.y - 150, 2);
  game.finger.drag(Finger::middleOf(kBar), {kTop.x, 0}, 2);
  game.wait(1);
  EXPECT_NO_THROW(foodCell(food->ListedIDs().back()));
  game.finger.tap(kTop);
  game.wait(1);
  EXPECT_NO_THROW(foodCell(MUD));
}

TEST_F(UnitPack, ADragEndsWhenTheListTakesItsCellAway) {
  items.AddItem(MUD, 1);
  items.AddItem(BREAD, 1);
  open();
  tap(detail->m_kBtn_ShowItemList);
  game.finger.press(foodAt(BREAD));
  game.finger.slideTo(portrait() + Vec2{160, -120}, 4);
  ASSERT_TRUE(food->m_kDraggingNode->live());
  pack->OnUnitEatItem(MILITIA, MUD);  // the list learns of a last piece only at its next poll
  game.wait(0.5f);
  EXPECT_FALSE(food->m_kDraggingNode->live());
  game.finger.lift();
  game.wait(0.5f);
  EXPECT_TRUE(food->m_kItemLoopScrollRect->enabled()) << "it scrolls again";
  EXPECT_THAT(food->ListedIDs(), testing::ElementsAre(BREAD));
}

TEST_F(UnitPack, OnlyASidewaysDragWithoutALongPressLiftsFood) {
  player.Debug_InitData();
  open();
  tap(detail->m_kBtn_ShowItemList, 2);
  const auto Lifts = [&](Vec2 kBy, float fHeldBefore) {
    const Vec2 kFrom = foodAt(BREAD);
    game.finger.press(kFrom);
    game.wait(fHeldBefore);
    game.finger.moveTo(kFrom + kBy);
    const bool bLifted = food->m_kDraggingNode->live();
    game.finger.lift();
    game.wait(1);
    return bLifted;
  };
  EXPECT_TRUE(Lifts({20, 0}, 0));
  EXPECT_FALSE(Lifts({12, 12}, 0));
  EXPECT_FALSE(Lifts({20, 0}, 1));
  EXPECT_TRUE(Lifts({20, 0}, 0)) << "the press was given up";

  game.finger.press(foodAt(BREAD));
  game.wait(2);
  game.finger.lift();
  const auto* kBubble = findFirstIn<UI_Com_Tooltip_Item>(*LC_WorldManager::Instance()->m_kUINode);
  ASSERT_TRUE(kBubble);
  EXPECT_EQ(kBubble->m_kText_ItemName->text, Tables().m_kCSVItemConfig.GetEntryPtr(BREAD)->_kName);
  tap(detail->m_kEmblem);
  EXPECT_TRUE(Lifts({20, 0}, 0)) << "the tooltip has closed";
}

TEST_F(UnitPack, AfterAnEmptyFilterBothSidePagesActOnTheUnitThatIsShown) {
  items.AddItem(BREAD, 2);
  items.AddItem(CIRCLE, 1);
  open();
  filter(List::UFT_RANK_9);
  EXPECT_EQ(list->SelectFormulaID(), 0);
  tap(detail->m_kBtn_ShowItemList);
  tap(food->m_kBtn_EatFood);
  game.finger.drag(foodAt(BREAD), portrait());
  EXPECT_EQ(eaten(MILITIA, BREAD), 2);
  tap(pack->m_kNode_Back);
  tap(detail->m_kBtn_ShowFormula);
  tap(evolve->m_kBtn_Evolve);
  EXPECT_EQ(items.GetItemCount(CIRCLE), 0);
}

TEST_F(UnitPack, TheChoiceKeepsItsMarkWhenItScrollsBackAndATapPutsOutItsBadge) {
  game.ownEverything();
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_FORMULA_UNIT, SLINGER);
  open();
  tap(unitCell(SLINGER));
  EXPECT_FALSE(player.m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_NEW_FORMULA_UNIT, SLINGER}));
  const Vec2 kMiddle = Finger::middleOf(list->m_kUnitFormulaLoopScrollRect->object());
  for (const float fWay : {200.0f, -200.0f}) {
    for (int i = 0; i < 4; ++i) game.finger.drag(kMiddle - Vec2{0, fWay}, kMiddle + Vec2{0, fWay}, 12);
    game.wait(2);
    EXPECT_EQ(list->m_kUnitFormulaLoopScrollRect->ItemTypeStart() > 0, fWay > 0);
  }
  EXPECT_EQ(unitCell(SLINGER).State(), UI_Helper::TS_SELECT);
  EXPECT_EQ(unitCell(MILITIA).State(), UI_Helper::TS_NORMAL);
}

}  // namespace

// The item lab and the item pack, played with the finger.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "harness/tables.h"
#include "presentation/audio/bgm_manager.h"
#include "ui/meta/items/item_rows.h"
#include "ui/meta/items/lab_screen.h"
#include "ui/meta/items/pack_screen.h"

namespace {

// Plays the item lab and the item pack with the finger and compares the widgets with the items and
// cash the player really holds. Items carries the run and the shared helpers, and ItemLab and
// ItemPack add the pages of their screen, which open has to fetch before any helper touches them.
// Many waits are part of the check: they place a tap or a look inside or after an animation, so
// changing one can change what a test proves.
constexpr int CLAY = 221001, BRICK = 221002, LODESTONE = 221003, MUD = 211001, PORRIDGE = 211002, BREAD = 211003;
constexpr Color RED{1, 0, 0, 1};

struct Items : testing::Test {
  explicit Items(Show eShow) : game(eShow) {}
  // Declared before player, so the run is built before the player data is fetched.
  MapScreenRun game;
  LC_AssetManager& player = MapScreenRun::player();

  void give(int iItem, int iCount) { player.m_kAsset_ItemPack.AddItem(iItem, iCount); }
  uint64_t cash(int iCashType) { return player.m_kAsset_Cash.GetCash(iCashType); }
  // Without a wait the next step follows at once, which the tests of quick taps make use of.
  void tap(UI_Node kWidget, float fThenWait = 0) {
    game.finger.tap(*kWidget.Get());
    game.wait(fThenWait);
  }
  SceneObject& cell(UI_Node kPage, const std::string& kTemplate, int iID) {
    SceneObject* kCell = game.below(*kPage.Get(), kTemplate + "|" + std::to_string(iID));
    // A reference cannot say that nothing was found, so a missing cell throws, and EXPECT_NO_THROW
    // can ask whether an item is listed.
    if (!kCell) throw std::runtime_error("not listed");
    return *kCell;
  }
};

struct ItemLab : Items {
  explicit ItemLab(Show eShow = Show::Nothing) : Items(eShow) {
    for (int iMetal = CT_LEAD; iMetal <= CT_SILVER; ++iMetal) game.setCash(iMetal, 20);
    game.setCash(CT_COIN, 100);
    // One clay and two each of two metals, the ones that the research test finds with CT_COPPER
    // and CT_HG.
    editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(PORRIDGE))._kCompositeCost =
      "300 221001 0 1|100 25 0 2|100 26 0 2";
    // Enough for two tries with one clay each; the mud test counts on running out after the
    // second.
    give(CLAY, 2);
    give(LODESTONE, 1);
  }
  UI_Page_ItemLab_Composite* table = nullptr;
  UI_Page_ItemLab_FormulaList* row = nullptr;

  void open() {
    auto& kScreen = game.open<UI_Sys_ItemLab>(UI_SYSTEM_ITEMLAB);
    table = kScreen.m_kPage_Composite;
    row = kScreen.m_kPage_FormulaList;
  }
  UI_Com_ItemLab_CashSlot& slot(int i) { return *table->m_akComs_CashSlot[i]; }
  // While the picker still fades in.
  void placeElement(int iItem) {
    tap(table->m_kCom_ElementSlot, 0.5f);
    tap(cell(table, "UI_Com_ItemLab_ElementSelector_Entry", iItem), 0.7f);
  }
  void placeMetal(int iSlot, int iMetal) {
    tap(slot(iSlot), 0.9f);
    // The entries start with lead at index 0, hence the subtraction.
    tap(table->m_akComs_CashSelector[iSlot]->m_kCanSelectEntries[iMetal - CT_LEAD], 0.3f);
  }
  void place(int iElement, int iFirst, int iSecond) {
    placeElement(iElement);
    placeMetal(0, iFirst);
    placeMetal(1, iSecond);
  }
  SceneObject& formula(int iID) { return cell(row, "UI_Com_ItemLab_FormulaEntry", iID); }
  const std::string& result() { return table->m_kCom_CompositeResult->m_kImage_Icon->sprite->name; }
};

TEST_F(ItemLab, ResearchFindsADishAndAddsItToTheRow) {
  open();
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_RESEARCH_ITEM);
  EXPECT_FALSE(table->m_kBtn_Composite->ButtonEnable());
  place(CLAY, CT_COPPER, CT_HG);
  EXPECT_FALSE(table->m_kCom_ElementSelector->m_kUINode->on());
  EXPECT_EQ(table->m_kText_CompositeCostCoin->text, "2");

  tap(table->m_kBtn_Composite, 0.25f);
  // A quarter of a second after the tap the dish is owned and paid for, while the result picture
  // still keeps the secret. It shows the dish a second later and is blank again after one more.
  EXPECT_EQ(OwnedItemCount(PORRIDGE), 1);
  EXPECT_EQ(cash(CT_COIN), 98u);
  EXPECT_EQ(cash(CT_HG), 18u);
  EXPECT_TRUE(game.isShown(UI_SYSTEM_REWARD_FORMULA));
  EXPECT_NO_THROW(formula(PORRIDGE));
  // One of the two clays is used up, and one is needed for the next try.
  EXPECT_EQ(table->m_kCom_ElementSlot->m_kText_ItemCount->text, "1/1");
  EXPECT_EQ(result(), "Item_Unknow");
  game.wait(1);
  EXPECT_EQ(result(), "Item_211002");
  EXPECT_FALSE(table->m_kNativeGfx_CompositeStart->playing());
  game.wait(1);
  EXPECT_EQ(result(), "Item_Unknow");
}

TEST_F(ItemLab, TheWrongMetalsMakeMudAndADoubleClickTriesThemOnce) {
  open();
  place(CLAY, CT_LEAD, CT_TIN);
  for (const int iTries : {1, 2}) {
    ASSERT_TRUE(table->m_kBtn_Composite->ButtonEnable());
    game.doubleTap(Finger::middleOf(table->m_kBtn_Composite->object()));
    game.wait(1.2f);
    EXPECT_EQ(OwnedItemCount(MUD), iTries);
    // Two lead a try, so 18 and then 16; a double click that counted twice would take 4 at once.
    EXPECT_EQ(cash(CT_LEAD), 20u - 2 * iTries);
    EXPECT_EQ(result(), "Item_211001");
  }
  // Both clays are gone.
  EXPECT_FALSE(table->m_kBtn_Composite->ButtonEnable());
  game.close(UI_SYSTEM_ITEMLAB);
  EXPECT_NE(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_RESEARCH_ITEM);
}

TEST_F(ItemLab, TheElementSaysHowMuchMetalIsNeeded) {
  game.setCash(CT_LEAD, 5);
  // More than 2147483647, the largest 32-bit int. A limit worked out in int would turn negative
  // and hold the count of slot 1 down below.
  game.setCash(CT_TIN, 3'000'000'000);
  open();
  placeMetal(0, CT_TIN);
  // No element lies there yet, so no amount is known.
  EXPECT_EQ(slot(0).m_kText_CashCount->text, "-1");
  EXPECT_EQ(slot(0).m_kText_CashCount->color, RED);
  placeMetal(1, CT_TIN);
  // One metal cannot lie in both slots: choosing tin for slot 1 takes it out of slot 0.
  EXPECT_EQ(slot(0).CashType(), 0);
  placeMetal(0, CT_IRON);
  placeElement(LODESTONE);
  EXPECT_EQ(slot(0).CashCount(), 6);
  EXPECT_TRUE(table->m_kBtn_Composite->ButtonEnable());

  tap(slot(0).m_kBtn_Sub);
  // One step down from the 6 that the lodestone asks for is too little, so the number turns red
  // and the button goes dead.
  EXPECT_EQ(slot(0).m_kText_CashCount->color, RED);
  EXPECT_FALSE(table->m_kBtn_Composite->ButtonEnable());
  tap(slot(1).m_kBtn_Add);
  EXPECT_EQ(slot(1).CashCount(), 8) << "more is held than an int can count";

  placeElement(CLAY);
  placeMetal(0, CT_LEAD);
  // A step is 2 and stops at what is held. Clay asks for 2 lead, so the count goes to 4, then to 5
  // instead of 6 because only 5 are held, and back to 3.
  for (const auto& [kButton, iCount] :
       {std::pair{slot(0).m_kBtn_Add, 4}, {slot(0).m_kBtn_Add, 5}, {slot(0).m_kBtn_Sub, 3}}) {
    tap(kButton);
    EXPECT_EQ(slot(0).CashCount(), iCount);
  }
}

TEST_F(ItemLab, AFormulaLocksTheSlotsAndAPickLeadsBackToResearch) {
  player.m_kAsset_Formula.DiscoverFormula(BREAD);
  editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(BREAD))._kCompositeCost = "300 221001 0 2|100 26 0 2|100 21 0 2";
  open();
  tap(formula(BREAD), 0.3f);
  EXPECT_EQ(result(), "Item_211003");
  EXPECT_FALSE(slot(0).m_kBtn_Add->pressable);
  EXPECT_EQ(table->m_kText_CompositeCostCoin->text, "4");
  tap(table->m_kBtn_Composite, 0.3f);
  EXPECT_EQ(cash(CT_COIN), 96u);

  // A second known formula joins the row while BREAD is chosen, and the choice must stay on BREAD.
  player.m_kAsset_Formula.DiscoverFormula(PORRIDGE);
  game.wait(0.7f);
  EXPECT_EQ(formula(BREAD).find<UI_Tab>()->State(), UI_Helper::TS_SELECT);
  EXPECT_EQ(formula(PORRIDGE).find<UI_Tab>()->State(), UI_Helper::TS_NORMAL);

  // Picking a metal by hand leaves the formula: the element and the other slot are emptied, and
  // only the gold just picked remains.
  placeMetal(1, CT_GOLD);
  EXPECT_EQ(row->m_kTab_ResearchBtn->State(), UI_Helper::TS_SELECT);
  EXPECT_EQ(table->m_kCom_ElementSlot->ItemTypeID(), 0);
  EXPECT_EQ(slot(0).CashType(), 0);
  EXPECT_EQ(slot(1).CashType(), CT_GOLD);
}

struct ItemLabPictures : ItemLab {
  ItemLabPictures() : ItemLab(Show::Offscreen) {}
};

TEST_F(ItemLabPictures, ThePickersAndAnOutcome) {
  open();
  place(CLAY, CT_LEAD, CT_TIN);
  // By now the outcome is showing, as the research test finds at the same moment.
  tap(table->m_kBtn_Composite, 1.25f);
  game.look("ItemLab_outcome");
  tap(slot(1), 0.9f);
  game.look("ItemLab_metals");
  // The metal ring of slot 1 is still open here, so this tap goes to closing it and makes no
  // second mud.
  tap(table->m_kBtn_Composite, 0.3f);
  EXPECT_EQ(OwnedItemCount(MUD), 1) << "a tap beside the ring only closes it";
  tap(table->m_kCom_ElementSlot, 1.1f);
  game.look("ItemLab_elements");
}

// ---- The pack

struct ItemPack : Items {
  explicit ItemPack(Show eShow = Show::Nothing) : Items(eShow) {}
  UI_Page_ItemPack_ItemList* list = nullptr;
  UI_Page_ItemPack_ItemDetail* detail = nullptr;

  void open() {
    auto& kScreen = game.open<UI_Sys_ItemPack>(UI_SYSTEM_ITEMPACK);
    list = kScreen.m_kPage_ItemList;
    detail = kScreen.m_kPage_ItemDetail;
  }
  void showElements() { tap(list->m_kTabs_ItemType[2], 1); }
  UI_Com_ItemPack_ItemEntry& entry(int iID) {
    return *cell(list, "UI_Com_ItemPack_ItemEntry", iID).find<UI_Com_ItemPack_ItemEntry>();
  }
  int shownParts() {
    const auto& kCells = detail->m_kItemFunc_DecompositeItem->m_kComs_DecompositeEntry;
    return static_cast<int>(
      std::ranges::count_if(kCells, [](const auto& kCell) { return kCell->m_kText_Count->text != "???"; }));
  }
};

TEST_F(ItemPack, ThreeOfAnElementBecomeOneOfTheNextRank) {
  give(LODESTONE, 1);
  give(CLAY, 2);
  open();
  EXPECT_FALSE(detail->m_kUINode->on()) << "there is no food";
  showElements();
  EXPECT_EQ(list->m_kTopTitleText->text, "ELEMENT");
  // Clay is chosen although the lodestone was given first.
  EXPECT_EQ(list->SelectItemID(), CLAY);
  const auto& kEvolve = *detail->m_kItemFunc_EvolveItem;
  // Two of the three clays are there, so the second cost icon has the plain colour and the third a
  // different one.
  EXPECT_EQ(kEvolve.m_kComs_EvolveCost[1]->m_kImage_ItemIcon->color, Color{});
  EXPECT_NE(kEvolve.m_kComs_EvolveCost[2]->m_kImage_ItemIcon->color, Color{});
  EXPECT_FALSE(kEvolve.m_kBtn_Evolve->ButtonEnable());

  // The third clay arrives while the page is open, and the short wait lets the page take notice.
  give(CLAY, 1);
  game.wait(0.25f);
  game.doubleTap(Finger::middleOf(kEvolve.m_kBtn_Evolve->object()));
  game.wait(1);
  EXPECT_EQ(OwnedItemCount(CLAY), 0);
  EXPECT_EQ(OwnedItemCount(BRICK), 1);
  // The last clay is gone from the list, so the choice moves on to the new brick.
  EXPECT_EQ(list->SelectItemID(), BRICK);

  const SceneObject& kBadge = *entry(LODESTONE).m_kCom_NewContentNotify->m_kUINode;
  // Nobody has chosen the lodestone yet, so it still counts as new; the tap below clears that.
  EXPECT_TRUE(kBadge.on());
  tap(entry(LODESTONE), 1.1f);
  EXPECT_FALSE(kBadge.on());
  // A lodestone has no next rank, so both the tab and the panel are off.
  EXPECT_FALSE(detail->m_kTab_ItemFunc_Evolve->object().on());
  EXPECT_FALSE(kEvolve.object().on());
}

TEST_F(ItemPack, SparksThatNobodySawDoNotComeWithTheNextEvolvableItem) {
  give(CLAY, 6);
  give(LODESTONE, 1);
  open();
  showElements();
  tap(entry(CLAY), 1);
  const auto& kEvolve = *detail->m_kItemFunc_EvolveItem;
  tap(kEvolve.m_kBtn_Evolve, 0.1f);
  // Leaves a tenth of a second after the evolving, which hides the panel while its sparks may
  // still be due. They must not turn up when the panel returns with clay.
  tap(entry(LODESTONE), 2);
  ASSERT_FALSE(kEvolve.object().on());
  tap(entry(CLAY), 0.1f);
  for (const Emitter* kSparks : kEvolve.object().findBelow<Emitter>()) EXPECT_EQ(kSparks->living(), 0);
}

// One evolving brings a new kind into the list, the next takes the last of the old one out.
TEST_F(ItemPack, QuickTapsSpendOnlyWhatTheFirstOneMeant) {
  constexpr int BREEZE = 222001;
  for (const int iElement : {CLAY, BREEZE}) give(iElement, 6);
  give(PORRIDGE, 2);
  give(BREAD, 1);
  open();
  tap(entry(BREAD));
  // The first tap uses up the only bread and another item takes its place. The three taps that
  // follow must not spend it, so both porridges remain.
  for (int i = 0; i < 4; ++i) tap(detail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite, 0.3f);
  EXPECT_EQ(OwnedItemCount(BREAD), 0);
  EXPECT_EQ(OwnedItemCount(PORRIDGE), 2);
  // Choosing the item by hand lifts the pause, and the next tap counts.
  tap(entry(PORRIDGE), 0.7f);
  tap(detail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite);
  EXPECT_EQ(OwnedItemCount(PORRIDGE), 1) << "who touches an item means it";

  showElements();
  tap(entry(BREEZE));
  // Two taps turn the 6 breezes into the next rank. The other two fall on clay, which is chosen by
  // then, and leave its 6 alone.
  for (int i = 0; i < 4; ++i) tap(detail->m_kItemFunc_EvolveItem->m_kBtn_Evolve, 0.3f);
  EXPECT_EQ(OwnedItemCount(BREEZE), 0);
  EXPECT_EQ(OwnedItemCount(CLAY), 6);
  EXPECT_EQ(list->SelectItemID(), CLAY);
  game.wait(1);
  tap(detail->m_kItemFunc_EvolveItem->m_kBtn_Evolve, 0.3f);
  EXPECT_EQ(OwnedItemCount(CLAY), 3) << "after a rest, a tap means what is shown";
}

TEST_F(ItemPack, WhoeverOpensATabHasSeenWhatIsChosenThere) {
  give(PORRIDGE, 1);
  for (const int iItem : {BREAD, CLAY}) give(iItem, 3);
  open();
  const auto& kDecompose = *detail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite;
  const auto runOut = [&] {
    tap(list->m_kTabs_ItemType[0], 1);
    tap(kDecompose, 0.3f);
    // The last porridge is gone and bread is shown, but the button stays dead for a moment to
    // catch taps still meant for the porridge.
    EXPECT_FALSE(kDecompose.ButtonEnable());
  };
  runOut();
  tap(list->m_kTabs_ItemType[2], 0.1f);
  // Only a tenth of a second has passed since the tab was opened, so it is the opening and not the
  // rest that makes the button live.
  EXPECT_TRUE(detail->m_kItemFunc_EvolveItem->m_kBtn_Evolve->ButtonEnable());
  give(PORRIDGE, 1);
  runOut();
  // Tapping the tab of the panel itself lifts the pause in the same way.
  tap(game.below(detail->object(), "m_kTab_ItemFunc_Decomposite"), 0.1f);
  EXPECT_TRUE(kDecompose.ButtonEnable());
}

TEST_F(ItemPack, ThePartsOfTheLastItemShowTheirTimeBesideTheNextOne) {
  give(PORRIDGE, 1);
  give(BREAD, 1);
  open();
  tap(detail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite, 0.4f);
  EXPECT_EQ(list->SelectItemID(), BREAD);
  // Bread is already chosen, but the parts of the porridge are not shown yet. They are there 0.55
  // s after the tap, still there at 2.35 s and gone at 2.55 s.
  EXPECT_EQ(shownParts(), 0);
  game.wait(0.15f);
  EXPECT_GT(shownParts(), 0);
  game.wait(1.8f);
  EXPECT_GT(shownParts(), 0);
  game.wait(0.2f);
  EXPECT_EQ(shownParts(), 0);

  tap(detail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite, 1);
  // The bread was the last food, so there is nothing left to show.
  EXPECT_FALSE(detail->m_kUINode->on());
}

TEST_F(ItemPack, AnItemChosenWhileTheDetailLeavesStays) {
  give(BREAD, 1);
  give(CLAY, 1);
  open();
  // Starts the leaving by hand, and the element is chosen 0.2 s into it. The panel must end up
  // switched on, at full height and showing the clay.
  detail->PlayAnimation(AnimationName::UI_HIDE, 0);
  game.wait(0.2f);
  showElements();
  EXPECT_TRUE(detail->m_kUINode->on());
  EXPECT_FLOAT_EQ(detail->m_kUINode->scale().y, 1);
  EXPECT_EQ(detail->m_kLabel_ItemName->text, Tables().m_kCSVItemConfig.GetEntryPtr(CLAY)->_kName);
}

struct ItemPackPictures : ItemPack {
  ItemPackPictures() : ItemPack(Show::Offscreen) {}
};

TEST_F(ItemPackPictures, BothPanels) {
  give(BREAD, 2);
  give(CLAY, 2);
  give(BRICK, 2);
  open();
  // One of two breads is left, so the panel stays, and after a second the parts are in view.
  tap(detail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite, 1);
  game.look("ItemPack_parts");
  showElements();
  game.look("ItemPack_evolve");
}

}  // namespace

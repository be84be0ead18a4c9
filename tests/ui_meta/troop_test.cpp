// The troop screen and the recruit dialog, played with the finger.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "harness/tables.h"
#include "ui/meta/troop/recruit_confirm.h"
#include "ui/meta/troop/troop_formula_cell.h"
#include "ui/meta/troop/troop_placing.h"
#include "ui/meta/troop/troop_screen.h"

using Area = UI_Com_Troop_ValidDropArea;

namespace {

// The fixture opens the troop screen and offers the moves of a finger on it: finding a cell of the
// list, carrying a unit to a field of the grid, and dropping it. The tests prepare the player's
// formulas, units and money first, then act on the screen and compare the troop asset with the
// colours, labels and tiles shown. The last tests follow the money, through the recruit dialog and
// through the plan that is computed without a screen.
constexpr int MILITIA = 111001, SECOND = 111102, BIG = 111107;  // the last one takes 2 x 2 cells

struct Troop : testing::Test {
  explicit Troop(Show eShow = Show::Nothing) : game(eShow) { useRoundMilitia(); }
  // Has to stand before the members below, which are initialised in this order: finger refers into
  // game, and the player's assets are those of the running game.
  MapScreenRun game;
  Finger& finger = game.finger;
  LC_AssetManager& player = MapScreenRun::player();
  LC_Asset_Troop& troop = player.m_kAsset_Troop;
  UI_Page_Troop_TroopGrid* grid = nullptr;
  UI_Page_Troop_FormulaList* list = nullptr;

  void open() {
    auto& kScreen = game.open<UI_Sys_Troop>(UI_SYSTEM_TROOP);
    grid = kScreen.m_kPage_TroopGrid;
    list = kScreen.m_kPage_FormulaList;
  }
  void filter(int iTab) {
    finger.tap(list->m_kTabs_FormulaLevel[iTab]->object());
    game.wait(1.2f);
  }
  // Cells are found by the ID in their object's name. One that is filtered out or not built at the
  // moment throws, which fails the test with a reason instead of following a null pointer.
  UI_Com_Troop_UnitFormula& cell(int iID) {
    SceneObject* kCell = game.below(list->object(), "UI_Com_Troop_UnitFormula|" + std::to_string(iID));
    if (!kCell) throw std::runtime_error("not listed");
    return *kCell->find<UI_Com_Troop_UnitFormula>();
  }
  Vec2 face(int iID) { return Finger::middleOf(cell(iID).m_kEmblem->object()); }
  Picture& field(int iX, int iY) { return *grid->m_kCom_ValidDropArea->m_kImages_SlotGrid[TroopCellIndex({iX, iY})]; }
  Vec2 at(int iX, int iY) { return Finger::middleOf(field(iX, iY).object()); }
  // The first slide goes 40 units sideways, because an upright start would scroll the list instead
  // of lifting the unit. The finger stays down at the end, so that a test can look at the colours
  // before it calls drop().
  void carry(Vec2 kFrom, Vec2 kTo) {
    finger.press(kFrom);
    finger.slideTo(kFrom - Vec2{40, 0}, 2);
    finger.slideTo(kTo, 4);
    game.frames(2);
  }
  void drop() {
    finger.lift();
    game.wait(0.3f);
  }
  int fieldsIn(Color kColor) {
    int iCount = 0;
    for (const auto& kImage : grid->m_kCom_ValidDropArea->m_kImages_SlotGrid) iCount += kImage->color == kColor;
    return iCount;
  }
  // Three ranks share a tab: ranks 1 to 3 give 1, ranks 4 to 6 give 2. Tab 0 is left over, and it
  // lists the units in the troop.
  int tabOf(int iID) { return (Tables().m_kCSVFormulaConfig.GetEntryPtr(iID)->_iFormulaRank + 2) / 3; }
};

TEST_F(Troop, APullOnTheRailOfTheListShowsWhatIsThere) {
  game.ownEverything();
  open();
  UI_LoopScrollRect& kScroll = *list->m_kFormulaLoopScrollRect;
  finger.press(Finger::middleOf(kScroll.barUpright->object()));
  // Pulls to the lower edge of the screen, and sideways off the rail as well, which must not end
  // the pull. Afterwards the last entry has to be built and no cell may be left faded.
  finger.slideTo({Finger::middleOf(kScroll.object()).x, 0}, 3);
  finger.lift();
  game.wait(0.25f);
  EXPECT_EQ(kScroll.ItemTypeEnd(), kScroll.totalCount);
  for (const FadeGroup* kCell : kScroll.object().findBelow<FadeGroup>()) EXPECT_GT(kCell->alpha, 0.5f);
}

TEST_F(Troop, ANewPlayerPlacesTheMilitiaAndFillsItsRanks) {
  open();
  EXPECT_EQ(grid->m_kLabel_TroopCount->text, "0/6");
  EXPECT_FALSE(grid->m_kBtn_RecruitAll->ButtonEnable());
  EXPECT_TRUE(cell(MILITIA).m_kCom_NewContentNotify->m_kUINode->on());

  game.doubleTap(face(MILITIA));
  game.wait(1.1f);
  EXPECT_EQ(troop.GetGridData(0, 0), MILITIA);
  EXPECT_EQ(grid->m_kLabel_TroopCount->text, "1/6");
  EXPECT_FALSE(cell(MILITIA).m_kCom_NewContentNotify->m_kUINode->on());
  EXPECT_EQ(cell(MILITIA).m_kLabel_UnitCapacity->text, "<color=red>11</color>/12");

  // One militia is missing from 12, so the first tap fills the rank and the second must not be
  // charged.
  game.doubleTap(Finger::middleOf(cell(MILITIA).m_kBtn_Recruit->object()));
  game.wait(0.3f);
  EXPECT_EQ(cell(MILITIA).m_kLabel_UnitCapacity->text, "12/12");
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_SALT), 190u);
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_SULFUR), 195u);
  EXPECT_FALSE(cell(MILITIA).m_kBtn_Recruit->ButtonEnable());
  EXPECT_FALSE(grid->m_kBtn_RecruitAll->ButtonEnable());

  game.doubleTap(face(MILITIA));
  EXPECT_TRUE(game.tells(Tables().m_kCSVUnitConfig.GetEntryPtr(MILITIA)->_kName + " is already in the troop."));
  game.doubleTap(at(0, 0));
  EXPECT_EQ(troop.GetTroopCount(), 0);
}

TEST_F(Troop, TheStraightWayFromTheLowestRowToTheGridLiftsAUnitAndTheOneUpwardsScrolls) {
  game.ownEverything();
  open();
  const UI_LoopScrollRect& kScroll = *list->m_kFormulaLoopScrollRect;
  Vec2 kLowest = Finger::middleOf(kScroll.object());
  // Finds the lowest cell that can really be touched. A cell may reach beyond the visible part of
  // the list, so the widget under its face has to belong to that same cell.
  for (const auto* kCell : kScroll.object().findBelow<UI_Com_Troop_UnitFormula>()) {
    const Vec2 kFace = Finger::middleOf(kCell->m_kEmblem->object());
    if (kFace.y < kLowest.y && widgetAt(kFace) && widgetAt(kFace)->findAbove<UI_Com_Troop_UnitFormula>() == kCell)
      kLowest = kFace;
  }
  finger.press(kLowest);
  finger.slideTo(at(4, 0), 20);
  EXPECT_TRUE(list->m_kDraggingNode->IsDragging());
  drop();
  finger.press(kLowest);
  // Mostly upwards, 300 against 20 sideways, so the list takes the drag; its first entries leaving
  // at the top prove that it scrolled.
  finger.slideTo(kLowest + Vec2{20, 300}, 20);
  EXPECT_FALSE(list->m_kDraggingNode->IsDragging());
  EXPECT_GT(kScroll.ItemTypeStart(), 0);
}

TEST_F(Troop, WhoeverRestsOnAPriceBeforeHeDragsStillDropsTheUnit) {
  open();
  finger.press(Finger::middleOf(cell(MILITIA).m_kComs_RecruitCost[0]->object()));
  // Long enough for the explanation of the price to begin. The drag that follows must win over it,
  // even though the finger then rests again for 1.5 s before the drop.
  game.wait(0.8f);
  ASSERT_TRUE(game.find("UI_Com_LongPressFunc|")->on()) << "the price is about to be explained";
  finger.slideTo(at(1, 1), 10);
  game.wait(1.5f);
  drop();
  EXPECT_EQ(troop.GetGridData(1, 1), MILITIA);
}

TEST_F(Troop, AShapeShowsWhereItFitsAndDisplacesWhomItCovers) {
  player.m_kAsset_Formula.DiscoverFormula(BIG);
  troop.AddUnitToTroop(2, 2, MILITIA);
  open();
  filter(tabOf(BIG));

  // Held here, two of the four cells of the shape lie outside the grid. The two inside turn red,
  // and the drop is refused.
  carry(face(BIG), at(4, 0));
  EXPECT_EQ(fieldsIn(Area::m_kColor_ImageSlot_Red), 2);
  drop();
  EXPECT_FALSE(troop.HaveUnitTypeID(BIG));

  // Now the shape covers (1, 1) to (2, 2), with the militia on the last of these. An occupied
  // field is no obstacle: all four turn green, the unit about to be displaced is masked, and the
  // drop removes it.
  carry(face(BIG), at(1, 1));
  EXPECT_EQ(fieldsIn(Area::m_kColor_ImageSlot_Green), 4);
  EXPECT_EQ(findFirstIn<UI_Com_Troop_TroopSlot_SlotEntry>(grid->object())->m_kImage_Mask->color, Area::m_kMaskColor);
  drop();
  EXPECT_EQ(troop.GetGridData(2, 2), BIG);
  EXPECT_FALSE(troop.HaveUnitTypeID(MILITIA));
  EXPECT_EQ(fieldsIn(Area::m_kColor_ImageSlot_Grey), TROOP_GRID_CELLS);

  // Off the grid a cell of the list changes nothing, a placed unit leaves.
  carry(face(BIG), {30, 30});
  drop();
  // One field to the right, the shape overlaps its own old place. It must not block itself, and
  // (1, 1) has to become empty.
  carry(at(1, 1), at(2, 1));
  drop();
  EXPECT_EQ(troop.GetGridData(1, 1), 0);
  EXPECT_EQ(troop.GetGridData(3, 2), BIG);
  carry(at(3, 2), face(BIG));
  drop();
  EXPECT_EQ(troop.GetTroopCount(), 0);
}

struct TroopDrawn : Troop {
  TroopDrawn() : Troop(Show::Offscreen) {}
};

TEST_F(TroopDrawn, TheGhostFollowsTheFinger) {
  troop.AddUnitToTroop(2, 2, BIG);
  troop.AddUnitToTroop(1, 1, MILITIA);
  open();
  // The point lies off the middle of the field, so a ghost that snapped to the grid would miss it
  // by more than the one unit allowed.
  const Vec2 kFinger = at(1, 0) + Vec2{20, -20};
  carry(at(2, 2), kFinger);
  game.look("Troop_dragging");
  EXPECT_LT(distance(Finger::middleOf(grid->m_kDraggingNode->object()), kFinger), 1);
}

TEST_F(Troop, TilesLieOnTheirCellsWhateverTheShape) {
  auto& kShape = editable(FindTroopShape(*Tables().m_kCSVUnitConfig.GetEntryPtr(MILITIA)));
  open();
  for (const int iShape : {0b1'0010, 0b110'0000}) {  // the second one has nothing in its first row and column
    kShape._iShapeDec = iShape;
    // Kept equal to the number of bits set in the shape, two in both cases.
    kShape._iSlotCount = 2;
    troop.AddUnitToTroop(1, 0, MILITIA);
    game.wait(0.3f);
    for (int i = 0; i < TROOP_GRID_CELLS; ++i) {
      const auto [iX, iY] = TroopCellAt(i);
      // A tile may lie exactly on the fields that the troop data gives to the militia, so both a
      // shifted tile and one that is too large are noticed.
      const bool bTile = widgetAt(at(iX, iY))->findAbove<UI_Com_Troop_TroopSlot>();
      EXPECT_EQ(bTile, troop.GetGridData(iX, iY) == MILITIA) << iShape << " at " << i;
    }
  }
}

TEST_F(Troop, ASeventhTypeIsRefusedAndAnUprightDragScrolls) {
  game.ownEverything();
  // Both conditions matter: with a free place the unit would be accepted, and with the militia
  // already placed the refusal would have another reason.
  ASSERT_EQ(troop.GetTroopCount(), 6);
  ASSERT_FALSE(troop.HaveUnitTypeID(MILITIA));
  open();
  carry(face(MILITIA), at(0, 0));
  drop();
  EXPECT_TRUE(game.tells("The unit has reached the upper limit."));
  EXPECT_FALSE(troop.HaveUnitTypeID(MILITIA));

  const Vec2 kFace = face(MILITIA);
  finger.press(kFace);
  finger.slideTo(kFace + Vec2{0, 100}, 5);
  EXPECT_FALSE(grid->m_kDraggingNode->IsDragging());
  EXPECT_GT(face(MILITIA).y, kFace.y + 50);
  drop();
  filter(0);
  EXPECT_EQ(list->ListedIDs().size(), 6u);
  // The troop is changed behind the screen's back, and the list of tab 0 has to follow without a
  // touch.
  troop.RemoveUnitFromTroop(list->ListedIDs()[0]);
  game.wait(0.3f);
  EXPECT_EQ(list->ListedIDs().size(), 5u);
}

TEST_F(Troop, ACellSeesThatItsCostWasSpentElsewhere) {
  open();
  EXPECT_TRUE(cell(MILITIA).m_kBtn_Recruit->ButtonEnable());
  // Nine salt no longer pay for one militia. The cell was not touched, so it must notice the
  // change by itself.
  game.setCash(CT_SALT, 9);
  game.wait(0.3f);
  EXPECT_FALSE(cell(MILITIA).m_kBtn_Recruit->ButtonEnable());
  EXPECT_FALSE(cell(MILITIA).m_kNativeGfx_RecruitUnit->playing());
}

TEST_F(Troop, RecruitAllTakesWhatItShowsAndCancellingNothing) {
  // The militia loses all 11 units and needs 12, at 10 salt and 5 sulfur each. With one SECOND at
  // 16 and 8 that makes 136 salt and 68 sulfur. Of the 150 salt 14 remain, too little for another
  // SECOND.
  editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(SECOND))._kCompositeCost = "100 1 0 16|100 2 0 8";
  player.m_kAsset_Formula.DiscoverFormula(SECOND);
  player.m_kAsset_Unit.ReduceUnitCount(MILITIA, 11);
  troop.AddUnitToTroop(0, 0, SECOND);
  troop.AddUnitToTroop(3, 3, MILITIA);
  game.setCash(CT_SALT, 150);
  open();
  for (const bool bConfirm : {false, true}) {
    finger.tap(grid->m_kBtn_RecruitAll->object());
    game.wait(1);
    auto* kDialog = game.screen<UI_Sys_RecruitConfirm>(UI_SYSTEM_RECRUIT_CONFIRM);
    ASSERT_TRUE(kDialog);
    EXPECT_EQ(kDialog->m_kRecruitUnitEntry[0]->m_kRecruitCount->text, "<color=#ffffff>12</color>/12");
    EXPECT_EQ(kDialog->m_kCostComps[0]->m_kLabel_Cost->text, "136");
    EXPECT_EQ(kDialog->m_kCostComps[1]->m_kLabel_Cost->text, "68");
    // Taken while the dialog stands, since both rounds tap this place. After cancelling, the tap
    // falls where the button was and must not recruit any more.
    const Vec2 kConfirm = Finger::middleOf(kDialog->m_kConfirmButton->object());
    if (!bConfirm) finger.tap(kDialog->m_kCancleButton->object());
    finger.tap(kConfirm);
    game.wait(1);
    EXPECT_FALSE(game.isShown(UI_SYSTEM_RECRUIT_CONFIRM));
    EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_SALT), bConfirm ? 14u : 150u);
    EXPECT_EQ(player.m_kAsset_Unit.GetUnitCount(SECOND), bConfirm ? 1u : 0u);
  }
}

TEST_F(Troop, ThePlanNeverCostsMoreThanThePlayerOwns) {
  // 11 less 4 leaves 7 of 12.
  player.m_kAsset_Unit.ReduceUnitCount(MILITIA, 4);  // five are missing
  game.setCash(CT_SALT, 100);
  const struct {
    const char* kCost;
    int iPlanned, iTotal;
  } kCases[] = {{"100 1 0 10", 5, 50}, {"100 1 0 30", 3, 90}, {"100 1 0 20|100 1 0 20", 2, 80},  {"100 1 0 101", 0, 0},
                {"100 1 0 0", 0, 0},   {"2000 1 0 1", 0, 0},  {"100 1 0 1|300 233001 0 1", 0, 0}};
  // At 10 salt the five missing set the limit, at 30 the purse does: 3 cost 90, a fourth would
  // need 120. Two entries of the same currency add up, 20 and 20 to 40, so 100 salt pay for 2. A
  // cost of zero plans nothing instead of recruiting for free.
  for (const auto& [kCost, iPlanned, iTotal] : kCases) {
    editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(MILITIA))._kCompositeCost = kCost;
    const RecruitPlan kPlan = PlanRecruiting({MILITIA});
    EXPECT_EQ(kPlan.m_kLines[0].m_iRealCount, iPlanned) << kCost;
    EXPECT_EQ(kPlan.m_kRealCostList.empty() ? 0 : CountOf(kPlan.m_kRealCostList[0]), iTotal) << kCost;
    // A type of which none can be recruited keeps its line in the plan but is left out of
    // Counts().
    EXPECT_EQ(kPlan.Counts().size(), iPlanned > 0 ? 1u : 0u) << kCost;
  }
}

}  // namespace

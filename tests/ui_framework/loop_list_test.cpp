// Recycling lists: which entries have cells, and which cells come and go.
#include "ui_run.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/input.h"
#include "ui/framework/widgets/loop_scroll_rect.h"

#include <numeric>

using namespace platform;

namespace {

// Cells of 50 with gaps of 10, in a view of 300.
struct Lists : testing::Test {
  UIRun run{{{"Cell", "<object name=\"Cell\"><WidgetRect extent=\"100 50\"/></object>"},
             {"Tall", "<object name=\"Tall\"><WidgetRect extent=\"100 200\"/></object>"}}};
  UI_LoopScrollRect* kList = nullptr;
  // Filled and emptied by the list's two events alone, so it tells which entry a cell was last
  // given.
  std::map<const SceneObject*, int> kShown;
  int iAdded = 0, iRemoved = 0;

  // Hooks the two events up before the first refill, so that no cell goes uncounted. The settings
  // land in the copied list itself, the content markup in its content object.
  void Make(const std::string& kCommon, const std::string& kSettings, const std::string& kContent = "") {
    SceneObject& kScreen =
      run.Make("<object name=\"Screen\"><WidgetRect/><Canvas/>"
               "<copy of=\"UI/Common/" +
               kCommon + "\"><WidgetRect extent=\"300 300\"/>" + kSettings +
               "<object name=\"viewport\"><object name=\"content\">" + kContent + "</object></object></copy></object>");
    kList = kScreen.findBelow<UI_LoopScrollRect>().front();
    kList->cellTemplateName = "Cell";
    // A cell that is reused is announced again without a removal in between, so the entry has to
    // be overwritten and iAdded counts announcements, not cells.
    kList->onAddItem.add([this](SceneObject& kCell, int iItemIndex) {
      kShown[&kCell] = iItemIndex;
      ++iAdded;
    });
    kList->onRemoveItem.add([this](SceneObject& kCell) {
      kShown.erase(&kCell);
      ++iRemoved;
      // With a listener in place, handing the cell back to the pool is the listener's task.
      UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &kCell);
    });
  }
  void MakeColumn() { Make("LoopList", "<UI_LoopVerticalScrollRect/>", "<LineLayout spacing=\"10\"/>"); }
  void MakeGrid() {
    Make("LoopGrid", "<UI_LoopVerticalScrollRect/>", "<CellGrid cell=\"50 50\" spacing=\"10 10\" count=\"4\"/>");
  }
  // The count must be set before the refill, which works from it. Rows arrive one a frame, so 30
  // frames are ample for a view that holds about six.
  void Show(int iCount, int iFirst = 0) {
    kList->totalCount = iCount;
    kList->RefillCells(iFirst);
    run.frames(30);
  }
  // Goes by the order of the children, not of the map, so it also shows whether the cells stand in
  // sequence. A child that was not announced makes at() throw.
  std::vector<int> Entries() const {
    std::vector<int> kEntries;
    for (const SceneObject* kCell : kList->content->object().children()) kEntries.push_back(kShown.at(kCell));
    return kEntries;
  }
  static std::vector<int> From(int iFirst, int iCount) {
    std::vector<int> kRow(static_cast<size_t>(iCount));
    std::iota(kRow.begin(), kRow.end(), iFirst);
    return kRow;
  }
  // Where a cell's upper edge stands below that of the view.
  float TopOf(int iEntry) const {
    // 150 is half the view and 25 half a cell, so this holds for cells 50 high only. Entry 1 has
    // its centre 85 below the view's upper edge: 150 - (150 - 85) - 25 = 60. An entry without a
    // cell gives -1000.
    for (const auto& [kCell, iShown] : kShown)
      if (iShown == iEntry) return kList->object().worldPosition().y + 150 - kCell->worldPosition().y - 25;
    return -1000;
  }
};

TEST_F(Lists, RowsArriveOneAFrameUntilTheViewIsCovered) {
  MakeColumn();
  kList->totalCount = 100;
  kList->RefillCells(0);
  EXPECT_THAT(Entries(), testing::IsEmpty());
  run.frames(1);
  EXPECT_EQ(Entries(), From(0, 1));
  run.frames(30);
  // Five rows with their gaps end at 290, short of 300, so a sixth is needed.
  EXPECT_EQ(Entries(), From(0, 6));
  EXPECT_EQ(iRemoved, 0);
  EXPECT_FLOAT_EQ(TopOf(1), 60);
}

TEST_F(Lists, ScrollingRecyclesRowsAndMovesNothingThatIsSeen) {
  MakeColumn();
  Show(100);
  const Vec2 kMiddle = Finger::middleOf(kList->object());
  run.finger.press(kMiddle + Vec2{0, -100});
  // Entry 5 begins at 300, just below the view, and ten steps of 20 bring it up to 100. It must
  // keep its cell all that way while rows leave at the top.
  float fLast = TopOf(5);
  for (int iStep = 1; iStep <= 10; ++iStep) {
    run.finger.moveTo(kMiddle + Vec2{0, -100.0f + 20.0f * static_cast<float>(iStep)});
    EXPECT_NEAR(TopOf(5), fLast - 20, 0.01f) << iStep;  // the row under the finger stays there
    fLast = TopOf(5);
  }
  run.finger.lift();
  run.frames(200);
  EXPECT_GT(kList->ItemTypeStart(), 0);
  EXPECT_GT(iRemoved, 0);
  EXPECT_LE(Entries().size(), 11u);
  // ItemTypeEnd is one past the last entry that has a cell.
  EXPECT_EQ(Entries(), From(kList->ItemTypeStart(), kList->ItemTypeEnd() - kList->ItemTypeStart()));
}

TEST_F(Lists, TheWholeWayDownAndBackUpShowsEveryEntry) {
  MakeColumn();
  Show(40);
  std::set<int> kSeen;
  // The pointer must be over the list for the wheel to reach it. Entries are collected after each
  // frame, since a row may be gone again by the next.
  const auto turn = [&](float fWheel) {
    single<Input>().feedMouse(Finger::middleOf(kList->object()));
    for (int i = 0; i < 80; ++i) {
      single<Input>().feedWheel({0, fWheel});
      run.frames(1);
      for (int iEntry : Entries()) kSeen.insert(iEntry);
    }
    run.frames(100);
  };
  turn(-1);
  EXPECT_EQ(kSeen.size(), 40u);
  EXPECT_EQ(Entries().back(), 39);
  // The last row ends at the view's lower edge: 300 - 50 = 250.
  EXPECT_NEAR(TopOf(39), 250, 0.5f);
  turn(1);
  EXPECT_EQ(Entries().front(), 0);
  EXPECT_NEAR(TopOf(0), 0, 0.5f);
}

TEST_F(Lists, AHardThrowLeavesNoGap) {
  MakeColumn();
  Show(1000);
  for (float fSpeed : {30'000.0f, -20'000.0f}) {
    kList->velocity = {0, fSpeed};
    for (int i = 0; i < 100; ++i) {
      run.frames(1);
      // A gap of 10 may lie at either edge, so the first row may begin as low as 10 and the last
      // may end as high as 290.
      ASSERT_LE(TopOf(kList->ItemTypeStart()), 10) << fSpeed << " " << i;
      ASSERT_GE(TopOf(kList->ItemTypeEnd() - 1) + 50, 290) << fSpeed << " " << i;
      ASSERT_LT(Entries().size(), 12u);
    }
  }
  EXPECT_GT(kList->ItemTypeStart(), 50);
}

TEST_F(Lists, RefillingReusesTheCellsThatAreThere) {
  MakeColumn();
  Show(3);
  EXPECT_EQ(iAdded, 3);
  kList->content->place.y = 40;
  kList->totalCount = 10;
  kList->RefillCells(0);
  // The three cells are announced a second time, during the refill itself and before a frame has
  // passed: 3 + 3.
  EXPECT_EQ(iAdded, 6);
  EXPECT_EQ(iRemoved, 0);
  EXPECT_EQ(kList->content->place.y, 0);
  run.frames(30);
  EXPECT_EQ(Entries(), From(0, 6));
  Show(0);
  EXPECT_THAT(kShown, testing::IsEmpty());
  EXPECT_THAT(kList->content->object().children(), testing::IsEmpty());
}

TEST_F(Lists, RefreshingAShorterListKeepsItsPlaceWhereItCan) {
  MakeColumn();
  Show(20, 3);
  ASSERT_EQ(Entries(), From(2, 7));  // the row above the first is there as well
  kList->totalCount = 5;
  kList->RefreshCells();
  // Entries 2 to 4 still exist and stay at once. All five rows take only 290, so the frames after
  // this bring back 0 and 1 above them.
  EXPECT_EQ(Entries(), From(2, 3));
  run.frames(100);
  EXPECT_EQ(Entries(), From(0, 5));

  Show(20, 12);
  kList->totalCount = 4;  // nothing of what was shown is left
  kList->RefreshCells();
  run.frames(100);
  EXPECT_EQ(Entries(), From(0, 4));
  EXPECT_NEAR(TopOf(0), 0, 0.5f);
}

TEST_F(Lists, GridsGrowAndShrinkByWholeRows) {
  MakeGrid();
  Show(10);
  EXPECT_EQ(Entries(), From(0, 10));
  kList->totalCount = 11;
  kList->RefreshCells();
  run.frames(5);
  EXPECT_EQ(Entries(), From(0, 11));  // the last row is completed
  Show(200, 42);
  // Entry 42 belongs to the row 40 to 43, and a row cannot begin in its middle.
  EXPECT_EQ(kList->ItemTypeStart() % 4, 0);
  EXPECT_THAT(Entries(), testing::Contains(42));
  EXPECT_EQ(Entries().size() % 4, 0u);
}

TEST_F(Lists, EndlessListsScrollUpFromTheirFirstEntryAndRefresh) {
  MakeColumn();
  // A count of -1 means no end in either direction, so entry -1 stands above entry 0.
  Show(-1);
  EXPECT_EQ(Entries().front(), -1);
  kList->RefreshCells();
  EXPECT_EQ(iRemoved, 0);
}

TEST_F(Lists, ReversedListsBeginAtTheirEnd) {
  Make("LoopList", "<UI_LoopVerticalScrollRect reverseDirection=\"true\"/>",
       "<WidgetRect anchorLow=\"0 0\" anchorHigh=\"1 0\" pivot=\"0.5 0\"/><LineLayout spacing=\"10\"/>");
  Show(20);
  // The content hangs from the lower edge, and the last entry rests there.
  EXPECT_EQ(Entries().back(), 19);
  EXPECT_NEAR(TopOf(19), 250, 0.5f);
}

TEST_F(Lists, EachEntryMayHaveATemplateOfItsOwn) {
  MakeColumn();
  kList->cellTemplateNameFunc = [](int iItemIndex) { return iItemIndex % 2 == 0 ? "Cell" : "Tall"; };
  Show(10);
  const auto& kCells = kList->content->object().children();
  EXPECT_EQ(kCells[0]->name, "Cell|");
  EXPECT_EQ(kCells[1]->name, "Tall|");
  // The tall cell and its gap make 210, and the threshold has to exceed the largest row.
  EXPECT_GT(kList->threshold, 210);
  // Starting at an odd entry shifts the sequence, so a cell may only be reused where its template
  // fits. kCells refers to the live children and shows the state after the refill.
  kList->RefillCells(1);
  run.frames(30);
  for (const SceneObject* kCell : kCells) EXPECT_EQ(kCell->name, kShown[kCell] % 2 == 0 ? "Cell|" : "Tall|");
}

TEST_F(Lists, RowsRunSideways) {
  Make("LoopRow", "<UI_LoopHorizontalScrollRect/>", "<LineLayout spacing=\"10\"/>");
  Show(50);
  // Cells are 100 wide here: two end at 210, the third at 320.
  EXPECT_EQ(Entries(), From(0, 3));
  const Vec2 kMiddle = Finger::middleOf(kList->object());
  run.finger.drag(kMiddle + Vec2{100, 0}, kMiddle - Vec2{140, 0}, 10);
  run.frames(100);
  EXPECT_GT(Entries().front(), 0);
  kList->ClearCells();
  EXPECT_THAT(kShown, testing::IsEmpty());
  EXPECT_EQ(kList->totalCount, 0);
}

TEST_F(Lists, ACellThatNobodyTakesBackGoesToThePool) {
  // Built without Make, so that nobody listens for removals and the list must return its cells
  // itself.
  run.Make("<object name=\"Screen\"><WidgetRect/><Canvas/><copy of=\"UI/Common/LoopList\"/></object>");
  kList = run.find("Screen")->findBelow<UI_LoopScrollRect>().front();
  kList->cellTemplateName = "Cell";
  Show(3);
  const Ref<SceneObject> kCell = kList->content->object().children()[0];
  kList->ClearCells();
  EXPECT_FALSE(kCell->on());
  EXPECT_NE(kCell->parent(), &kList->content->object());
}

// The game's own lists, whose rows are exactly as large as the threshold.
TEST_F(Lists, TheGamesOwnBearEveryThrow) {
  platform::writeFile(run.folder / "package/UI/Cell.xml", "<object name='Cell'><WidgetRect extent='92 92'/></object>");
  for (const std::string kCommon : {"LoopGrid", "LoopList", "LoopRow"}) {
    Make(kCommon, "");
    Show(300);
    for (int iThrow = 0; iThrow < 20; ++iThrow) {
      // Two throws forward, then one back: 71, 74, -62, 80, 83, -65. The sum grows, so the list
      // ends up further on.
      const float fWay = static_cast<float>(iThrow % 3 == 2 ? -60 - iThrow : 71 + 3 * iThrow);
      const Vec2 kFrom = Finger::middleOf(kList->object());
      // In a row the later entries lie to the right, so the finger has to go left to reach them.
      run.finger.drag(kFrom, kFrom + (kCommon == "LoopRow" ? Vec2{-fWay, 0} : Vec2{0, fWay}), 3);
      run.frames(20);
      ASSERT_EQ(Entries(), From(kList->ItemTypeStart(), kList->ItemTypeEnd() - kList->ItemTypeStart())) << kCommon;
    }
    EXPECT_GT(kList->ItemTypeStart(), 0) << kCommon;
    // The cells go back to the pool before the screen above them is destroyed.
    kList->ClearCells();
    destroy(*kList->object().parent());
  }
}

}  // namespace

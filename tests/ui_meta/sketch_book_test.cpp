// The sketch book, played with the finger.
#include "harness/map_screens.h"

#include "core/tables/cell_values.h"
#include "harness/recorded_services.h"
#include "harness/tables.h"
#include "ui/meta/sketchbook/sketch_book.h"

namespace {

// The fixture opens the book over the main map, and the tests go through it by finger: from the
// cover to a chapter's spread, from a tip on the spread to the sketch page of one race or element,
// and back. What the pages list and count is compared with numbers taken afresh from the formula
// and item tables. The waits between taps belong to the path, since the book does not answer while
// it is still opening.
constexpr int KNOWLEDGE = 0, CREATURES = 1, ITEMS = 2;
constexpr int MUD = 211001, PORRIDGE = 211002;

// A row whose cost reads "xx" is left out, as the book is expected neither to list nor to count
// it.
size_t FormulasOf(LC_Helper::UnitRaceType eRace) {
  const auto& kRows = Tables().m_kCSVFormulaConfig;
  return static_cast<size_t>(std::count_if(kRows.begin(), kRows.end(), [&](const auto& kRow) {
    return kRow._iFormulaRaceType == eRace && kRow._kCompositeCost != "xx";
  }));
}

// What experiments can make; those that fail leave food of the first rank.
size_t DishesOf(LC_Helper::UnitRaceType eElement) {
  const auto& kRows = Tables().m_kCSVItemConfig;
  return static_cast<size_t>(std::count_if(kRows.begin(), kRows.end(), [&](const auto& kRow) {
    return kRow._iRaceType == eElement && kRow._iItemType == LC_Helper::IT_FOOD && kRow._iRank > 1;
  }));
}

// The two pointers stay null until a test calls open() or fills them itself; the helpers below
// need them.
struct SketchBook : testing::Test {
  explicit SketchBook(Show eShow = Show::Nothing) : game(eShow) {}
  MapScreenRun game;
  UI_Sys_SketchBook* screen = nullptr;
  UI_Page_SketchBook_Book* book = nullptr;

  void open() {
    screen = &game.open<UI_Sys_SketchBook>(UI_SYSTEM_SKETCHBOOK);
    book = screen->m_kPage_Book;
  }
  // The wait lets the page settle before the next look or tap; callers that go on to a sketch page
  // often pass a longer one.
  void tap(UI_Node kWidget, float fThenWait = 0.5f) {
    game.finger.tap(*kWidget.Get());
    game.wait(fThenWait);
  }
  void turnTo(int iChapter) { tap(book->m_kComs_Nav[iChapter]); }
  // Gives -1 when no tab is marked, which is how the tests recognise the cover.
  int chosenTab() {
    for (const auto& kNav : book->m_kComs_Nav)
      if (const UI_Tab* kTab = kNav->object().find<UI_Tab>(); kTab->State() == UI_Helper::TS_SELECT)
        return kTab->m_iIdentifyID;
    return -1;
  }
  // Searched anew at each call, so the result follows the page that is shown now; on a spread it
  // is empty.
  auto cells() { return screen->object().findBelow<UI_Com_SketchBook_FormulaEntry>(); }
  auto& creature() {
    return *screen->m_kPage_UnitSketch->m_kCom_FormulaDetail->object().find<UI_Com_SketchBook_FormulaDetail_Unit>();
  }
  auto& dish() {
    return *screen->m_kPage_ItemSketch->m_kCom_FormulaDetail->object().find<UI_Com_SketchBook_FormulaDetail_Item>();
  }
};

TEST_F(SketchBook, OpensItselfAndItsTabsFollowThePages) {
  // Shown through the manager instead of open(), so that the test can tap while the book is still
  // opening. That tap on ITEMS must be lost: no tab is marked yet, and two seconds later the book
  // lies at KNOWLEDGE.
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_SKETCHBOOK);
  book = game.screen<UI_Sys_SketchBook>(UI_SYSTEM_SKETCHBOOK)->m_kPage_Book;
  game.wait(1.5f);
  turnTo(ITEMS);
  EXPECT_EQ(chosenTab(), -1);
  game.wait(2);
  EXPECT_EQ(chosenTab(), KNOWLEDGE);
  EXPECT_EQ(game.below(book->object(), "Left")->scale().x, 1) << "the spread lies flat after its turn";

  const Vec2 kLeft{300, 340}, kRight{1000, 340};
  // Starting from KNOWLEDGE, onward drags lead to CREATURES and ITEMS, and a third one stays at
  // ITEMS because it is the last spread. Backwards it goes on past KNOWLEDGE to the cover, where
  // no tab is marked.
  for (const auto& [bOnwards, iTab] : {std::pair{true, CREATURES},
                                       {true, ITEMS},
                                       {true, ITEMS},
                                       {false, CREATURES},
                                       {false, KNOWLEDGE},
                                       {false, -1}}) {
    game.finger.drag(bOnwards ? kRight : kLeft, bOnwards ? kLeft : kRight, 20);
    game.wait(0.5f);
    EXPECT_EQ(chosenTab(), iTab);
  }
}

TEST_F(SketchBook, SharesWithTheSocialNetworkOrSaysThatThereIsNone) {
  open();
  turnTo(CREATURES);
  tap(book->m_kComs_SketchTip_Unit[0], 2);
  tap(screen->m_kPage_UnitSketch->m_kShareButtonFB, 1);
  std::vector<std::string> kSaid;
  for (const Label* kLabel : game.screen<UI_Base>(UI_SYSTEM_MESSAGE)->object().findBelow<Label>())
    kSaid.push_back(kLabel->text);
  EXPECT_THAT(kSaid, testing::Contains("Sharing is not available on this system"));

  // From here on the page finds a network that is ready, so the same button has to share instead
  // of showing the message. The recorder keeps the call and its callback, and the test plays the
  // network's answer itself.
  auto& kNetwork = Replace<RecordedSocialNetwork>(OutsideServices::Instance().m_kSocialNetwork);
  kNetwork.initialized = true;
  tap(screen->m_kPage_UnitSketch->m_kShareButtonFB);
  ASSERT_THAT(kNetwork.calls, testing::ElementsAre("share |SketchUnit|Sketch Unit Success.|"));
  kNetwork.answers[0]({});
  EXPECT_EQ(game.logged("Share Facebook Success."), 1);
}

TEST_F(SketchBook, ANewPlayerKnowsOneCreature) {
  open();
  const size_t uiOfHumans = FormulasOf(LC_Helper::URT_CREATURE_HUMAN);
  EXPECT_EQ(book->m_kComs_SketchTip_Unit[0]->m_kText_FormulaCount->text, "1/" + std::to_string(uiOfHumans));
  for (const auto* kTip : book->object().findBelow<UI_Com_SketchBook_SketchTip>(true))
    EXPECT_EQ(kTip->m_kBtn_Click->pressable, kTip->m_eRaceType == LC_Helper::URT_CREATURE_HUMAN);
  turnTo(CREATURES);
  tap(book->m_kComs_SketchTip_Unit[0], 2);
  // The page lists undiscovered creatures too; only the count on the tip tells the known from the
  // whole.
  EXPECT_EQ(screen->m_kPage_UnitSketch->FormulaIDs().size(), uiOfHumans);
  EXPECT_FALSE(screen->m_kPage_UnitSketch->m_kShareButtonTW->on());

  const auto& kMilitia = *Tables().m_kCSVUnitConfig.GetEntryPtr(111001);
  const auto& kSkills = creature().m_kComs_UnitSkillEntry;
  // The first place shows the manual skill and the second the automatic one. The militia fills no
  // third place, which therefore has to be hidden.
  EXPECT_EQ(kSkills[0]->m_kImage_SkillIcon->sprite->name, "Skill_CH");
  EXPECT_EQ(kSkills[0]->m_kText_CD->text, CellValues(kMilitia._kManulSkillConfig_1).Text("CD"));
  EXPECT_EQ(kSkills[0]->m_kImage_TargetType->sprite->name, "SkillTip_MultiTarget");
  EXPECT_EQ(kSkills[1]->m_kImage_SkillIcon->sprite->name, "Skill_ST");
  EXPECT_EQ(kSkills[1]->m_kText_CD->text, CellValues(kMilitia._kAutoSkillConfig_1).Text("CD"));
  EXPECT_EQ(kSkills[1]->m_kImage_TargetType->sprite->name, "SkillTip_SingleTarget");
  EXPECT_FALSE(kSkills[2]->object().on());
  EXPECT_FLOAT_EQ(creature().m_kNode_MagicCircle->place.x, 247.8f);
  EXPECT_FALSE(creature().m_kComs_MagicCircleSlots[0]->object().on());

  // The error has to be announced before SetData raises it. An unreadable attribute and a missing
  // target hide just their own pictures, while the valid element in the same text is still shown.
  game.expectError("Skill Config Error");
  kSkills[0]->SetData("Icon=Skill_ST;AttributeType=NONSENSE;ElementType=DET_FIRE;AntiAir=1");
  EXPECT_FALSE(kSkills[0]->m_kImage_DamageType->object().on());
  EXPECT_FALSE(kSkills[0]->m_kImage_TargetType->object().on());
  EXPECT_TRUE(kSkills[0]->m_kImage_ElementType->object().on());

  // The second cell is a creature the player has not discovered, so both the cell and the detail
  // must hide its rank, name and magic circle.
  tap(cells()[1]);
  EXPECT_EQ(cells()[1]->m_kEmblem->m_kText_Rank->text, "???");
  EXPECT_EQ(creature().m_kText_Name->text, "? ? ?");
  EXPECT_EQ(creature().m_kText_Descript->text, "This Creature is not discovered");
  EXPECT_FALSE(creature().m_kNode_MagicCircle->object().on());
}

TEST_F(SketchBook, AnElementListsItsDishesAndBackReturnsToItsSpread) {
  // Entries are separated by "|", and the last number of each is its count: the second entry, "100
  // 25 0 2", must appear in slot 1 as copper with a 2. The row is changed before the book opens
  // and reads it.
  editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(PORRIDGE))._kCompositeCost = "300 221001 0 1|100 25 0 2|100 26 0 2";
  for (const int iFormula : {MUD, PORRIDGE}) MapScreenRun::player().m_kAsset_Formula.DiscoverFormula(iFormula);
  open();
  turnTo(ITEMS);
  constexpr auto SOIL = LC_Helper::URT_MAIGCCIRCLE_SOIL;
  // Two formulas are discovered, but the tip says 1, because mud is not among the dishes that
  // DishesOf counts.
  EXPECT_EQ(book->m_kComs_SketchTip_Item[0]->m_kText_FormulaCount->text, "1/" + std::to_string(DishesOf(SOIL)));
  tap(book->m_kComs_SketchTip_Item[0], 2);
  EXPECT_EQ(screen->m_kPage_ItemSketch->FormulaIDs().size(), DishesOf(SOIL));
  EXPECT_EQ(dish().m_kText_Name->text, Tables().m_kCSVItemConfig.GetEntryPtr(PORRIDGE)->_kName);
  EXPECT_EQ(dish().m_kComs_CompositeSlots[1]->m_kImage_Icon->sprite->name, "Cash_Copper");
  EXPECT_EQ(dish().m_kComs_CompositeSlots[1]->m_kText_Count->text, "2");

  dish().SetData(MUD);
  EXPECT_TRUE(dish().m_kNode_ItemComposite_CantComposite->on());
  EXPECT_FALSE(dish().m_kNode_ItemComposiste_CompositeTriangle->object().on());

  tap(screen->m_kNode_Back);
  EXPECT_EQ(chosenTab(), ITEMS);
  EXPECT_THAT(cells(), testing::IsEmpty());

  // Taken away on a sketch page, it opens with its close button again.
  tap(book->m_kComs_SketchTip_Item[0]);
  // Hidden from outside while the sketch page is open, so OnBtn_Back never runs. Opening again
  // must still begin without the back button, or the book could not be closed from there.
  screen->PlayAnimation(AnimationName::UI_HIDE, 0);
  game.wait(2);
  open();
  EXPECT_FALSE(screen->m_kNode_Back->object().on());
  game.close(UI_SYSTEM_SKETCHBOOK);
  EXPECT_TRUE(game.menuStands());
}

TEST_F(SketchBook, EveryFormulaCanBeShownWithoutAnError) {
  game.ownEverything();
  open();
  size_t uiShown = 0, uiFormulas = 0;
  for (auto* kTip : book->object().findBelow<UI_Com_SketchBook_SketchTip>(true)) {
    kTip->OnBtn_Select();
    // The page that is switched on tells whether the tip belongs to creatures or items. This works
    // only because OnBtn_Back at the end of each round puts the sketch page away again.
    UI_Page_SketchBook_Sketch* kPage = screen->m_kPage_UnitSketch;
    if (!kPage->m_kUINode->on()) kPage = screen->m_kPage_ItemSketch;
    const std::string kAll = std::to_string(kPage->FormulaIDs().size());
    EXPECT_EQ(kTip->m_kText_FormulaCount->text, kAll + "/" + kAll) << "the chapter is complete";
    for (const int iFormula : kPage->FormulaIDs()) kPage->OnSelectFormula(iFormula);
    uiShown += kPage->FormulaIDs().size();
    uiFormulas += kPage == screen->m_kPage_UnitSketch ? FormulasOf(kTip->m_eRaceType) : DishesOf(kTip->m_eRaceType);
    screen->OnBtn_Back();
  }
  EXPECT_EQ(uiShown, uiFormulas);
  // Without this, two empty sums would be equal and the test would pass having shown nothing.
  EXPECT_GT(uiFormulas, 0u);
}

struct SketchBookPictures : SketchBook {
  SketchBookPictures() : SketchBook(Show::Offscreen) {}
};

TEST_F(SketchBookPictures, AllSpreads) {
  // Only a few formulas are discovered, so that the pictures hold known and unknown entries side
  // by side.
  for (const int iFormula : {PORRIDGE, 214003, 111102, 111104, 111107, 112001, 113001})
    MapScreenRun::player().m_kAsset_Formula.DiscoverFormula(iFormula);
  game.frames(40, 0.25f);  // the banners of the achievements pass
  open();
  // The cover has no tab to tap, and turnTo(-1) would reach outside the array of tabs, so the
  // handler is called directly.
  book->OnSelect_Nav(-1);
  game.wait(0.5f);
  game.look("SketchBook_cover");
  turnTo(CREATURES);
  game.look("SketchBook_creatures");
  tap(book->m_kComs_SketchTip_Unit[0], 1.5f);
  screen->m_kPage_UnitSketch->OnSelectFormula(111107);
  game.wait(1.8f);
  EXPECT_EQ(creature().m_kComs_MagicCircleSlots[4]->m_kImage_Icon->sprite->name, "Cash_Silver");
  game.look("SketchBook_creature");
  // The last cell of the list is one that was not discovered above.
  tap(cells().back(), 0.6f);
  game.look("SketchBook_unknown");
  tap(screen->m_kNode_Back);
  turnTo(ITEMS);
  game.look("SketchBook_elements");
  tap(book->m_kComs_SketchTip_Item[0], 1.6f);
  game.look("SketchBook_dish");
}

}  // namespace

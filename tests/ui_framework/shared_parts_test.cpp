// Lists, tooltips and cells with the real tables, looked at together.
#include "harness/pictures.h"
#include "ui_run.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/widgets/content_cells.h"
#include "ui/framework/widgets/loop_scroll_rect.h"
#include "ui/framework/widgets/new_content_notify.h"

using namespace platform;

namespace {

// Feeds two looping lists from one list of contents. The lists find these methods by the names
// given in the screen text below, so a method that is renamed must be changed there and in the
// class description too.
class SharedParts : public UI_Base {
public:
  void OnAddNewScrollRectItem(SceneObject& kNewItem, int iItemIndex) {
    auto* kCell = LoopListCell<UI_Com_RewardEntry>(kNewItem, iItemIndex, m_kContents.size());
    // Without a cell there is nothing to fill, and the index must not be used on the contents.
    if (!kCell) return;
    kCell->SetData(m_kContents[static_cast<size_t>(iItemIndex)]);
    // Cells that are added together do not pop in at once: the stagger hands out delays in steps
    // of 0.05 s.
    kCell->PlayAnimation(AnimationName::UI_SHOW, m_kStagger.NextDelay(0.05f));
  }
  void OnAddPicked(SceneObject& kNewItem, int iItemIndex) {
    if (auto* kCell = LoopListCell<UI_Com_PickPack_Entry>(kNewItem, iItemIndex, m_kContents.size()))
      kCell->Init(m_kContents[static_cast<size_t>(iItemIndex)]);
  }
  // Cells go back to the interface pool instead of being destroyed, so that the list can take them
  // again while it scrolls.
  void OnRemoveScrollRectItem(SceneObject& kItem) { UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &kItem); }
  ContentList m_kContents;
  BOOST_DESCRIBE_CLASS(SharedParts, (UI_Base), (OnAddNewScrollRectItem, OnAddPicked, OnRemoveScrollRectItem), (), ())
private:
  UI_CellStagger m_kStagger;
};
PLATFORM_CLASS(SharedParts)

constexpr const char* kScreenText = R"(
<object name="SharedParts"><WidgetRect/><Canvas order="300"/><SharedParts/>
  <object name="Ground"><WidgetRect anchorLow="0 0" anchorHigh="1 1"/><Picture color="#6B4A30"/></object>
  <copy of="UI/Common/Panel"><WidgetRect place="0 -10 0" extent="1210 650"/>
    <object name="Ribbon"><object name="Title"><Label text="Spoils of War"/></object></object>
    <copy of="UI/Common/LoopGrid" name="Rewards">
      <WidgetRect place="-350 -14 0" extent="410 520"/>
      <UI_LoopVerticalScrollRect cellTemplateName="UI_Com_RewardList_RewardEntry"
        onAddItem="OnAddNewScrollRectItem" onRemoveItem="OnRemoveScrollRectItem"/>
      <object name="viewport"><object name="content"><CellGrid count="4" cell="92 92" spacing="6 14"/></object></object>
    </copy>
    <copy of="UI/Common/LoopRow" name="Row">
      <WidgetRect place="230 190 0" extent="620 100"/>
      <UI_LoopHorizontalScrollRect cellTemplateName="UI_Com_PickPack_Entry"
        onAddItem="OnAddPicked" onRemoveItem="OnRemoveScrollRectItem"/>
    </copy>
    <object name="Costs"><WidgetRect place="230 70 0" extent="620 48"/><LineLayout spacing="14" align="Left"/>
      <copy of="UI/Common/ResourceCost" name="Cost_0"/><copy of="UI/Common/ResourceCost" name="Cost_1"/>
      <copy of="UI/Common/ResourceCost" name="Cost_2"/><copy of="UI/Common/ResourceCost" name="Cost_3"/>
    </object>
    <copy of="UI/Common/Button" name="Open"><WidgetRect place="20 -20 0"/>
      <object name="Text"><Label text="Recipes"/></object>
      <copy of="UI/Common/NewContentNotify" name="News"/>
    </copy>
  </copy>
</object>)";

TEST(SharedPartsTest, AreLookedAt) {
  UIRun run({}, Show::Offscreen);
  // The costs, the cash and the notices below belong to a player, so a game must have begun.
  run.BeginNewGame();
  SceneObject& kObject = run.Make(kScreenText);
  auto& kScreen = *kObject.find<SharedParts>();
  const auto& kTables = *LC_DBManager::Instance();
  const int iFirstUnit = kTables.m_kCSVUnitConfig.begin()->_iID;
  // A content holds kind, id, 0 and count, in this order.
  const auto Add = [&](int iKind, int iID, int iCount) {
    kScreen.m_kContents.push_back(UT_Helper::NewVec4Int(iKind, iID, 0, iCount));
  };
  // Eight kinds of cash come first and take the indexes 0 to 7. Their counts run from 7 to 1,400.
  for (int iCash : {1, 2, 3, 21, 24, 27, 100, 200}) Add(100, iCash, iCash * 7);
  int iRow = 0;
  // Takes every seventh formula, which gives a sample of the whole table. The counts go by the
  // row: 2 for row 7, 4 for row 14, 1 for row 21 and 0 for row 35.
  for (const auto& kFormula : kTables.m_kCSVFormulaConfig)
    if (++iRow % 7 == 0) Add(kFormula._iFormulaType, kFormula._iID, iRow % 5);
  // Puts the second formula among the cash and cash 3 among the formulas, so that the cells are
  // seen with mixed neighbours. This needs at least ten contents, that is, 14 rows in the formula
  // table.
  std::swap(kScreen.m_kContents[2], kScreen.m_kContents[9]);
  for (const char* kName : {"Rewards", "Row"}) {
    // The vertical and the horizontal list are both found through their common base. The count
    // must be set before RefillCells, which builds the cells from it.
    auto& kList = *run.find<UI_LoopScrollRect>("SharedParts/Panel/" + std::string(kName));
    kList.totalCount = static_cast<int>(kScreen.m_kContents.size());
    kList.RefillCells(0);
  }
  // One cost for each of the objects Cost_0 to Cost_3 in the screen text. A fifth would need a
  // further copy there.
  const ContentList kCosts = {UT_Helper::NewVec4Int(100, 1, 0, 40), UT_Helper::NewVec4Int(100, 100, 0, 9'000),
                              UT_Helper::NewVec4Int(300, 211002, 0, 2), UT_Helper::NewVec4Int(200, iFirstUnit, 0, 1)};
  for (size_t i = 0; i < kCosts.size(); ++i)
    run.find<UI_Com_ResourceCost>("SharedParts/Panel/Costs/Cost_" + std::to_string(i))->SetData(kCosts[i], true);
  // The notice is pushed before the badge is told which kind to watch, so there is already
  // something to show when it is set.
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ITEM, 7);
  run.find<UI_Com_NewContentNotify>("SharedParts/Panel/Open/News")->SetData({{LC_Asset_Notify::NT_NEW_ITEM}});
  // Two seconds, so that the staggered cells have finished popping in.
  run.frames(20, 0.1f);

  // The first cost is set again with the flag off, then once more with it on after the player's
  // cash has grown, so the same entry is used repeatedly with different data.
  run.find<UI_Com_ResourceCost>("SharedParts/Panel/Costs/Cost_0")->SetData(kCosts[0], false);
  Player().m_kAsset_Cash.AddCash(1, 25);
  run.find<UI_Com_ResourceCost>("SharedParts/Panel/Costs/Cost_0")->SetData(kCosts[0], true);
  UI_Helper::ShowToolTip_Cash({640, 90, 0}, 24);
  UI_Helper::ShowToolTip_Item({1180, 90, 0}, 211002, nullptr);
  auto* kTip = UT_PrefabPoolManager::Instance()->Alloc(PT_UI, "UI_Com_AddResourceTip")->find<UI_Com_AddResourceTip>();
  kTip->SetData(UT_Helper::NewVec4Int(100, 100, 0, 35), {1130, 250, 0});
  // About 0.63 s, enough for the tips to appear and short enough to catch them before they go.
  run.frames(9, 0.07f);
  keepPicture("shared_parts");

  // Without the panel the second picture shows the tooltips alone. They are asked for close to the
  // edges of the screen, where their placing matters most.
  run.find("SharedParts/Panel")->switchTo(false);
  UI_Helper::ShowToolTip_Cash({100, 700, 0}, 200);
  UI_Helper::ShowToolTip_Item({1250, 700, 0}, 231001, nullptr);
  run.frames(9, 0.07f);
  keepPicture("tooltips");
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}

}  // namespace

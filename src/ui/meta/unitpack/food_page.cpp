/*
 * Lists the food in the player's pack and turns gestures on its cells into choices, meals and
 * tooltips. The page watches the pack's content and rebuilds the list of IDs, while each cell
 * watches its own item and redraws the count. Cells report taps to the page, which keeps the
 * choice in m_kList; a double tap goes on to the screen, which does the feeding. The page
 * therefore needs its screen from Init before cells can take input.
 */
#include "ui/meta/unitpack/food_page.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/widgets/change_label.h"
#include "ui/framework/widgets/tooltip.h"
#include "ui/meta/unitpack/unit_pack_screen.h"

#include <algorithm>

using namespace platform;
using Cell = UI_Com_UnitPack_Item;
using Page = UI_Page_UnitPack_ItemList;

PLATFORM_CLASS(UI_Com_UnitPack_Item)
PLATFORM_CLASS(UI_Page_UnitPack_ItemList)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.05f, CELL_FADE_SECONDS = 1;
constexpr UI_CellPop PAGE_POP{PopKind::Upright, 0.5f}, BUTTON_POP{PopKind::Upright, 0.3f},
  CELL_POP{PopKind::Whole, 0.3f};

std::vector<int> OwnedFood() {
  std::vector<int> kIDs;
  for (const auto& [iItemTypeID, kEntry] : Player().m_kAsset_ItemPack.GetDataEntries()) {
    const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(iItemTypeID, "Can't find item config ");
    if (kItem && kItem->_iItemType == LC_Helper::IT_FOOD) kIDs.push_back(iItemTypeID);
  }
  // Sorting by ID makes the order independent of the pack's container, so foods keep their order
  // from one refresh to the next.
  std::ranges::sort(kIDs);
  return kIDs;
}

void Flinch(Label& kCount, float fDelay) {
  constexpr float fSeconds = 0.5f, fStrength = 0.4f;
  // Quick meals can call this again within the half second, so the change still running is ended
  // before the count turns red and shakes anew.
  EndChangeInRow(kCount, kCount.object());
  kCount.color = {1, 0, 0, 1};
  colorTo(kCount, {}, fSeconds).delay(fDelay);
  shakeScale(kCount.object(), fSeconds, fStrength).delay(fDelay);
}

}  // namespace

// ---- A cell

void Cell::Init(Page& kUISys, int iItemTypeID) {
  m_kUISys = kUISys;
  m_iItemTypeID = iItemTypeID;
  // A pooled cell may have served another food, so its flags are cleared here, and further down
  // its effect and the motion of its count.
  m_bOnDraging = m_bOnLongPress = false;
  m_kCom_NewContentNotify->SetData({{LC_Asset_Notify::NT_NEW_ITEM, iItemTypeID}});
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  const auto* kItem = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  if (!kItem) return;

  m_kEmblem->Show(*kItem);
  object().find<UI_Tab>()->Tint(m_kEmblem->m_kImage_Back, UT_ColorPlatte::Instance()->GetRankColor(kItem->_iRank));
  m_kNativeGfx_ItemReduce->stop();
  EndChangeInRow(*m_kLabel_ItemCount, m_kLabel_ItemCount->object());
  RefreshUI(/*bPlayAnim*/ false);
}

void Cell::RefreshUI(bool bPlayAnim) {
  m_kLabel_ItemCount->text = std::to_string(Player().m_kAsset_ItemPack.GetItemCount(m_iItemTypeID));
  // Init comes without animation, so a cell that is merely filled while scrolling doesn't flinch
  // as if food had been eaten.
  if (!bPlayAnim) return;
  PlayAnimation(AnimationName::UI_UPDATE, 0);
  m_kNativeGfx_ItemReduce->play();
}

float Cell::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_UPDATE) Flinch(*m_kLabel_ItemCount, fDelay);
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, CELL_FADE_SECONDS).delay(fDelay);
  CELL_POP.Show(this, fDelay);
  return 0;
}

void Cell::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_SELECT_1);
  single<SpendingPause>().End();
  m_kUISys->OnSelectItem(m_iItemTypeID);
}

void Cell::OnBtn_DoubleClick() { m_kUISys->OnFastUseItem(m_iItemTypeID); }

void Cell::OnBtn_LongPress() {
  // Holding the finger still in the middle of a scroll must not open the tooltip.
  if (m_bOnDraging) return;
  m_bOnLongPress = true;
  // The cell may be gone when the tooltip closes, so the callback holds a Ref and tests it. Until
  // then the flag keeps a drag from showing the ghost.
  InspectContent(m_kEmblem->object(), VT_ITEM, m_iItemTypeID, [kCell = Ref<Cell>(*this)] {
    if (kCell) kCell->m_bOnLongPress = false;
  });
}

// ---- The page

void Page::created() { m_kList.Init(*m_kItemLoopScrollRect, *this, &Page::OnAddNewScrollRectItem, CELL_STEP); }

void Page::Init(UI_Sys_UnitPack& kUISys) { m_kUISys = kUISys; }

void Page::Show() {
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_CONTENT);
  // A pop that was cut short could have left the button small.
  m_kBtn_EatFood->object().setScale({1, 1, 1});
  _initItemTypeIDList();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void Page::Hide() {
  m_kWatch.Stop();
  m_kList.Clear();
  // If the page closes during a drag, the ghost would otherwise stay on the screen.
  UI_Helper::SetActive(m_kDraggingNode, false);
}

void Page::_refreshUI() {
  const int iChosen = m_kList.Chosen();
  _initItemTypeIDList();
  // A choice that changes across the update means that the chosen food ran out, and OnFastUseItem
  // needs the moment. Show fills the list without this test, so opening the page doesn't count.
  if (m_kList.Chosen() != iChosen) m_fRanOutTime = UT_TimeManager::ProcessTime();
}

void Page::_initItemTypeIDList() {
  m_kList.Update(OwnedFood());
  m_kBtn_EatFood->SetButtonEnable(m_kList.First() != 0);
}

void Page::OnAddNewScrollRectItem(Cell& kCell, int iItemTypeID) {
  kCell.Init(*this, iItemTypeID);
  kCell.object().name = "UI_Com_UnitPack_Item|" + std::to_string(iItemTypeID);
  if (auto* kHandle = kCell.object().find<UI_Com_UnitPack_ItemDragFunc>()) kHandle->Init(*m_kDraggingNode, kCell);
}

float Page::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  PAGE_POP.Show(m_kUINode, fDelay);
  return 0.3f;
}

void Page::OnSelectItem(int iItemTypeID) {
  m_kList.Choose(iItemTypeID);
  BUTTON_POP.Show(m_kBtn_EatFood, 0);
}

// When a food has just run out, another one lies under the finger that goes on tapping.
void Page::OnFastUseItem(int iItemTypeID) {
  constexpr float fSecondsToNotice = 1;
  m_kList.Choose(iItemTypeID);
  // The choice is made first because OnBtn_EatItem is given no ID. If the last food ran out at
  // 10.0 seconds, a double tap at 10.8 only chooses and one at 11.1 also feeds. The initial -1
  // lets through any time above 0.
  if (UT_TimeManager::ProcessTime() > m_fRanOutTime + fSecondsToNotice) m_kUISys->OnBtn_EatItem();
}

/*
 * Lists the items a player owns, one type at a time, and keeps a detail page in step with the
 * chosen one. The show animation ends by calling the first filter as if it were pressed. That
 * fills the list, and _showFirst() then makes the first choice. Clicks and automatic choices share
 * one path: the page's OnSelect_Item() marks the row, then the screen fills and shows the detail
 * page. While a filter is active, a polled watch brings the list up to date when the pack's
 * content changes.
 */
#include "ui/meta/items/pack_screen.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_ItemPack_ItemEntry)
PLATFORM_CLASS(UI_Page_ItemPack_ItemList)
PLATFORM_CLASS(UI_Sys_ItemPack)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.02f, TABS_POP_AT = 0.3f, TAB_STEP = 0.1f, LIST_LEAVES_AT = 0.2f;
constexpr UI_CellPop CELL_POP{PopKind::Whole, 0.3f}, PAGE_POP{PopKind::Upright, 0.5f}, TAB_POP{PopKind::Sideways, 0.5f};

// Filter 1 is the first.
constexpr int FIRST_FILTER = 1;
// Runs parallel to ITEM_TYPES: both are read with the same index, so a new type goes into both at
// the same position.
constexpr const char* ITEM_TYPE_TEXT[] = {"FOOD", "SCROLL", "ELEMENT"};
constexpr int ITEM_TYPES[] = {LC_Helper::IT_FOOD, LC_Helper::IT_MAGIC_CIRCLE, LC_Helper::IT_ELEMENT};

}  // namespace

// ---- A cell

void UI_Com_ItemPack_ItemEntry::SetData(UI_Page_ItemPack_ItemList& kUISys, int iItemTypeID) {
  m_kUISys = kUISys;
  m_iItemTypeID = iItemTypeID;
  object().name = "UI_Com_ItemPack_ItemEntry|" + std::to_string(iItemTypeID);
  m_kCom_NewContentNotify->SetData({{LC_Asset_Notify::NT_NEW_ITEM, iItemTypeID}});
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  const ItemRow* kItem = FindItemRow(iItemTypeID);
  // An id without a table row leaves emblem, tint and count as they were, though the name, notify
  // and watch are already set for it.
  if (!kItem) return;
  m_kEmblem->Show(*kItem);
  object().find<UI_Tab>()->Tint(m_kEmblem->m_kImage_Back, UT_ColorPlatte::Instance()->GetRankColor(kItem->_iRank));
  _refreshUI();
}

void UI_Com_ItemPack_ItemEntry::_refreshUI() {
  m_kText_ItemCount->text = std::to_string(OwnedItemCount(m_iItemTypeID));
}

// Fade and pop share the delay and the 0.3 s length. The result is 0 even for UI_SHOW, so a caller
// can't wait on it.
float UI_Com_ItemPack_ItemEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, CELL_POP.m_fLength).delay(fDelay);
  CELL_POP.Show(this, fDelay);
  return 0;
}

void UI_Com_ItemPack_ItemEntry::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  single<SpendingPause>().End();
  if (m_kUISys) m_kUISys->OnSelect_Item(m_iItemTypeID);
}

// ---- The list

void UI_Page_ItemPack_ItemList::created() {
  m_kList.Init(*m_kItemLoopScrollRect, *this, &UI_Page_ItemPack_ItemList::OnAddNewScrollRectItem_ItemEntry, CELL_STEP);
}

void UI_Page_ItemPack_ItemList::Init(UI_Sys_ItemPack& kUISys) {
  m_kUISys_ItemPack = kUISys;
  m_kTopTitleText->text = ITEM_TYPE_TEXT[0];
}

void UI_Page_ItemPack_ItemList::Hide() {
  // The watch stops together with the list, since frame() would otherwise fill the list again at
  // the next change.
  m_kWatch.Stop();
  m_kList.Clear();
}

void UI_Page_ItemPack_ItemList::OnBtn_FilterItemType(int iFilterType) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  single<SpendingPause>().End();
  // Filters count from 1 and the arrays from 0, so filter 3 reads index 2, the elements. There is
  // no range check: the caller must pass 1 to 3. The type is stored because frame() needs it for
  // later updates.
  m_iListedItemType = ITEM_TYPES[iFilterType - FIRST_FILTER];
  m_kTopTitleText->text = ITEM_TYPE_TEXT[iFilterType - FIRST_FILTER];
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_CONTENT);
  m_kList.Refill(OwnedItemsByRank(m_iListedItemType));
  _showFirst();
  m_kTabGroup_ItemTypeFilter->SetTabSelect(iFilterType);
}

void UI_Page_ItemPack_ItemList::frame() {
  // Update() runs only after a change. When it returns false the old choice can't stand, and a new
  // one is made from the top.
  if (m_kWatch.Changed() && !m_kList.Update(OwnedItemsByRank(m_iListedItemType))) _showFirst();
}

void UI_Page_ItemPack_ItemList::_showFirst() {
  // An id above 0 means that the list has a first row. With an empty list the detail page is
  // hidden, so it doesn't go on showing an item that is gone.
  if (m_kList.First() > 0) OnSelect_Item(m_kList.First());
  else m_kUISys_ItemPack->m_kPage_ItemDetail->Hide();
}

void UI_Page_ItemPack_ItemList::OnSelect_Item(int iItemTypeID) {
  m_kList.Choose(iItemTypeID);
  m_kUISys_ItemPack->OnSelect_Item(iItemTypeID);
  // This pops the same notify, by kind and id, that the cell was given in SetData(), so choosing
  // an item counts as having seen it, even when _showFirst() chose it.
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_ITEM, iItemTypeID);
}

float UI_Page_ItemPack_ItemList::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) return _playShow(fDelay);
  return eAnimationName == AnimationName::UI_HIDE ? _playHide(fDelay) : 0;
}

// The first list comes with the last tab.
float UI_Page_ItemPack_ItemList::_playShow(float fDelay) {
  PAGE_POP.Show(this, fDelay);
  // With three tabs they pop at 0.3, 0.4 and 0.5 s, and fAt ends at 0.6. The filter call takes one
  // step off again and so falls on 0.5 s. The result leaves out fDelay.
  float fAt = TABS_POP_AT;
  for (const auto& kTab : m_kTabs_ItemType) {
    TAB_POP.Show(kTab, fDelay + fAt);
    fAt += TAB_STEP;
  }
  CallLater(*this, fDelay + fAt - TAB_STEP, [this] { OnBtn_FilterItemType(FIRST_FILTER); });
  return fAt;
}

float UI_Page_ItemPack_ItemList::_playHide(float fDelay) {
  float fAt = 0;
  for (const auto& kTab : m_kTabs_ItemType) {
    TAB_POP.Hide(kTab, fDelay + fAt);
    fAt += TAB_STEP;
  }
  // The list is cleared only when the page has finished its pop, so the cells stay visible while
  // it leaves. With three tabs the page starts at 0.3 s, one step after the last tab.
  PAGE_POP.Hide(this, fDelay + fAt).whenDone([this] { Hide(); });
  return fAt + TABS_POP_AT;
}

// ---- The screen

UI_ScreenPlan UI_Sys_ItemPack::_plan() const {
  return {.m_eType = UI_SYSTEM_ITEMPACK,
          .m_eBar = UI_Sys_TopBar::ST_ALLCASH_AND_COIN,
          .m_bFoldsNotify = true,
          .m_fClosePopsAt = 0.3f,
          .m_eCloseClick = UI_SFXHelper::SET_UI_BUTTON_CLICK_1,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = 0.6f,
          .m_fHideTime = 0.4f};
}

void UI_Sys_ItemPack::_initUI() {
  // The page needs its screen before the show animation runs, because the filter call at its end
  // goes through that reference.
  m_kPage_ItemList->Init(*this);
  m_kPage_ItemDetail->Hide();
  m_kPage_ItemDetail->m_kItemFunc_DecompositeItem->EndResult();
}

void UI_Sys_ItemPack::_playShow(float fDelay) {
  CallLater(*this, fDelay, [] { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1); });
  m_kPage_ItemList->PlayAnimation(AnimationName::UI_SHOW, fDelay);
}

void UI_Sys_ItemPack::_playHide(float fDelay) {
  m_kPage_ItemDetail->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  m_kPage_ItemList->PlayAnimation(AnimationName::UI_HIDE, fDelay + LIST_LEAVES_AT);
}

// The end of the page's hide animation calls the same Hide(), so that method has to bear being run
// twice.
void UI_Sys_ItemPack::_clearUI() { m_kPage_ItemList->Hide(); }

void UI_Sys_ItemPack::OnSelect_Item(int iItemID) {
  m_kPage_ItemDetail->SetData(iItemID);
  m_kPage_ItemDetail->Show();
}

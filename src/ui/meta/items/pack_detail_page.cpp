/*
 * Presents the chosen item of the pack with its owned count and one function panel, and moves the
 * page in and out. SetData fills the page and starts the watch; later refreshes renew the count
 * and begin the hide once nothing of the item's type is left. m_bIsPlayAnimation is set while a
 * motion runs and turns further ones away. Show() may break into a running hide, whereas Hide()
 * cuts everything short and leaves the no-choice node showing.
 */
#include "ui/meta/items/pack_detail_page.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/screen_motions.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_ItemPack_ItemDetail)

namespace {

constexpr float POLL_SECONDS = 0.2f, REPORTED_SECONDS = 0.3f;
constexpr UI_CellPop POP{PopKind::Upright, 0.5f};

// Both conditions count: an item of another type does not evolve here even if its row names a
// successor.
bool CanEvolve(const ItemRow& kItem) {
  const bool bOfTheKind = kItem._iItemType == LC_Helper::IT_ELEMENT || kItem._iItemType == LC_Helper::IT_MAGIC_CIRCLE;
  return bOfTheKind && kItem._iEvolveItemTypeID > 0;
}

void SwitchPanel(UI_Com_ItemPack_ItemFunc& kPanel, bool bOn) {
  UI_Helper::SetActive(kPanel, bOn);
  if (bOn) return void(kPanel.PlayAnimation(AnimationName::UI_SHOW, 0));
  killMotions(kPanel.object());  // an entrance that has not begun would switch it on again
  for (Emitter* kSparks : kPanel.object().findBelow<Emitter>(true)) {
    kSparks->stop();  // what flies would go on when the panel comes back
    // Rewinds each emitter to its start. Children are left out because the loop visits every
    // emitter below the panel itself.
    kSparks->advance(0, /*withChildren=*/false, /*fromStart=*/true);
  }
}

}  // namespace

void UI_Page_ItemPack_ItemDetail::SetData(int iItemTypeID) {
  m_iItemTypeID = iItemTypeID;
  // Cleared before the lookup, so a failed one does not leave the former item's type behind. The
  // rest of the page then stays as it was.
  m_iItemType = 0;
  const ItemRow* kItem = FindItemRow(iItemTypeID, "Can 't find ItemConfig ");
  if (!kItem) return;
  m_iItemType = kItem->_iItemType;

  _switchNode(true);  // a tab group finds only tabs that are on
  // Must precede _showPanel, which may select this very tab.
  UI_Helper::SetActive(m_kTab_ItemFunc_Evolve, CanEvolve(*kItem));
  m_kItemFunc_DecompositeItem->SetData(iItemTypeID);
  m_kItemFunc_EvolveItem->SetData(iItemTypeID);
  // Evolving is offered first where it is possible; other items open on decomposing.
  _showPanel(CanEvolve(*kItem) ? IF_EVOLVE : IF_DECOMPOSIET);

  m_kEmblem->Show(*kItem);
  m_kLabel_ItemName->text = kItem->_kAliasName;
  m_kLabel_ItemDescript->text = kItem->_kDescript;
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  m_kWatch.Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_CONTENT);
  _refreshCount();
}

void UI_Page_ItemPack_ItemDetail::_refreshCount() {
  m_kText_ItemCount->text = std::to_string(OwnedItemCount(m_iItemTypeID));
}

void UI_Page_ItemPack_ItemDetail::_refreshUI() {
  _refreshCount();
  // Asks for the type, not the item. If the last of this item goes while two others of its type
  // remain, the page stays and shows 0.
  if (Player().m_kAsset_ItemPack.GetTypeOfItemCount(m_iItemType) < 1) PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Page_ItemPack_ItemDetail::OnBtn_SwitchItemFunc(int iItemFunc) {
  // Only a switch by hand ends the pause; SetData goes straight to _showPanel.
  single<SpendingPause>().End();
  _showPanel(iItemFunc);
}

void UI_Page_ItemPack_ItemDetail::_showPanel(int iItemFunc) {
  m_kFuncSwitchGroup->SetTabSelect(iItemFunc);
  // The tab is marked for any value, but only 0 and 2 have a panel here. A value of 1 leaves both
  // panels as they are.
  if (iItemFunc != IF_EVOLVE && iItemFunc != IF_DECOMPOSIET) return;
  SwitchPanel(*m_kItemFunc_EvolveItem, iItemFunc == IF_EVOLVE);
  SwitchPanel(*m_kItemFunc_DecompositeItem, iItemFunc == IF_DECOMPOSIET);
}

// Each panel answers its own kind only.
void UI_Page_ItemPack_ItemDetail::NotifyGameEvent(const LC_GameEvent& kEvent) {
  m_kItemFunc_EvolveItem->NotifyGameEvent(kEvent);
  m_kItemFunc_DecompositeItem->NotifyGameEvent(kEvent);
}

// ---- Coming and going

void UI_Page_ItemPack_ItemDetail::_switchNode(bool bOn) {
  UI_Helper::SetActive(m_kUINode, bOn);
  UI_Helper::SetActive(m_kNode_NoChoice, !bOn);
}

void UI_Page_ItemPack_ItemDetail::Show() {
  // Otherwise PlayAnimation would refuse the entrance. If an entrance is already running, the flag
  // stays and that entrance simply goes on.
  if (m_kHiding.running()) m_bIsPlayAnimation = false;  // the entrance ends it
  _switchNode(true);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Page_ItemPack_ItemDetail::Hide() {
  killMotions(*m_kUINode);
  // Cleared by hand, since the motion just killed was the one that would have cleared it at its
  // end.
  m_bIsPlayAnimation = false;
  m_kWatch.Stop();
  _switchNode(false);
}

float UI_Page_ItemPack_ItemDetail::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // A refused call hands back the caller's delay and starts nothing.
  if (m_bIsPlayAnimation) return fDelay;
  if (eAnimationName == AnimationName::UI_SHOW) {
    MotionRef kPop = POP.Show(m_kUINode, fDelay).whenDone([this] { m_bIsPlayAnimation = false; });
    kPop.whenStarted([] { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_2); });
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    // The end of the motion runs the full Hide(), which stops the watch, frees the flag and swaps
    // the nodes.
    m_kHiding = POP.Hide(m_kUINode, fDelay).whenDone([this] { Hide(); });
  } else return 0;
  m_bIsPlayAnimation = true;
  // A fixed time that does not include fDelay.
  return REPORTED_SECONDS;
}

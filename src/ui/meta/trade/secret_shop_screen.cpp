/*
 * Fills a scrolling row with one cell for each entry of the player's secret shop record. The list
 * is bound to the screen on creation and refilled from the record when the screen is set up. It
 * hands each cell its item type, and a tap on a cell goes back through the screen to the list as
 * the new choice.
 */
#include "ui/meta/trade/secret_shop_screen.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/color_platte.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_SecretShop_ShopEntry)
PLATFORM_CLASS(UI_Sys_SecretShop)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.1f;

const LC_Asset_SecretShop& Shop() { return Player().m_kAsset_SecretShop; }

}  // namespace

// ---- An offer

void UI_Com_SecretShop_ShopEntry::SetData(UI_Sys_SecretShop& kUISys, int iItemTypeID) {
  m_kUISys = kUISys;
  m_iItemTypeID = iItemTypeID;
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_SECRETSHOP_ENTRY, iItemTypeID);
  const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(iItemTypeID, "Can't Find Item Config ");
  if (!kItem) return;

  m_kEmblem->Show(*kItem);
  m_kEmblem->m_kImage_Back->color = UT_ColorPlatte::Instance()->GetVecTypeColor(VT_ITEM, iItemTypeID);
  m_kEmblem->m_kText_Name->text = kItem->_kAliasName;
  // The plate behind the rank shows from rank 1 up; rank 0 hides it.
  UI_Helper::SetActive(m_kEmblem->m_kImage_RankBack, kItem->_iRank >= 1);
  _refreshUI();
}

void UI_Com_SecretShop_ShopEntry::_refreshUI() {
  // Only the count is rewritten here. Without an entry in the record the text stays as it is.
  if (const auto* kOffer = Shop().GetShopEntry(m_iItemTypeID))
    m_kText_Count->text = std::to_string(kOffer->m_uiItemCount);
}

void UI_Com_SecretShop_ShopEntry::OnBtn_Select() {
  if (m_kUISys) m_kUISys->OnSelectShopEntry(m_iItemTypeID);
}

// ---- The screen

void UI_Sys_SecretShop::created() {
  m_kList.Init(*m_kShopEntryLoopScrollRect, *this, &UI_Sys_SecretShop::OnAddNewScrollRectItem, CELL_STEP);
}

void UI_Sys_SecretShop::_initUI() {
  std::vector<int> kOffered;
  // Only the types go into the list. Each cell looks its count up by type, so it reads the current
  // record and not a copy.
  for (const auto& [iItemTypeID, kOffer] : Shop().GetAllEntries()) kOffered.push_back(iItemTypeID);
  m_kList.Refill(std::move(kOffered));
}

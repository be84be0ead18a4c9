/*
 * Holds one offer for each item type, with its count and price, and the day of the last refresh.
 * Selling takes one piece at a time and marks the entry, or the whole content once the offer is
 * gone. Saving and loading copy the offers and the day unchanged.
 */
#include "playerdata/records/asset_secret_shop.h"

#include "core/debug/debug.h"
#include "core/shared/semaphore.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_Asset_SecretShop)

void LC_Asset_SecretShop::AddShopEntry(int iItemTypeID, uint32_t uiItemCount, uint32_t uiPrice) {
  // A second offer for the same item type is logged and dropped; the first keeps its count and
  // price.
  if (m_kDataEntries.contains(iItemTypeID)) return GS_Debug::LogError("Duplicate Add ShopEntry ", iItemTypeID);
  m_kDataEntries.set(iItemTypeID, {iItemTypeID, uiItemCount, uiPrice});
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_SECRETSHOP_CONTENT);
}

void LC_Asset_SecretShop::ReduceShopEntry(int iItemTypeID) {
  DataEntry* kEntry = m_kDataEntries.find(iItemTypeID);
  if (!kEntry) return GS_Debug::LogError("Can't Reduce ShopEntry ", iItemTypeID);
  // A count of 3 becomes 2 and the offer stays; at 1 or 0 it is removed, so the unsigned count
  // cannot wrap.
  if (kEntry->m_uiItemCount > 1) {
    --kEntry->m_uiItemCount;
    return LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_SECRETSHOP_ENTRY, iItemTypeID);
  }
  m_kDataEntries.remove(iItemTypeID);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_SECRETSHOP_CONTENT);
}

void LC_Asset_SecretShop::SaveAssetToPB(Protocol::MG_AssetSecretShop_Data& kPB) const {
  kPB.set_lastrefreshday(m_uiLastRefreshDay);
  for (const auto& [iItemTypeID, kEntry] : m_kDataEntries) {
    auto* kSaved = kPB.add_shopentries();
    kSaved->set_itemtypeid(kEntry.m_iItemTypeID);
    kSaved->set_itemcount(kEntry.m_uiItemCount);
    kSaved->set_price(kEntry.m_uiPrice);
  }
}

void LC_Asset_SecretShop::LoadAssetFromPB(const Protocol::MG_AssetSecretShop_Data* kPB) {
  ReUse();
  if (!kPB) return;
  m_uiLastRefreshDay = kPB->lastrefreshday();
  for (const auto& kSaved : kPB->shopentries())
    m_kDataEntries.set(kSaved.itemtypeid(), {kSaved.itemtypeid(), kSaved.itemcount(), kSaved.price()});
}

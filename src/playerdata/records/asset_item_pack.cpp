#include "playerdata/records/asset_item_pack.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_notify.h"

PLATFORM_CLASS(LC_Asset_ItemPack)
PLATFORM_ENUM(LC_Helper::ItemType)

int LC_Asset_ItemPack::GetItemCount(int iItemTypeID) const {
  const DataEntry* kEntry = GetItemEntry(iItemTypeID);
  return kEntry ? kEntry->m_iItemCount : 0;
}

int LC_Asset_ItemPack::GetTypeOfItemCount(int iItemFilterType) const {
  int iCount = 0;
  for (const auto& [iItemTypeID, kEntry] : m_kDataEntries) {
    const auto* kRow = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
    if (kRow && kRow->_iItemType == iItemFilterType) iCount = LimitedSum(iCount, kEntry.m_iItemCount);
  }
  return iCount;
}

void LC_Asset_ItemPack::AddItem(int iItemTypeID, int iAddCount) {
  if (iAddCount < 0) return;
  if (DataEntry* kEntry = m_kDataEntries.find(iItemTypeID)) {
    kEntry->m_iItemCount = LimitedSum(kEntry->m_iItemCount, iAddCount);
    LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  } else {
    m_kDataEntries.set(iItemTypeID, {iItemTypeID, iAddCount});
    LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_CONTENT);
  }
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ITEM, iItemTypeID);
}

bool LC_Asset_ItemPack::ReduceItemCount(int iItemTypeID, int iReduceCount) {
  if (iReduceCount <= 0) return false;
  DataEntry* kEntry = m_kDataEntries.find(iItemTypeID);
  if (!kEntry || kEntry->m_iItemCount < iReduceCount) {
    GS_Debug::LogError("Reduce Item Error");
    return false;
  }
  kEntry->m_iItemCount -= iReduceCount;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  if (kEntry->m_iItemCount < 1) {
    m_kDataEntries.remove(iItemTypeID);
    LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_CONTENT);
  }
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_ITEM, iItemTypeID);
  return true;
}

void LC_Asset_ItemPack::SaveAssetToPB(Protocol::MG_AssetItemPack_Data& kPB) const {
  for (const auto& [iItemTypeID, kEntry] : m_kDataEntries) {
    auto* kSaved = kPB.add_itemlist();
    kSaved->set_x(static_cast<uint32_t>(kEntry.m_iItemTypeID));
    kSaved->set_y(static_cast<uint32_t>(kEntry.m_iItemCount));
  }
}

void LC_Asset_ItemPack::LoadAssetFromPB(const Protocol::MG_AssetItemPack_Data* kPB) {
  ReUse();
  if (!kPB) return;
  for (const auto& kSaved : kPB->itemlist()) {
    const int iItemTypeID = static_cast<int>(kSaved.x());
    m_kDataEntries.set(iItemTypeID, {iItemTypeID, static_cast<int>(kSaved.y())});
  }
}

/*
 * Keeps the pending notifications in one list per type and carries them to and from the save.
 * Adding and removing first search for an equal entry and mark the content semaphore just when a
 * list really changed. Loading feeds each saved entry through AddNotify, so equal ones collapse
 * there too. The two helpers at the end apply the same steps to the current player's record.
 */
#include "playerdata/records/asset_notify.h"

#include "core/shared/semaphore.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"

#include <algorithm>

PLATFORM_CLASS(LC_AssetBase)
PLATFORM_CLASS(LC_Asset_Notify)
PLATFORM_CLASS(LC_Asset_Notify::DataEntry)
PLATFORM_ENUM(LC_Asset_Notify::NotifyType)
PLATFORM_FUNCTIONS(LC_Helper, PushNotify, PopNotify)

namespace {

// Compares the entries themselves and not their pointers, so a freshly built entry finds its
// stored equal.
auto Find(const LC_Asset_Notify::EntryList& kList, const LC_Asset_Notify::DataEntry& kEntry) {
  return std::find_if(kList.begin(), kList.end(), [&](const auto& kPresent) { return *kPresent == kEntry; });
}

}  // namespace

void LC_Asset_Notify::AddNotify(const DataEntry& kEntry) {
  EntryList& kList = m_kDataEntries[kEntry.m_eNotifyType];
  if (Find(kList, kEntry) != kList.end()) return;
  kList.push_back(std::make_shared<DataEntry>(kEntry));
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_NOTIFY_CONTENT);
}

void LC_Asset_Notify::RemoveNotify(const DataEntry& kEntry) {
  EntryList& kList = m_kDataEntries[kEntry.m_eNotifyType];
  const auto it = Find(kList, kEntry);
  if (it == kList.end()) return;
  // One erase is enough, since AddNotify lets no second equal entry in.
  kList.erase(it);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_NOTIFY_CONTENT);
}

void LC_Asset_Notify::ClearNotifyByType(NotifyType eNotifyType) {
  if (EntryList* kList = m_kDataEntries.find(eNotifyType)) kList->clear();
}

bool LC_Asset_Notify::HaveNotify(const DataEntry& kEntry) const {
  // Looks the list up without creating it; a type without a list has no notification.
  const EntryList* kList = m_kDataEntries.find(kEntry.m_eNotifyType);
  return kList && Find(*kList, kEntry) != kList->end();
}

void LC_Asset_Notify::SaveAssetToPB(Protocol::MG_AssetNotify_Data& kPB) const {
  // A type whose list is empty writes nothing, so it leaves no trace in the save.
  for (const auto& [eType, kList] : m_kDataEntries)
    for (const auto& kEntry : kList) {
      auto* kSaved = kPB.add_dataentries();
      kSaved->set_notifytype(kEntry->m_eNotifyType);
      kSaved->set_parameter1(kEntry->m_iNotifyParameter_1);
      kSaved->set_parameter2(kEntry->m_iNotifyParameter_2);
      kSaved->set_parameter3(kEntry->m_iNotifyParameter_3);
      kSaved->set_parameter4(kEntry->m_iNotifyParameter_4);
    }
}

void LC_Asset_Notify::LoadAssetFromPB(const Protocol::MG_AssetNotify_Data* kPB) {
  ReUse();
  if (!kPB) return;
  for (const auto& kSaved : kPB->dataentries())
    AddNotify({static_cast<NotifyType>(kSaved.notifytype()), kSaved.parameter1(), kSaved.parameter2(),
               kSaved.parameter3(), kSaved.parameter4()});
}

void LC_Helper::PushNotify(LC_Asset_Notify::NotifyType eNotifyType, int iParameter1, int iParameter2, int iParameter3,
                           int iParameter4) {
  Player().m_kAsset_Notify.AddNotify({eNotifyType, iParameter1, iParameter2, iParameter3, iParameter4});
}

// Omitted parameters are 0 and are compared as well: PushNotify(NT_NEW_UNIT, 7) is undone by
// PopNotify(NT_NEW_UNIT, 7), not by PopNotify(NT_NEW_UNIT).
void LC_Helper::PopNotify(LC_Asset_Notify::NotifyType eNotifyType, int iParameter1, int iParameter2, int iParameter3,
                          int iParameter4) {
  Player().m_kAsset_Notify.RemoveNotify({eNotifyType, iParameter1, iParameter2, iParameter3, iParameter4});
}

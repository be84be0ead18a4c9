/*
 * Switches the badge on while at least one watched entry has news. SetData keeps the entries, adds
 * the news semaphore to the watch and refreshes at once; an empty list leaves the badge off.
 */
#include "ui/framework/widgets/new_content_notify.h"

#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

PLATFORM_CLASS(UI_Com_NewContentNotify)

namespace {

bool IsPending(const LC_Asset_Notify::DataEntry& kEntry) {
  LC_Asset_Notify& kNews = Player().m_kAsset_Notify;
  // Equal to an entry built from its type alone, it carries no parameters and asks for the whole
  // type.
  const bool bAnyOfItsType = kEntry == LC_Asset_Notify::DataEntry{kEntry.m_eNotifyType};
  return bAnyOfItsType ? !kNews.GetNotifyListByType(kEntry.m_eNotifyType).empty() : kNews.HaveNotify(kEntry);
}

}  // namespace

void UI_Com_NewContentNotify::SetData(EntryList kNotifyDataEntries) {
  m_kNotifyDataEntries = std::move(kNotifyDataEntries);
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_NOTIFY_CONTENT);
  _refreshUI();
}

void UI_Com_NewContentNotify::_refreshUI() {
  UI_Helper::SetActive(m_kUINode, std::ranges::any_of(m_kNotifyDataEntries, IsPending));
}

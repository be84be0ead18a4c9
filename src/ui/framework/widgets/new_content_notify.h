// The badge of a button or cell that is lit while the player has news of the kinds it watches. Copy
// UI/Common/NewContentNotify.
#pragma once

#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "playerdata/records/asset_notify.h"
#include "ui/framework/ui_base.h"

#include <vector>

class UI_Com_NewContentNotify : public UI_Base {
public:
  using EntryList = std::vector<LC_Asset_Notify::DataEntry>;
  // An entry without parameters stands for all news of its type, any other for exactly the one.
  void SetData(EntryList kNotifyDataEntries);
  void frame() override;

  platform::Ref<platform::SceneObject> m_kUINode;  // the badge
  BOOST_DESCRIBE_CLASS(UI_Com_NewContentNotify, (UI_Base), (m_kUINode), (), ())
private:
  void _refresh();
  EntryList m_kNotifyDataEntries;
  LC_Semaphore m_kSemaphore{LC_SemaphoreManager::ST_ASSET_NOTIFY_CONTENT};
  UT_Timer m_kTimer_Update;
};

// The badge of a button or cell that is lit while the player has news of the kinds it watches. Copy
// UI/Common/NewContentNotify.
#pragma once

#include "playerdata/records/asset_notify.h"
#include "ui/framework/watch.h"

#include <vector>

class UI_Com_NewContentNotify : public UI_Watching {
public:
  using EntryList = std::vector<LC_Asset_Notify::DataEntry>;
  // An entry without parameters stands for all news of its type, any other for exactly the one.
  void SetData(EntryList kNotifyDataEntries);

  platform::Ref<platform::SceneObject> m_kUINode;  // the badge
  BOOST_DESCRIBE_CLASS(UI_Com_NewContentNotify, (UI_Watching), (m_kUINode), (), ())
private:
  void _refreshUI() override;
  EntryList m_kNotifyDataEntries;
};

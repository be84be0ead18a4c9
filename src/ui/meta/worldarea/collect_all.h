// The button on the map that collects what all lands have made. It is there while the map is free and two lands or more
// have something to collect.
#pragma once

#include "core/shared/time_manager.h"
#include "ui/framework/ui_base.h"

class UI_Com_WorldArea_CollectAll : public UI_Base {
public:
  void created() override;
  void frame() override;

  platform::Ref<platform::SceneObject> m_kUINode;
  BOOST_DESCRIBE_CLASS(UI_Com_WorldArea_CollectAll, (UI_Base), (m_kUINode), (), ())

private:
  UT_Timer m_kTimer_Update;
};

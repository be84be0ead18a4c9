// The marker under a selected unit. It stands on the unit's object and asks the selector ten times a second.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/ground/objects/scene_object.h"

#include <string>

class LC_Actor_Unit;

class RD_SelectionVisual : public platform::Component {
public:
  void created() override;
  void frame() override;

  std::string m_kSelectVisibleDataResName;  // in the logic pool
  float m_fScale = 1;

private:
  void _showMarker();
  void _removeMarker();

  platform::Ref<platform::SceneObject> m_kSelectVisibleData;
  bool m_bIsSelected = false;
  platform::Ref<LC_Actor_Unit> m_kUnitComponent;
  UT_Timer m_kTimer;

  BOOST_DESCRIBE_CLASS(RD_SelectionVisual, (platform::Component), (m_kSelectVisibleDataResName, m_fScale), (), ())
};

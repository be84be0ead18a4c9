// What lies on the radar: tags that follow a unit or the camera on timers of their own, and the surface that takes
// touches. A unit's tag removes itself when its unit is dead or gone.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/widgets/pointer.h"
#include "ui/framework/ui_base.h"

namespace platform {
class Picture;
class WidgetRect;
}  // namespace platform
class LC_Actor_Unit;
class UI_Sys_RaderMap;

class UI_Com_RaderMap_TagBase : public UI_Base {
public:
  virtual void SetData(UI_Sys_RaderMap& kRaderMap, const LC_Actor_Unit& kUnit);
  uint32_t TagID() const { return m_uiTagID; }
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kRectTransform_UIRoot;

protected:
  virtual void _follow(const LC_Actor_Unit& kUnit);

  platform::Ref<UI_Sys_RaderMap> m_kUISys_RaderMap;
  uint32_t m_uiTagID = 0;
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(UI_Com_RaderMap_TagBase, (UI_Base), (m_kRectTransform_UIRoot), (), ())
};

// Stays upright. A philosopher's stone shows even in the fog.
class UI_Com_RaderMap_Tag_Building : public UI_Com_RaderMap_TagBase {
public:
  void SetData(UI_Sys_RaderMap& kRaderMap, const LC_Actor_Unit& kUnit) override;

  platform::Ref<platform::Picture> m_kImage_BuildingTag;

private:
  void _follow(const LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(UI_Com_RaderMap_Tag_Building, (UI_Com_RaderMap_TagBase), (m_kImage_BuildingTag), (), ())
};

// A dot for one unit.
class UI_Com_RaderMap_Tag_Unit : public UI_Com_RaderMap_TagBase {
public:
  void SetData(UI_Sys_RaderMap& kRaderMap, const LC_Actor_Unit& kUnit) override;

  platform::Ref<platform::Picture> m_kImage_UnitTag;

private:
  void _follow(const LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(UI_Com_RaderMap_Tag_Unit, (UI_Com_RaderMap_TagBase), (m_kImage_UnitTag), (), ())
};

class UI_Com_RaderMap_CameraTag : public UI_Base {
public:
  void SetData(UI_Sys_RaderMap& kUISysRaderMap);
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kRectTransform;

private:
  platform::Ref<UI_Sys_RaderMap> m_kUISys_RaderMap;
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(UI_Com_RaderMap_CameraTag, (UI_Base), (m_kRectTransform), (), ())
};

class UI_Com_RaderMap_NavigateMap : public platform::Component, public platform::PointerTaker {
public:
  void SetData(UI_Sys_RaderMap& kUI);
  unsigned kinds() const override { return platform::PointerEvent::Down | platform::PointerEvent::Drag; }
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent& kEvent) override;

private:
  platform::Ref<UI_Sys_RaderMap> m_kUISys_RaderMap;

  BOOST_DESCRIBE_CLASS(UI_Com_RaderMap_NavigateMap, (platform::Component), (), (), ())
};

// The row of buffs over a unit's head. Every unit takes one from the pool, so one without an icon must cost next to
// nothing: its canvas is off, and it only looks at a change counter five times a second.
#pragma once

#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"

class UI_Com_UnitBuffTitle_BuffEntry : public UI_Base {
public:
  void SetData(uint32_t uiUnitID, int iBuffTypeID);
  void Show() { object().switchTo(true); }
  void Hide() { object().switchTo(false); }
  bool IsVisible() const override { return object().on(); }
  int BuffTypeID() const { return m_iBuffTypeID; }

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_BuffIcon;
  platform::Ref<platform::Label> m_kText_BuffLevel;

  BOOST_DESCRIBE_CLASS(UI_Com_UnitBuffTitle_BuffEntry, (UI_Base),
                       (m_kUINode, m_kImage_BackGround, m_kImage_BuffIcon, m_kText_BuffLevel), (), ())

private:
  uint32_t m_uiUnitID = 0;
  int m_iBuffTypeID = 0;
};

class UI_Com_UnitBuffTitle : public UI_Watching {
public:
  void Init(uint32_t uiUnitID);
  void OnShow() override;
  void OnHide() override;

  platform::Ref<platform::SceneObject> m_kCanvas;  // on while a cell shows
  platform::Ref<platform::SceneObject> m_kUINode;
  std::vector<platform::Ref<UI_Com_UnitBuffTitle_BuffEntry>> m_kComs_BuffEntry;

  BOOST_DESCRIBE_CLASS(UI_Com_UnitBuffTitle, (UI_Watching), (m_kCanvas, m_kUINode, m_kComs_BuffEntry), (), ())

private:
  void _hideAllEntries();
  void _refreshUI() override;

  uint32_t m_uiUnitID = 0;
};

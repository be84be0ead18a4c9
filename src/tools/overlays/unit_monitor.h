// The attributes of one unit, with the game slowed to a fifth. It watches the first selected unit, unless Init names
// another, and keeps the last values of one that is gone. It hides the console, which stays hidden.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"

class UI_Sys_UnitMonitor : public UI_Base {
public:
  using Text = platform::Ref<platform::Label>;

  void Init(uint32_t uiUnitID);
  void OnShow() override;
  void OnHide() override;  // back to speed 1, whatever it was before
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override { _refreshUI(); }
  void OnBtn_Close();

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_UnitIcon;
  Text m_kText_UnitID, m_kText_UnitFactionType, m_kText_UnitTagType, m_kText_Attribute_MaxHP;
  Text m_kText_Attribute_Att_Physics_Melee, m_kText_Attribute_Att_Physics_Range, m_kText_Attribute_Att_Magic;
  Text m_kText_Attribute_Def_Physics_Melee, m_kText_Attribute_Def_Physics_Range, m_kText_Attribute_Def_Magic;
  Text m_kText_Attribute_MoveSpeed, m_kText_Attribute_AttSpeed;
  Text m_kText_Attribute_ElementResist_ICE, m_kText_Attribute_ElementResist_FIRE;
  Text m_kText_Attribute_ElementResist_THUNDER, m_kText_Attribute_ElementResist_POSION;

  BOOST_DESCRIBE_CLASS(UI_Sys_UnitMonitor, (UI_Base),
                       (m_kCanvas, m_kCanvasGroup, m_kUINode, m_kImage_UnitIcon, m_kText_UnitID,
                        m_kText_UnitFactionType, m_kText_UnitTagType, m_kText_Attribute_MaxHP,
                        m_kText_Attribute_Att_Physics_Melee, m_kText_Attribute_Att_Physics_Range,
                        m_kText_Attribute_Att_Magic, m_kText_Attribute_Def_Physics_Melee,
                        m_kText_Attribute_Def_Physics_Range, m_kText_Attribute_Def_Magic, m_kText_Attribute_MoveSpeed,
                        m_kText_Attribute_AttSpeed, m_kText_Attribute_ElementResist_ICE,
                        m_kText_Attribute_ElementResist_FIRE, m_kText_Attribute_ElementResist_THUNDER,
                        m_kText_Attribute_ElementResist_POSION, OnBtn_Close),
                       (), ())

private:
  void _initUI();
  void _refreshUI();
  static void _hideUI();

  uint32_t m_uiUnitID = 0;
};

// The pop-up that announces a formula which the player has just discovered. It keeps no queue: a new one replaces the
// one that it shows. A tap closes it, once the card has had its two seconds.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/emblem.h"

// The card of a unit's formula or of an item's.
class UI_Page_RewardFormula : public UI_Base {
public:
  void Show();
  void Hide();
  void SetData(const CF_FormulaConfig::DataEntry& kFormula);  // and it spins in
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Emblem> m_kNode_Formula;  // the card's body
  platform::Ref<platform::WidgetRect> m_kRectTransform_StickTap;
  platform::Ref<platform::Picture> m_kImage_MagicCircle;
  platform::Ref<platform::Label> m_kTip;
  BOOST_DESCRIBE_CLASS(UI_Page_RewardFormula, (UI_Base),
                       (m_kUINode, m_kNode_Formula, m_kRectTransform_StickTap, m_kImage_MagicCircle, m_kTip), (), ())

private:
  void _initUI(const CF_FormulaConfig::DataEntry& kFormula);
  void _spinIn(float fDelay);
  void _slapSticker(float fDelay);
};

class UI_Sys_RewardFormula : public UI_Base {
public:
  void Init(int iFormualID);  // after each show
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Close();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_Page_RewardFormula> m_kPage_Item, m_kPage_Unit;
  BOOST_DESCRIBE_CLASS(UI_Sys_RewardFormula, (UI_Base), (m_kCanvasGroup, m_kPage_Item, m_kPage_Unit, OnBtn_Close), (),
                       ())

private:
  void _tidyUp() override;
  void _hidePages();
};

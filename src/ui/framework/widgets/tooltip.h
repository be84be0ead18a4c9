// The small speech bubble that opens beside the finger and tells what an icon stands for. It grows with its text, turns
// its corner so that it stays on the screen, closes at the next tap anywhere and returns to the pool by itself.
//
// A new tooltip derives from UI_Com_TooltipBase, copies UI/Common/TooltipBubble and is opened with OpenToolTip. Points
// are screen points.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/layout_widgets.h"

#include <functional>
#include <string_view>
#include <utility>

class UI_Com_TooltipBase : public UI_Base {
public:
  enum AnchorType : int { AT_NONE, AT_BOTTOM_LEFT, AT_BOTTOM_RIGHT, AT_TOP_LEFT, AT_TOP_RIGHT };  // where its tail is

  void Init(platform::Vec3 kPosition);
  void created() override;
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Mask();      // the player taps anywhere
  void frame() override;  // the bubble follows the size of its content

  platform::Ref<platform::WidgetRect> m_kRectTransform_UINode;       // stands at the point
  platform::Ref<platform::WidgetRect> m_kRectTransform_TooltipRoot;  // the bubble
  BOOST_DESCRIBE_CLASS(UI_Com_TooltipBase, (UI_Base),
                       (m_kRectTransform_UINode, m_kRectTransform_TooltipRoot, OnBtn_Mask), (), ())

protected:
  AnchorType _computeTooltipAnchor() const;
  void _setBubbleAnchor(AnchorType eAnchorType);
  virtual void _hideUI();  // back to the pool

private:
  AnchorType m_eAnchorType = AT_NONE;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::Picture> m_kImage_TooltipRoot;
  platform::Ref<UI_FitterByOther> m_kCom_TooltipBackFitter;
};

class UI_Com_Tooltip_Item : public UI_Com_TooltipBase {
public:
  void Init(platform::Vec3 kPosition, int iItemTypeID, std::function<void()> kHideCallback);
  void frame() override;

  platform::Ref<platform::Picture> m_kImage_ItemIcon, m_kImage_ItemBack;
  platform::Ref<platform::Label> m_kText_ItemName, m_kText_ItemDescript;
  BOOST_DESCRIBE_CLASS(UI_Com_Tooltip_Item, (UI_Com_TooltipBase),
                       (m_kImage_ItemIcon, m_kImage_ItemBack, m_kText_ItemName, m_kText_ItemDescript), (), ())
protected:
  void _hideUI() override;

private:
  std::function<void()> m_kHideCallback;
};

class UI_Com_Tooltip_Cash : public UI_Com_TooltipBase {
public:
  void Init(platform::Vec3 kPosition, int iCashType);
  void frame() override;

  platform::Ref<platform::Picture> m_kImage_CashIcon, m_kImage_CashBack;
  platform::Ref<platform::Label> m_kText_CashName, m_kText_CashCount, m_kText_CashDescript;
  BOOST_DESCRIBE_CLASS(UI_Com_Tooltip_Cash, (UI_Com_TooltipBase),
                       (m_kImage_CashIcon, m_kImage_CashBack, m_kText_CashName, m_kText_CashCount,
                        m_kText_CashDescript),
                       (), ())
};

// For the long press of an icon: a ring fills on it, and then its tooltip opens. Cash and items have one, others
// nothing. For an item the callback runs when it is over: the finger left too early, or the tooltip has closed.
void InspectContent(const platform::SceneObject& kIcon, int iVecMainType, int iVecSubType,
                    std::function<void()> kWhenOver = nullptr);

platform::SceneObject* TakeToolTip(std::string_view kResName);  // from the pool, below the interface's root
void ReturnToolTip(platform::SceneObject& kObject);
void CloseToolTips();  // all that are open, when what they speak of goes away

// Any speech bubble: it grows away from its tail, which is at this corner, such as {1, 0} for the lower right one.
void SetBubbleTail(platform::Picture& kBubble, platform::Vec2 kCorner);

// Gives the arguments to the tooltip's Init; nothing happens when the pool has no such tooltip.
template<class ToolTip, class... Arguments> void OpenToolTip(std::string_view kResName, Arguments&&... kArguments) {
  platform::SceneObject* kObject = TakeToolTip(kResName);
  if (!kObject) return;
  ToolTip* kToolTip = kObject->find<ToolTip>();
  if (!kToolTip) return ReturnToolTip(*kObject);
  kToolTip->Init(std::forward<Arguments>(kArguments)...);
  kToolTip->OnShow();
}

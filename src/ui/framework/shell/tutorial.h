// The overlay through which scripted tutorials speak to the player and point into the other screens. It darkens
// everything; the steps then show one page at a time.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/masks.h"
#include "ui/framework/shell/tutorial_drag.h"
#include "ui/framework/shell/tutorial_pages.h"

// Joins two sides: the steps talk to it through LC_TutorialOverlay, and the pages call back into
// it for the soft mask. There is one mask with one hole for the pages that need it, so the page
// that set it last decides where it lies. Progress is not announced for focus and drag steps but
// has to be asked for, while click and talk steps report through the function they were given.
class UI_Sys_Tutorial : public UI_Base, public LC_TutorialOverlay {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  void ShowPage(PageType ePageType);
  void HidePage(PageType ePageType) override;
  bool IsShowPage(PageType ePageType) const;
  void HideAllPage();
  void EnableSoftMask(platform::WidgetRect& kClipRect);  // a hole there
  void DisableSoftMask();

  void ShowClickBtn(const Target& kTarget, std::function<void()> kPressed) override;
  void ShowFocus(const Target& kTarget) override;
  // Can turn false again: the page drops a target that is no longer on in the scene and looks for
  // it anew.
  bool FocusFound() const override { return m_kPage_Focus->IsFindFocusTarget(); }
  void ShowGuid(int eModelType, const std::vector<GuidTalkContentEntry>& kLines, std::function<void()> kEnd) override;
  void ShowDrag(const DragPaths& kPaths) override;
  bool DragFoundAll() const override;
  bool DragDone() const override;
  platform::Visual* ShownSoftMask() const override;

  platform::Ref<platform::Canvas> m_kCanvas;
  // This group, the mask and the four pages are used by OnShow without a null test, so they have
  // to be filled in before the overlay is shown.
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SoftMask> m_kCom_SoftMask;
  platform::Ref<UI_Page_Tutorial_Guid> m_kPage_Guid;
  platform::Ref<UI_Page_Tutorial_Focus> m_kPage_Focus;
  platform::Ref<UI_Page_Tutorial_ClickBtn> m_kPage_ClickBtn;
  platform::Ref<UI_Page_Tutorial_Drag> m_kPage_Drag;

  BOOST_DESCRIBE_CLASS(UI_Sys_Tutorial, (UI_Base),
                       (m_kCanvas, m_kCanvasGroup, m_kCom_SoftMask, m_kPage_Guid, m_kPage_Focus, m_kPage_ClickBtn,
                        m_kPage_Drag),
                       (), ())

private:
  void _tidyUp() override;
  UI_Page_Tutorial_Base* _page(PageType ePageType) const;
};

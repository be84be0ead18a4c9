/*
 * Passes each tutorial step on to the page that shows it and switches that page on or off. OnShow
 * has to run before a step is shown: it gives the pages their way back to this overlay, through
 * which the sign pages cut and close the hole in the darkness. The calls for steps fill their page
 * first and switch it on afterwards. From then on the page works by itself in frame(), and the
 * steps ask here whether its targets were found or its drag is done.
 */
#include "ui/framework/shell/tutorial.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_Tutorial)

void UI_Sys_Tutorial::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  for (PageType ePage : {PT_GUID, PT_FOCUS, PT_CLICKBTN, PT_DRAG}) _page(ePage)->Init(*this);
  // Comes after the Init calls, because hiding a sign page already reaches back to this overlay to
  // close the hole.
  HideAllPage();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_Tutorial::_tidyUp() { HideAllPage(); }

float UI_Sys_Tutorial::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // The half second of the fade is not reported: 0 goes back, so a caller that chains on the
  // returned time does not wait for it.
  if (eAnimationName == AnimationName::UI_SHOW) FadeIn(*m_kCanvasGroup, 0.5f).delay(fDelay);
  return 0;
}

// ---- Pages

UI_Page_Tutorial_Base* UI_Sys_Tutorial::_page(PageType ePageType) const {
  switch (ePageType) {
    case PT_GUID: return m_kPage_Guid;
    case PT_CLICKBTN: return m_kPage_ClickBtn;
    case PT_FOCUS: return m_kPage_Focus;
    case PT_DRAG: return m_kPage_Drag;
    default: return nullptr;  // the camera moves without one
  }
}

void UI_Sys_Tutorial::ShowPage(PageType ePageType) {
  if (UI_Page_Tutorial_Base* kPage = _page(ePageType)) kPage->Show();
}

void UI_Sys_Tutorial::HidePage(PageType ePageType) {
  if (UI_Page_Tutorial_Base* kPage = _page(ePageType)) kPage->Hide();
}

bool UI_Sys_Tutorial::IsShowPage(PageType ePageType) const {
  const UI_Page_Tutorial_Base* kPage = _page(ePageType);
  return kPage && kPage->IsVisible();
}

void UI_Sys_Tutorial::HideAllPage() {
  for (PageType ePage : {PT_GUID, PT_FOCUS, PT_CLICKBTN, PT_DRAG}) HidePage(ePage);
}

void UI_Sys_Tutorial::EnableSoftMask(WidgetRect& kClipRect) { m_kCom_SoftMask->setHole(&kClipRect); }
void UI_Sys_Tutorial::DisableSoftMask() { m_kCom_SoftMask->setHole(nullptr); }

// ---- What the steps ask for

void UI_Sys_Tutorial::ShowClickBtn(const Target& kTarget, std::function<void()> kPressed) {
  HidePage(PT_FOCUS);  // one sign at a time
  m_kPage_ClickBtn->SetData(kTarget, std::move(kPressed));
  ShowPage(PT_CLICKBTN);
}

void UI_Sys_Tutorial::ShowFocus(const Target& kTarget) {
  m_kPage_Focus->SetData(kTarget);
  ShowPage(PT_FOCUS);
}

void UI_Sys_Tutorial::ShowGuid(int eModelType, const std::vector<GuidTalkContentEntry>& kLines,
                               std::function<void()> kEnd) {
  m_kPage_Guid->SetData(eModelType, kLines, std::move(kEnd));
  ShowPage(PT_GUID);
}

void UI_Sys_Tutorial::ShowDrag(const DragPaths& kPaths) {
  HidePage(PT_FOCUS);
  // The finger's search skips nodes it already holds, so without this it would go on pointing at
  // those of the previous drag.
  m_kPage_Drag->ReUse();
  m_kPage_Drag->InitDragResponse(kPaths.kDragNode, kPaths.kDropArea, kPaths.kFrom, kPaths.kTarget, kPaths.iParam);
  m_kPage_Drag->SetData(kPaths.kFromNode, kPaths.kToNode);
  ShowPage(PT_DRAG);
}

bool UI_Sys_Tutorial::DragFoundAll() const {
  // Two separate searches: the page finds the two nodes the finger moves between, the response
  // finds the drag node, the drop area and the two areas that bound the player's drag.
  return m_kPage_Drag->IsFindNode() && m_kPage_Drag->m_kDragResponse->IsFindNode();
}
bool UI_Sys_Tutorial::DragDone() const { return m_kPage_Drag->m_kDragResponse->Result(); }

Visual* UI_Sys_Tutorial::ShownSoftMask() const { return IsVisible() ? m_kCom_SoftMask.get() : nullptr; }

#include "ui/framework/widgets/drag_drop.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_DragFuncBase)
PLATFORM_CLASS(UI_Com_DragNodeBase)
PLATFORM_CLASS(UI_Com_DropAreaBase)
PLATFORM_CLASS(UI_Com_NestedScrollRect)

namespace {

constexpr unsigned DRAG_KINDS = PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag;

bool GoesSideways(const PointerEvent& kEvent, float fUprightWithin = 45) {
  const float fAngle = angleBetween(kEvent.movement, {0, 1});
  return fAngle > fUprightWithin && fAngle < 180 - fUprightWithin;
}

}  // namespace

// ---- Drag source

unsigned UI_Com_DragFuncBase::kinds() const { return DRAG_KINDS; }

void UI_Com_DragFuncBase::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  if (eKind == PointerEvent::BeginDrag) OnBeginDrag(kEvent);
  else if (eKind == PointerEvent::Drag) OnDrag(kEvent);
  else OnEndDrag(kEvent);
}

void UI_Com_DragFuncBase::_fixDragConflict(const PointerEvent& data) {
  m_bDragEnable = GoesSideways(data, m_fUprightWithin) == m_bHorizontalDraging;
  m_kPresentOther = m_kOtherDragObject ? m_kOtherDragObject.get() : object().findAbove<ScrollPane>();
  if (m_kPresentOther) m_kPresentOther->enable(!m_bDragEnable);
}

void UI_Com_DragFuncBase::_dragOther(PointerEvent::Kind eKind, PointerEvent& kData) {
  if (m_kPresentOther && m_kPresentOther->enabled()) handOn(*m_kPresentOther, eKind, kData);
}

bool UI_Com_DragFuncBase::_belongsToOther(PointerEvent::Kind eKind, PointerEvent& kData) {
  if (!m_bDragEnable && m_bUseNestingDrag) _dragOther(eKind, kData);
  return !m_bDragEnable;
}

bool UI_Com_DragFuncBase::_onBeginDrag(PointerEvent& eventData) {
  if (m_bUseNestingDrag) _fixDragConflict(eventData);
  if (_belongsToOther(PointerEvent::BeginDrag, eventData) || !m_kDragingNode) return false;
  _showDragingNode();
  _updateDragingPosition(eventData);
  return true;
}

bool UI_Com_DragFuncBase::_onDrag(PointerEvent& eventData) {
  if (_belongsToOther(PointerEvent::Drag, eventData) || !m_kDragingNode) return false;
  _updateDragingPosition(eventData);
  return true;
}

bool UI_Com_DragFuncBase::_onEndDrag(PointerEvent& eventData) {
  if (_belongsToOther(PointerEvent::EndDrag, eventData)) return false;
  if (m_bUseNestingDrag && m_kPresentOther) m_kPresentOther->enable(true);
  if (!m_kDragingNode) return false;
  _hideDragingNode();
  return true;
}

void UI_Com_DragFuncBase::_showDragingNode() {
  UI_Helper::SetActive(m_kDragingNode, true);
  UI_Helper::Tween_Shake(m_kDragingNode, 0.2f);
}

void UI_Com_DragFuncBase::_hideDragingNode() { UI_Helper::SetActive(m_kDragingNode, false); }

void UI_Com_DragFuncBase::_updateDragingPosition(const PointerEvent& eventData) {
  followPointer(m_kDragingNode->object(), object(), eventData);
}

// ---- Drop area

unsigned UI_Com_DropAreaBase::kinds() const { return PointerEvent::Drop | PointerEvent::Enter | PointerEvent::Exit; }

void UI_Com_DropAreaBase::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  if (eKind == PointerEvent::Drop) OnDrop(kEvent);
  else if (eKind == PointerEvent::Enter) OnPointerEnter(kEvent);
  else OnPointerExit(kEvent);
}

// ---- Scroll pane in a scroll pane

void UI_Com_NestedScrollRect::created() {
  m_kCurScrollView = object().find<ScrollPane>();
  if (!m_kAnotherScrollRect && object().parent()) m_kAnotherScrollRect = object().parent()->findAbove<ScrollPane>();
}

unsigned UI_Com_NestedScrollRect::kinds() const { return DRAG_KINDS; }

void UI_Com_NestedScrollRect::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  if (!m_kCurScrollView || !m_kAnotherScrollRect) return;
  ScrollPane &kOwn = *m_kCurScrollView, &kOuter = *m_kAnotherScrollRect;
  if (kOuter.enabled()) handOn(kOuter, eKind, kEvent);
  if (eKind == PointerEvent::EndDrag) {
    kOwn.enable(true);
    kOuter.enable(true);
  } else if (eKind == PointerEvent::Drag) {
    const bool bOwn = GoesSideways(kEvent) != m_bIsUpAndDown;
    ScrollPane &kMoved = bOwn ? kOwn : kOuter, &kResting = bOwn ? kOuter : kOwn;
    kResting.enable(false);
    if (kMoved.enabled()) return;
    kMoved.enable(true);
    kMoved.pointer(PointerEvent::BeginDrag, kEvent);  // a pane forgets its drag while it is off
  }
}

/*
 * Shows the wanted drag with a looping finger, and meanwhile takes the player's own drag and
 * judges where it ends. The page and its response each keep paths to objects of other screens and
 * repeat their search until they have found what they need. The player's drag starts only inside
 * the start area, and a drop counts only inside the target area; it is then handed to the real
 * drop area, and the result stays true until the next ReUse. Hiding the page forgets what both
 * have found.
 */
#include "ui/framework/shell/tutorial_drag.h"

#include "core/debug/debug.h"
#include "core/shared/time_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Tutorial_DragResponse)
PLATFORM_CLASS(UI_Page_Tutorial_Drag)

namespace {

constexpr float SECONDS_BETWEEN_SEARCHES = 0.5f;

Vec2 ScreenPoint(const SceneObject& kObject) {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  const Vec3 kPlace = kObject.worldPosition();
  // Without a world or its UI camera the world position itself serves as the screen point.
  const Vec3 kPoint = kWorld && kWorld->m_kUICamera ? kWorld->m_kUICamera->toScreen(kPlace) : kPlace;
  return {kPoint.x, kPoint.y};
}

// Its right and upper edge belong to it.
bool IsInside(Vec2 kPoint, const WidgetRect& kRect) {
  // The rectangle is taken as centred on its object: at x 100 with a width of 40 it reaches from
  // 80 to 120, where 120 is inside and 80 is not.
  const Vec2 kSize = kRect.size(), kCorner = ScreenPoint(kRect.object()) - kSize * 0.5f;
  return kCorner.x < kPoint.x && kPoint.x <= kCorner.x + kSize.x && kCorner.y < kPoint.y &&
         kPoint.y <= kCorner.y + kSize.y;
}

}  // namespace

// ---- The player's drag

void UI_Com_Tutorial_DragResponse::Init(const std::string& kDragNodePath, const std::string& kDropAreaPath,
                                        const std::string& kFormAreaPath, const std::string& kToAreaPath, int iParam1) {
  m_kDragNodePath = kDragNodePath;
  m_kDropAreaPath = kDropAreaPath;
  m_kFormAreaPath = kFormAreaPath;
  m_kToAreaPath = kToAreaPath;
  m_iParam1 = iParam1;
  // Has to come before the search, which leaves alone whatever is already held and would keep the
  // objects of the old paths.
  ReUse();
  _findNodes();
}

void UI_Com_Tutorial_DragResponse::ReUse() {
  m_bResult = false;
  m_kFormArea = m_kToArea = nullptr;
  m_kDragingNode = nullptr;
  m_kDropArea = nullptr;
}

bool UI_Com_Tutorial_DragResponse::IsFindNode() const {
  return m_kFormArea && m_kToArea && m_kDragingNode && m_kDropArea;
}

void UI_Com_Tutorial_DragResponse::_findNodes() {
  // Noted even if the search fails, so that frame() waits before the next one: after a miss at
  // 10.0 it tries again in the first frame later than 10.5.
  m_fLastFindNodeTime = UT_TimeManager::ProcessTime();
  const auto FindRect = [](const std::string& kPath) -> WidgetRect* {
    const SceneObject* kObject = findObject(kPath);
    return kObject ? rectOf(*kObject) : nullptr;
  };
  // Each of the four is looked up only while it is missing, so a repeated search keeps what
  // earlier ones found and warns just about the rest.
  if (!m_kFormArea && !(m_kFormArea = FindRect(m_kFormAreaPath))) GS_Debug::LogWarning("Drag Form Area Is Null.");
  if (!m_kToArea && !(m_kToArea = FindRect(m_kToAreaPath))) GS_Debug::LogWarning("Drag To Area Is Null.");
  if (!m_kDragingNode) {
    const SceneObject* kNode = findObject(m_kDragNodePath, /*alsoOff=*/true);  // a ghost is off until it is dragged
    if (!kNode) GS_Debug::LogWarning("Can not found the 'DragNode' at path:", m_kDragNodePath);
    else if ((m_kDragingNode = kNode->find<UI_Com_DragNodeBase>())) m_kDragingNode->ReUse();
    else GS_Debug::LogWarning("Can not found 'DragNode' component on ", kNode->name);
  }
  if (!m_kDropArea) {
    const SceneObject* kArea = findObject(m_kDropAreaPath);
    m_kDropArea = kArea ? kArea->find<UI_Com_DropAreaBase>() : nullptr;
    if (!m_kDropArea) GS_Debug::LogWarning("Can not found 'DropArea' component.");
  }
}

void UI_Com_Tutorial_DragResponse::frame() {
  if (!IsFindNode() && UT_TimeManager::ProcessTime() > m_fLastFindNodeTime + SECONDS_BETWEEN_SEARCHES) _findNodes();
}

unsigned UI_Com_Tutorial_DragResponse::kinds() const {
  return PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag | PointerEvent::Drop;
}

void UI_Com_Tutorial_DragResponse::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  if (eKind == PointerEvent::BeginDrag) _onBeginDrag(kEvent);
  else if (eKind == PointerEvent::Drag) _onDrag(kEvent);
  else if (eKind == PointerEvent::EndDrag) _onEndDrag(kEvent);
  else if (eKind == PointerEvent::Drop) _onDrop(kEvent);
}

void UI_Com_Tutorial_DragResponse::_onBeginDrag(PointerEvent& kEvent) {
  if (!IsFindNode() || !IsInside(kEvent.position, *m_kFormArea)) return;
  if (m_iParam1 == 0) return handOn(*m_kDragingNode, PointerEvent::BeginDrag, kEvent);
  // Being on also marks the drag as begun. If it started outside the start area, a node that was
  // off stays off, and _onDrag and _onDrop then ignore it.
  UI_Helper::SetActive(m_kDragingNode, true);
  UI_Helper::Tween_Shake(m_kDragingNode, 0.2f);
  m_kDragingNode->SetData(m_iParam1);
}

void UI_Com_Tutorial_DragResponse::_onDrag(PointerEvent& kEvent) {
  if (!IsFindNode()) return;
  if (m_iParam1 == 0) return handOn(*m_kDragingNode, PointerEvent::Drag, kEvent);
  if (m_kDragingNode->object().on()) followPointer(m_kDragingNode->object(), m_kDragingNode->object(), kEvent);
}

void UI_Com_Tutorial_DragResponse::_onEndDrag(PointerEvent& kEvent) {
  // Asks for the drag node alone, since ending a drag uses neither the areas nor the drop area.
  if (!m_kDragingNode) return;
  if (m_iParam1 == 0) handOn(*m_kDragingNode, PointerEvent::EndDrag, kEvent);
  else UI_Helper::SetActive(m_kDragingNode, false);
}

void UI_Com_Tutorial_DragResponse::_onDrop(PointerEvent& kEvent) {
  // The drop has to arrive before the end of the drag: with a parameter other than 0, _onEndDrag
  // switches the node off, and the test of on() would then refuse the drop.
  if (!IsFindNode() || !m_kDragingNode->object().on() || !IsInside(kEvent.position, *m_kToArea)) return;
  // The pointer was taken by this component, so the event must name the real node before the drop
  // area reads it.
  kEvent.dragged = m_kDragingNode->object();
  m_kDropArea->OnDrop(kEvent);
  m_bResult = true;
}

// ---- The finger that shows the way

void UI_Page_Tutorial_Drag::ReUse() {
  m_kFormNodePath.clear();
  m_kToNodePath.clear();
  m_kFormNode = m_kToNode = nullptr;
  m_fLastFindNodeTime = 0;
  // The finger's motion loops without end and would otherwise run on towards the old target.
  killMotions(*m_kFinger);
}

void UI_Page_Tutorial_Drag::InitDragResponse(const std::string& kDragNodeComPath, const std::string& kDropAreaComPath,
                                             const std::string& kFormAreaPath, const std::string& kDropAreaPath,
                                             int iParam1) {
  m_kDragResponse->Init(kDragNodeComPath, kDropAreaComPath, kFormAreaPath, kDropAreaPath, iParam1);
}

void UI_Page_Tutorial_Drag::SetData(const std::string& kFormNodePath, const std::string& kToNodePath) {
  m_kFormNodePath = kFormNodePath;
  m_kToNodePath = kToNodePath;
  _findNodes();
}

void UI_Page_Tutorial_Drag::_findNodes() {
  m_fLastFindNodeTime = UT_TimeManager::ProcessTime();
  const auto Mark = [](Ref<SceneObject>& kNode, const std::string& kPath, WidgetRect& kMark) {
    if (!kNode) kNode = findObject(kPath);
    // Each mark appears as soon as its own node is found; the finger needs both.
    UI_Helper::SetActive(kMark, static_cast<bool>(kNode));
    if (!kNode) return GS_Debug::LogWarning("Can't find drag node ", kPath);
    const Vec2 kPoint = ScreenPoint(*kNode);
    // Taken at the time of the search. Once both nodes are found frame() stops searching, so the
    // marks do not follow a node that moves later.
    kMark.place = {kPoint.x, kPoint.y, 0};
  };
  Mark(m_kFormNode, m_kFormNodePath, *m_kEffectForm);
  Mark(m_kToNode, m_kToNodePath, *m_kEffectTo);
  UI_Helper::SetActive(m_kFinger, IsFindNode());
  if (!IsFindNode()) return;
  killMotions(*m_kFinger);
  // The start has to be set before the motion is made, as each round of the loop begins again from
  // there.
  m_kFinger->place = m_kEffectForm->place;
  placeTo(*m_kFinger, {m_kEffectTo->place.x, m_kEffectTo->place.y}, 1.5f).ease(Ease::OutQuad).loop(Loop::Restart);
}

void UI_Page_Tutorial_Drag::frame() {
  if (!IsFindNode() && UT_TimeManager::ProcessTime() > m_fLastFindNodeTime + SECONDS_BETWEEN_SEARCHES) _findNodes();
}

void UI_Page_Tutorial_Drag::Hide() {
  ReUse();
  m_kDragResponse->ReUse();
  UI_Page_Tutorial_Base::Hide();
}

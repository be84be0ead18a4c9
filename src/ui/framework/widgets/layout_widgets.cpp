#include "ui/framework/widgets/layout_widgets.h"

#include "platform/ground/description/class_registration.h"
#include "platform/motion/emitter.h"
#include "platform/motion/motion.h"

using namespace platform;

PLATFORM_CLASS(UI_RadialLayout_Movement)
PLATFORM_CLASS(UI_RightAngleLineNode)
PLATFORM_CLASS(UI_FitterByOther)
PLATFORM_CLASS(UI_ParticleSystem_SortLayer)

void UI_RadialLayout_Movement::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  if (eKind != PointerEvent::Drag) return;
  RingLayout& kRing = *m_kRadiaLayout;
  killMotions(kRing);
  const float fTurn = kEvent.movement.x * m_fMoveSpeed;
  const float fTarget = m_bMoveReverse ? kRing.startAngle - fTurn : kRing.startAngle + fTurn;
  valueTo(
    kRing, [&kRing] { return kRing.startAngle; }, [&kRing](float v) { kRing.setStartAngle(v); }, fTarget, 0.8f)
    .ease(Ease::OutElastic, 0.5f, -0.3f);
}

void UI_RightAngleLineNode::frame() {
  m_kLineObject->enable(m_kParentNode);
  if (!m_kParentNode) return;
  const SceneObject& kLine = m_kLineObject->object();
  const float k = kLine.worldMatrix().inverse().m[0];
  const auto seenFromLine = [&](const Ref<SceneObject>& kNode) {
    const Vec3 kPoint = kNode->worldPosition() * k - kLine.worldPosition() * k;
    return Vec3{kPoint.x, kPoint.y, 0};
  };
  const Vec3 kStart = seenFromLine(m_kStartNode), kEnd = seenFromLine(m_kParentNode->m_kEndNode);
  const float fTurn = kStart.x + 0.8f * (kEnd.x - kStart.x);
  m_kLineObject->setCount(4);
  m_kLineObject->setPoint(0, kStart);
  m_kLineObject->setPoint(1, {fTurn, kStart.y, 0});
  m_kLineObject->setPoint(2, {fTurn, kEnd.y, 0});
  m_kLineObject->setPoint(3, kEnd);
}

void UI_FitterByOther::Fitter() {
  WidgetRect* kRect = rectOf(object());
  if (!kRect || !m_kOtherRectTransform) return;
  const Vec2 kSize = m_kOtherRectTransform->size() + m_kBoarder;
  if (kSize == kRect->size()) return;
  kRect->setSize(kSize);
  layoutLater(*kRect);
}

void UI_ParticleSystem_SortLayer::_readSortLayer() { m_iSortLayer = lowestEmitterOrder(object()); }

void UI_ParticleSystem_SortLayer::SetSortLayer(int iSortLayer) {
  setEmitterOrder(object(), iSortLayer);
  _readSortLayer();
}

/*
 * Opens and closes a ring by driving shares between 0 and 1 into the layout's angles and radius
 * and the disc's scale. Open and Close first end what still moves, then start their motions; the
 * end of the closing motion calls Shut, which switches the node off and tells the listeners.
 */
#include "ui/framework/widgets/ring_picker.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_RingPicker)

namespace {

constexpr float SPREAD_SECONDS = 0.8f, GROW_SECONDS = 0.2f, FADE_SECONDS = 0.5f;
constexpr float FULL_TURN = 360;

// From one share to another, written at once and then in each step.
MotionRef Drive(Component& kOwner, float fFrom, float fTo, float fSeconds, const std::function<void(float)>& kWrite) {
  // Sets the start state now, so the old one does not show until the motion's first step.
  kWrite(fFrom);
  return valueTo(kOwner, [fFrom] { return fFrom; }, kWrite, fTo, fSeconds);
}

}  // namespace

void UI_RingPicker::Open() {
  _endMotions();
  m_bOpen = true;
  UI_Helper::SetActive(m_kUINode, true);
  if (m_eStyle == Unroll) FadeIn(*m_kUINode, FADE_SECONDS);
  _spreadTo(0, 1, SPREAD_SECONDS);
  _growTo(0, 1);
}

void UI_RingPicker::Close() {
  // A second Close must not start the closing again.
  if (!m_bOpen) return;
  _endMotions();
  m_bOpen = false;
  if (m_eStyle == Fan) _growTo(1, 0);
  // In a Fan, folding and shrinking take the same 0.2 seconds, so Shut cuts neither short.
  MotionRef kLeaving = m_eStyle == Fan ? _spreadTo(1, 0, GROW_SECONDS) : FadeOut(*m_kUINode, FADE_SECONDS);
  kLeaving.whenDone([this] { Shut(); });
}

void UI_RingPicker::Shut() {
  _endMotions();
  m_bOpen = false;
  UI_Helper::SetActive(m_kUINode, false);
  // Fired last, so a listener may call Open again.
  onShut.fire();
}

void UI_RingPicker::_endMotions() {
  // Spreading and growing belong to this component, fading to the node; both need stopping.
  killMotions(*this);
  killMotions(*m_kUINode);
}

void UI_RingPicker::_spread(float fShare) {
  // Half open, a Fan sets the angles 180 and 0. An Unroll at a quarter starts at 270 and spans 90,
  // and reaches start 0 and span 360 at the end.
  if (m_eStyle == Fan) return m_kRadialLayout->setAngles(FULL_TURN * fShare, 0);
  m_kRadialLayout->setStartAngle(FULL_TURN * (1 - fShare));
  m_kRadialLayout->setAngles(0, FULL_TURN * fShare);
}

MotionRef UI_RingPicker::_spreadTo(float fFrom, float fTo, float fSeconds) {
  return Drive(*this, fFrom, fTo, fSeconds, [this](float fShare) { _spread(fShare); });
}

void UI_RingPicker::_growTo(float fFrom, float fTo) {
  Drive(*this, fFrom, fTo, GROW_SECONDS, [this](float fShare) {
    m_kRadialLayout->setRadius(m_fRadius * fShare);
    m_kImage_BackGround->setScale({fShare, fShare, fShare});
  });
}

#include "battle/units/input/unit_selector.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/gestures.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/pointer.h"
#include "presentation/camera/camera_controller.h"
#include "ui/battle/hero/skill_executor.h"
#include "ui/framework/widgets/touch_targets.h"

#include <algorithm>
#include <optional>

using namespace platform;

// Takes the player's gestures on the battlefield and the main map, drops those that land on the interface, and hands
// the others on: taps and long presses to the selector, the rest to the game camera. The clear sheet of the hero's
// executor covers the whole field, so taps, drags and the wheel on it count too.
//
// A tap waits for the next frame, so that a double tap can take it back. It still means the foe on whom the finger came
// down.
class LC_GestureDispatcher : public Component, public GestureListener {
public:
  void switchedOn() override;
  void switchedOff() override;
  void frame() override;

  void press(Vec2 kPosition) override;
  void tap(Vec2 kPosition) override;
  void doubleTap(Vec2 kPosition) override;
  void longPress(Vec2 kPosition) override;
  void drag(GesturePhase ePhase, Vec2 kPosition, Vec2 kDelta) override;
  void pinch(GesturePhase ePhase, float fDelta) override;
  void twist(GesturePhase ePhase, float fDegrees) override;

  Ref<LC_UnitSelector> m_kUnitSelector;
  Ref<RD_CameraController_RTS> m_kCameraController;

private:
  struct WaitingTap {
    Vec2 m_kPosition;
    std::vector<uint32_t> m_kPressedEnemyIDs;
    bool m_bIsNew = true;  // in its first frame
  };
  void _endLongPress();

  bool m_bIsLongPressed = false, m_bIsDraging = false;
  std::vector<uint32_t> m_kPressedEnemyIDs;  // of the last press on the field
  std::optional<WaitingTap> m_kLastSingleTapGesture;
  double m_fLastLongPressTime = 0;  // when it ended

  BOOST_DESCRIBE_CLASS(LC_GestureDispatcher, (Component), (m_kUnitSelector, m_kCameraController), (), ())
};

PLATFORM_CLASS(LC_GestureDispatcher)

namespace {

constexpr float QUIET_AFTER_LONG_PRESS = 0.2f;  // seconds

// Nothing lies over the field there but that sheet.
bool IsOnField(Vec2 kPosition) {
  const SceneObject* kTopmost = widgetAt(kPosition);
  return !kTopmost || (kTopmost->findAbove<UI_Sys_FightHeroSkillExecutor>() && kTopmost->find<UI_Empty4Raycast>());
}

// The wheel also zooms where a sign of the world stands under the pointer, such as a land's button.
bool TurnsTheView(GesturePhase ePhase) {
  const Vec2 kPosition = single<Input>().pointer();
  if (ePhase == GesturePhase::Ended || IsOnField(kPosition)) return true;
  const Canvas* kCanvas = widgetAt(kPosition)->findAbove<Canvas>();
  return kCanvas && kCanvas->kind == Canvas::World;
}

bool OneFingerDown() {
  const auto kIsDown = [](const Touch& kTouch) { return kTouch.phase != TouchPhase::Ended; };
  return std::ranges::count_if(single<Input>().touches(), kIsDown) == 1;
}

}  // namespace

void LC_GestureDispatcher::switchedOn() { single<Gestures>().listen(*this); }
void LC_GestureDispatcher::switchedOff() { single<Gestures>().forget(*this); }

void LC_GestureDispatcher::frame() {
  if (m_bIsLongPressed && !OneFingerDown()) _endLongPress();
  if (!m_kLastSingleTapGesture || std::exchange(m_kLastSingleTapGesture->m_bIsNew, false)) return;
  if (UT_TimeManager::ProcessTime() <= m_fLastLongPressTime + QUIET_AFTER_LONG_PRESS) return;
  const WaitingTap kTap = *std::exchange(m_kLastSingleTapGesture, std::nullopt);
  m_kUnitSelector->OnTapGesture(kTap.m_kPosition, kTap.m_kPressedEnemyIDs);
}

void LC_GestureDispatcher::press(Vec2 kPosition) {
  m_kPressedEnemyIDs.clear();
  if (!widgetAt(kPosition)) m_kPressedEnemyIDs = m_kUnitSelector->EnemiesUnder(kPosition);
}

void LC_GestureDispatcher::tap(Vec2 kPosition) {
  m_kLastSingleTapGesture.reset();
  if (IsOnField(kPosition)) m_kLastSingleTapGesture = WaitingTap{kPosition, m_kPressedEnemyIDs};
}

void LC_GestureDispatcher::doubleTap(Vec2 kPosition) {
  m_kLastSingleTapGesture.reset();
  if (!widgetAt(kPosition)) m_kUnitSelector->OnDoubleTapGesture(kPosition);
}

// Without soldiers to place, who rests before he drags still moves the view.
void LC_GestureDispatcher::longPress(Vec2 kPosition) {
  if (!m_kUnitSelector->HaveSelectUnit()) return;
  if (m_bIsDraging || m_bIsLongPressed || widgetAt(kPosition)) return;
  m_bIsLongPressed = true;
  m_kUnitSelector->StartHoldUnits(kPosition);
}

void LC_GestureDispatcher::_endLongPress() {
  m_bIsLongPressed = false;
  m_kUnitSelector->EndHoldUnits();
  m_fLastLongPressTime = UT_TimeManager::ProcessTime();
  m_kLastSingleTapGesture.reset();
}

// Over the interface no drag begins or goes on. Its end passes, or the next one would go on with it.
void LC_GestureDispatcher::drag(GesturePhase ePhase, Vec2 kPosition, Vec2 kDelta) {
  if (ePhase != GesturePhase::Ended && !IsOnField(kPosition)) return;
  m_bIsDraging = ePhase != GesturePhase::Ended;
  if (m_bIsLongPressed && m_bIsDraging) m_kUnitSelector->OnDragGesture(kPosition);
  else if (m_kCameraController) m_kCameraController->OnDragGesture(ePhase, kDelta);
}

void LC_GestureDispatcher::pinch(GesturePhase ePhase, float fDelta) {
  if (m_kCameraController && TurnsTheView(ePhase)) m_kCameraController->OnPinchGesture(ePhase, fDelta);
}

void LC_GestureDispatcher::twist(GesturePhase ePhase, float fDegrees) {
  if (m_kCameraController && TurnsTheView(ePhase)) m_kCameraController->OnTwistGesture(ePhase, fDegrees);
}

/*
 * Looks along a ray through the cross-hair five times a second and writes what it finds on the
 * labels. Expanding the panel first gives map objects something that the ray can hit; then each
 * refresh searches anew, colours the cross-hair and fills the texts. The object found is the only
 * thing passed from the search to the display, and null there means no target.
 */
#include "tools/overlays/mfo_debug.h"

#include "maps/objects/mfo.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_MFODebug)

namespace {

constexpr float REFRESH_SECONDS = 0.2f;
constexpr float RAY_LENGTH = 1000, AIMING_RADIUS = 1;
// With all bits set, the ray leaves out no layer.
constexpr uint32_t ALL_LAYERS = ~0u;
constexpr Color LOCKED{0, 1, 0, 1}, NOT_LOCKED{1, 0, 0, 1};

// Counts of 2 for A and 1 for B become "(2)A (1)B". The gap is a no-break space, so a line does
// not wrap there.
std::string EventsText(const LC_MFO::EventCounts& kEvents) {
  std::string kText;
  for (const auto& [kName, iCount] : kEvents) {
    if (!kText.empty()) kText += "\u00A0";
    kText += "(" + std::to_string(iCount) + ")" + kName;
  }
  return kText;
}

// The game needs no collider on a map object. Each gets one for the ray, which stops nobody.
void MakeMapObjectsAimable() {
  for (int iScene = 0; iScene < sceneCount(); ++iScene)
    for (const SceneObject* kTop : topLevelObjects(iScene))
      for (const LC_MFO* kMFO : kTop->findBelow<LC_MFO>()) {
        // An object with a collider of its own keeps it. This also lets the function run at each
        // expansion: those done before are passed over, and objects that have come since get their
        // ball.
        if (kMFO->object().find<Collider>()) continue;
        Collider& kBall = kMFO->object().add<Collider>();
        kBall.shape = ColliderShape::Sphere;
        kBall.radius = AIMING_RADIUS;
        kBall.trigger = true;
      }
}

}  // namespace

void UI_Sys_MFODebug::OnShow() {
  UI_Base::OnShow();
  m_kTimer_Update.Init(REFRESH_SECONDS);
  PlayAnimation(AnimationName::UI_MINIMIZE, 0);
}

float UI_Sys_MFODebug::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_MINIMIZE) m_kNode_Expand->switchTo(false);
  if (eAnimationName == AnimationName::UI_MAXIMIZE) {
    m_kNode_Expand->switchTo(true);
    MakeMapObjectsAimable();
  }
  return 0;
}

void UI_Sys_MFODebug::OnBtn_Switch() {
  PlayAnimation(m_kNode_Expand->on() ? AnimationName::UI_MINIMIZE : AnimationName::UI_MAXIMIZE, 0);
}

void UI_Sys_MFODebug::frame() {
  // The order counts: while the panel is collapsed, the timer is not even asked.
  if (!m_kNode_Expand->on() || !m_kTimer_Update.IsExpire()) return;
  _lockMFO();
  m_kImage_MFOLocker->color = m_kMonitorMFO ? LOCKED : NOT_LOCKED;
  _refreshUI();
}

void UI_Sys_MFODebug::_lockMFO() {
  // Cleared first, so that a missing camera or a ray without a hit shows no target instead of the
  // last one.
  m_kMonitorMFO = nullptr;
  const Camera* kCamera = mainCamera();
  if (!kCamera) return;
  // The world position of the cross-hair serves as the screen point, with its depth dropped.
  const Vec3 kCrossHair = m_kImage_MFOLocker->object().worldPosition();
  const Ray kRay = kCamera->rayThrough({kCrossHair.x, kCrossHair.y});
  for (const Hit& kHit : single<Physics>().rayAll(kRay.from, kRay.direction, RAY_LENGTH, ALL_LAYERS)) {
    // The ray also hits things that are no map objects. They are skipped, and the search goes on
    // behind them.
    m_kMonitorMFO = kHit.object->find<LC_MFO>();
    if (m_kMonitorMFO) return;
  }
}

void UI_Sys_MFODebug::_refreshUI() {
  const LC_MFO* kMFO = m_kMonitorMFO;
  m_kLabel_MFOName->text = kMFO ? kMFO->object().name : "Not Set";
  m_kLabel_MFOStateType->text = kMFO ? enumText(kMFO->CurrentStateType()) : "";
  m_kLabel_MFORaceType->text = kMFO ? enumText(kMFO->m_eConfig_RaceType) : "";
  m_kLabel_MFOFactionID->text = kMFO ? enumText(kMFO->CurrentFactionType()) : "";
  m_kLabel_MFOSendEvent->text = kMFO ? EventsText(kMFO->SendEventMap()) : "";
  m_kLabel_MFORecvEvent->text = kMFO ? EventsText(kMFO->RecvEventMap()) : "";
}

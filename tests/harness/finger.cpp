/*
 * Plays one finger on the touch screen: each change of phase is fed to the input and followed by
 * one frame, so the game sees each step by itself. A tap takes two frames, a drag two more than
 * its slide.
 */
#include "harness/finger.h"

#include "platform/ground/system/input.h"
#include "platform/picture/camera.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/widget_rect.h"

using namespace platform;

void Finger::feed(Vec2 at, int phase) {
  m_at = at;
  single<Input>().feedTouch(0, static_cast<TouchPhase>(phase), at);
  m_run.frames(1);
}

void Finger::press(Vec2 at) { feed(at, static_cast<int>(TouchPhase::Began)); }
void Finger::moveTo(Vec2 at) { feed(at, static_cast<int>(TouchPhase::Moved)); }
void Finger::lift() { feed(m_at, static_cast<int>(TouchPhase::Ended)); }

void Finger::slideTo(Vec2 at, int frames) {
  // Kept because moveTo() changes m_at. From 0 to 8 in 4 frames it passes 2, 4, 6 and 8.
  const Vec2 from = m_at;
  for (int i = 1; i <= frames; ++i) moveTo(mix(from, at, static_cast<float>(i) / static_cast<float>(frames)));
}

void Finger::tap(Vec2 at) {
  press(at);
  lift();
}

void Finger::drag(Vec2 from, Vec2 to, int frames) {
  press(from);
  slideTo(to, frames);
  lift();
}

Vec2 Finger::middleOf(const SceneObject& widget) {
  const WidgetRect* rect = rectOf(widget);
  if (const Canvas* canvas = widget.findAbove<Canvas>(); canvas && canvas->kind == Canvas::World && mainCamera()) {
    const Vec2 middle = rect ? rect->rect().centre() : Vec2{};
    // Widgets on a world canvas lie in the scene, so their middle must go through the camera.
    return over(widget.worldMatrix().point({middle.x, middle.y, 0}));
  }
  return rect ? rect->screenRect().centre() : Vec2{widget.worldPosition().x, widget.worldPosition().y};
}

Vec2 Finger::over(Vec3 place) {
  const Vec3 point = mainCamera()->toScreen(place);
  return {point.x, point.y};
}

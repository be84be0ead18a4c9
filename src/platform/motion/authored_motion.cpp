/*
 * Turns the fields set by a template into one motion and keeps a MotionRef to it. The pose and
 * alpha found in created() are what rewind() goes back to. m_atStart tells a motion that has not
 * begun from one that has ended: play() starts a new motion only in the first case, and rewind()
 * sets the flag again.
 */
#include "platform/motion/authored_motion.h"

#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"
#include "platform/widgets/canvas.h"

namespace platform {

PLATFORM_CLASS(AuthoredMotion)

void AuthoredMotion::created() {
  m_start = object().pose();
  if (const FadeGroup* group = object().find<FadeGroup>()) m_startAlpha = group->alpha;
}

void AuthoredMotion::firstFrame() {
  if (playsOnStart) play();
}

MotionRef AuthoredMotion::begin() {
  SceneObject& moved = object();
  switch (kind) {
    case MotionKind::Move: return moveTo(moved, end, length);
    case MotionKind::Turn: return turnTo(moved, end, length);
    case MotionKind::Scale: return scaleTo(moved, end, length);
    case MotionKind::Path:
      return pathSpeed > 0 ? alongPath(moved, path, Space::Local, UnitsPerSecond{pathSpeed})
                           : alongPath(moved, path, Space::Local, length);
    case MotionKind::Fade: break;
  }
  FadeGroup* group = moved.find<FadeGroup>();
  return group ? fadeTo(*group, end.x, length) : MotionRef();
}

void AuthoredMotion::play() {
  m_paused = false;
  if (m_motion.running()) return m_motion.play();
  // Neither running nor at the start means that it has ended; only rewind() or restart() lets it
  // begin anew.
  if (!m_atStart) return;
  m_atStart = false;
  m_motion = begin().delay(delay).ease(ease, strength, period).loop(loopKind, loops ? endless : 1);
}

void AuthoredMotion::pause() {
  m_paused = true;
  m_motion.pause();
}

void AuthoredMotion::rewind() {
  m_motion.kill();
  m_atStart = true;
  // Only what this kind changes is put back, so rewinding a Fade leaves the object's place alone.
  if (FadeGroup* group = object().find<FadeGroup>(); group && kind == MotionKind::Fade) group->alpha = m_startAlpha;
  if (kind == MotionKind::Move || kind == MotionKind::Path) object().setPosition(m_start.position);
  if (kind == MotionKind::Turn) object().setRotation(m_start.rotation);
  if (kind == MotionKind::Scale) object().setScale(m_start.scale);
}

void AuthoredMotion::restart() {
  m_paused = false;
  if (m_motion.running()) return m_motion.restart();
  rewind();
  play();
}

}  // namespace platform

// A motion that a template file describes: idle until played, and always able to go back to where it began.
//
//   <AuthoredMotion kind="Move" end="0 20 0" length="0.6" ease="InOutSine" loops="true" loopKind="BackAndForth"/>
#pragma once

#include "platform/motion/object_motions.h"

namespace platform {

enum class MotionKind { Move, Turn, Scale, Path, Fade };
BOOST_DESCRIBE_ENUM(MotionKind, Move, Turn, Scale, Path, Fade)

class AuthoredMotion : public Component {
public:
  MotionKind kind = MotionKind::Move;
  Vec3 end;  // place relative to the parent, degrees or scale; Fade: x is the alpha
  float length = 1, delay = 0;
  Ease ease = Ease::OutQuad;
  float strength = usualOvershoot, period = 0;
  bool loops = false;
  Loop loopKind = Loop::Restart;
  std::vector<Vec3> path;  // relative to the parent
  float pathSpeed = 0;     // units a second; 0: the length counts
  bool playsOnStart = false;

  void play();  // begins, or goes on; nothing once it has ended
  void pause();
  void rewind();  // back to how the object was created
  void restart();
  bool playing() const { return m_motion.running() && !m_paused; }

  void created() override;
  void firstFrame() override;
  BOOST_DESCRIBE_CLASS(AuthoredMotion, (Component),
                       (kind, end, length, delay, ease, strength, period, loops, loopKind, path, pathSpeed,
                        playsOnStart),
                       (play, pause, rewind, restart), ())

private:
  MotionRef begin();
  Pose m_start;
  float m_startAlpha = 1;
  bool m_atStart = true;
  bool m_paused = false;
  MotionRef m_motion;
};

}  // namespace platform

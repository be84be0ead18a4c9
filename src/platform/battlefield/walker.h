// Takes its object along a path. The object needs to move while hasPath() || !stopped().
//
// A path ends on the exact point asked for, or on the nearest place that can be reached. Walkers step every
// 0.02 s in view and once a second out of view; each step covers the whole time since the last one.
//
// In steps of up to 0.1 s it goes round those who stand in its way; longer ones look at nobody. While it is stuck,
//   after 0.5 s it shoves those who yield, if it may (mayShoveFor);
//   after 1 s it gives up its path, if somebody still stands ahead whom it does not shove;
//   after 2 s it slips through those who walk too, for a second.
// The rest is up to those who sent it.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

namespace platform {

class Walker : public Component {
public:
  float walkSpeed = 1, runSpeed = 2;  // for the game to choose from
  float preferredSpeed = 0;           // the speed it moves with; at 0 it keeps its path and stands
  float maxTurn = 0;                  // degrees a second; 0: at once
  float radius = 0.3f;
  uint32_t modes = 0;         // move modes, as the grid's obstacles are closed to
  bool faceVelocity = false;  // on by moveTo and follow, off by stop
  bool shoves = false;        // goes round immovable bodies only, and leaves the others to its mass
  bool inView = true;
  float interval = 0.02f;
  double lastStep = 0;

  void moveTo(Vec3 target);                      // replaces any path
  void follow(const std::vector<Vec3>& points);  // straight from point to point, without a search
  void stop();
  void mayShoveFor(float seconds);  // where it finds no way round those who stand
  bool hasPath() const { return m_next < m_path.size(); }
  bool stopped() const { return m_stopped; }
  std::optional<Vec3> nextNode() const;

  void setHeightOffset(float);  // above the ground
  void resetClock();            // whenever the object is placed: no long step for the time before

  void created() override;
  void destroyed() override;
  void switchedOn() override;
  void switchedOff() override;

  BOOST_DESCRIBE_CLASS(Walker, (Component), (walkSpeed, runSpeed, maxTurn, radius, modes, shoves), (), ())

private:
  friend class Walking;
  void dropPath();

  std::vector<Vec3> m_path;  // from m_next on
  size_t m_next = 0;
  bool m_stopped = true;
  bool m_searched = false;       // the path came from the grid, so its corners may be cut
  Vec3 m_asked;                  // what the path was made for
  bool m_reachesTarget = false;  // and ends there, not at the nearest place
  Vec3 m_wanted;                 // what the search in the queue is for
  bool m_waiting = false;        // in the queue
  double m_searchedAt = 0;

  float m_heightOffset = 0;
  bool m_heightChanged = false;

  // Is it getting on? The way that was left when it last had, and the walking time since then.
  float m_wayLeft = 0, m_stuckFor = 0;
  float m_side = 1;         // to which hand it goes round those who stand,
  double m_sideUntil = 0;   // and until when it keeps to that
  double m_slipsUntil = 0;  // until then it passes through other walkers
  double m_mayShoveUntil = 0, m_shovesUntil = 0;
};

// The height that walkers stand on; without it, the terrain straight below.
void setGroundHeight(std::function<float(float x, float z)>);

}  // namespace platform

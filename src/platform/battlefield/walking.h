// The walking phase of a frame: searches are served in the order of the requests, then all walkers take their steps.
#pragma once

#include "platform/battlefield/from_west.h"
#include "platform/battlefield/grid_maps.h"
#include "platform/battlefield/walker.h"

namespace platform {

class Walking {
public:
  void advance();  // by the run
  float groundHeight(float x, float z) const;

  // Where a walker that is pushed from one place to another ends up: never in a cell that is closed to it.
  Vec3 pushed(const Walker*, Vec3 from, Vec3 to) const;
  // One that is thrown passes over no solid obstacle, however high it flies, but over all that only closes the way.
  Vec3 thrown(const Walker&, Vec3 from, Vec3 to) const;
  // There, or the nearest place where it may stand; with a home, of those from which it can walk there.
  Vec3 footing(const Walker&, Vec3 place, std::optional<Vec3> home = {}) const;
  Vec3 keptOnGrid(Vec3 from, Vec3 to) const;  // beyond the rim no obstacle is known: who is on the grid stays on it
  static bool walks(const Walker&);
  static bool slips(const Walker&);
  static float wayLeft(const Walker&);  // along the path, on the ground plane

  PathGrid* grid = nullptr;
  std::vector<Walker*> walkers;  // all of them, whether live or not
  std::function<float(float x, float z)> height;

  // For the walkers.
  void request(Walker&, Vec3 target);
  void follow(Walker&, const std::vector<Vec3>& points);
  void forget(Walker&);                            // what it waits for
  int nodesTaken() const { return m_nodesTaken; }  // in the last phase

private:
  static constexpr int nodesPerFrame = 20000;

  void serveRequests();
  void warnOutside(const Walker&);
  bool goStraight(Walker&, Vec3 target);
  void search(Walker&, Vec3 target);
  void setPath(Walker&, Vec3 asked, float leftBefore);
  const PathMap* mapOf(const Walker&) const;

  void step(Walker&, float seconds);
  void keepHeight(Walker&);
  void keepToWay(Walker&, const PathMap&, Vec3 place);
  Vec3 along(Walker&, Vec3 place, float way);
  Vec3 among(Walker&, Vec3 place, float way, float seconds);
  Vec3 clearOfWalls(const Walker&, Vec3 place) const;
  Vec3 pushedOn(const Walker&, Vec3 from, Vec3 to) const;
  Vec3 keptOut(uint32_t modes, float radius, Vec3 from, Vec3 to) const;  // of what is closed to these modes

  struct Standing {
    Room room;
    const SceneObject* object;
  };
  void gatherStanding();
  const Standing* standingAhead(const Walker&, Vec3 place, Vec2 direction) const;

  FromWest<Standing> m_standing;
  std::vector<Walker*> m_requests;
  PathSearch m_search;
  std::vector<Vec2> m_way;
  int m_nodesTaken = 0;
};

}  // namespace platform

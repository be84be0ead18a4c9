// The map on which walkers find their way: one for the run, fitted to every shown scene.
//
// Obstacles close cells to some move modes (bit masks, as the game numbers them). A walker keeps its radius away
// from them, but it can be thrown into one that is a trigger. Requests made while the grid is not ready wait until it
// is; without any grid, paths are straight.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class GridMaps;

struct GridSettings {
  Vec3 centre;
  int cellsX = 10, cellsZ = 10;
  float cell = 0.3f;
  float lower = 1, upper = 1;  // an obstacle counts where it reaches into this band about the ground
};

class PathGrid : public Component {
public:
  void fit(const GridSettings&);                       // not ready until initialise()
  void obstacles(uint32_t layers, uint32_t closedTo);  // once per run for each kind of obstacle
  void disable() { m_ready = false; }
  void initialise();  // reads the obstacles as they stand now; done on return
  bool ready() const { return m_ready; }
  bool closed(Vec3 place, uint32_t modes, float radius) const;  // to such a walker

  void switchedOn() override;
  void switchedOff() override;

  PathGrid();
  ~PathGrid() override;

  BOOST_DESCRIBE_CLASS(PathGrid, (Component), (), (), ())

private:
  friend class Walking;
  struct ObstacleKind {
    uint32_t layers, closedTo;
  };
  std::vector<ObstacleKind> m_obstacleKinds;
  std::unique_ptr<GridMaps> m_maps;
  bool m_ready = false;
  bool m_outsideLogged = false;  // since the last fit
};

}  // namespace platform

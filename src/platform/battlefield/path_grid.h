// The map on which walkers find their way: one for the run, fitted to every shown scene.
//
// Obstacles close cells to some move modes (bit masks, as the game numbers them). A walker keeps its radius away
// from them. Requests made while the grid is not ready wait until it is; without any grid, paths are straight.
#pragma once

#include "platform/ground/component.h"
#include "platform/ground/mathematics.h"

#include <cstdint>
#include <memory>

namespace platform {

struct GridSettings {
  Vec3 centre;
  int cellsX = 10, cellsZ = 10;
  float cell = 0.3f;
  float lower = 1, upper = 1;            // an obstacle counts where it reaches into this band about the ground
};

class PathGrid : public Component {
public:
  void fit(const GridSettings&);
  void obstacles(uint32_t layers, uint32_t closedTo);   // once per run for each kind of obstacle
  void disable(int msPerFrame = 0);
  void initialise(int msPerFrame = 0);                  // reads the obstacles as they stand now; done on return
  bool ready() const;

  void switchedOn() override;
  void switchedOff() override;

  PathGrid();
  ~PathGrid() override;

  BOOST_DESCRIBE_CLASS(PathGrid, (Component), (), (), ())

private:
  friend class Walking;
  struct State;
  std::unique_ptr<State> m_state;
};

}  // namespace platform

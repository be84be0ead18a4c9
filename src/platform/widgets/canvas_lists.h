// Turns what lies on the canvases into the lists that the picture draws, once a frame.
#pragma once

#include "platform/picture/canvas_list.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/visuals.h"

#include <deque>

namespace platform {

class CanvasLists {
public:
  void show();  // hands every canvas that shows something to the picture

private:
  struct Way {
    Standing standing;
    float alpha = 1;
    int clip = 0;
    Rect open;
  };  // open: what the clips leave, roughly
  void build(const Plane&, CanvasList&);
  void walk(const SceneObject&, const Way&);
  void enter(const SceneObject&, const Component&, unsigned parts, Way&);
  void add(Visual&, const Way&);
  Way wayTo(const Plane&);

  std::deque<CanvasList> m_lists;  // kept from frame to frame for their memory
  CanvasList* m_list = nullptr;
  const SceneObject* m_root = nullptr;
  bool m_onScreen = true;
};

}  // namespace platform

// All live layouts, from the outermost to the innermost.
#pragma once

#include "platform/widgets/layout.h"

#include <vector>

namespace platform {

class Layouts {
public:
  void add(Component& driver) { m_drivers.push_back(&driver); }  // a Layout or a HugContent
  void remove(Component& driver) { std::erase(m_drivers, &driver); }
  void run(const SceneObject* below = nullptr);  // whatever is due, there or everywhere

private:
  struct Due {
    Component* driver;
    int depth;
    bool hugs;
  };
  std::vector<Component*> m_drivers;
  std::vector<Due> m_due;
};

}  // namespace platform

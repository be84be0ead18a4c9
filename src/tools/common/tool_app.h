// The root of a tool scene in which units fight. There is no GameMain: this starts the services that battle code needs,
// all within its first frame, and steps them from then on. It stands before the scene's screens, which read the
// tables. The player's records are empty, and neither loaded nor saved.
#pragma once

#include "platform/ground/objects/component.h"

class ToolAPP : public platform::Component {
public:
  void firstFrame() final;  // without the game's data it ends the run with 1
  void frame() final;

protected:
  virtual void _onStart() = 0;  // the services are up
  virtual void _onUpdate() {}   // they have had their frame

private:
  static bool _startServices();

  BOOST_DESCRIBE_CLASS(ToolAPP, (platform::Component), (), (), ())
};

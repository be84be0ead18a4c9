// All routines of a run that wait, in the order in which they began to.
#pragma once

#include "platform/ground/objects/routine.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class Routines {
public:
  ~Routines();
  void beginFrame() { ++m_frame; }
  void resumeWaiting();
  void resumeAtEndOfFrame();

  std::shared_ptr<RoutineState> start(Component& host, Routine);
  void stopAll(Component& host);
  void endAll();

  void wait(Routine::promise_type&, float gameSeconds);  // 0: until the next frame
  void wait(Routine::promise_type&, std::unique_ptr<RoutineWait>);
  void waitForEndOfFrame(Routine::promise_type&);

private:
  struct Waiting {
    std::shared_ptr<RoutineState> routine;  // none once it went on
    Routine::Handle innermost;
    uint32_t since = 0;  // the frame in which it began
    double until = 0;    // game time
    std::unique_ptr<RoutineWait> request;
  };
  static void goOn(RoutineState&, Routine::Handle);

  std::vector<std::shared_ptr<RoutineState>> m_routines;
  std::vector<Waiting> m_waiting, m_waitingForEnd;
  uint32_t m_frame = 0;
};

}  // namespace platform

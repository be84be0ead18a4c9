// All background work of a run. What has finished becomes done at the start of a frame.
#pragma once

#include "platform/ground/system/background.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace platform {

class BackgroundWorks {
public:
  ~BackgroundWorks() { joinAll(); }
  std::shared_ptr<BackgroundWork> start(std::function<void()>);  // on the main thread
  void tellFinished();
  void joinAll();

private:
  class Work;
  void serve();

  std::vector<std::shared_ptr<Work>> m_inFlight;
  std::vector<std::thread> m_threads;
  std::mutex m_mutex;  // for all below
  std::condition_variable m_wake;
  std::deque<std::shared_ptr<Work>> m_queue;
  size_t m_idle = 0;
  bool m_closing = false;
};

}  // namespace platform

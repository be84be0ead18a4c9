// Work on another thread. Main-thread state is never touched by it; what it wrote is visible once done() is true.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace platform {

class BackgroundWork {
public:
  virtual ~BackgroundWork() = default;
  virtual bool done() const = 0;
  virtual void wait() = 0;
  virtual const std::string& error() const = 0;  // the text of an exception that ended the work; empty: none
};
std::shared_ptr<BackgroundWork> inBackground(std::function<void()>);

}  // namespace platform

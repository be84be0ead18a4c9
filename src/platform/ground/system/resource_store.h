// Every resource that somebody holds, and the asynchronous loads under way. Files are read and decoded on one
// loader thread; resources are finished and handed out at the start of a frame.
#pragma once

#include "platform/ground/system/background.h"
#include "platform/ground/system/resources.h"

#include <deque>
#include <map>
#include <mutex>
#include <utility>
#include <vector>

namespace platform {

class ResourceStore {
public:
  std::shared_ptr<void> load(const ResourceReader&, std::string_view path);
  std::shared_ptr<ResourceLoad> loadAsync(const ResourceReader&, std::string_view path);
  std::shared_ptr<void> readAhead(const ResourceReader&, std::string_view path);
  void beginFrame();  // finished loads become done

private:
  using Key = std::pair<const ResourceReader*, std::string>;
  class Load;
  class Making;
  struct Read {
    std::string file;
    std::shared_ptr<void> resource;
  };

  static std::string findFile(const ResourceReader&, std::string_view path);  // below the package; empty: none
  static Read read(const ResourceReader&, std::string_view path);
  std::shared_ptr<void> present(const ResourceReader&, std::string_view path);
  bool isPresent(const ResourceReader&, std::string_view path);
  std::shared_ptr<void> publish(const ResourceReader&, std::string_view path, const Read&);
  Read readOrTake(const ResourceReader&, std::string_view path);  // what was read ahead, if it is there
  void serveLoads();

  std::mutex m_mutex;  // for the resources: scripts load texts on other threads
  std::map<Key, std::weak_ptr<void>, std::less<>> m_resources;  // under the path asked for and the file's own
  struct Ahead {
    std::string file;
    std::weak_ptr<void> resource;
    bool damaged = false;
  };
  std::map<Key, Ahead, std::less<>> m_ahead;  // read, but not finished yet
  std::vector<std::shared_ptr<Load>> m_loads;
  int m_frame = 0;

  std::mutex m_queueMutex;
  std::deque<std::shared_ptr<Load>> m_queue;  // for the loader thread
  bool m_serving = false;
};

}  // namespace platform

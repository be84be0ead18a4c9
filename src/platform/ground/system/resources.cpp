/*
 * Reads things from the package and shares them by reader and path; the maps hold only weak
 * references, so a resource ends with its last holder. A load looks for a living resource, then
 * reads one or takes one read ahead, and publish() finishes and enters it. Asynchronous loads pass
 * through a queue to a loader that reads but does not publish; beginFrame() does that on the main
 * thread. m_mutex guards the maps, m_queueMutex the queue and m_serving.
 */
#include "platform/ground/system/resource_store.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/guarded.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <atomic>

namespace platform {

std::shared_ptr<TextResource> ResourceKind<TextResource>::read(const std::string&, std::span<const uint8_t> bytes) {
  return std::make_shared<TextResource>(TextResource{std::string(bytes.begin(), bytes.end())});
}

std::shared_ptr<void> loadResource(const ResourceReader& reader, std::string_view path) {
  return single<ResourceStore>().load(reader, path);
}

std::shared_ptr<ResourceLoad> loadResourceAsync(const ResourceReader& reader, std::string_view path) {
  return single<ResourceStore>().loadAsync(reader, path);
}

std::shared_ptr<void> readResourceAhead(const ResourceReader& reader, std::string_view path) {
  return single<ResourceStore>().readAhead(reader, path);
}

// The loader writes read before it sets isRead, and the main thread looks at read only once isRead
// is true. The result is set by the main thread alone.
class ResourceStore::Load : public ResourceLoad {
public:
  Load(const ResourceReader& kind, std::string_view asked, int now) : reader(kind), path(asked), since(now) {}
  bool done() const override { return m_done; }
  std::shared_ptr<void> result() const override { return m_result; }
  void finish(std::shared_ptr<void> result) {
    m_result = std::move(result);
    m_done = true;
  }

  const ResourceReader& reader;
  const std::string path;
  const int since;           // the frame that started it
  std::optional<Read> read;  // none: somebody held the resource
  std::atomic<bool> isRead = false;

private:
  std::shared_ptr<void> m_result;
  bool m_done = false;
};

// What this thread reads or finishes at the moment. Its fields may name further resources, but not that one again.
class ResourceStore::Making {
public:
  explicit Making(Key key) { present.push_back(std::move(key)); }
  ~Making() { present.pop_back(); }
  Making(const Making&) = delete;
  static bool has(const Key& key) { return std::ranges::find(present, key) != present.end(); }

private:
  static thread_local std::vector<Key> present;
};
thread_local std::vector<ResourceStore::Key> ResourceStore::Making::present;

// Gives an empty string for no file, and also for an empty path, one from the root or one with
// ".." anywhere. Endings go first: for a text, "intro" tries intro.txt, intro.xml, intro.lua and
// intro.csv, then intro itself.
std::string ResourceStore::findFile(const ResourceReader& reader, std::string_view path) {
  if (path.empty() || path.front() == '/' || path.find("..") != std::string_view::npos) return {};
  const std::string file = packageFolder() + "/" + std::string(path);
  const auto isFile = [](const std::string& name) {
    std::error_code failure;
    return std::filesystem::is_regular_file(name, failure);
  };
  for (const std::string_view ending : reader.endings)
    if (isFile(file + std::string(ending))) return file + std::string(ending);
  return isFile(file) ? file : std::string();
}

// Neither finishes nor shares, so the loader thread can call it. An empty file name in the result
// means missing; a file name without a resource means damaged.
ResourceStore::Read ResourceStore::read(const ResourceReader& reader, std::string_view path) {
  Read read{findFile(reader, path), nullptr};
  if (read.file.empty()) return read;
  const std::string name = read.file.substr(packageFolder().size() + 1);
  std::string why;
  const Making making(Key(&reader, path));
  try {
    if (const auto bytes = readBytes(read.file)) read.resource = reader.read(name, *bytes);
  } catch (const std::exception& exception) {
    why = std::string(": ") + exception.what();
  }
  if (!read.resource) logMessage(LogKind::error, "Cannot read \"" + name + "\"" + why);
  return read;
}

std::shared_ptr<void> ResourceStore::present(const ResourceReader& reader, std::string_view path) {
  const std::lock_guard lock(m_mutex);
  // The reader's address is part of the key, so one path read as two kinds gives two objects.
  const auto place = m_resources.find(Key(&reader, path));
  return place == m_resources.end() ? nullptr : place->second.lock();
}

// For the loader thread. If it held the resource for a moment, it might be the last, and end it on its own thread.
bool ResourceStore::isPresent(const ResourceReader& reader, std::string_view path) {
  const std::lock_guard lock(m_mutex);
  const auto place = m_resources.find(Key(&reader, path));
  return place != m_resources.end() && !place->second.expired();
}

// Gives the resource that is already shared under the file's name, or shares the one just read.
std::shared_ptr<void> ResourceStore::publish(const ResourceReader& reader, std::string_view path, const Read& read) {
  if (!read.resource) return nullptr;
  // Two paths can mean one file: while the object loaded as "intro" lives, "intro.txt" finds it
  // here and drops its own reading.
  std::shared_ptr<void> resource = present(reader, read.file);
  if (!resource) {
    resource = read.resource;
    // finish() may load further resources, so it runs before the lock is taken, and under Making,
    // as this one is not in the map yet.
    const Making making(Key(&reader, path));
    guarded(path, [&] { reader.finish(resource.get()); });
  }
  const std::lock_guard lock(m_mutex);
  m_resources[Key(&reader, read.file)] = resource;
  m_resources[Key(&reader, path)] = resource;
  return resource;
}

std::shared_ptr<void> ResourceStore::load(const ResourceReader& reader, std::string_view path) {
  if (auto resource = present(reader, path)) return resource;
  if (Making::has(Key(&reader, path))) {
    logMessage(LogKind::error, "\"" + std::string(path) + "\" cannot hold itself");
    return nullptr;
  }
  return publish(reader, path, readOrTake(reader, path));
}

// Does not finish what it reads. The map keeps only a weak reference, so the caller has to hold
// the result until load() takes it over; otherwise load() reads again.
std::shared_ptr<void> ResourceStore::readAhead(const ResourceReader& reader, std::string_view path) {
  if (auto resource = present(reader, path)) return resource;
  const Key key(&reader, path);
  if (Making::has(key)) return nullptr;
  {
    const std::lock_guard lock(m_mutex);
    // A damaged file is remembered without a resource, so it is neither read nor logged again. A
    // missing one is not remembered.
    if (const auto place = m_ahead.find(key); place != m_ahead.end())
      if (auto resource = place->second.resource.lock(); resource || place->second.damaged) return resource;
  }
  Read made = read(reader, path);
  const bool damaged = !made.resource && !made.file.empty();
  const std::lock_guard lock(m_mutex);
  if (made.resource || damaged) m_ahead[key] = {std::move(made.file), made.resource, damaged};
  return made.resource;
}

// An entry read ahead serves one load at most: it is erased even if its resource has expired, and
// then the file is read anew.
ResourceStore::Read ResourceStore::readOrTake(const ResourceReader& reader, std::string_view path) {
  {
    const std::lock_guard lock(m_mutex);
    if (const auto place = m_ahead.find(Key(&reader, path)); place != m_ahead.end()) {
      const Ahead ahead = std::move(place->second);
      m_ahead.erase(place);
      if (auto resource = ahead.resource.lock(); resource || ahead.damaged) return {ahead.file, resource};
    }
  }
  return read(reader, path);
}

std::shared_ptr<ResourceLoad> ResourceStore::loadAsync(const ResourceReader& reader, std::string_view path) {
  const auto load = std::make_shared<Load>(reader, path, m_frame);
  m_loads.push_back(load);
  bool isServed;
  {
    const std::lock_guard lock(m_queueMutex);
    m_queue.push_back(load);
    // serveLoads() clears the flag under this same lock and with the queue empty, so no load is
    // left behind and no second server starts.
    isServed = std::exchange(m_serving, true);
  }
  if (!isServed) inBackground([this] { serveLoads(); });  // which may run inside this call
  return load;
}

void ResourceStore::serveLoads() {
  std::unique_lock lock(m_queueMutex);
  while (!m_queue.empty()) {
    const std::shared_ptr<Load> load = std::move(m_queue.front());
    m_queue.pop_front();
    lock.unlock();
    if (!isPresent(load->reader, load->path)) load->read = read(load->reader, load->path);
    lock.lock();
    load->isRead = true;
    load->isRead.notify_all();
  }  // lets go of the load under the lock
  m_serving = false;
}

void ResourceStore::beginFrame() {
  ++m_frame;
  const int exactFrames = Run::current()->settings().loadFrames;
  std::vector<std::shared_ptr<Load>> due;
  // Collected first and finished afterwards: a finish() may start new loads, which would grow
  // m_loads during this walk.
  std::erase_if(m_loads, [&](const std::shared_ptr<Load>& load) {
    // With loadFrames 3, a load from frame 10 is due in frame 13, and wait() below blocks if the
    // loader is not ready. With 0 it is due once read.
    if (exactFrames > 0 ? m_frame - load->since < exactFrames : !load->isRead) return false;
    load->isRead.wait(false);
    due.push_back(load);
    return true;
  });
  if (due.empty()) return;
  { const std::lock_guard lock(m_queueMutex); }  // now the loader thread has let go of them
  // Without a read, the resource was held when the loader looked. It may be gone by now, and
  // load() then reads it here.
  for (const auto& one : due)
    one->finish(one->read ? publish(one->reader, one->path, *one->read) : load(one->reader, one->path));
}

}  // namespace platform

PLATFORM_RESOURCE(platform::TextResource)

// How resources of all classes are found, read and shared. Included by resources.h.
#pragma once

namespace platform {

// A ResourceKind without its class.
struct ResourceReader {
  std::span<const std::string_view> endings;
  std::shared_ptr<void> (*read)(const std::string& path, std::span<const uint8_t> bytes);
  void (*finish)(void* resource);
};

template<class T> const ResourceReader& resourceReader() {
  static const ResourceReader reader = {
    ResourceKind<T>::endings,
    [](const std::string& path, std::span<const uint8_t> bytes) -> std::shared_ptr<void> {
      return ResourceKind<T>::read(path, bytes);
    },
    [](void* resource) { ResourceKind<T>::finish(*static_cast<T*>(resource)); }};
  return reader;
}

class ResourceLoad {
public:
  virtual ~ResourceLoad() = default;
  virtual bool done() const = 0;
  virtual std::shared_ptr<void> result() const = 0;
};

std::shared_ptr<void> loadResource(const ResourceReader&, std::string_view path);
std::shared_ptr<ResourceLoad> loadResourceAsync(const ResourceReader&, std::string_view path);
std::shared_ptr<void> readResourceAhead(const ResourceReader&, std::string_view path);

template<class T> bool ResourceRequest<T>::done() const { return m_load->done(); }
template<class T> std::shared_ptr<T> ResourceRequest<T>::result() const {
  return std::static_pointer_cast<T>(m_load->result());
}
template<class T> std::shared_ptr<T> load(std::string_view path) {
  return std::static_pointer_cast<T>(loadResource(resourceReader<T>(), path));
}
template<class T> std::shared_ptr<ResourceRequest<T>> loadAsync(std::string_view path) {
  return std::make_shared<ResourceRequest<T>>(loadResourceAsync(resourceReader<T>(), path));
}

// Reads and decodes, on any thread, what load<T>(path) is soon asked for. It stays ready while somebody holds it.
template<class T> std::shared_ptr<void> readAhead(std::string_view path) {
  return readResourceAhead(resourceReader<T>(), path);
}

}  // namespace platform

// Things read from the package by path. The same path gives the same object while anyone holds it. A missing file
// gives none without a message; a file that exists but cannot be read logs an error with its path.
//
// A class becomes a resource by a specialisation beside it:
//
//   template<> struct ResourceKind<Sound> {
//     static constexpr std::string_view endings[] = {".wav"};              // tried when the path has none
//     static std::shared_ptr<Sound> read(const std::string& path, std::span<const uint8_t> bytes);
//     static void finish(Sound&) {}
//   };
//
// read() may run on the loader thread and touches neither scene objects nor the picture device; it gives none for
// damaged bytes. finish() runs on the main thread.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace platform {

template<class T> struct ResourceKind;

class LoadRequest {
public:
  virtual ~LoadRequest() = default;
  virtual bool done() const = 0;                       // never in the frame that started it
};
template<class T> class ResourceRequest {
public:
  bool done() const { return m_load->done(); }
  std::shared_ptr<T> result() const { return std::static_pointer_cast<T>(*m_result); }
  std::shared_ptr<LoadRequest> m_load;
  std::shared_ptr<std::shared_ptr<void>> m_result;
};

template<class T> std::shared_ptr<T> load(std::string_view path);
template<class T> std::shared_ptr<ResourceRequest<T>> loadAsync(std::string_view path);

// A packaged text, as it stands.
struct TextResource { std::string text; };

}  // namespace platform

#include "platform/ground/resource_details.h"

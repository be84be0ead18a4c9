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
// read() may run on the loader thread and touches neither scene objects nor the picture device. For damaged bytes it
// gives none, or throws a std::runtime_error that says what is wrong. finish() runs on the main thread.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace platform {

template<class T> struct ResourceKind;

class ResourceLoad;
template<class T> class ResourceRequest {
public:
  explicit ResourceRequest(std::shared_ptr<ResourceLoad> load) : m_load(std::move(load)) {}
  bool done() const;                  // never in the frame that started it
  std::shared_ptr<T> result() const;  // none before it is done, and when it failed
private:
  std::shared_ptr<ResourceLoad> m_load;
};

template<class T> std::shared_ptr<T> load(std::string_view path);
template<class T> std::shared_ptr<ResourceRequest<T>> loadAsync(std::string_view path);

// A packaged text, as it stands.
struct TextResource {
  std::string text;
};
template<> struct ResourceKind<TextResource> {
  static constexpr std::string_view endings[] = {".txt", ".xml", ".lua", ".csv"};
  static std::shared_ptr<TextResource> read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(TextResource&) {}
};

}  // namespace platform

#include "platform/ground/system/resource_details.h"

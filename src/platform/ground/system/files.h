// Files and folders. The package is read-only for the game; everything that the player owns lies in the user
// folder. Failures are reported to the caller, nothing throws. Text is UTF-8.
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

const std::string& packageFolder();  // absolute, without a trailing "/"
const std::string& userFolder();

bool fileExists(const std::filesystem::path&);
std::optional<std::string> readText(const std::filesystem::path&);
std::optional<std::vector<uint8_t>> readBytes(const std::filesystem::path&);
// Writes beside the target, flushes, then renames over it: on any failure the old file stays whole.
bool writeFile(const std::filesystem::path&, std::span<const uint8_t>);
bool writeFile(const std::filesystem::path&, std::string_view);
bool writePrivateFile(const std::filesystem::path&, std::string_view);  // the same; only its owner can read the file
bool appendFile(const std::filesystem::path&, std::string_view);        // flushed on return
bool makeFolders(const std::filesystem::path&);
bool removeFile(const std::filesystem::path&);
bool moveFile(const std::filesystem::path& from, const std::filesystem::path& to);  // over an existing one
// Files and folders directly inside, by name.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder);
bool removeFolder(const std::filesystem::path&);  // with its content; links are removed, never followed

// A request for bytes that is polled: packaged files and web pages.
class WebRequest {
public:
  virtual ~WebRequest() = default;
  virtual bool done() const = 0;
  virtual const std::string& error() const = 0;  // empty: success
  virtual std::span<const uint8_t> body() const = 0;
};
// Takes "jar:file://" + package folder + "!/assets/" + name.
std::shared_ptr<WebRequest> fetchPackaged(std::string url);

}  // namespace platform

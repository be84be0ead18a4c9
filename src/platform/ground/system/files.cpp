/*
 * Reads, writes and lists files, reporting failure in the result instead of throwing for file
 * errors. Whole-file writes go through replaceFile(), which prepares a second file and renames it
 * into place; appendFile() writes directly to the file. Both public readers share readWhole().
 * Requests for packaged files are answered in PackagedFile's constructor, which compares the
 * address with the package folder as folderText() has normalised it.
 */
#include "platform/ground/system/files.h"

#include "platform/ground/system/run.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <algorithm>
#include <cstdio>

namespace platform {

namespace {

namespace fs = std::filesystem;

std::string folderText(const fs::path& folder) {
  // Makes one spelling of each path, as others append to it: "/data/../game/" becomes "/game".
  // Symbolic links are not resolved. The root keeps its slash.
  std::string text = fs::absolute(folder).lexically_normal().string();
  while (text.size() > 1 && text.ends_with('/')) text.pop_back();
  return text;
}

struct Folders {
  std::string package = folderText(Run::current()->settings().package);
  std::string user = folderText(Run::current()->settings().userData);
};

// Owns the descriptor. If opening failed it is -1, and write() and flush() return false.
class OpenFile {
public:
  OpenFile(const fs::path& path, int flags, mode_t mode) : m_file(::open(path.c_str(), flags | O_CLOEXEC, mode)) {}
  ~OpenFile() {
    if (m_file >= 0) ::close(m_file);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;
  bool write(std::string_view text) {
    while (m_file >= 0 && !text.empty()) {
      // The system may take only a part, so the loop goes on with the rest. A call interrupted by
      // a signal is repeated.
      const ssize_t written = ::write(m_file, text.data(), text.size());
      if (written < 0 && errno != EINTR) return false;
      if (written > 0) text.remove_prefix(static_cast<size_t>(written));
    }
    return m_file >= 0;
  }
  bool flush() { return m_file >= 0 && ::fsync(m_file) == 0; }

private:
  int m_file;
};

// Readers find either the old content or the new, never half of it. The second file lies in the
// same folder because rename can't cross file systems.
bool replaceFile(const fs::path& path, std::string_view text, mode_t mode) {
  fs::path beside = path;
  beside += ".new";
  ::unlink(beside.c_str());  // left by a run that was cut off
  // The mode counts only when a file is created. O_EXCL makes sure that this one is new, so a
  // private file never takes over the wider rights of an older one.
  OpenFile file(beside, O_WRONLY | O_CREAT | O_EXCL, mode);
  // Flushed before the rename, so that the name doesn't point to content that has not reached the
  // disk.
  if (file.write(text) && file.flush() && ::rename(beside.c_str(), path.c_str()) == 0) return true;
  ::unlink(beside.c_str());
  return false;
}

template<class Bytes> std::optional<Bytes> readWhole(const fs::path& path) {
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rbe"), &std::fclose);
  if (!file) return std::nullopt;
  Bytes bytes;
  size_t length = 0;
  do {
    // The size isn't asked for beforehand, since files under /proc report 0. A file of 20000 bytes
    // fills the first 16384; the buffer grows to 32768, the next read brings 3616, and the short
    // count ends the loop.
    bytes.resize(length + std::max<size_t>(length, 16384));
    length += std::fread(bytes.data() + length, 1, bytes.size() - length, file.get());
  } while (length == bytes.size());
  if (std::ferror(file.get())) return std::nullopt;  // a folder, or a broken disk
  bytes.resize(length);
  return bytes;
}

// Packaged files lie at hand: the answer is there at once.
class PackagedFile : public WebRequest {
public:
  explicit PackagedFile(const std::string& url) {
    const std::string start = "jar:file://" + packageFolder() + "!/assets/";
    // An address with another beginning leaves the name empty and ends as an error.
    const fs::path name = url.starts_with(start) ? url.substr(start.size()) : std::string();
    // An absolute name would replace the package folder when joined to it, and ".." could lead out
    // of it. Only a whole ".." component is refused; "a..b" is a valid name.
    const bool inside = !name.empty() && name.is_relative() && std::find(name.begin(), name.end(), "..") == name.end();
    if (inside) m_body = readBytes(packageFolder() / name);
    if (!m_body) m_error = "Not in the package: " + url;
  }
  bool done() const override { return true; }
  const std::string& error() const override { return m_error; }
  std::span<const uint8_t> body() const override {
    return m_body ? std::span<const uint8_t>(*m_body) : std::span<const uint8_t>();
  }

private:
  std::optional<std::vector<uint8_t>> m_body;
  std::string m_error;
};

}  // namespace

const std::string& packageFolder() { return single<Folders>().package; }
const std::string& userFolder() { return single<Folders>().user; }

bool fileExists(const fs::path& path) {
  std::error_code failure;
  return fs::exists(path, failure);
}

std::optional<std::string> readText(const fs::path& path) { return readWhole<std::string>(path); }
std::optional<std::vector<uint8_t>> readBytes(const fs::path& path) { return readWhole<std::vector<uint8_t>>(path); }

bool writeFile(const fs::path& path, std::span<const uint8_t> bytes) {
  return writeFile(path, std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
}
bool writeFile(const fs::path& path, std::string_view text) { return replaceFile(path, text, 0666); }
bool writePrivateFile(const fs::path& path, std::string_view text) { return replaceFile(path, text, 0600); }

// Neither flushed nor renamed into place: a failure may leave a part of the text at the end of the
// file.
bool appendFile(const fs::path& path, std::string_view text) {
  return OpenFile(path, O_WRONLY | O_CREAT | O_APPEND, 0666).write(text);
}

bool makeFolders(const fs::path& path) {
  std::error_code failure;
  fs::create_directories(path, failure);
  // create_directories() returns false for a folder that was already there, so the result comes
  // from looking at the path.
  return fs::is_directory(path, failure);
}

bool removeFile(const fs::path& path) { return ::unlink(path.c_str()) == 0; }
// Replaces an existing target file, and fails between different file systems.
bool moveFile(const fs::path& from, const fs::path& to) { return ::rename(from.c_str(), to.c_str()) == 0; }

std::vector<fs::path> filesIn(const fs::path& folder) {
  std::error_code failure;
  std::vector<fs::path> found;
  for (fs::directory_iterator entry(folder, failure), end; !failure && entry != end; entry.increment(failure))
    found.push_back(entry->path());
  // The system lists entries in no fixed order; sorting gives callers that take the first match
  // the same one each time. A missing folder gives an empty list.
  std::sort(found.begin(), found.end());
  return found;
}

bool removeFolder(const fs::path& folder) {
  std::error_code failure;
  fs::remove_all(folder, failure);
  // A folder that wasn't there is no failure.
  return !failure;
}

std::shared_ptr<WebRequest> fetchPackaged(std::string url) { return std::make_shared<PackagedFile>(url); }

}  // namespace platform

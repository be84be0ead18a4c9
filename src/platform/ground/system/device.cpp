/*
 * Answers questions about the machine from Linux's text files under /proc, /sys and /etc. The
 * fixed facts are gathered once, when the SystemDevice is made; memory, battery and network are
 * read afresh at each call. The small readers at the top return an empty text for a missing file,
 * and number() turns that into 0, so a fact that can't be found never stops the game. device()
 * hands out the replacement from the run's settings if there is one.
 */
#include "platform/ground/system/device.h"

#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <SDL2/SDL.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <boost/uuid/name_generator_sha1.hpp>
#include <boost/uuid/uuid_io.hpp>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <thread>

namespace platform {

namespace {

constexpr int64_t megabyte = 1024 * 1024;
constexpr const char* powerSupplies = "/sys/class/power_supply";

std::string firstLine(const std::filesystem::path& file) {
  std::ifstream stream(file);
  std::string line;
  std::getline(stream, line);
  return line;
}

// The value that stands behind a key in the system's lists of facts: "model name : ...", "PRETTY_NAME=...".
std::string factFrom(const std::filesystem::path& file, std::string_view key) {
  // The newline in front lets a key on the first line be found like the others, and keeps keys
  // from matching in the middle of a line.
  const std::string text = "\n" + readText(file).value_or("");
  const size_t line = text.find("\n" + std::string(key));
  if (line == text.npos) return {};
  // Skips the separators and an opening quote. A newline isn't skipped, so an entry without a
  // value gives an empty text and not the next line.
  const size_t start = text.find_first_not_of(" \t:=\"", line + 1 + key.size());
  const size_t end = text.find_first_of("\"\n", start);
  return start == text.npos ? std::string() : text.substr(start, end - start);
}

// Reads the digits at the start and ignores the rest: "2400.000" gives 2400, and with base 16
// "0x10" gives 16. Without digits, or when the number is too large, the result is 0.
int64_t number(std::string_view text, int base = 10) {
  if (base == 16 && text.starts_with("0x")) text.remove_prefix(2);
  int64_t value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value, base);
  return value;
}

std::string machineId() {
  const std::string machine = firstLine("/etc/machine-id");
  // The id is a name-based UUID: the same machine id gives the same result in every run, and the
  // original can't be read from it.
  const boost::uuids::name_generator_sha1 hash(boost::uuids::ns::oid());
  return to_string(hash("Vextrum World " + machine));
}

std::string systemLanguage() {
  // The first variable that is set and not empty wins, in the order in which the C library looks
  // at them for messages.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const std::string_view value = std::getenv(name) ? std::getenv(name) : "";
    // Cuts off the encoding and the variant: "en_GB.UTF-8" gives "en_GB".
    if (!value.empty()) return std::string(value.substr(0, value.find_first_of(".@")));
  }
  return {};
}

DeviceFacts systemFacts() {
  DeviceFacts facts;
  char name[256] = "";
  ::gethostname(name, sizeof name - 1);
  // The array starts out all zeros and its last byte was not offered to gethostname, so even a
  // name that was cut off ends properly.
  facts.id = machineId();
  facts.name = name;
  facts.kind = "Desktop";
  facts.model = firstLine("/sys/class/dmi/id/product_name");
  facts.system = factFrom("/etc/os-release", "PRETTY_NAME");
  facts.processor = factFrom("/proc/cpuinfo", "model name");
  facts.language = systemLanguage();
  // hardware_concurrency() may return 0 when the number isn't known.
  facts.cores = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
  facts.processorMHz = static_cast<int>(number(factFrom("/proc/cpuinfo", "cpu MHz")));
  // The system gives this in kB: 16316412 becomes 15933.
  facts.memoryMB = static_cast<int>(number(factFrom("/proc/meminfo", "MemTotal")) / 1024);
  const std::filesystem::path card = "/sys/class/drm/card0/device";
  facts.graphics = factFrom(card / "uevent", "DRIVER");
  facts.graphicsId = static_cast<int>(number(firstLine(card / "device"), 16));
  // This file counts in bytes: 8589934592 becomes 8192.
  facts.graphicsMemoryMB = static_cast<int>(number(firstLine(card / "mem_info_vram_total")) / megabyte);
  return facts;
}

// The desktop's opener; false when there is none, or when it finds no program for the address.
bool showAddress(std::string address) {
  std::string opener = "xdg-open";
  // The address is passed on as one argument, without a shell that would split or interpret it.
  // The strings are not const because posix_spawnp takes char* pointers.
  char* const arguments[] = {opener.data(), address.data(), nullptr};
  pid_t process = 0;
  int status = 0;
  // The second half collects the process after it ends; a status of 0 means that it exited by
  // itself with code 0.
  return ::posix_spawnp(&process, opener.c_str(), nullptr, nullptr, arguments, environ) == 0 &&
         ::waitpid(process, &status, 0) == process && status == 0;
}

class SystemDevice : public Device {
public:
  const DeviceFacts& facts() const override { return m_facts; }

  Memory memory() const override {  // read in every frame: without an allocation
    char text[128] = "";
    const int file = ::open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
    // A failed read leaves an empty text, and then all three numbers stay 0.
    if (file >= 0 && ::read(file, text, sizeof text - 1) < 0) text[0] = 0;
    if (file >= 0) ::close(file);
    long resident = 0, shared = 0, data = 0;  // in pages
    // The fields are total, resident, shared, text, library and data size; those with a star are
    // skipped.
    std::sscanf(text, "%*d %ld %ld %*d %*d %ld", &resident, &shared, &data);
    const int64_t page = ::sysconf(_SC_PAGESIZE);
    return {resident * page, shared * page, data * page};
  }

  float battery() const override {
    const std::string charge = firstLine(machineBattery(powerSupplies) / "capacity");
    // The file holds a percentage: "87" gives 0.87.
    return charge.empty() ? -1.0f : static_cast<float>(number(charge)) / 100.0f;
  }

  int batteryState() const override {
    const std::string state = firstLine(machineBattery(powerSupplies) / "status");
    return state == "Charging" ? 1 : state == "Discharging" ? 2 : state == "Not charging" ? 3 : state == "Full" ? 4 : 0;
  }

  int network() const override {
    int best = 0;
    for (const auto& line : filesIn("/sys/class/net")) {
      // The loopback interface doesn't count as a network, nor does one that isn't reported as up.
      if (line.filename() == "lo" || firstLine(line / "operstate") != "up") continue;
      const bool mobile = factFrom(line / "uevent", "DEVTYPE") == "wwan";
      // A local connection wins over a mobile one when both are up.
      best = std::max(best, mobile ? 1 : 2);
    }
    return best;
  }

  void openAddress(const std::string& url) override {
    if (!hasWindow()) return logMessage(LogKind::information, "Open " + url);
    // The opener may stay as long as the browser does. So the game does not wait for it, not even when it ends.
    std::thread([url] {
      if (!showAddress(url)) logMessage(LogKind::error, "Can't open " + url);
    }).detach();
  }

  void keepScreenOn() override {
    if (hasWindow()) SDL_DisableScreenSaver();
  }

private:
  static bool hasWindow() { return Run::current()->settings().show == Show::Window; }

  DeviceFacts m_facts = systemFacts();
};

}  // namespace

std::filesystem::path machineBattery(const std::filesystem::path& supplies) {
  for (const auto& supply : filesIn(supplies))
    if (firstLine(supply / "type") == "Battery" && firstLine(supply / "scope") != "Device") return supply;
  return {};
}

Device& device() {
  Device* replaced = Run::current()->settings().device;
  return replaced ? *replaced : single<SystemDevice>();
}

}  // namespace platform

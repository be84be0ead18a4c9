// The machine the game runs on. Tests replace the facts as a whole.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

namespace platform {

struct DeviceFacts {
  std::string id;  // hash of machine and application, never the machine's own id
  std::string name, kind, model;
  std::string system, processor, graphics;
  std::string language;  // with region: "en_GB"
  int cores = 1, processorMHz = 0, memoryMB = 0, graphicsId = 0, graphicsMemoryMB = 0;
};

class Device {
public:
  virtual ~Device() = default;
  virtual const DeviceFacts& facts() const = 0;
  struct Memory {  // in bytes
    int64_t resident = 0, shared = 0, data = 0;
  };
  virtual Memory memory() const = 0;
  virtual float battery() const = 0;     // 0..1, -1 without one
  virtual int batteryState() const = 0;  // 0 unknown, 1 charging, 2 discharging, 3 not charging, 4 full
  virtual int network() const = 0;       // 0 none, 1 mobile, 2 local
  virtual float accelerationY() const { return 0; }
  virtual void vibrate() { ++vibrations; }
  virtual void openAddress(const std::string& url) = 0;  // only logs without a window
  virtual void keepScreenOn() = 0;
  int vibrations = 0;
};
Device& device();

// Among the power supplies that the system lists there. None when only a mouse or a pad has a battery.
std::filesystem::path machineBattery(const std::filesystem::path& supplies);

}  // namespace platform

// The wall clock. Times are ticks of 100 ns since the year 1, local time; tests replace the clock.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

class WallClock {
public:
  virtual ~WallClock() = default;
  virtual int64_t utcSeconds() const = 0;  // since 1970
  virtual int nanoseconds() const { return 0; }
  virtual int offsetSeconds(int64_t utcSeconds) const = 0;  // local time minus UTC at that moment
};

constexpr int64_t ticksPerSecond = 10'000'000;
int64_t localNow();
int dayOfYear(int64_t ticks);                                      // 1 to 366; 0 ticks is day 1
std::string formatLocal(int64_t ticks, std::string_view pattern);  // yyyy MM dd HH mm ss, other letters as they stand
std::string formatUtc();                                           // now, RFC 1123: "Thu, 01 Jan 1970 00:00:00 GMT"

}  // namespace platform

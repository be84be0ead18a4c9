/*
 * Reads the wall clock and turns its seconds into ticks, dates and text. wallClock() picks the
 * clock of the current run's settings or, failing that, the system's. The public functions that
 * take ticks split them through Date, by the proleptic Gregorian calendar of std::chrono. Date
 * knows no time zone: localNow() adds the offset beforehand, and formatUtc() leaves it out.
 */
#include "platform/ground/system/calendar.h"

#include "platform/ground/system/run.h"

#include <chrono>
#include <ctime>

namespace platform {

namespace {

constexpr int64_t secondsToUnixTime = 62'135'596'800;  // from the year 1 to 1970

struct SystemClock : WallClock {
  int64_t utcSeconds() const override { return now().tv_sec; }
  int nanoseconds() const override { return static_cast<int>(now().tv_nsec); }
  int offsetSeconds(int64_t utcSeconds) const override {
    const time_t moment = utcSeconds;
    tm local{};
    // The offset holds for the given moment, summer time included. If the conversion fails, UTC is
    // used.
    return localtime_r(&moment, &local) ? static_cast<int>(local.tm_gmtoff) : 0;
  }
  static timespec now() {
    timespec time{};
    clock_gettime(CLOCK_REALTIME, &time);
    return time;
  }
};

// Also works before there is a run; then the system clock answers.
const WallClock& wallClock() {
  static const SystemClock system;
  const Run* run = Run::current();
  if (run && run->settings().wallClock) return *run->settings().wallClock;
  return system;
}

// Splits ticks into a day and the seconds within it: 129,600 seconds' worth of ticks gives day 1
// after the start and second 43,200, which is noon. Ticks must not be negative, since the division
// rounds toward zero.
struct Date {
  explicit Date(int64_t ticks)
    : second(ticks / ticksPerSecond % 86400),
      days(std::chrono::sys_days(std::chrono::year(1) / 1 / 1) + std::chrono::days(ticks / ticksPerSecond / 86400)),
      date(days) {}
  int64_t second;  // of the day
  // Must stay declared before date, which is initialised from it.
  std::chrono::sys_days days;
  std::chrono::year_month_day date;
  int year() const { return static_cast<int>(date.year()); }
  int month() const { return static_cast<int>(static_cast<unsigned>(date.month())); }
  int day() const { return static_cast<int>(static_cast<unsigned>(date.day())); }
};

// Pads with zeros but never cuts: 7 at width 2 becomes "07", and a longer number stays whole.
std::string digits(int64_t value, size_t width) {
  std::string text = std::to_string(value);
  return text.size() < width ? std::string(width - text.size(), '0') + text : text;
}

}  // namespace

int64_t localNow() {
  const WallClock& clock = wallClock();
  const int64_t utc = clock.utcSeconds();
  // A tick is 100 ns, hence the division of the nanoseconds.
  return (utc + clock.offsetSeconds(utc) + secondsToUnixTime) * ticksPerSecond + clock.nanoseconds() / 100;
}

int dayOfYear(int64_t ticks) {
  const Date at(ticks);
  // 1 February lies 31 days after 1 January, so it gives 32.
  return static_cast<int>((at.days - std::chrono::sys_days(at.date.year() / 1 / 1)).count()) + 1;
}

std::string formatLocal(int64_t ticks, std::string_view pattern) {
  const Date at(ticks);
  const struct {
    std::string_view name;
    // Names are matched with their case: "MM" is the month and "mm" the minute. Second 3,661 of a
    // day gives hour 1, minute 1, second 1.
    int64_t value;
  } parts[] = {{"yyyy", at.year()},      {"MM", at.month()},          {"dd", at.day()},
               {"HH", at.second / 3600}, {"mm", at.second / 60 % 60}, {"ss", at.second % 60}};
  std::string text;
  while (!pattern.empty()) {
    size_t taken = 0;
    for (const auto& part : parts)
      if (pattern.starts_with(part.name)) {
        // The length of the name is both the width of the number and the amount of pattern used
        // up.
        text += digits(part.value, taken = part.name.size());
        break;
      }
    // Still 0 when no name matched; one character is then copied, so the loop always moves on. A
    // single "d" therefore stays a "d".
    if (!taken) {
      text += pattern.front();
      taken = 1;
    }
    pattern.remove_prefix(taken);
  }
  return text;
}

std::string formatUtc() {
  static constexpr const char* weekdays[] = {"Sun, ", "Mon, ", "Tue, ", "Wed, ", "Thu, ", "Fri, ", "Sat, "};
  static constexpr const char* months[] = {" Jan ", " Feb ", " Mar ", " Apr ", " May ", " Jun ",
                                           " Jul ", " Aug ", " Sep ", " Oct ", " Nov ", " Dec "};
  const int64_t ticks = (wallClock().utcSeconds() + secondsToUnixTime) * ticksPerSecond;
  const Date at(ticks);
  // c_encoding() counts from Sunday as 0, in the order of the table, while months count from 1.
  // The ticks are UTC here, and formatLocal() prints them without shifting them.
  return weekdays[std::chrono::weekday(at.days).c_encoding()] + digits(at.day(), 2) + months[at.month() - 1] +
         formatLocal(ticks, "yyyy HH:mm:ss") + " GMT";
}

}  // namespace platform

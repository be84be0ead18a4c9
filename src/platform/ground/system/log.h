// The log that every message goes through: at once to standard error, and to every receiver on the main thread.
// A line logged on another thread reaches the receivers at the start of the next frame. What a receiver logs
// itself goes to standard error only.
#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

enum class LogKind { information, warning, error, exception };
BOOST_DESCRIBE_ENUM(LogKind, information, warning, error, exception)

void logMessage(LogKind, std::string_view text, std::string_view trace = {});

using LogReceiver = std::function<void(const std::string& text, const std::string& trace, LogKind)>;
using LogHandle = std::shared_ptr<void>;  // dropping it removes the receiver
[[nodiscard]] LogHandle addLogReceiver(LogReceiver);
void deliverLogLines();  // the run's, at the start of each frame: hands out the lines of other threads

}  // namespace platform

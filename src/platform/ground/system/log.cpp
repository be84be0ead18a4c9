/*
 * Prints each message at once on the calling thread, then hands it to the receivers. On the main
 * thread logMessage() calls deliver() directly; other threads leave their lines in a queue that
 * deliverLogLines() empties. The receivers therefore need no lock.
 */
#include "platform/ground/system/log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace platform {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

struct Line {
  std::string text, trace;
  LogKind kind;
};

// Lines of other threads wait here; the mutex guards nothing else.
std::mutex waitingMutex;
std::vector<Line> waiting;

// Main thread only.
std::vector<std::weak_ptr<LogReceiver>> receivers;
bool delivering = false;

void print(const Line& line) {
  // In the order of LogKind, whose value is the index.
  static constexpr const char* marks[] = {"", "warning: ", "error: ", "exception: "};
  std::string output = marks[static_cast<int>(line.kind)] + line.text + "\n";
  if (!line.trace.empty()) output += line.trace + "\n";
  std::fwrite(output.data(), 1, output.size(), stderr);
}

void deliver(const Line& line) {
  // Set while receivers run: a line that one of them logs ends here, already printed, instead of
  // recursing.
  if (delivering) return;
  delivering = true;
  std::erase_if(receivers, [](const auto& receiver) { return receiver.expired(); });
  const auto present = receivers;  // a receiver may add or remove one
  for (const auto& each : present) {
    // Holds the receiver through its call, even if it drops its own handle; one dropped earlier in
    // the round is skipped.
    const auto receiver = each.lock();
    if (!receiver) continue;
    try {
      (*receiver)(line.text, line.trace, line.kind);
    } catch (const std::exception& failure) {
      print({failure.what(), {}, LogKind::exception});
    }
  }
  delivering = false;
}

}  // namespace

void logMessage(LogKind kind, std::string_view text, std::string_view trace) {
  Line line{std::string(text), std::string(trace), kind};
  print(line);
  if (std::this_thread::get_id() == mainThread) return deliver(line);
  const std::lock_guard lock(waitingMutex);
  waiting.push_back(std::move(line));
}

void deliverLogLines() {
  std::vector<Line> lines;
  {
    const std::lock_guard lock(waitingMutex);
    // Swapped out so that receivers run without the mutex; logging from within one would otherwise
    // block on it.
    lines.swap(waiting);
  }
  for (const Line& line : lines) deliver(line);
}

LogHandle addLogReceiver(LogReceiver receiver) {
  auto kept = std::make_shared<LogReceiver>(std::move(receiver));
  receivers.push_back(kept);
  // The list has only a weak pointer, so the caller's handle decides how long the receiver lives.
  return kept;
}

}  // namespace platform

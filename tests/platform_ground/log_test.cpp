/*
 * Checks that log lines reach a receiver only while its handle lives, and on the main thread.
 * Lines from other threads are kept until deliverLogLines hands them over. The last test covers
 * the writing of numbers as text, with a point and without needless digits.
 */
#include "platform/ground/system/log.h"
#include "platform/ground/basics/text.h"

#include <gtest/gtest.h>
#include <thread>
#include <vector>

namespace platform {
namespace {

TEST(Log, ReachesReceiversWhileTheirHandleIsHeld) {
  std::vector<std::string> lines;
  auto handle = addLogReceiver([&](const std::string& text, const std::string& trace, LogKind kind) {
    lines.push_back(text + "|" + trace + "|" + toText(static_cast<int>(kind)));
  });
  logMessage(LogKind::warning, "first", "trace");
  handle.reset();
  logMessage(LogKind::warning, "second");
  EXPECT_EQ(lines, std::vector<std::string>{"first|trace|1"});
}

TEST(Log, HandsLinesOfOtherThreadsToTheMainThreadWithTheNextFrame) {
  std::vector<std::string> lines;
  std::thread::id where;
  const auto handle = addLogReceiver([&](const std::string& text, const std::string&, LogKind) {
    lines.push_back(text);
    where = std::this_thread::get_id();
  });
  // Joined first, so the line is surely logged before the list is found empty.
  std::thread([] { logMessage(LogKind::information, "from afar"); }).join();
  EXPECT_TRUE(lines.empty());
  deliverLogLines();
  EXPECT_EQ(lines, std::vector<std::string>{"from afar"});
  EXPECT_EQ(where, std::this_thread::get_id());
}

TEST(Log, DoesNotCallAReceiverForWhatAReceiverLogs) {
  int calls = 0;
  const auto handle = addLogReceiver([&](const std::string&, const std::string&, LogKind) {
    ++calls;
    // Calling the receiver again for this line would go on without end.
    logMessage(LogKind::error, "logged by a receiver");
  });
  logMessage(LogKind::information, "once");
  EXPECT_EQ(calls, 1);
}

TEST(Log, ShowsNumbersWithoutALocale) {
  EXPECT_EQ(toText(12.5f), "12.5");
  EXPECT_EQ(toText(3.0f), "3");
  EXPECT_EQ(toText(0.1f), "0.1");
  EXPECT_EQ(toText(true) + toText(false), "TrueFalse");
  EXPECT_EQ(toText(-7) + toText(4000000000u), "-74000000000");
}

}  // namespace
}  // namespace platform

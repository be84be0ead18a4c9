/*
 * Checks which messages reach the log file in the user folder. That takes debug mode and a
 * registered receiver, and messages sent through GS_Debug also need logging to be enabled.
 */
#include "core/debug/debug.h"

#include "harness/test_run.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>

namespace {

std::string LogFile(const TestRun& run) { return platform::readText(run.folder / "user/ClientLog.log").value_or(""); }

TEST(LogFile, HoldsEveryMessageOfADebugBuild) {
  TestRun run;
  run.clock.utc = 0;
  GS_Debug::SetDebugModel(true);
  GS_Debug::RegisterLogMessageReceive();
  // Logging is still off, so this is missing from the file, while the platform's own message below
  // gets in.
  GS_Debug::Log("silent ", 1);
  platform::logMessage(platform::LogKind::error, "direct", "trace");
  GS_Debug::EnableLog(true);
  GS_Debug::LogWarning("hp ", 12.5f, " ", true);
  // An entry is stamp, text, two spaces and trace on the next line; without a trace that line is
  // empty.
  EXPECT_EQ(LogFile(run), "[1970-01-01 00:00:00] direct  \ntrace\n[1970-01-01 00:00:00] hp 12.5 True  \n\n");
  GS_Debug::UnregisterLogMessageReceive();
  GS_Debug::Log("later");
  EXPECT_EQ(run.logged("later"), 1);
  EXPECT_EQ(LogFile(run).find("later"), std::string::npos);
}

TEST(LogFile, IsTriedAgainAfterAFailure) {
  TestRun run;
  GS_Debug::SetDebugModel(true);
  GS_Debug::RegisterLogMessageReceive();
  const auto folder = run.folder / "user";
  ASSERT_TRUE(platform::removeFolder(folder));
  platform::logMessage(platform::LogKind::error, "lost");
  ASSERT_TRUE(platform::makeFolders(folder));
  platform::logMessage(platform::LogKind::error, "kept");
  // Skips the stamp, 22 characters with its brackets and space. "lost" is not written later.
  EXPECT_EQ(LogFile(run).substr(22), "kept  \n\n");
}

TEST(LogFile, IsNotWrittenByAReleaseBuild) {
  TestRun run;
  GS_Debug::EnableLog(true);
  GS_Debug::RegisterLogMessageReceive();
  GS_Debug::Log("shown");
  EXPECT_EQ(run.logged("shown"), 1);
  EXPECT_TRUE(platform::filesIn(run.folder / "user").empty());
}

}  // namespace

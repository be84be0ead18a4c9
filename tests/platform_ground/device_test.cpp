/*
 * Checks the facts of the real machine, with ownDevice false, and what the device does where
 * something is lacking. The battery test reads folders it writes itself, laid out like the power
 * supplies of Linux, and the page test runs with a search path that holds no programs.
 */
#include "platform/ground/system/device.h"

#include "harness/test_run.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>
#include <chrono>
#include <cstdlib>
#include <thread>

namespace platform {
namespace {

TEST(SystemDevice, KnowsTheMachineButKeepsItsIdToItself) {
  TestRun run({.ownDevice = false});
  const DeviceFacts& facts = device().facts();
  EXPECT_GE(facts.cores, 1);
  EXPECT_GT(facts.memoryMB, 100);
  EXPECT_FALSE(facts.name.empty());
  EXPECT_FALSE(facts.system.empty());
  EXPECT_EQ(facts.id.size(), 36u);
  // The id must not contain the machine's own 32 digits, in which case anyone could read them from
  // it.
  const std::string machine = readText("/etc/machine-id").value_or("none").substr(0, 32);
  EXPECT_EQ(facts.id.find(machine), facts.id.npos);

  const Device::Memory memory = device().memory();
  EXPECT_GT(memory.resident, memory.shared);
  EXPECT_GT(memory.data, 1'000'000);
  device().openAddress("https://example.org/");
  EXPECT_EQ(run.logged("https://example.org/"), 1);
}

TEST(SystemDevice, TakesNoMouseForAMachineWithABattery) {
  TestRun run;
  const auto supply = [&](const std::string& name, const std::string& scope) {
    std::filesystem::create_directories(run.folder / name);
    writeFile(run.folder / name / "type", "Battery\n");
    if (!scope.empty()) writeFile(run.folder / name / "scope", scope + "\n");
  };
  // A scope of Device marks the battery of a mouse or the like, not one that feeds the machine.
  supply("hidpp_battery_0", "Device");
  EXPECT_EQ(machineBattery(run.folder), "");
  supply("macsmc-battery", "");
  EXPECT_EQ(machineBattery(run.folder).filename(), "macsmc-battery");
}

TEST(SystemDevice, TellsWhichPageItCannotOpen) {
  const std::string programs = getenv("PATH");
  setenv("PATH", "/none", 1);
  {
    TestRun run({.show = Show::Window, .ownDevice = false});
    device().openAddress("https://example.org/policy");
    // The failure may be reported some time later, so frames go on for up to 1000 times 5 ms, 5
    // seconds.
    for (int i = 0; i < 1000 && !run.logged("Can't open https://example.org/policy"); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      run.frames(1);
    }
    EXPECT_EQ(run.logged("Can't open https://example.org/policy"), 1);
  }
  setenv("PATH", programs.c_str(), 1);
}

}  // namespace
}  // namespace platform

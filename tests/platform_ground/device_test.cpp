#include "platform/ground/system/device.h"

#include "harness/test_run.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>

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
  const std::string machine = readText("/etc/machine-id").value_or("none").substr(0, 32);
  EXPECT_EQ(facts.id.find(machine), facts.id.npos);

  const Device::Memory memory = device().memory();
  EXPECT_GT(memory.resident, memory.shared);
  EXPECT_GT(memory.data, 1'000'000);
  device().openAddress("https://example.org/");
  EXPECT_EQ(run.logged("https://example.org/"), 1);
}

}  // namespace
}  // namespace platform

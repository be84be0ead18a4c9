/*
 * Checks what happens when a listener throws and changes the list of listeners while the event
 * fires.
 */
#include "platform/ground/objects/event.h"

#include <gtest/gtest.h>
#include <stdexcept>

using namespace platform;

namespace {

TEST(Event, LetsListenersChangeTheListAndFail) {
  Event<int> event;
  std::vector<int> heard;
  ListenerId second = 0;
  event.add([&](int value) {
    heard.push_back(value);
    event.remove(second);
    event.add([&](int later) { heard.push_back(later * 100); });
    throw std::runtime_error("no fire");
  });
  second = event.add([&](int value) { heard.push_back(-value); });
  event.add([&](int value) { heard.push_back(value * 10); });
  event.fire(1);
  // The second is removed before its turn, and the one just added waits for the next firing, where
  // it gives 200.
  EXPECT_EQ(heard, (std::vector<int>{1, 10}));
  event.fire(2);
  EXPECT_EQ(heard, (std::vector<int>{1, 10, 2, 20, 200}));
}

}  // namespace

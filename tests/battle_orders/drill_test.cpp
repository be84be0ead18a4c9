// One soldier of each kind gets every order in every situation; the long tests try all types.
#include "harness/drill.h"

#include <gmock/gmock.h>

namespace {

struct Drill : testing::TestWithParam<std::pair<const char*, int>> {};

TEST_P(Drill, HeDoesAsHeIsTold) { EXPECT_THAT(DisobeyedOrders(GetParam().second, /*uiSeed=*/1), testing::IsEmpty()); }

INSTANTIATE_TEST_SUITE_P(One, Drill,
                         testing::Values(std::pair("Shooter", 111205), std::pair("Healer", 111003),
                                         std::pair("Rider", 112102), std::pair("Flyer", 116203)),
                         [](const auto& one) { return one.param.first; });

}  // namespace

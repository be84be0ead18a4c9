/*
 * Checks a dictionary that is written in files as a list of keys and a list of values.
 * Deserialzate pairs the lists by position, and Serialzate moves the entries back into them.
 */
#include "core/helpers/serialization_dictionary.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/templates.h"

#include <gmock/gmock.h>

using Prices = UT_SerialzationDictionary<int, int>;

// The description lists the public member by name, which is how the element m_kPrices in the XML
// finds it.
struct PriceList : platform::Component {
  Prices m_kPrices;
  BOOST_DESCRIBE_CLASS(PriceList, (platform::Component), (m_kPrices), (), ())
};
PLATFORM_CLASS(Prices)
PLATFORM_CLASS(PriceList)

namespace {

TEST(SerialzationDictionary, IsAuthoredAsTwoLists) {
  TestRun run({.files = {{"Shop.xml", R"(<object name="Shop"><PriceList><m_kPrices>
    <m_kKeys><item>7</item><item>3</item></m_kKeys><m_kValues><item>70</item><item>30</item></m_kValues>
  </m_kPrices></PriceList></object>)"}}});
  Prices& kPrices = copyObject(*platform::load<platform::ObjectTemplate>("Shop"))->find<PriceList>()->m_kPrices;
  kPrices.Deserialzate("Shop");
  EXPECT_EQ(*kPrices.Find(3), 30);
  kPrices[5] = 50;
  // The entries leave the dictionary for the lists, in the order they were added, with the new 5
  // last.
  kPrices.Serialzate();
  EXPECT_EQ(kPrices.Count(), 0);
  EXPECT_THAT(kPrices.GetKeys(), testing::ElementsAre(7, 3, 5));
  EXPECT_THAT(kPrices.GetValues(), testing::ElementsAre(70, 30, 50));
}

// Even the pair that would fit, 1 and 10, is dropped. Reading a missing key gives 0.
TEST(SerialzationDictionary, IsEmptyAfterListsOfDifferentLengths) {
  TestRun run;
  Prices kPrices;
  kPrices.m_kKeys = {1};
  kPrices.m_kValues = {10, 20, 30};
  kPrices.Deserialzate("Shop");
  EXPECT_EQ(run.errors().size(), 1u);
  EXPECT_FALSE(kPrices.Contains(1));
  EXPECT_EQ(kPrices[2], 0);
}

}  // namespace

/*
 * Pins down how the text of a table cell becomes numbers, lists, vectors, keyed values and times,
 * and how equal contents are merged. Malformed text is answered with zeros, empty pieces or a
 * result cut short, so callers get no other sign of a fault.
 */
#include "core/tables/cell_text.h"

#include "core/shared/contents.h"
#include "core/shared/vectors.pb.h"

#include <gtest/gtest.h>

namespace {

using namespace UT_Helper;
using std::vector;

TEST(CellText, readsNumbersOrZero) {
  // The whole text must be one number that fits. Outer spaces and a single plus are allowed, but
  // 12.5, 12a and 2147483648, one above the limit, give 0.
  const std::pair<const char*, int> integers[] = {{"12", 12},        {" -7 ", -7},
                                                  {"+5", 5},         {"", 0},
                                                  {"+-5", 0},        {"12.5", 0},
                                                  {"12a", 0},        {"2147483647", 2147483647},
                                                  {"2147483648", 0}, {"-2147483648", -2147483647 - 1}};
  for (const auto& [text, value] : integers) EXPECT_EQ(UT_Math::ParseInt(text), value) << text;
  // A negative text must give 0 and not wrap round to 4294967295.
  EXPECT_EQ(UT_Math::ParseUInt("-1"), 0u);
  EXPECT_EQ(UT_Math::ParseUInt("4294967295"), 4294967295u);
  EXPECT_EQ(UT_Math::ParseULong("18446744073709551615"), 18446744073709551615u);

  const std::pair<const char*, float> decimals[] = {{"0.25", 0.25f}, {"-1e2", -100.0f}, {"+3", 3.0f}, {"inf", 0.0f},
                                                    {"-nan", 0.0f},  {"1e99", 0.0f},    {"1,5", 0.0f}};
  for (const auto& [text, value] : decimals) EXPECT_EQ(UT_Math::ParseFloat(text), value) << text;
}

TEST(CellText, keepsEmptyPiecesOfLists) {
  // The piece after the last bar counts and reads as 0, so even an empty text yields one entry.
  EXPECT_EQ(ParseIntList("1|2|"), (vector{1, 2, 0}));
  EXPECT_EQ(ParseIntList(""), (vector{0}));
  EXPECT_EQ(ParseStringList("a  b", ' '), (vector<std::string>{"a", "", "b"}));
}

TEST(CellText, readsVectorsOfExactlyTheirSize) {
  EXPECT_EQ(UnParseVec4Int(*ParseVector4Int("100 -2 0 5")), "100 -2 0 5");
  EXPECT_EQ(UnParseVec4Int(*ParseVector4Int("100 word 0 5")), "100 0 0 5");
  // The double space makes five pieces instead of four, which voids the whole vector. A bad word
  // in the right number of pieces costs only its own part.
  EXPECT_EQ(UnParseVec4Int(*ParseVector4Int("100  2 0 5")), "0 0 0 0");
  EXPECT_EQ(ParseVector3Float("0 1.5 -4"), (platform::Vec3{0, 1.5f, -4}));
  EXPECT_EQ(ParseVector3Float("0  1.5 -4"), platform::Vec3{});
  const ContentList list = ParseVector4IntList("100 1 0 5|bad|200 7 0 1");
  ASSERT_EQ(list.size(), 3u);
  // A bad entry keeps its place as zeros, so the entries behind it do not shift.
  EXPECT_EQ(UnParseVec4Int(*list[1]), "0 0 0 0");
  EXPECT_EQ(list[2]->y(), 7);
}

TEST(CellText, readsKeysInTheirOrderUpToAMalformedPair) {
  const auto keys = [](std::string_view text) {
    vector<std::string> names;
    for (const auto& [key, values] : ParseKeyValue(text)) names.push_back(key);
    return names;
  };
  EXPECT_EQ(keys("b=1;;a=2"), (vector<std::string>{"b", "a"}));
  // Neither "x" nor "b=2=3" is a pair with one equals sign, and reading stops there. An empty
  // piece between semicolons is merely skipped.
  EXPECT_EQ(keys("a=1;x;b=2"), (vector<std::string>{"a"}));
  EXPECT_EQ(keys("a=1;b=2=3"), (vector<std::string>{"a"}));
  EXPECT_TRUE(keys("xx").empty());
  KeyValues pairs = ParseKeyValue("Force=3|4;Empty=;Force=9");
  // The first Force wins and the 9 is dropped.
  EXPECT_EQ(pairs["Force"], (vector<std::string>{"3", "4"}));
  EXPECT_EQ(pairs["Empty"], (vector<std::string>{""}));

  const auto weighted = ParseFloatKeyAndIntListValue("3=40102|20001;3=7");
  // Here a repeated key stays as a second entry.
  ASSERT_EQ(weighted.size(), 2u);
  EXPECT_EQ(weighted[0], (std::pair{3.0f, vector{40102, 20001}}));

  EXPECT_EQ(GetStringValueByKey("a=1;b=2|3", "b"), "2|3");
  EXPECT_EQ(GetStringValueByKey("a=1;oops;b=2", "b"), "");
}

TEST(CellText, formatsTheChosenPartsOfATime) {
  // 3725 seconds are 1 h 2 min 5 s. Hidden hours are dropped, not carried into the minutes as
  // 62:05.
  EXPECT_EQ(FormatTimeString(3725, false, false, true, true), "02:05");
  EXPECT_EQ(FormatTimeString(90061, true, true, true, true), "01:01:01:01");
  EXPECT_EQ(FormatTimeString(90061, true, false, true, false), "0101");
}

TEST(Contents, mergeIntoTheFirstOfEachKind) {
  const ContentList list = ParseVector4IntList("100 1 0 5|200 7 0 1|100 1 0 3");
  const ContentList merged = MergeVect4IntList(list);
  ASSERT_EQ(merged.size(), 2u);
  EXPECT_EQ(merged[0], list[0]);
  // The first three parts agree, so the fourth is summed: 5 + 3 = 8. The sum lands in the entry
  // shared with the source list, which therefore changes too.
  EXPECT_EQ(list[0]->w(), 8);
  EXPECT_TRUE(UT_Helper::IsEqual(merged[1], NewVec4Int(200, 7, 0, 1)));
  EXPECT_FALSE(UT_Helper::IsEqual(merged[1], nullptr));
  EXPECT_TRUE(UT_Helper::IsEqual(nullptr, nullptr));
}

}  // namespace

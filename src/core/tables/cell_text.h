// Packed cell text: vectors are numbers with ONE blank between, lists are separated by "|", key=value pairs by ";".
//
// The parsers never fail: what is no number reads as 0, a vector with a wrong number of parts as zeros. Splitting
// keeps empty pieces. An empty cell reads "xx" (LC_Helper::INVALID_STRING): callers test for it first.
#pragma once

#include "core/shared/contents.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/basics/ordered_map.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace UT_Math {

// Blanks around the number and a sign are accepted. No number, or one out of the type's range: 0.
int32_t ParseInt(std::string_view kText);
uint32_t ParseUInt(std::string_view kText);
int64_t ParseLong(std::string_view kText);
uint64_t ParseULong(std::string_view kText);
float ParseFloat(std::string_view kText);

}  // namespace UT_Math

namespace UT_Helper {

std::vector<std::string> ParseStringList(std::string_view kContent, char cSeparator = '|');
std::vector<int> ParseIntList(std::string_view kContent, char cSeparator = '|');
std::vector<uint32_t> ParseUIntList(std::string_view kContent, char cSeparator = '|');
inline std::vector<int> ParseIntArray(std::string_view kContent, char cSeparator = '|') {
  return ParseIntList(kContent, cSeparator);
}

Protocol::ST_Vector2Int_PB ParseVector2Int(std::string_view kContent);
Protocol::ST_Vector3Int_PB ParseVector3Int(std::string_view kContent);
ContentVector ParseVector4Int(std::string_view kContent);
platform::Vec2 ParseVector2Float(std::string_view kContent);
platform::Vec3 ParseVector3Float(std::string_view kContent);
platform::Vec4 ParseVector4Float(std::string_view kContent);

// One entry for each piece between bars.
std::vector<Protocol::ST_Vector2Int_PB> ParseVector2IntList(std::string_view kContent);
std::vector<Protocol::ST_Vector3Int_PB> ParseVector3IntList(std::string_view kContent);
ContentList ParseVector4IntList(std::string_view kContent);
std::vector<platform::Vec3> ParseVector3FloatList(std::string_view kContent);
std::vector<platform::Vec4> ParseVector4FloatList(std::string_view kContent);

// "Count=4;Rank=1|2": each key with its values between bars. Of a key given twice the first one stays. A pair
// without exactly one "=" is logged and ends the reading; the pairs before it are kept.
using KeyValues = platform::OrderedMap<std::string, std::vector<std::string>>;
KeyValues ParseKeyValue(std::string_view kContent);
std::vector<std::pair<float, std::vector<int>>> ParseFloatKeyAndIntListValue(std::string_view kContent);
std::string GetStringValueByKey(std::string_view kContent, std::string_view kKey);  // bars and all; "" when absent

// The chosen parts with two digits at least and ":" between neighbours; what lies above them is dropped.
std::string FormatTimeString(int64_t iTime, bool bDay, bool bHour, bool bMin, bool bSec);
inline std::string FormatMinutesAndSeconds(int64_t iTime) { return FormatTimeString(iTime, false, false, true, true); }

void ConvertCSVFileToASCII(const std::string& kFilePath);  // writes the file anew as UTF-8 text

}  // namespace UT_Helper

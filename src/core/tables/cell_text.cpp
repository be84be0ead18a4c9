/*
 * Turns packed cell text into numbers, vectors, lists and key=value pairs, and formats times.
 * Everything rests on ForEachPiece, which cuts text at a separator: ParseEach collects one value
 * per piece, ParseParts fills a vector of fixed size, and ForEachPair splits each piece again at
 * its "=". The public functions mostly choose a separator and a parser for the pieces. No state is
 * kept between calls.
 */
#include "core/tables/cell_text.h"

#include "core/debug/debug.h"
#include "core/shared/vectors.pb.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"

#include <array>
#include <optional>

namespace {

// Visits one piece more than there are separators: "a||b" gives "a", "" and "b", and an empty text
// still gives one empty piece. The pieces are views into the caller's text and must not outlive
// it.
template<class Visit> void ForEachPiece(std::string_view text, char separator, Visit visit) {
  for (;;) {
    const size_t end = text.find(separator);
    visit(text.substr(0, end));
    if (end == std::string_view::npos) return;
    text.remove_prefix(end + 1);
  }
}

// Every piece yields a value, so positions are kept; as integers, "4||7" reads 4, 0, 7 and an
// empty text gives a list with a single 0.
template<class Value, class Parse> std::vector<Value> ParseEach(std::string_view text, char separator, Parse parse) {
  std::vector<Value> values;
  ForEachPiece(text, separator, [&](std::string_view piece) { values.push_back(parse(piece)); });
  return values;
}

template<class Number> Number ParseNumber(std::string_view text) {
  return platform::numberIn<Number>(platform::trimmed(text)).value_or(0);
}

// The N numbers of a vector; zeros when there are more or fewer.
template<size_t N, class Number> std::array<Number, N> ParseParts(std::string_view text) {
  std::array<Number, N> parts{};
  size_t count = 0;
  ForEachPiece(text, ' ', [&](std::string_view piece) {
    if (count < N) parts[count] = ParseNumber<Number>(piece);
    // Counts on past N, so that surplus parts are noticed instead of being cut off. Two blanks in
    // a row enclose an empty piece, so they too spoil the count and the whole vector becomes
    // zeros.
    ++count;
  });
  return count == N ? parts : std::array<Number, N>{};
}

// Calls visit(key, value) for each pair until it gives false. False when the text is malformed.
template<class Visit> bool ForEachPair(std::string_view content, Visit visit) {
  bool wellFormed = true, goOn = true;
  ForEachPiece(content, ';', [&](std::string_view piece) {
    // ForEachPiece cannot be stopped, so after a stop the remaining pieces are passed over here,
    // unchecked. Skipping empty pieces allows a closing ";".
    if (!goOn || piece.empty()) return;
    const size_t sign = piece.find('=');
    // Both "Rank" and "a=b=c" are malformed; "Rank=" is accepted and has an empty value.
    if (sign == std::string_view::npos || piece.find('=', sign + 1) != std::string_view::npos) {
      GS_Debug::LogError("Parse Error with: ", content);
      wellFormed = goOn = false;
      return;
    }
    goOn = visit(piece.substr(0, sign), piece.substr(sign + 1));
  });
  return wellFormed;
}

}  // namespace

namespace UT_Math {

int32_t ParseInt(std::string_view kText) { return ParseNumber<int32_t>(kText); }
uint32_t ParseUInt(std::string_view kText) { return ParseNumber<uint32_t>(kText); }
int64_t ParseLong(std::string_view kText) { return ParseNumber<int64_t>(kText); }
uint64_t ParseULong(std::string_view kText) { return ParseNumber<uint64_t>(kText); }
float ParseFloat(std::string_view kText) { return ParseNumber<float>(kText); }

}  // namespace UT_Math

namespace UT_Helper {

std::vector<std::string> ParseStringList(std::string_view kContent, char cSeparator) {
  return ParseEach<std::string>(kContent, cSeparator, [](std::string_view piece) { return std::string(piece); });
}
std::vector<int> ParseIntList(std::string_view kContent, char cSeparator) {
  return ParseEach<int>(kContent, cSeparator, UT_Math::ParseInt);
}
std::vector<uint32_t> ParseUIntList(std::string_view kContent, char cSeparator) {
  return ParseEach<uint32_t>(kContent, cSeparator, UT_Math::ParseUInt);
}

Protocol::ST_Vector2Int_PB ParseVector2Int(std::string_view kContent) {
  const auto parts = ParseParts<2, int>(kContent);
  Protocol::ST_Vector2Int_PB vector;
  vector.set_x(parts[0]);
  vector.set_y(parts[1]);
  return vector;
}
Protocol::ST_Vector3Int_PB ParseVector3Int(std::string_view kContent) {
  const auto parts = ParseParts<3, int>(kContent);
  Protocol::ST_Vector3Int_PB vector;
  vector.set_x(parts[0]);
  vector.set_y(parts[1]);
  vector.set_z(parts[2]);
  return vector;
}
ContentVector ParseVector4Int(std::string_view kContent) {
  const auto parts = ParseParts<4, int>(kContent);
  return NewVec4Int(parts[0], parts[1], parts[2], parts[3]);
}
platform::Vec2 ParseVector2Float(std::string_view kContent) {
  const auto parts = ParseParts<2, float>(kContent);
  return {parts[0], parts[1]};
}
platform::Vec3 ParseVector3Float(std::string_view kContent) {
  const auto parts = ParseParts<3, float>(kContent);
  return {parts[0], parts[1], parts[2]};
}
platform::Vec4 ParseVector4Float(std::string_view kContent) {
  const auto parts = ParseParts<4, float>(kContent);
  return {parts[0], parts[1], parts[2], parts[3]};
}

// A piece with a wrong number of parts becomes a zero vector but keeps its place: "1 2|3|4 5"
// gives (1,2), (0,0), (4,5).
std::vector<Protocol::ST_Vector2Int_PB> ParseVector2IntList(std::string_view kContent) {
  return ParseEach<Protocol::ST_Vector2Int_PB>(kContent, '|', ParseVector2Int);
}
std::vector<Protocol::ST_Vector3Int_PB> ParseVector3IntList(std::string_view kContent) {
  return ParseEach<Protocol::ST_Vector3Int_PB>(kContent, '|', ParseVector3Int);
}
ContentList ParseVector4IntList(std::string_view kContent) {
  return ParseEach<ContentVector>(kContent, '|', ParseVector4Int);
}
std::vector<platform::Vec3> ParseVector3FloatList(std::string_view kContent) {
  return ParseEach<platform::Vec3>(kContent, '|', ParseVector3Float);
}
std::vector<platform::Vec4> ParseVector4FloatList(std::string_view kContent) {
  return ParseEach<platform::Vec4>(kContent, '|', ParseVector4Float);
}

KeyValues ParseKeyValue(std::string_view kContent) {
  KeyValues pairs;
  ForEachPair(kContent, [&](std::string_view key, std::string_view value) {
    const std::string name(key);
    // Checked first so that a repeated key cannot replace the earlier value. Keys are not trimmed:
    // " Rank" and "Rank" are different.
    if (!pairs.contains(name)) pairs.set(name, ParseStringList(value));
    return true;
  });
  return pairs;
}

std::vector<std::pair<float, std::vector<int>>> ParseFloatKeyAndIntListValue(std::string_view kContent) {
  std::vector<std::pair<float, std::vector<int>>> pairs;
  ForEachPair(kContent, [&](std::string_view key, std::string_view value) {
    // Unlike ParseKeyValue this keeps repeated keys, in the order of the text: "0.5=1|2;0.5=3"
    // gives two pairs.
    pairs.emplace_back(UT_Math::ParseFloat(key), ParseIntList(value));
    return true;
  });
  return pairs;
}

std::string GetStringValueByKey(std::string_view kContent, std::string_view kKey) {
  std::string found;
  const bool wellFormed = ForEachPair(kContent, [&](std::string_view key, std::string_view value) {
    if (key != kKey) return true;
    found = value;
    // Ends the search at the first match, so a malformed pair behind it is neither logged nor able
    // to void the result.
    return false;
  });
  return wellFormed ? found : std::string();
}

// With all parts chosen, 93784 seconds give "01:02:03:04". With minutes and seconds alone, 3725
// gives "02:05", the hour being dropped.
std::string FormatTimeString(int64_t iTime, bool bDay, bool bHour, bool bMin, bool bSec) {
  std::string text;
  auto append = [&](bool chosen, bool afterNeighbour, int64_t value) {
    if (!chosen) return;
    // The colon depends on the part directly above: days and minutes without hours are joined
    // without one.
    if (afterNeighbour) text += ':';
    if (value >= 0 && value < 10) text += '0';
    text += std::to_string(value);
  };
  // Days have no larger unit to wrap into, so they alone are not reduced by a remainder.
  append(bDay, false, iTime / 86400);
  append(bHour, bDay, iTime / 3600 % 24);
  append(bMin, bHour, iTime / 60 % 60);
  append(bSec, bMin, iTime % 60);
  return text;
}

void ConvertCSVFileToASCII(const std::string& kFilePath) {
  const std::optional<std::string> text = platform::readText(kFilePath);
  // The file is overwritten in place, and only after it was read; failure of either step is
  // logged.
  if (!text || !platform::writeFile(kFilePath, std::string_view(*text)))
    GS_Debug::LogError("Can't Convert File ", kFilePath);
}

}  // namespace UT_Helper

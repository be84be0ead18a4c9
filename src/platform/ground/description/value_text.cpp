/*
 * Turns written text into values whose type is known only through a ValueType. readValue picks a
 * reader by the type's kind, and each reader parses completely before it writes through the
 * untyped pointer, which is how a failed read leaves the old value in place. Integers and enums
 * share one range check. ValueRoom supplies raw memory for such a value and runs the type's
 * destructor at the end.
 */
#include "platform/ground/description/value_text.h"

#include "platform/ground/basics/inks.h"
#include "platform/ground/basics/text.h"

#include <cstring>
#include <limits>

namespace platform {
namespace {

template<class Number> bool readNumber(std::string_view text, Number& number) {
  const std::optional<Number> read = numberIn<Number>(text);
  if (read) number = *read;
  return read.has_value();
}

// Reads at most `most` numbers; -1 when a piece is no number or there are more.
int readNumbers(std::string_view text, float* numbers, int most) {
  // The count is tested before a piece is stored, so the array is never overrun: "1 2 3" with
  // `most` 2 gives -1 at the third piece. Blank text gives 0. Numbers before a bad piece are
  // already written, so callers pass a local array.
  int count = 0;
  for (std::string_view piece; !(piece = takePiece(text)).empty(); ++count)
    if (count == most || !readNumber(piece, numbers[count])) return -1;
  return count;
}

// Refuses a number outside Integer's range instead of wrapping it: -1 fails for uint32_t, and
// 4294967295 fits there but not in int32_t.
template<class Integer> bool storeInteger(int64_t number, void* value) {
  if (number < static_cast<int64_t>(std::numeric_limits<Integer>::min()) ||
      number > static_cast<int64_t>(std::numeric_limits<Integer>::max()))
    return false;
  *static_cast<Integer*>(value) = static_cast<Integer>(number);
  return true;
}

bool storeInteger(const ValueType& type, int64_t number, void* value) {
  if (type.size == 8) return storeInteger<int64_t>(number, value);
  return type.isSigned ? storeInteger<int32_t>(number, value) : storeInteger<uint32_t>(number, value);
}

bool readInteger(const ValueType& type, std::string_view text, void* value) {
  // Read directly, because the upper half of the unsigned 64-bit range does not fit the int64_t
  // used below.
  if (type.size == 8 && !type.isSigned) return readNumber(text, *static_cast<uint64_t*>(value));
  int64_t number;
  return readNumber(text, number) && storeInteger(type, number, value);
}

bool readFlag(std::string_view text, bool& flag) {
  if (text != "true" && text != "false") return false;
  flag = text == "true";
  return true;
}

bool readEnum(const ValueType& type, std::string_view text, void* value) {
  for (const EnumEntry& entry : type.entries)
    if (entry.name == text) return storeInteger(type, entry.value, value);
  return readInteger(type, text, value);  // a value without a name is written as its number
}

bool readFloats(std::string_view text, void* value, int count) {
  // Four is the most that `count` may be.
  float numbers[4];
  if (readNumbers(text, numbers, count) != count) return false;
  std::memcpy(value, numbers, count * sizeof(float));
  return true;
}

bool readColor(std::string_view text, Color& color) {
  if (const auto written = colorWritten(text)) {
    color = *written;
    return true;
  }
  // The last number stays 1 when only three are given, so "1 0 0" becomes {1, 0, 0, 1}. The -1 for
  // bad text is also below 3.
  float numbers[4] = {0, 0, 0, 1};
  if (readNumbers(text, numbers, 4) < 3) return false;
  color = {numbers[0], numbers[1], numbers[2], numbers[3]};
  return true;
}

}  // namespace

bool readValue(const ValueType& type, std::string_view text, void* value) {
  switch (type.kind) {
    // Text is stored untrimmed, since blanks may belong to it.
    case ValueKind::text: *static_cast<std::string*>(value) = text; return true;
    case ValueKind::textView: *static_cast<std::string_view*>(value) = text; return true;
    case ValueKind::flag: return readFlag(trimmed(text), *static_cast<bool*>(value));
    case ValueKind::integer: return readInteger(type, trimmed(text), value);
    case ValueKind::enumeration: return readEnum(type, trimmed(text), value);
    case ValueKind::real: return readNumber(trimmed(text), *static_cast<float*>(value));
    case ValueKind::vec2: return readFloats(text, value, 2);
    case ValueKind::vec3: return readFloats(text, value, 3);
    case ValueKind::vec4: return readFloats(text, value, 4);
    case ValueKind::color: return readColor(text, *static_cast<Color*>(value));
    case ValueKind::quat: {
      Vec3 angles;
      if (!readFloats(text, &angles, 3)) return false;
      *static_cast<Quat*>(value) = fromAngles(angles);
      return true;
    }
    default: return false;
  }
}

std::string expectedText(const ValueType& type) {
  switch (type.kind) {
    case ValueKind::flag: return "true or false";
    case ValueKind::integer: return "a whole number";
    case ValueKind::real: return "a number";
    case ValueKind::enumeration: return "a name of " + std::string(type.className);
    case ValueKind::vec2: return "2 numbers";
    case ValueKind::vec3: return "3 numbers";
    case ValueKind::quat: return "3 angles";
    case ValueKind::vec4: return "4 numbers";
    case ValueKind::color: return "an ink, 3 or 4 numbers, or #RRGGBB";
    case ValueKind::list: return "a child element with an <item> for each";
    case ValueKind::curve:
    case ValueKind::gradient:
    case ValueKind::record: return "a child element";
    default: return "a text";
  }
}

ValueRoom::ValueRoom(const ValueType& type) : m_type(type) {
  // The division rounds down, so one more unit covers the rest: with units of 32 bytes, 100 bytes
  // take 3 + 1 = 4 units.
  if (type.size > sizeof m_small)
    m_large = std::make_unique<std::max_align_t[]>(type.size / sizeof(std::max_align_t) + 1);
}

ValueRoom::~ValueRoom() {
  // Raw room that never received a value must not be destroyed.
  if (m_holds && m_type.end) m_type.end(at());
}

// Expects a room without a value, as an earlier one would be overwritten without its destructor
// running.
void ValueRoom::construct() {
  if (m_type.construct) m_type.construct(at());
  else std::memset(at(), 0, m_type.size);
  m_holds = true;
}

}  // namespace platform

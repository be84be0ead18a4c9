/*
 * Cuts pieces out of a text as views into the caller's characters, which must outlive them, and
 * writes numbers with std::to_chars, which ignores the locale.
 */
#include "platform/ground/basics/text.h"

#include <algorithm>

namespace platform {

namespace {

template<class Number> std::string shortest(Number value) {
  // Room enough for the longest results: 20 characters for a 64-bit integer, 24 for a double.
  char digits[32];
  return {digits, std::to_chars(digits, digits + sizeof digits, value).ptr};
}

}  // namespace

std::string_view trimmed(std::string_view text) {
  const size_t first = text.find_first_not_of(blanks);
  return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

std::string_view takePiece(std::string_view& rest, std::string_view separators) {
  // With only separators left the search gives npos, which min turns into the whole length. From
  // ",,a,b" split at commas this takes "a" and leaves ",b".
  rest.remove_prefix(std::min(rest.find_first_not_of(separators), rest.size()));
  const std::string_view piece = rest.substr(0, rest.find_first_of(separators));
  rest.remove_prefix(piece.size());
  return piece;
}

std::string toText(float value) { return shortest(value); }
std::string toText(double value) { return shortest(value); }
std::string toText(bool value) { return value ? "True" : "False"; }
std::string toText(int64_t value) { return shortest(value); }
std::string toText(uint64_t value) { return shortest(value); }

}  // namespace platform

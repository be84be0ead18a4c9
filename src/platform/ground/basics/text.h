// Texts taken apart into pieces and numbers, and numbers as texts. Numbers are written with a point, whatever the
// machine's language.
#pragma once

#include <charconv>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

constexpr std::string_view blanks = " \t\r\n\v\f";

std::string_view trimmed(std::string_view text);  // without the blanks at both ends

// The next piece between separators, taken off the rest; empty when there is no more.
std::string_view takePiece(std::string_view& rest, std::string_view separators = blanks);

// The number that the whole text is. None for anything else: a word such as "inf", a number that Number cannot hold.
template<class Number> std::optional<Number> numberIn(std::string_view text) {
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  const size_t first = text.starts_with('-');
  if (first == text.size() || (text[first] != '.' && (text[first] < '0' || text[first] > '9'))) return std::nullopt;
  Number number;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// Numbers and flags as texts show them: 12.5, True, False.
std::string toText(float);
std::string toText(double);
std::string toText(bool);
std::string toText(int64_t);
std::string toText(uint64_t);
inline std::string toText(int v) { return toText(static_cast<int64_t>(v)); }
inline std::string toText(unsigned v) { return toText(static_cast<uint64_t>(v)); }

}  // namespace platform

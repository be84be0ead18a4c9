#include "platform/ground/basics/inks.h"

#include "platform/ground/basics/text.h"

namespace platform {

namespace {

struct Ink {
  std::string_view name, color;
};
constexpr Ink inks[] = {
  // To write and draw with.
  {"sepia", "#3D2618"},   // text and outlines
  {"walnut", "#5A4030"},  // text that matters less
  {"umber", "#704C2E"},
  {"bronze", "#8A5A1C"},  // headings
  {"black", "#1E1814"},
  {"grey", "#7A6F62"},
  {"ash", "#4A4A44"},
  {"vermilion", "#B02A1C"},
  {"oxblood", "#5A1710"},  // the outline of what is vermilion
  {"ultramarine", "#26428E"},
  {"verdigris", "#2E7A62"},
  {"ochre", "#C4862C"},
  {"gold", "#D6A83E"},
  {"amber", "#F2C441"},  // what fills, glows or is chosen
  {"brass", "#C9A85C"},
  {"straw", "#E9CB80"},  // text that matters on a dark plate
  {"silver", "#B0B2B4"},
  {"violet", "#683C7C"},
  {"rose", "#C06276"},
  {"moss", "#687634"},
  {"sky", "#769EB8"},
  // Washes: what the figures of an ink are filled with.
  {"ultramarineWash", "#D5DFF2"},
  {"umberWash", "#EBCFAE"},
  {"violetWash", "#E3D0EE"},
  {"mossWash", "#DDE5B4"},
  {"vermilionWash", "#F3C9BC"},
  {"greyWash", "#DDDDD4"},
  // Grounds.
  {"parchment", "#EAD8B2"},
  {"sand", "#D3BC90"},    // what is sunk into parchment, or not chosen
  {"vellum", "#F6EACD"},  // bubbles and leaves
  {"paper", "#FAF4E4"},
  {"cream", "#FFFAEC"},  // text on a dark plate
  {"white", "#FFFFFF"},
  {"soot", "#22140A"},   // dark plates
  {"shade", "#1A1008"},  // with an alpha: what darkens the screen
  {"clear", "#00000000"},
};

}  // namespace

std::optional<Color> inkNamed(std::string_view name) {
  for (const Ink& ink : inks)
    if (ink.name == name) return readHexColor(ink.color);
  return std::nullopt;
}

std::optional<Color> colorWritten(std::string_view text) {
  text = trimmed(text);
  if (text.starts_with('#')) return readHexColor(text);
  const std::optional<Color> ink = inkNamed(takePiece(text));
  if (!ink || trimmed(text).empty()) return ink;
  const std::optional<float> alpha = numberIn<float>(trimmed(text));
  return alpha ? std::optional(ink->withAlpha(*alpha)) : std::nullopt;
}

}  // namespace platform

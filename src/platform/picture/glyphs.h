// Text as glyphs: shaping, measuring, and the pictures of glyphs. Labels and sprites use the same fonts.
//
// The text face is EB Garamond; letters and signs that it lacks come from Symbola and, for Hebrew, from Ezra SIL.
// Sizes are in points of the surface. Measures come from the fonts and are the same with and without a picture.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/picture/texture.h"

#include <string_view>
#include <vector>

namespace platform {

struct TextStyle {
  float size = 24;  // the height of the em square
  bool bold = false, italic = false;
  bool operator==(const TextStyle&) const = default;
};

struct TextMeasure {  // ascent up from the base line, descent down, both positive
  float ascent = 0, descent = 0, lineHeight = 0;
};
TextMeasure measureFont(const TextStyle&);

struct ShapedGlyph {
  int font = 0;        // which of the faces above
  uint32_t glyph = 0;  // the font's own number, not a character
  int textStart = 0;   // byte offset of the character it begins with
  float x = 0, y = 0;  // from the line's start on the base line
  float advance = 0;   // how far the next one stands away
};

// One line without breaks: in the order in which the glyphs stand from left to right. Appends nothing for empty text.
// A line is broken by summing the advances and cutting at a blank.
void shapeText(std::string_view utf8, const TextStyle&, std::vector<ShapedGlyph>& glyphs);
float textWidth(std::string_view utf8, const TextStyle&);

// A glyph's picture: white with the shape in its alpha, so that the vertex colour gives the ink. It has the display's
// density: after a change of that, ask anew.
struct GlyphPicture {
  TextureRef texture;  // none: nothing to draw (a blank)
  Rect place;          // seen from the glyph's, once that is rounded down to a whole pixel to keep it sharp
  Rect onTexture;
};
const GlyphPicture& glyphPicture(const ShapedGlyph&, const TextStyle&);

}  // namespace platform

// The fonts that come with the game, opened with FreeType and HarfBuzz. One set belongs to one thread: the loader
// thread opens its own to draw atlases.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

struct FT_FaceRec_;
struct hb_buffer_t;
struct hb_font_t;

namespace platform {

enum class Font { SmallText, Text, Bold, Italic, Signs, Hebrew, Chinese };
constexpr int fontCount = 7;

struct GlyphTurn {    // around the glyph's place: mirrored first, then turned
  float degrees = 0;  // anticlockwise
  bool mirrored = false;
  Vec2 apply(Vec2) const;
};

struct GlyphShape {       // coverage of a drawn glyph, rows from top to bottom
  int left = 0, top = 0;  // of its upper left pixel, from the glyph's place on the base line
  int width = 0, height = 0;
  std::vector<uint8_t> coverage;
};

struct PlacedSign {  // a glyph in its line; measures in em
  Font font;
  uint32_t glyph;
  int textStart;  // byte offset of the character it begins with
  float x, y, advance;
};

class Typefaces {
public:
  Typefaces();
  ~Typefaces();
  bool has(Font, char32_t) const;
  uint32_t glyphOf(Font, char32_t) const;  // 0: the font lacks it
  // One line, from left to right. What the wanted font lacks comes from the others; signs always from the font of
  // signs.
  void shape(std::string_view utf8, Font wanted, std::vector<PlacedSign>&) const;
  float ascent(Font) const;  // in em
  float descent(Font) const;
  GlyphShape draw(Font, uint32_t glyph, float size, Vec2 shift = {}, GlyphTurn = {}) const;
  // The glyph's black box in em, from its place on the base line.
  struct Extent {
    float left = 0, bottom = 0, right = 0, top = 0;
  };
  Extent extent(Font, uint32_t glyph) const;

private:
  struct Face {
    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
  };
  float unitsPerEm(Font) const;
  Font choose(char32_t, Font wanted, Font present) const;
  void shapeRun(std::string_view text, size_t begin, size_t end, Font, float& x, std::vector<PlacedSign>&) const;
  struct Library;
  std::unique_ptr<Library> m_library;
  Face m_faces[fontCount];
  hb_buffer_t* m_buffer;
  // The italic "ff" at a word's end is drawn much too bold; the usual one is as wide and takes its place.
  uint32_t m_boldFF = 0, m_usualFF = 0;
};

// The next character of a UTF-8 text, whose reading place moves on. Damaged bytes read as U+FFFD.
char32_t nextCharacter(std::string_view text, size_t& place);

}  // namespace platform

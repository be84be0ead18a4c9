/*
 * Turns text into placed glyphs, and glyphs into pictures of their coverage. shape() cuts the text
 * into runs of one font with choose(), and shapeRun() has HarfBuzz place the glyphs of each run,
 * in em, while x runs on from one to the next. draw() and extent() take the font and glyph number
 * that come out of this and ask FreeType. Though const, these methods overwrite the shared buffer
 * and the glyph slots of the faces, so calls must not overlap.
 */
#include "platform/picture/typefaces.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

// The font files become part of the program, so that text has the same measure wherever the game runs.
#define KEEP_FONT(name, file)                                                                                     \
  asm(".section .rodata\n.balign 16\n.hidden " #name "\n.hidden " #name "_end\n.global " #name "\n.global " #name \
      "_end\n" #name ":\n.incbin \"" file "\"\n" #name "_end:\n.byte 0\n.previous");                              \
  extern "C" const unsigned char name[], name##_end[];

// The second argument must expand to a string literal, as it is joined into the assembler text.
// The _end label stands before the added zero byte, so end minus begin is the exact size of the
// file.
KEEP_FONT(font_small_text, FONT_SMALL_TEXT)
KEEP_FONT(font_text, FONT_TEXT)
KEEP_FONT(font_bold, FONT_BOLD)
KEEP_FONT(font_italic, FONT_ITALIC)
KEEP_FONT(font_signs, FONT_SIGNS)
KEEP_FONT(font_hebrew, FONT_HEBREW)
KEEP_FONT(font_chinese, FONT_CHINESE)

namespace platform {

namespace {
struct Bytes {
  const unsigned char *begin, *end;
};
// In the order of Font, because the faces made from these rows are looked up by its value.
const Bytes fontBytes[fontCount] = {
  {font_small_text, font_small_text_end}, {font_text, font_text_end},   {font_bold, font_bold_end},
  {font_italic, font_italic_end},         {font_signs, font_signs_end}, {font_hebrew, font_hebrew_end},
  {font_chinese, font_chinese_end},
};

// The bold font has only old-style figures, whose "11" reads as "II", and no accented letters. It borrows those of the
// text font, thickened; their glyphs are numbered from here on.
constexpr uint32_t firstBorrowedGlyph = 0x8000;
constexpr float thickening = 0.03f;  // in em
bool isFigure(char character) { return character >= '0' && character <= '9'; }

void borrow(PlacedSign& sign) {
  sign.font = Font::Bold;
  sign.glyph += firstBorrowedGlyph;
}

// Undoes borrow(): glyph 0x8005 of the bold font becomes glyph 5 of the text font. This needs the
// bold font's own glyph numbers to stay below firstBorrowedGlyph.
bool giveBack(Font& font, uint32_t& glyph) {
  if (font != Font::Bold || glyph < firstBorrowedGlyph) return false;
  font = Font::Text;
  glyph -= firstBorrowedGlyph;
  return true;
}
}  // namespace

// Held by a member, so that FreeType is closed even when the constructor of Typefaces throws over
// a font and ~Typefaces does not run.
struct Typefaces::Library {
  FT_Library library = nullptr;
  Library() {
    if (FT_Init_FreeType(&library)) throw std::runtime_error("The font library does not start");
  }
  ~Library() { FT_Done_FreeType(library); }
};

Typefaces::Typefaces() : m_library(std::make_unique<Library>()), m_buffer(hb_buffer_create()) {
  for (int i = 0; i < fontCount; ++i) {
    const Bytes bytes = fontBytes[i];
    const auto size = static_cast<unsigned>(bytes.end - bytes.begin);
    Face& face = m_faces[i];
    if (FT_New_Memory_Face(m_library->library, bytes.begin, size, 0, &face.face))
      throw std::runtime_error("A font of the game cannot be read");
    // FreeType and HarfBuzz both read the bytes in place, which works because they last as long as
    // the program. The font holds on to its face and the face to its blob, so our own references
    // can go at once.
    hb_blob_t* blob =
      hb_blob_create(reinterpret_cast<const char*>(bytes.begin), size, HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* shaped = hb_face_create(blob, 0);
    face.shaper = hb_font_create(shaped);
    hb_face_destroy(shaped);
    hb_blob_destroy(blob);
  }
  FT_Face italic = m_faces[static_cast<int>(Font::Italic)].face;
  // shapeRun() puts the second of these glyphs in place of the first. They are found by name,
  // since glyph numbers hold for one font file only.
  m_boldFF = FT_Get_Name_Index(italic, "f_f.short");
  m_usualFF = FT_Get_Name_Index(italic, "f_f");
}

Typefaces::~Typefaces() {
  // Faces have to go before the library they belong to; m_library is destroyed only after this
  // body.
  hb_buffer_destroy(m_buffer);
  for (Face& face : m_faces) {
    hb_font_destroy(face.shaper);
    FT_Done_Face(face.face);
  }
}

uint32_t Typefaces::glyphOf(Font font, char32_t character) const {
  // Gives 0, the missing glyph, for a character that the font lacks; has() relies on that.
  return FT_Get_Char_Index(m_faces[static_cast<int>(font)].face, character);
}
bool Typefaces::has(Font font, char32_t character) const { return glyphOf(font, character) != 0; }

float Typefaces::unitsPerEm(Font font) const { return m_faces[static_cast<int>(font)].face->units_per_EM; }
float Typefaces::ascent(Font font) const { return m_faces[static_cast<int>(font)].face->ascender / unitsPerEm(font); }
float Typefaces::descent(Font font) const {
  // FreeType counts the descender upwards from the line, so it is usually negative: -250 of 1000
  // units gives 0.25.
  return -m_faces[static_cast<int>(font)].face->descender / unitsPerEm(font);
}

Vec2 GlyphTurn::apply(Vec2 p) const {
  const float c = std::cos(radians(degrees)), s = std::sin(radians(degrees));
  // Mirrored first, then turned: with 90 degrees, (1, 0) becomes (-1, 0) and then (0, -1).
  if (mirrored) p.x = -p.x;
  return {c * p.x - s * p.y, s * p.x + c * p.y};
}

GlyphShape Typefaces::draw(Font font, uint32_t glyph, float size, Vec2 shift, GlyphTurn turn) const {
  const bool borrowed = giveBack(font, glyph);
  FT_Face face = m_faces[static_cast<int>(font)].face;
  GlyphShape shape;
  // FreeType measures in 64ths of a point, and at 72 dots per inch a point is a pixel: 12.5
  // becomes 800.
  if (FT_Set_Char_Size(face, 0, std::lround(size * 64), 72, 72)) return shape;
  // Small text is fitted to the rows of pixels, by FreeType's own rules: those of the fonts stretch some sizes.
  constexpr float largeText = 48;
  const int fitting = size < largeText ? FT_LOAD_TARGET_LIGHT | FT_LOAD_FORCE_AUTOHINT : FT_LOAD_NO_HINTING;
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_BITMAP | fitting)) return shape;
  if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return shape;
  FT_Outline& outline = face->glyph->outline;
  // Wider only, not taller, and before the turn, while x still runs along the line. At size 20
  // this is 0.03 * 20 * 64 = 38.4, so 38 64ths, about 0.6 of a pixel.
  if (borrowed) FT_Outline_EmboldenXY(&outline, std::lround(thickening * size * 64), 0);
  if (turn.mirrored || turn.degrees != 0) {
    // The turned unit vectors are the columns of the matrix, in 16.16 fixed point. FT_Matrix lists
    // it by rows, hence x.x, y.x, x.y, y.y.
    const Vec2 x = turn.apply({1, 0}), y = turn.apply({0, 1});
    const auto fixed = [](float v) { return static_cast<FT_Fixed>(std::lround(v * 0x10000)); };
    const FT_Matrix matrix{fixed(x.x), fixed(y.x), fixed(x.y), fixed(y.y)};
    FT_Outline_Transform(&outline, &matrix);
  }
  // Last, so that the shift itself is neither turned nor mirrored.
  FT_Outline_Translate(&outline, std::lround(shift.x * 64), std::lround(shift.y * 64));
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return shape;
  const FT_Bitmap& bitmap = face->glyph->bitmap;
  shape.left = face->glyph->bitmap_left;
  shape.top = face->glyph->bitmap_top;
  shape.width = static_cast<int>(bitmap.width);
  shape.height = static_cast<int>(bitmap.rows);
  shape.coverage.resize(size_t(shape.width) * shape.height);
  // Copied row by row, since pitch may be more than the width. Row 0 is the top one, unlike in an
  // Image.
  for (int row = 0; row < shape.height; ++row)
    std::copy_n(bitmap.buffer + row * bitmap.pitch, shape.width, shape.coverage.data() + size_t(row) * shape.width);
  return shape;
}

Typefaces::Extent Typefaces::extent(Font font, uint32_t glyph) const {
  giveBack(font, glyph);
  FT_Face face = m_faces[static_cast<int>(font)].face;
  // In font units, so the size that draw() last set on the face does not matter.
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE)) return {};
  const FT_Glyph_Metrics& metrics = face->glyph->metrics;
  const float em = face->units_per_EM;
  return {metrics.horiBearingX / em, (metrics.horiBearingY - metrics.height) / em,
          (metrics.horiBearingX + metrics.width) / em, metrics.horiBearingY / em};
}

// Blanks, marks and joiners stay with the font of the text around them.
Font Typefaces::choose(char32_t character, Font wanted, Font present) const {
  // Changing the font would end the run and part a mark or joiner from the sign it belongs to.
  if (character <= ' ' || (character >= 0x200B && character <= 0x200F) || (character >= 0xFE00 && character <= 0xFE0F))
    return present;
  constexpr char32_t firstSign = 0x2190;  // arrows, and all that follow
  if (character >= firstSign && has(Font::Signs, character)) return Font::Signs;
  // If no font has the character, the wanted one shows its missing glyph.
  for (Font font : {wanted, Font::Text, Font::Signs, Font::Hebrew, Font::Chinese})
    if (has(font, character)) return font;
  return wanted;
}

void Typefaces::shape(std::string_view text, Font wanted, std::vector<PlacedSign>& signs) const {
  Font present = wanted;
  size_t runBegin = 0, place = 0;
  float x = 0;
  // signs may hold earlier entries, so only those added by this run are borrowed. For "aé" in
  // bold, bytes 0 to 1 are shaped in bold and bytes 1 to 3 in the text font.
  const auto endRun = [&](size_t end) {
    const size_t first = signs.size();
    shapeRun(text, runBegin, end, present, x, signs);
    if (wanted == Font::Bold && present == Font::Text) std::for_each(signs.begin() + first, signs.end(), borrow);
    runBegin = end;
  };
  while (place < text.size()) {
    const size_t at = place;
    const Font font = choose(nextCharacter(text, place), wanted, present);
    if (font == present) continue;
    endRun(at);
    present = font;
  }
  endRun(text.size());
}

void Typefaces::shapeRun(std::string_view text, size_t begin, size_t end, Font font, float& x,
                         std::vector<PlacedSign>& signs) const {
  // Happens for empty text, when the first character already needs another font, and beside
  // figures.
  if (begin == end) return;
  const auto figure = std::find_if(text.begin() + begin, text.begin() + end, isFigure);
  // Each figure in bold is shaped alone in the text font, so that signs.back() is its glyph; what
  // stands before and after goes through this method again.
  if (const size_t at = figure - text.begin(); font == Font::Bold && at < end) {
    shapeRun(text, begin, at, font, x, signs);
    shapeRun(text, at, at + 1, Font::Text, x, signs);
    borrow(signs.back());
    return shapeRun(text, at + 1, end, font, x, signs);
  }
  hb_buffer_clear_contents(m_buffer);
  // HarfBuzz gets the whole text with the range to shape, so it knows the neighbours, and clusters
  // count bytes from the start of the text.
  hb_buffer_add_utf8(m_buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(begin),
                     static_cast<int>(end - begin));
  // Sets direction and script by the characters. A Hebrew run comes out from left to right as it
  // is seen, so its clusters fall while x rises.
  hb_buffer_guess_segment_properties(m_buffer);
  const hb_feature_t features[] = {{HB_TAG('l', 'n', 'u', 'm'), 1, 0, ~0u}};  // figures stand on the line
  hb_shape(m_faces[static_cast<int>(font)].shaper, m_buffer, features, 1);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(m_buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(m_buffer, &count);
  // The shaper was given no scale and answers in font units: an advance of 500 at 1000 units per
  // em is 0.5.
  const float em = unitsPerEm(font);
  for (unsigned i = 0; i < count; ++i) {
    const float advance = positions[i].x_advance / em;
    // After hb_shape() this is a glyph number, no longer a character.
    const uint32_t glyph = infos[i].codepoint;
    const bool isBoldFF = font == Font::Italic && glyph == m_boldFF;
    signs.push_back({font, isBoldFF ? m_usualFF : glyph, static_cast<int>(infos[i].cluster),
                     x + positions[i].x_offset / em, positions[i].y_offset / em, advance});
    x += advance;
  }
}

char32_t nextCharacter(std::string_view text, size_t& place) {
  const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
  // place must lie inside the text. Damaged bytes give 0xFFFD and move place by this one byte
  // only, so reading always gets on.
  const unsigned first = byte(place++);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  if (more == 0 || first > 0xF4 || place + more > text.size()) return 0xFFFD;
  // Keeps the payload of the first byte: for C3 A9, 0xC3 & 0x1F is 3, and 3 << 6 | 0x29 is 0xE9,
  // "é".
  char32_t character = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    if ((byte(place + i) & 0xC0) != 0x80) return 0xFFFD;
    character = character << 6 | (byte(place + i) & 0x3F);
  }
  place += more;
  return character;
}

}  // namespace platform

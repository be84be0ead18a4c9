#include "platform/picture/glyphs.h"

#include "platform/ground/run.h"
#include "platform/picture/typefaces.h"

#include <hb.h>

#include <cmath>
#include <unordered_map>

namespace platform {

namespace {

constexpr float smallTextLimit = 26;                 // below it the sturdier drawing for small sizes is easier to read
constexpr int pageSize = 1024;
constexpr int shifts = 4;                            // places between two pixels at which a glyph is drawn

Font fontOf(const TextStyle& style) {
  if (style.bold) return Font::Bold;
  if (style.italic) return Font::Italic;
  return style.size < smallTextLimit ? Font::SmallText : Font::Text;
}

struct GlyphKey {
  int font, size64, shift;
  uint32_t glyph;
  bool operator==(const GlyphKey&) const = default;
};
struct GlyphKeyHash {
  size_t operator()(const GlyphKey& k) const {
    return ((size_t(k.glyph) * 31 + k.font) * 8191 + k.size64) * shifts + k.shift;
  }
};

// The pictures of all glyphs drawn so far, on pages that fill up row by row.
class GlyphBook {
public:
  Typefaces faces;

  GlyphBook() : m_buffer(hb_buffer_create()), m_draws(Run::current()->settings().show != Show::Nothing) {}
  ~GlyphBook() { hb_buffer_destroy(m_buffer); }
  GlyphBook(const GlyphBook&) = delete;

  void shape(std::string_view text, const TextStyle&, std::vector<ShapedGlyph>&);
  const GlyphPicture& picture(const ShapedGlyph&, const TextStyle&);

private:
  Font choose(char32_t, Font wanted, Font present) const;
  void shapeRun(std::string_view text, size_t begin, size_t end, Font, float size, float& x, std::vector<ShapedGlyph>&);
  GlyphPicture drawn(const GlyphKey&, float size);

  hb_buffer_t* m_buffer;
  bool m_draws;
  std::unordered_map<GlyphKey, GlyphPicture, GlyphKeyHash> m_pictures;
  TextureRef m_page;
  int m_x = 0, m_y = 0, m_rowHeight = 0;
};

// Blanks, marks and joiners stay with the font of the text around them.
Font GlyphBook::choose(char32_t character, Font wanted, Font present) const {
  if (character <= ' ' || (character >= 0x200B && character <= 0x200F) || (character >= 0xFE00 && character <= 0xFE0F))
    return present;
  for (Font font : {wanted, Font::Text, Font::Signs, Font::Hebrew})
    if (faces.has(font, character)) return font;
  return wanted;
}

void GlyphBook::shape(std::string_view text, const TextStyle& style, std::vector<ShapedGlyph>& glyphs) {
  const Font wanted = fontOf(style);
  Font present = wanted;
  size_t runBegin = 0, place = 0;
  float x = 0;
  while (place < text.size()) {
    const size_t at = place;
    const Font font = choose(nextCharacter(text, place), wanted, present);
    if (font == present) continue;
    shapeRun(text, runBegin, at, present, style.size, x, glyphs);
    runBegin = at;
    present = font;
  }
  shapeRun(text, runBegin, text.size(), present, style.size, x, glyphs);
}

void GlyphBook::shapeRun(std::string_view text, size_t begin, size_t end, Font font, float size, float& x,
                         std::vector<ShapedGlyph>& glyphs) {
  if (begin == end) return;
  hb_buffer_clear_contents(m_buffer);
  hb_buffer_add_utf8(m_buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(begin),
                     static_cast<int>(end - begin));
  hb_buffer_guess_segment_properties(m_buffer);
  const hb_feature_t features[] = {{HB_TAG('l', 'n', 'u', 'm'), 1, 0, ~0u}};   // figures stand on the line
  hb_shape(faces.shaper(font), m_buffer, features, 1);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(m_buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(m_buffer, &count);
  const float scale = size / faces.unitsPerEm(font);
  for (unsigned i = 0; i < count; ++i) {
    const float advance = positions[i].x_advance * scale;
    glyphs.push_back({static_cast<int>(font), infos[i].codepoint, static_cast<int>(infos[i].cluster),
                      x + positions[i].x_offset * scale, positions[i].y_offset * scale, advance});
    x += advance;
  }
}

const GlyphPicture& GlyphBook::picture(const ShapedGlyph& glyph, const TextStyle& style) {
  const float fraction = glyph.x - std::floor(glyph.x);
  const GlyphKey key{glyph.font, cut<int>(style.size * 64), cut<int>(fraction * shifts), glyph.glyph};
  if (const auto present = m_pictures.find(key); present != m_pictures.end()) return present->second;
  return m_pictures.emplace(key, m_draws ? drawn(key, style.size) : GlyphPicture{}).first->second;
}

GlyphPicture GlyphBook::drawn(const GlyphKey& key, float size) {
  const GlyphShape shape = faces.draw(static_cast<Font>(key.font), key.glyph, size, {key.shift / float(shifts), 0});
  if (shape.width == 0 || shape.width >= pageSize || shape.height >= pageSize) return {};
  if (m_x + shape.width + 1 > pageSize) {
    m_x = 0;
    m_y += m_rowHeight + 1;
    m_rowHeight = 0;
  }
  if (!m_page || m_y + shape.height + 1 > pageSize) {
    m_page = Texture::make(Image(pageSize, pageSize, {255, 255, 255, 0}));
    m_x = m_y = m_rowHeight = 0;
  }
  Image piece(shape.width, shape.height);
  for (int y = 0; y < shape.height; ++y)
    for (int x = 0; x < shape.width; ++x)
      piece.at(x, shape.height - 1 - y) = {255, 255, 255, shape.coverage[size_t(y) * shape.width + x]};
  m_page->put(piece, m_x, m_y);
  const float width = shape.width, height = shape.height;
  GlyphPicture picture{m_page, {float(shape.left), shape.top - height, width, height},
                       {m_x / float(pageSize), m_y / float(pageSize), width / pageSize, height / pageSize}};
  m_x += shape.width + 1;
  m_rowHeight = std::max(m_rowHeight, shape.height);
  return picture;
}

}  // namespace

TextMeasure measureFont(const TextStyle& style) {
  const Typefaces& faces = single<GlyphBook>().faces;
  const float ascent = faces.ascent(Font::Text) * style.size, descent = faces.descent(Font::Text) * style.size;
  return {ascent, descent, (ascent + descent) * 1.15f};
}

void shapeText(std::string_view utf8, const TextStyle& style, std::vector<ShapedGlyph>& glyphs) {
  single<GlyphBook>().shape(utf8, style, glyphs);
}

float textWidth(std::string_view utf8, const TextStyle& style) {
  static thread_local std::vector<ShapedGlyph> glyphs;   // only its memory is kept
  glyphs.clear();
  shapeText(utf8, style, glyphs);
  float width = 0;
  for (const ShapedGlyph& glyph : glyphs) width += glyph.advance;
  return width;
}

const GlyphPicture& glyphPicture(const ShapedGlyph& glyph, const TextStyle& style) {
  return single<GlyphBook>().picture(glyph, style);
}

}  // namespace platform

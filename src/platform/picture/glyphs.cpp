#include "platform/picture/glyphs.h"

#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "platform/picture/typefaces.h"

#include <cmath>
#include <unordered_map>

namespace platform {

namespace {

constexpr float smallTextLimit = 26;  // below it the sturdier drawing for small sizes is easier to read
constexpr int pageSize = 1024;
constexpr int shifts = 4;  // places between two pixels at which a glyph is drawn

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

  void shape(std::string_view text, const TextStyle&, std::vector<ShapedGlyph>&);
  const GlyphPicture& picture(const ShapedGlyph&, const TextStyle&);

private:
  GlyphPicture drawn(const GlyphKey&, float size);
  void followDisplay();

  const bool m_draws = Run::current()->settings().show != Show::Nothing;
  std::vector<PlacedSign> m_signs;
  std::unordered_map<GlyphKey, GlyphPicture, GlyphKeyHash> m_pictures;
  TextureRef m_page;
  int m_x = 0, m_y = 0, m_rowHeight = 0;
  Vec2 m_density = display().density();
};

void GlyphBook::shape(std::string_view text, const TextStyle& style, std::vector<ShapedGlyph>& glyphs) {
  m_signs.clear();
  faces.shape(text, fontOf(style), m_signs);
  for (const PlacedSign& sign : m_signs)
    glyphs.push_back({static_cast<int>(sign.font), sign.glyph, sign.textStart, sign.x * style.size, sign.y * style.size,
                      sign.advance * style.size});
}

// Whoever still shows a picture of another density holds its page.
void GlyphBook::followDisplay() {
  if (m_density == display().density()) return;
  m_density = display().density();
  m_pictures.clear();
  m_page = nullptr;
}

const GlyphPicture& GlyphBook::picture(const ShapedGlyph& glyph, const TextStyle& style) {
  followDisplay();
  const float size = style.size * m_density.y, x = glyph.x * m_density.x;
  const GlyphKey key{glyph.font, cut<int>(size * 64), cut<int>((x - std::floor(x)) * shifts), glyph.glyph};
  if (const auto present = m_pictures.find(key); present != m_pictures.end()) return present->second;
  return m_pictures.emplace(key, m_draws ? drawn(key, size) : GlyphPicture{}).first->second;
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
  GlyphPicture picture{
    m_page,
    {shape.left / m_density.x, (shape.top - height) / m_density.y, width / m_density.x, height / m_density.y},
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
  static thread_local std::vector<ShapedGlyph> glyphs;  // only its memory is kept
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

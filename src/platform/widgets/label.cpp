/*
 * Lays text out into lines of glyphs and makes quads from them. set() reads the tags, wraps the
 * paragraphs and keeps the result until text, style, capitals or width change; the preferred
 * sizes, changed() and build() all draw on it. build() notes the width, version, density and
 * alignment it used, and changed() checks them against the present state.
 */
#include "platform/widgets/label.h"

#include "platform/ground/description/class_registration.h"
#include "platform/picture/display.h"
#include "platform/widgets/rich_text.h"

#include <cmath>
#include <numeric>

namespace platform {

namespace {

// Where a paragraph is broken so that no line is wider than allowed. Lines end at blanks. A word that is wider stands
// alone: a name sticks out a little, but a path that would need half a line more is broken.
std::vector<std::string_view> wrap(std::string_view paragraph, const std::vector<ShapedGlyph>& glyphs, float width) {
  std::vector<float> advances(paragraph.size(), 0.0f);  // of each character, at its first byte
  float total = 0;
  for (const ShapedGlyph& glyph : glyphs) {
    advances[static_cast<size_t>(glyph.textStart)] += glyph.advance;
    total += glyph.advance;
  }
  if (width <= 0 || total <= width + 0.5f) return {paragraph};

  const auto isMuchWider = [&](size_t word) {
    const size_t end = std::min(paragraph.find(' ', word), paragraph.size());
    return std::accumulate(advances.begin() + word, advances.begin() + end, 0.0f) > 1.5f * width;
  };
  std::vector<std::string_view> lines;
  // The word index stays at the beginning of the word when a piece is cut off, so isMuchWider goes
  // on judging the whole word. At width 100 a word of 140 sticks out, one of 160 is broken.
  size_t start = 0, word = 0, blank = paragraph.npos;
  float reached = 0, afterBlank = 0;  // from the line's start, from the last blank
  for (size_t i = 0; i < paragraph.size(); ++i) {
    if (paragraph[i] == ' ') {
      blank = i;
      word = i + 1;
      reached += advances[i];
      afterBlank = 0;
      continue;
    }
    reached += advances[i];
    afterBlank += advances[i];
    if (reached <= width + 0.5f) continue;
    // The line ends at the last blank, which is dropped. With advances of 10 and width 45, "aa
    // bbb" passes the limit at the second b: "aa" is cut off and reached goes back to the 20 after
    // the blank.
    if (blank != paragraph.npos) {
      lines.push_back(paragraph.substr(start, blank - start));
      start = blank + 1;
      blank = paragraph.npos;
      reached = afterBlank;
    } else if (i > start && isMuchWider(word)) {
      lines.push_back(paragraph.substr(start, i - start));
      start = i;
      reached = afterBlank = advances[i];
    }
  }
  lines.push_back(paragraph.substr(start));
  return lines;
}

}  // namespace

const Label::Set& Label::set(float wrapAt) const {
  // Two stores, so that asking for the unwrapped width does not throw away the wrapped lines.
  Set& set = wrapAt > 0 ? m_set : m_unwrapped;
  if (set.wrapAt == wrapAt && set.text == text && set.style == style() && set.capitals == capitals) return set;
  // The version outlives the reset; otherwise changed() could not tell the new layout from the
  // built one.
  const int version = set.version + 1;
  set = {};
  set.version = version;
  set.text = text;
  set.style = style();
  set.capitals = capitals;
  set.wrapAt = wrapAt;
  if (text.empty()) return set;

  RichText rich = readTags(text);
  // Changing case keeps the byte length, so the places of the color changes stay right. Letters
  // outside ASCII are left alone.
  if (capitals)
    for (char& letter : rich.plain)
      if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
  const auto colorAt = [&rich](int byte) {
    std::optional<Color> color;
    for (const RichText::Change& change : rich.changes)
      if (change.at <= byte) color = change.color;
    return color;
  };
  const std::string_view plain = rich.plain;
  std::vector<ShapedGlyph> whole;
  // A start equal to the size still counts, so a text that ends in a line break gets an empty last
  // line.
  for (size_t start = 0; start <= plain.size();) {
    const size_t end = std::min(plain.find('\n', start), plain.size());
    const std::string_view paragraph = plain.substr(start, end - start);
    whole.clear();
    shapeText(paragraph, set.style, whole);
    for (const std::string_view line : wrap(paragraph, whole, wrapAt)) {
      // The lines are views into plain, so the pointer difference is the line's byte offset there.
      // colorAt needs it, as textStart counts from the line.
      const int first = static_cast<int>(set.glyphs.size()), offset = static_cast<int>(line.data() - plain.data());
      shapeText(line, set.style, set.glyphs);
      float width = 0;
      for (size_t i = static_cast<size_t>(first); i < set.glyphs.size(); ++i) {
        width += set.glyphs[i].advance;
        set.colors.push_back(colorAt(offset + set.glyphs[i].textStart));
      }
      set.lines.push_back({first, static_cast<int>(set.glyphs.size()) - first, width});
      set.widest = std::max(set.widest, width);
    }
    start = end + 1;
  }
  return set;
}

float Label::preferredWidth() const { return std::ceil(set(0).widest); }

float Label::preferredHeight() const {
  return std::ceil(static_cast<float>(set(area().width).lines.size()) * measureFont(style()).lineHeight);
}

bool Label::changed() const {
  return align != m_builtAlign || display().density() != m_builtDensity || set(m_builtWidth).version != m_builtVersion;
}

void Label::build(Quads& quads) {
  m_builtAlign = align;
  quads.sharp = true;
  const Rect room = area();
  const Set& set = this->set(room.width);
  // Noted before the early return, so that an empty label does not go on counting as changed.
  m_builtWidth = room.width;
  m_builtVersion = set.version;
  m_builtDensity = display().density();
  if (set.lines.empty()) return;

  const TextMeasure font = measureFont(set.style);
  const float height = static_cast<float>(set.lines.size()) * font.lineHeight;
  const Vec2 share = shareOf(align);
  // Room from 0 to 100, share 0.5 and two lines of height 20 give top 70, and the text reaches
  // down to 30. Ascent 12 and descent 4 leave 4 spare, half of it above, so the first base line is
  // 70 - 2 - 12 = 56.
  const float top = room.y + (room.height - height) * share.y + height;
  float baseLine = top - (font.lineHeight - font.ascent - font.descent) * 0.5f - font.ascent;
  const auto [across, up] = m_builtDensity;
  const auto wholePixel = [](float points, float density) { return std::floor(points * density) / density; };
  for (const Line& line : set.lines) {
    const float left = std::round((room.x + (room.width - line.width) * share.x) * across) / across;
    for (int i = line.firstGlyph; i < line.firstGlyph + line.glyphs; ++i) {
      const ShapedGlyph& glyph = set.glyphs[static_cast<size_t>(i)];
      const GlyphPicture& picture = glyphPicture(glyph, set.style);
      if (!picture.texture) continue;
      const std::optional<Color>& tagged = set.colors[static_cast<size_t>(i)];
      const Color ink = tagged ? tagged->withAlpha(tagged->a * color.a) : color;
      const Rect place{left + wholePixel(glyph.x, across) + picture.place.x,  // the fraction is drawn into the picture
                       wholePixel(baseLine + glyph.y, up) + picture.place.y, picture.place.width, picture.place.height};
      quads.use(picture.texture);
      quads.add(place, picture.onTexture, toColor8(ink));
    }
    baseLine -= font.lineHeight;
  }
}

}  // namespace platform

PLATFORM_CLASS(platform::Label)

// A text, wrapped at its rectangle's width. Its tags are those of rich_text.h; the label's own alpha also fades what
// a tag has coloured.
#pragma once

#include "platform/picture/glyphs.h"
#include "platform/widgets/visuals.h"

namespace platform {

class Label : public Visual {
public:
  std::string text;
  float size = 24;  // in points, as typefaces are measured
  bool bold = false, italic = false;
  bool capitals = false;        // drawn in capitals, however it is written
  Align align = Align::Centre;  // of the text in its rectangle

  float preferredWidth() const;   // the widest line, unwrapped
  float preferredHeight() const;  // at the rectangle's present width

  void build(Quads&) override;
  BOOST_DESCRIBE_CLASS(Label, (Visual), (text, size, bold, italic, capitals, align), (), ())
protected:
  bool changed() const override;

private:
  struct Line {
    int firstGlyph, glyphs;
    float width;
  };
  struct Set {  // the text, set in lines
    std::string text;
    TextStyle style;
    bool capitals = false;
    float wrapAt = -1;
    int version = 0;  // another one whenever the text was set anew
    std::vector<ShapedGlyph> glyphs;
    std::vector<std::optional<Color>> colors;  // of each glyph
    std::vector<Line> lines;
    float widest = 0;
  };
  TextStyle style() const { return {size, bold, italic}; }
  const Set& set(float wrapAt) const;  // 0: unwrapped
  mutable Set m_set, m_unwrapped;
  Align m_builtAlign = Align::Centre;
  float m_builtWidth = 0;
  int m_builtVersion = 0;
  Vec2 m_builtDensity;
};

}  // namespace platform

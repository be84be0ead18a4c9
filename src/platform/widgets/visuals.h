// What a widget shows. A visual fills its object's rectangle; all its fields may be written at any time.
#pragma once

#include "platform/ground/scene_object.h"
#include "platform/picture/vertex.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace platform {

class Material;
class Texture;
struct Sprite;
class WidgetRect;
using MaterialRef = std::shared_ptr<Material>;
using TextureRef = std::shared_ptr<Texture>;
using SpriteRef = std::shared_ptr<Sprite>;

// The quads of one visual, in its rectangle's space (origin at the pivot). Four corners each, in turning order, as a
// rectangle gives them: lower left, upper left, upper right, lower right.
class Quads {
public:
  std::vector<Vertex> corners;
  std::span<Vertex> add(int count = 1);                // to be filled in; valid until the next call
  void add(Rect place, Rect onTexture, Color);
};

// The base of all visuals, the game's own graphics included: those override build().
class Visual : public Component {
public:
  Color color;
  std::optional<bool> catchesPointer;                  // not set: as a pointer taker stands beside it
  MaterialRef material;                                // none: the usual one

  const WidgetRect* rect() const;
  void geometryChanged() { m_built = false; }          // build() again before the next drawing
  virtual void build(Quads&) {}                        // also after a new colour or size; the quads are empty
  virtual TextureRef picture() const { return nullptr; }   // what the texture coordinates refer to; none: white

  BOOST_DESCRIBE_CLASS(Visual, (Component), (color, catchesPointer, material), (), ())
private:
  friend class CanvasLists;
  bool m_built = false;
};

// A sprite, or a plain rectangle. A sprite with a border is stretched in nine parts.
class Picture : public Visual {
public:
  enum Fill { Whole, Right, Up, Clockwise };           // clockwise begins at the top
  SpriteRef sprite;
  Fill fillKind = Whole;
  float fill = 1;                                      // 0..1, the part that shows
  BOOST_DESCRIBE_CLASS(Picture, (Visual), (sprite, fillKind, fill), (), ())
};

class TexturePicture : public Visual {
public:
  TextureRef texture;
  TextureRef picture() const override { return texture; }
  void build(Quads&) override;
  BOOST_DESCRIBE_CLASS(TexturePicture, (Visual), (texture), (), ())
};

// A text, wrapped at its rectangle's width. Tags: <color=red> ... </color>, also green, yellow, white, black, grey,
// #RRGGBB and #RRGGBBAA; anything else between angle brackets is text.
class Label : public Visual {
public:
  enum Across { Left, Middle, Right };
  enum Upright { Top, Centre, Bottom };
  std::string text;
  float size = 24;                                     // height of a line in pixels
  Across across = Middle;
  Upright upright = Centre;

  float preferredWidth() const;                        // the widest line, unwrapped
  float preferredHeight() const;                       // at the rectangle's present width
  BOOST_DESCRIBE_CLASS(Label, (Visual), (text, size, across, upright), (), ())
};

// Beside a label: changes its corners, four a glyph, each time they are built.
class GlyphEffect : public Component {
public:
  virtual void change(std::span<Vertex>) = 0;
  void geometryChanged();
  BOOST_DESCRIBE_CLASS(GlyphEffect, (Component), (), (), ())
};

}  // namespace platform

// What a widget shows. A visual fills its object's rectangle; all its fields may be written at any time.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/picture/vertex.h"
#include "platform/widgets/align.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace platform {

class Material;
class Texture;
struct Sprite;
using MaterialRef = std::shared_ptr<Material>;
using TextureRef = std::shared_ptr<Texture>;
using SpriteRef = std::shared_ptr<Sprite>;

// The quads of one visual, in its rectangle's space (origin at the pivot). Four corners each, in turning order.
class Quads {
public:
  void use(TextureRef);                  // for the quads that follow; none: white
  std::span<Vertex> add(int count = 1);  // to be filled in; valid until the next call
  void add(Rect place, Rect onTexture, Color8);

  struct Run {
    TextureRef texture;
    int first = 0, count = 0;  // corners
  };
  std::span<Vertex> corners() { return m_corners; }
  std::span<const Vertex> corners() const { return m_corners; }
  std::span<const Run> runs() const { return m_runs; }
  void clear();
  bool sharp = false;  // drawn on whole pixels where it stands upright: text
private:
  std::vector<Vertex> m_corners;
  std::vector<Run> m_runs;
};

// BesideTaker: only when its object has a component that takes pointer events. Plates that have to block what lies
// behind them say Always, ghosts that follow the finger Never.
enum class Catches { BesideTaker, Always, Never };
BOOST_DESCRIBE_ENUM(Catches, BesideTaker, Always, Never)

// The base of all visuals, the game's own graphics included: those override build().
class Visual : public Component {
public:
  Color color;
  Color tint;                                     // on top of the colour: how a control shows its state
  Catches catchesPointer = Catches::BesideTaker;  // whether the pointer can hit it; colour and alpha don't matter
  MaterialRef material;                           // none: the usual one

  Rect area() const;                                // its rectangle, origin at the pivot
  void geometryChanged() { m_look.known = false; }  // build() again before the next drawing
  virtual void build(Quads&) {}                     // also after a new colour or size; the quads are empty
  virtual bool covers(Vec2 local) const;            // whether the pointer hits it there

  struct Look {  // what was built, and for which size and colour
    Quads quads;
    Rect bounds;
    Vec2 size, pivot;
    Color color;
    bool known = false;
  };
  const Look& look(Vec2 size, Vec2 pivot);  // of the moment, built again if need be

  BOOST_DESCRIBE_CLASS(Visual, (Component), (color, catchesPointer, material), (), ())
protected:
  virtual bool changed() const { return false; }  // what build() reads was written since
private:
  Look m_look;
};

// A sprite, or a plain rectangle. A sprite with a border keeps its edges, and repeats what lies between them.
class Picture : public Visual {
public:
  enum Fill { Whole, Right, Up, Clockwise };  // clockwise begins at the top
  SpriteRef sprite;
  Fill fillKind = Whole;
  float fill = 1;  // 0..1, the part that shows

  void build(Quads&) override;
  BOOST_DESCRIBE_NESTED_ENUM(Fill, Whole, Right, Up, Clockwise)
  BOOST_DESCRIBE_CLASS(Picture, (Visual), (sprite, fillKind, fill), (), ())
protected:
  bool changed() const override { return sprite != m_builtSprite || fillKind != m_builtKind || fill != m_builtFill; }

private:
  SpriteRef m_builtSprite;
  Fill m_builtKind = Whole;
  float m_builtFill = 1;
};

// A whole texture, also one that a camera draws into.
class TexturePicture : public Visual {
public:
  TextureRef texture;
  void build(Quads&) override;
  BOOST_DESCRIBE_CLASS(TexturePicture, (Visual), (texture), (), ())
protected:
  bool changed() const override { return texture != m_built; }

private:
  TextureRef m_built;
};

// Beside a label: changes its corners, four a glyph, each time they are built.
class GlyphEffect : public Component {
public:
  virtual void change(std::span<Vertex>) = 0;
  void geometryChanged();  // change() again before the next drawing
  BOOST_DESCRIBE_CLASS(GlyphEffect, (Component), (), (), ())
};

}  // namespace platform

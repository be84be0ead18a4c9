// Whatever a camera can see. The picture knows all live drawables: it tells objects whether they are seen, sorts the
// drawables and asks each to draw itself once for every material that it has.
//
// A class derived from Drawable that has its own switchedOn() or switchedOff() calls the base's first.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/image_effects.h"
#include "platform/picture/material.h"
#include "platform/picture/mesh.h"
#include "platform/picture/sprite.h"
#include "platform/picture/vertex.h"
#include "platform/picture/view.h"

#include <span>

namespace platform {

// Where a drawable writes the triangles of this frame, in world space. The material is applied afterwards.
class Brush {
public:
  virtual const View& view() const = 0;  // particles and lines turn towards it
  virtual bool forShadow() const = 0;
  virtual void use(const TextureRef&) = 0;         // in place of the material's, for this drawable
  virtual std::span<Vertex> quads(int count) = 0;  // four corners each, in the order of fillQuad; until the next call
  virtual void mesh(const Mesh&, const Mat4& place) = 0;

protected:
  ~Brush() = default;
};

class Drawable : public Component {
public:
  int group = 0, order = 0;  // see-through ones are drawn by group, order, distance, age
  bool castsShadow = true, takesShadow = true;
  std::vector<MaterialRef> materials;     // shared ones; an empty slot is not drawn
  MaterialRef ownMaterial(int slot = 0);  // a private copy from the first call on

  bool seen() const;               // a camera saw it in the last frame, or there is none
  virtual Box bounds() const = 0;  // in the world
  virtual void draw(Brush&, const Material&) const = 0;

  void switchedOn() override;
  void switchedOff() override;
  uint32_t age() const { return m_age; }  // larger for those that came later
  const OutlineMarker* outline() const { return m_outline; }
  bool onCanvas() const { return m_onCanvas; }  // in this frame

  BOOST_DESCRIBE_CLASS(Drawable, (Component), (group, order, castsShadow, takesShadow, materials), (), ())
private:
  friend class Stage;
  std::vector<MaterialRef> m_own;  // the private copies, by slot
  int m_place = -1;                // among the live drawables
  int m_sight = -1;
  Ref<OutlineMarker> m_outline;
  bool m_onCanvas = false;
  uint32_t m_age = 0;
};

class MeshDrawable : public Drawable {
public:
  MeshRef mesh;
  Box bounds() const override;
  void draw(Brush&, const Material&) const override;
  BOOST_DESCRIBE_CLASS(MeshDrawable, (Drawable), (mesh), (), ())
};

// A sprite that stands on its object, in the object's x-y plane: paper figures, decoration. A size of 0 is one unit
// high and as wide as the sprite's picture asks.
class Card : public Drawable {
public:
  SpriteRef sprite;
  Vec2 size;
  Vec2 pivot{0.5f, 0};  // which point of the card stands on the object
  Color color;
  bool mirrored = false;
  void created() override;
  Rect area() const;  // in the object's space
  Box bounds() const override;
  void draw(Brush&, const Material&) const override;
  BOOST_DESCRIBE_CLASS(Card, (Drawable), (sprite, size, pivot, color, mirrored), (), ())
};

// Keeps a flat figure readable: its object turns around the vertical towards the main camera, and is mirrored while
// what it hangs on heads to the left of the picture.
class PaperFigure : public Component {
public:
  bool mirrors = true;
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(PaperFigure, (Component), (mirrors), (), ())
};

// Draws nothing and can be seen: gives a model of several parts one place where it is seen or not.
class BoundsDrawable : public Drawable {
public:
  Vec3 centre, extent{1, 1, 1};  // in the object's space
  Box bounds() const override;
  void draw(Brush&, const Material&) const override {}
  BOOST_DESCRIBE_CLASS(BoundsDrawable, (Drawable), (centre, extent), (), ())
};

Box boundsOf(const Box& inObject, const Mat4& place);  // the upright box around a turned one

}  // namespace platform

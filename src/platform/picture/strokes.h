// What one picture consists of, made ready for the device: the triangles of all drawables and canvases in drawing
// order, joined into as few pieces as their materials allow. The memory is kept from picture to picture.
#pragma once

#include "platform/picture/painter.h"
#include "platform/picture/shader.h"

#include <optional>
#include <span>
#include <vector>

namespace platform {

class Strokes : public Brush {
public:
  struct Stroke {
    Surface surface = Surface::Plain;
    Blend blend = Blend::Alpha;
    const Texture* texture = nullptr;  // none: white
    bool repeats = false, depth = true, shaded = false;
    const Mesh* mesh = nullptr;  // drawn where it is kept; none: the indices below
    Mat4 place;                  // of the mesh
    Vec4 tint{1, 1, 1, 1}, addition, textureMove{0, 0, 1, 1};
    Vec4 shine;
    std::optional<Rect> window;  // in pixels: nothing shows outside
    bool clearsDepth = false;    // before it is drawn
    bool underlies = false;      // of an order below 0: what is drawn later may lie in the same plane
    int firstIndex = 0, indexCount = 0;
    bool joins(const Stroke&) const;
  };

  // All that a camera sees: solid things by material, near ones first; then see-through ones by group, order, distance
  // (far ones first) and age, canvases among them.
  void compose(const Painter::Turn&, std::span<const Stage::Actor>, std::span<const CanvasList* const>);

  void begin(const View&, bool forShadow);
  void add(const Drawable&, const Material&, float alpha = 1);
  void add(const CanvasList&);
  void cover(const Material&, Rect area);  // a quad over this share of what the view shows

  const std::vector<Stroke>& strokes() const { return m_strokes; }
  const std::vector<Vertex>& corners() const { return m_corners; }
  const std::vector<uint32_t>& indices() const { return m_indices; }

  // As a brush, for the drawable that is just being added.
  const View& view() const override { return m_view; }
  bool forShadow() const override { return m_forShadow; }
  void use(const TextureRef& texture) override { m_next.texture = texture.get(); }
  std::span<Vertex> quads(int count) override;
  void mesh(const Mesh&, const Mat4& place) override;

private:
  struct Item {              // something to be drawn, with its place in the order
    uint64_t first, second;  // compared in this order
    const Drawable* drawable;
    const Material* material;
    const CanvasList* canvas;
    bool operator<(const Item& o) const { return first != o.first ? first < o.first : second < o.second; }
  };
  void collect(const Painter::Turn&, std::span<const Stage::Actor>, std::span<const CanvasList* const>);
  struct Colouring {
    Vec4 tint{1, 1, 1, 1}, addition, textureMove{0, 0, 1, 1};
  };
  static Colouring colouringOf(const Material&);
  void addOutline(const Drawable&, const Material&);
  Colouring prepare(const Material&);  // for what is drawn next
  void apply(const Colouring&, size_t firstCorner);
  void push(int indexCount);
  void addPiece(const CanvasList&, const CanvasList::Piece&);
  void addClipped(const CanvasList&, const CanvasList::Piece&);
  void addOnCanvas(const CanvasList&, const CanvasList::Piece&);

  View m_view;
  bool m_forShadow = false, m_outlines = false;
  std::vector<Item> m_solid, m_seeThrough;
  std::vector<Stroke> m_strokes;
  std::vector<Vertex> m_corners;
  std::vector<uint32_t> m_indices;
  Stroke m_next;                       // how the next triangles are drawn
  bool m_modelBefore = false;          // on a canvas: drawables in a row share their depth
  std::vector<Vertex> m_shape, m_cut;  // a triangle while it is clipped
};

}  // namespace platform

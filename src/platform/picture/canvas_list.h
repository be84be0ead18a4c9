// One canvas of the interface as the widget layer hands it to the picture: quads, clips and drawables in the order
// of the hierarchy. The list may be kept and changed only when a widget changed; show it anew in every frame:
//
//   list.clear();
//   int window = list.clip(corners);
//   list.use(sprite->texture, material, window);
//   list.quad(area, sprite->onTexture(), color);
//   list.add(drawable);
//   showCanvas(list);
#pragma once

#include "platform/ground/objects/reference.h"
#include "platform/picture/drawable.h"
#include "platform/picture/material.h"
#include "platform/picture/texture.h"
#include "platform/picture/vertex.h"

#include <array>
#include <span>
#include <vector>

namespace platform {

struct CanvasClip {
  std::vector<Vec2> corners;  // convex, anticlockwise: what is left after the outer clips
  // Keeps the part of a convex shape that lies inside; `spare` only lends its memory.
  void cut(std::vector<Vertex>& shape, std::vector<Vertex>& spare) const;
};

class CanvasList {
public:
  bool inWorld = false;  // seen by the main camera among see-through drawables; else on the screen
  int order = 0;         // later ones lie on top
  Mat4 place;            // from the list's space to the world's (the screen's pixels)

  void clear();
  // A clip is a rectangle, turned as its widget is: its corners in order around it. Inside another clip both hold.
  // 0 is no clip.
  int clip(const std::array<Vec2, 4>& corners, int inside = 0);

  // What the next quads are drawn with. No texture: white. The area is the widget's rectangle, over which shaders
  // like the text shine spread; needed only with a material.
  void use(const TextureRef&, const MaterialRef& = {}, int clip = 0, Rect area = {});
  void quad(Rect area, Rect onTexture, Color8 color);
  std::span<Vertex> quads(int count);  // four corners each, in the order of fillQuad

  // By its order: 0 here, below 0 before all quads, above 0 after them. It covers what is drawn before it.
  void add(Drawable&, int clip = 0, float alpha = 1);

  struct Piece {
    TextureRef texture;
    MaterialRef material;
    int clip = 0;
    Rect area;
    int firstIndex = 0, indexCount = 0;
    Ref<Drawable> drawable;  // set: nothing of the above but the clip counts
    float alpha = 1;         // of the drawable
  };
  const std::vector<CanvasClip>& clips() const { return m_clips; }
  const std::vector<Piece>& pieces() const { return m_pieces; }
  const std::vector<Vertex>& vertices() const { return m_vertices; }
  const std::vector<uint32_t>& indices() const { return m_indices; }

private:
  std::vector<CanvasClip> m_clips;
  std::vector<Piece> m_pieces;
  std::vector<Vertex> m_vertices;
  std::vector<uint32_t> m_indices;
  std::vector<Vertex> m_shape, m_spare;  // of the clip that is just being cut
};

// Shows the list in this frame's drawing, which it must live to see.
void showCanvas(const CanvasList&);

}  // namespace platform

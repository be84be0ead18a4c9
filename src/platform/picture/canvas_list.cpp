/*
 * Collects the quads, clips and drawables of a canvas as pieces in drawing order. use() sets the
 * texture, material and clip for the quads that follow, and quads() adds their vertices and
 * indices to the last piece. Clips are known by numbers that count from 1 and hold until clear().
 */
#include "platform/picture/canvas_list.h"

#include "platform/ground/system/singles.h"
#include "platform/picture/stage.h"

#include <algorithm>

namespace platform {

void CanvasList::clear() {
  m_clips.clear();
  m_pieces.clear();
  m_vertices.clear();
  m_indices.clear();
}

namespace {

// Above 0 to the left of the way between two points.
float side(Vec2 from, Vec2 to, Vec3 p) { return (to.x - from.x) * (p.y - from.y) - (to.y - from.y) * (p.x - from.x); }

Vertex mixed(const Vertex& a, const Vertex& b, float t) {
  // The added 0.5 rounds to the nearest: halfway from 10 to 13 is 11.5, plus 0.5 gives 12.
  const auto part = [t](uint8_t from, uint8_t to) { return cut<uint8_t>(from + (float(to) - from) * t + 0.5f); };
  Vertex v = a;
  v.position = mix(a.position, b.position, t);
  v.texture = mix(a.texture, b.texture, t);
  v.color = {part(a.color.r, b.color.r), part(a.color.g, b.color.g), part(a.color.b, b.color.b),
             part(a.color.a, b.color.a)};
  v.added.r = part(a.added.r, b.added.r);
  return v;
}

}  // namespace

// Keeps what lies inside each edge of the clip in turn.
void CanvasClip::cut(std::vector<Vertex>& shape, std::vector<Vertex>& spare) const {
  for (size_t i = 0; i < corners.size() && !shape.empty(); ++i) {
    const Vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    spare.clear();
    for (size_t j = 0; j < shape.size(); ++j) {
      const Vertex &a = shape[j], &b = shape[(j + 1) % shape.size()];
      const float atA = side(from, to, a.position), atB = side(from, to, b.position);
      if (atA >= 0) spare.push_back(a);
      // The way from a to b crosses the edge, and the sides differ in sign, so the divisor is not
      // zero. With 3 at a and -1 at b the new corner lies at 3 / 4 of the way.
      if ((atA >= 0) != (atB >= 0)) spare.push_back(mixed(a, b, atA / (atA - atB)));
    }
    std::swap(shape, spare);
  }
}

int CanvasList::clip(const std::array<Vec2, 4>& corners, int inside) {
  m_shape.clear();
  for (Vec2 corner : corners) m_shape.push_back({{corner.x, corner.y, 0}, {}, {}});
  // Anticlockwise, so that inside is always to the left.
  if (side(corners[0], corners[1], m_shape[2].position) < 0) std::ranges::reverse(m_shape);
  // The new clip is cut by the outer one here and stored as the result, so a piece needs only one
  // clip number. inside counts from 1, and 0 means no outer clip.
  if (inside > 0) m_clips[inside - 1].cut(m_shape, m_spare);
  CanvasClip& clip = m_clips.emplace_back();
  clip.corners.reserve(m_shape.size());
  for (const Vertex& corner : m_shape) clip.corners.push_back({corner.position.x, corner.position.y});
  return static_cast<int>(m_clips.size());
}

void CanvasList::use(const TextureRef& texture, const MaterialRef& material, int clip, Rect area) {
  if (!m_pieces.empty()) {
    const Piece& last = m_pieces.back();
    // Without materials, the same texture and clip in a row go on in the last piece. A drawable
    // always ends it, which keeps the drawing order.
    if (!material && !last.material && !last.drawable && last.texture == texture && last.clip == clip) return;
  }
  m_pieces.push_back({texture, material, clip, area, static_cast<int>(m_indices.size()), 0, nullptr});
}

std::span<Vertex> CanvasList::quads(int count) {
  // After a drawable, or with no piece yet, quads without a use() of their own get an untextured
  // piece.
  if (m_pieces.empty() || m_pieces.back().drawable) use(nullptr);
  const auto first = static_cast<uint32_t>(m_vertices.size());
  m_vertices.resize(first + count * 4);
  for (uint32_t i = first; i < m_vertices.size(); i += 4)
    for (int corner : quadTriangles) m_indices.push_back(i + corner);
  m_pieces.back().indexCount += count * 6;
  // The caller fills these vertices before the next call of quads(), which may move the storage
  // and leave the span dangling.
  return {m_vertices.data() + first, size_t(count) * 4};
}

void CanvasList::quad(Rect area, Rect onTexture, Color8 color) {
  fillQuad(quads(1).data(), {area.x, area.y, 0}, {area.width, 0, 0}, {0, area.height, 0}, onTexture, color);
}

void CanvasList::add(Drawable& drawable, int clip, float alpha) {
  m_pieces.push_back({nullptr, nullptr, clip, {}, 0, 0, drawable, alpha});
}

void showCanvas(const CanvasList& list) { single<Stage>().show(list); }

}  // namespace platform

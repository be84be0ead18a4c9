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

float side(Vec2 from, Vec2 to, Vec2 p) { return (to.x - from.x) * (p.y - from.y) - (to.y - from.y) * (p.x - from.x); }

}  // namespace

// Keeps what lies inside each edge of the clip in turn.
void CanvasClip::cut(std::vector<Vec2>& shape) const {
  std::vector<Vec2> kept;
  for (size_t i = 0; i < corners.size() && !shape.empty(); ++i) {
    const Vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    kept.clear();
    for (size_t j = 0; j < shape.size(); ++j) {
      const Vec2 a = shape[j], b = shape[(j + 1) % shape.size()];
      const float atA = side(from, to, a), atB = side(from, to, b);
      if (atA >= 0) kept.push_back(a);
      if ((atA >= 0) != (atB >= 0)) kept.push_back(mix(a, b, atA / (atA - atB)));
    }
    std::swap(shape, kept);
  }
}

int CanvasList::clip(const std::array<Vec2, 4>& corners, int inside) {
  CanvasClip clip{{corners.begin(), corners.end()}};
  // Anticlockwise, so that inside is always to the left.
  if (side(corners[0], corners[1], corners[2]) < 0) std::reverse(clip.corners.begin(), clip.corners.end());
  if (inside > 0) m_clips[inside - 1].cut(clip.corners);
  m_clips.push_back(std::move(clip));
  return static_cast<int>(m_clips.size());
}

void CanvasList::use(const TextureRef& texture, const MaterialRef& material, int clip, Rect area) {
  if (!m_pieces.empty()) {
    const Piece& last = m_pieces.back();
    if (!material && !last.material && !last.drawable && last.texture == texture && last.clip == clip) return;
  }
  m_pieces.push_back({texture, material, clip, area, static_cast<int>(m_indices.size()), 0, nullptr});
}

std::span<Vertex> CanvasList::triangles(int corners, std::span<const uint16_t> indices) {
  if (m_pieces.empty() || m_pieces.back().drawable) use(nullptr);
  const auto first = static_cast<uint32_t>(m_vertices.size());
  m_vertices.resize(first + corners);
  for (uint16_t index : indices) m_indices.push_back(first + index);
  m_pieces.back().indexCount += static_cast<int>(indices.size());
  return {m_vertices.data() + first, size_t(corners)};
}

std::span<Vertex> CanvasList::quads(int count) {
  if (m_pieces.empty() || m_pieces.back().drawable) use(nullptr);
  const auto first = static_cast<uint32_t>(m_vertices.size());
  m_vertices.resize(first + count * 4);
  for (uint32_t i = first; i < m_vertices.size(); i += 4)
    for (uint32_t corner : {i, i + 1, i + 2, i, i + 2, i + 3}) m_indices.push_back(corner);
  m_pieces.back().indexCount += count * 6;
  return {m_vertices.data() + first, size_t(count) * 4};
}

void CanvasList::quad(Rect area, Rect t, Color8 color) {
  const auto corners = quads(1);
  corners[0] = {{area.x, area.y, 0}, {t.x, t.y}, color};
  corners[1] = {{area.x, area.y + area.height, 0}, {t.x, t.y + t.height}, color};
  corners[2] = {{area.x + area.width, area.y + area.height, 0}, {t.x + t.width, t.y + t.height}, color};
  corners[3] = {{area.x + area.width, area.y, 0}, {t.x + t.width, t.y}, color};
}

void CanvasList::add(Drawable& drawable, int clip, float alpha) {
  m_pieces.push_back({nullptr, nullptr, clip, {}, 0, 0, drawable, alpha});
}

void showCanvas(const CanvasList& list) { single<Stage>().show(list); }

}  // namespace platform

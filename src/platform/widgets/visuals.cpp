#include "platform/widgets/visuals.h"

#include "platform/ground/description/class_registration.h"
#include "platform/picture/material.h"
#include "platform/picture/sprite.h"
#include "platform/widgets/widget_parts.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace platform {

// ---- Quads

void Quads::clear() {
  m_corners.clear();
  m_runs.clear();
  sharp = false;
}

void Quads::use(TextureRef texture) {
  if (m_runs.empty() || m_runs.back().texture != texture)
    m_runs.push_back({std::move(texture), static_cast<int>(m_corners.size()), 0});
}

std::span<Vertex> Quads::add(int count) {
  if (m_runs.empty()) m_runs.push_back({});
  const size_t first = m_corners.size();
  m_corners.resize(first + static_cast<size_t>(count) * 4);
  m_runs.back().count += count * 4;
  return std::span(m_corners).subspan(first);
}

void Quads::add(Rect place, Rect onTexture, Color8 color) {
  const std::span<Vertex> corners = add();
  const float right = place.x + place.width, top = place.y + place.height;
  const float u = onTexture.x + onTexture.width, v = onTexture.y + onTexture.height;
  corners[0] = {{place.x, place.y, 0}, {onTexture.x, onTexture.y}, color};
  corners[1] = {{place.x, top, 0}, {onTexture.x, v}, color};
  corners[2] = {{right, top, 0}, {u, v}, color};
  corners[3] = {{right, place.y, 0}, {u, onTexture.y}, color};
}

// ---- Visual

Rect Visual::area() const {
  const WidgetRect* rect = rectOf(object());
  return rect ? rect->rect() : Rect{};
}

bool Visual::covers(Vec2 local) const { return area().holds(local); }

const Visual::Look& Visual::look(Vec2 size, Vec2 pivot) {
  if (m_look.known && m_look.size == size && m_look.pivot == pivot && m_look.color == color && !changed())
    return m_look;
  m_look.known = true;
  m_look.size = size;
  m_look.pivot = pivot;
  m_look.color = color;
  m_look.quads.clear();
  build(m_look.quads);
  for (const auto& component : object().components())
    if ((partsOf(*component) & isGlyphEffect) && component->live())
      static_cast<GlyphEffect&>(*component).change(m_look.quads.corners());

  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const Vertex& corner : m_look.quads.corners()) {
    low = {std::min(low.x, corner.position.x), std::min(low.y, corner.position.y)};
    high = {std::max(high.x, corner.position.x), std::max(high.y, corner.position.y)};
  }
  m_look.bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
  return m_look;
}

void GlyphEffect::geometryChanged() {
  for (const auto& component : object().components())
    if (partsOf(*component) & isVisual) static_cast<Visual&>(*component).geometryChanged();
}

// ---- Picture

namespace {

// A range along one axis of a picture: where it stands and what it shows of the texture.
struct Stretch {
  float from, to, textureFrom, textureTo;
};

// The edges of a bordered sprite keep their width unless the room is too narrow for them; what lies beyond `end`,
// a place between the first and the last part, is cut off. Between the edges it is stretched, but never squeezed: a
// short one shows less of it.
std::array<Stretch, 3> stretches(float start, float length, float end, float low, float high, Rect pixels, bool across,
                                 Rect onTexture) {
  const float size = across ? pixels.width : pixels.height;
  const float textureStart = across ? onTexture.x : onTexture.y, texture = across ? onTexture.width : onTexture.height;
  const float narrow = low + high > length && low + high > 0 ? length / (low + high) : 1;
  const float stops[4] = {start, start + low * narrow, start + length - high * narrow, start + length};
  const float between = 1 - (low + high) / size, room = low + high > 0 ? (stops[2] - stops[1]) / size : between;
  const float shownFrom[3] = {0, low / size, 1 - high / size},
              shownTo[3] = {low / size, low / size + std::min(between, room), 1};
  std::array<Stretch, 3> parts;
  for (size_t i = 0; i < 3; ++i) {
    const float from = stops[i], whole = stops[i + 1] - from, to = std::max(std::min(stops[i + 1], end), from);
    const float cutTo = whole > 0 ? shownFrom[i] + (shownTo[i] - shownFrom[i]) * (to - from) / whole : shownFrom[i];
    parts[i] = {from, to, textureStart + texture * shownFrom[i], textureStart + texture * cutTo};
  }
  return parts;
}

// The point where a ray from the middle of the unit square, clockwise from the top, meets its edge.
Vec2 onEdge(float turn) {
  const float angle = turn * 2 * pi, x = std::sin(angle), y = std::cos(angle);
  const float longest = std::max(std::abs(x), std::abs(y));
  return {0.5f + 0.5f * x / longest, 0.5f + 0.5f * y / longest};
}

void addSector(Quads& quads, Rect place, Rect onTexture, float share, Color8 color) {
  const auto corner = [&](Vec2 at) {
    return Vertex{{place.x + place.width * at.x, place.y + place.height * at.y, 0},
                  {onTexture.x + onTexture.width * at.x, onTexture.y + onTexture.height * at.y},
                  color};
  };
  constexpr float corners[] = {0, 0.125f, 0.375f, 0.625f, 0.875f, 1};
  for (size_t i = 0; i + 1 < std::size(corners) && corners[i] < share; ++i) {
    const std::span<Vertex> quad = quads.add();
    quad[0] = corner({0.5f, 0.5f});
    quad[1] = corner(onEdge(corners[i]));
    quad[2] = quad[3] = corner(onEdge(std::min(corners[i + 1], share)));
  }
}

}  // namespace

void Picture::build(Quads& quads) {
  m_builtSprite = sprite;
  m_builtKind = fillKind;
  m_builtFill = fill;
  const float share = fillKind == Whole ? 1 : fill >= 0 ? std::min(fill, 1.0f) : 0;  // not a number: 0
  if (share == 0) return;

  const Rect room = area();
  const Color8 tint = toColor8(color);
  Edges border;
  Rect pixels{0, 0, 1, 1}, onTexture{0, 0, 1, 1};
  if (sprite) {
    quads.use(sprite->texture);
    border = sprite->border;
    pixels = sprite->pixels;
    onTexture = sprite->onTexture();
  }
  if (fillKind == Clockwise) return addSector(quads, room, onTexture, share, tint);

  const float right = room.x + room.width * (fillKind == Right ? share : 1);
  const float top = room.y + room.height * (fillKind == Up ? share : 1);
  for (const Stretch& y : stretches(room.y, room.height, top, border.bottom, border.top, pixels, false, onTexture))
    for (const Stretch& x : stretches(room.x, room.width, right, border.left, border.right, pixels, true, onTexture))
      if (x.to > x.from && y.to > y.from)
        quads.add({x.from, y.from, x.to - x.from, y.to - y.from},
                  {x.textureFrom, y.textureFrom, x.textureTo - x.textureFrom, y.textureTo - y.textureFrom}, tint);
}

void TexturePicture::build(Quads& quads) {
  m_built = texture;
  quads.use(texture);
  quads.add(area(), {0, 0, 1, 1}, toColor8(color));
}

}  // namespace platform

PLATFORM_CLASS(platform::Visual)
PLATFORM_CLASS(platform::Picture)
PLATFORM_CLASS(platform::TexturePicture)
PLATFORM_CLASS(platform::GlyphEffect)

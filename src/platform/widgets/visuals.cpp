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
  fillQuad(add().data(), {place.x, place.y, 0}, {place.width, 0, 0}, {0, place.height, 0}, onTexture, color);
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

// One axis of a sprite: its two edges, and between them the middle as often as there is room for it.
class Stretches {
public:
  // The edges of a bordered sprite keep their width unless the room is too narrow for them. The middle repeats, every
  // other time mirrored, so that no seam shows; one so small that its pattern would show is stretched instead. Where it
  // would have to be squeezed too much, the sprite's far half and its mirror image take the room: its edges are alike.
  // What lies beyond `end` is cut off.
  Stretches(float start, float length, float end, float low, float high, float size, float textureStart, float texture)
    : m_end(end) {
    const float edges = low + high, middle = size - edges, least = middle * leastSqueezed;
    const float narrow = edges > length && edges > 0 ? length / edges : 1;
    const float first = start + low * narrow, last = start + length - high * narrow;
    const bool repeats = edges > 0 && middle >= leastRepeated;
    const int pairs = repeats ? std::min(static_cast<int>(((last - first) / least - 1) / 2), mostPairs) : 0;
    const float piece = (last - first) / static_cast<float>(2 * pairs + 1);
    const float shown = edges > 0 && piece < least ? piece : middle;

    const auto onTexture = [=](float place) { return textureStart + texture * place / size; };
    if (repeats && piece > 0 && piece < least) {
      const float turn = start + length / 2, inside = onTexture(size - length / 2), edge = onTexture(size);
      add({start, turn, edge, inside});
      add({turn, start + length, inside, edge});
      return;
    }
    add({start, first, onTexture(0), onTexture(low)});
    for (int i = 0; i <= 2 * pairs; ++i) {
      const float from = first + piece * static_cast<float>(i);
      const bool mirrored = i % 2 == 1;
      add({from, from + piece, onTexture(low + (mirrored ? shown : 0)), onTexture(low + (mirrored ? 0 : shown))});
    }
    add({last, start + length, onTexture(size - high), onTexture(size)});
  }
  const Stretch* begin() const { return m_parts.data(); }
  const Stretch* end() const { return m_parts.data() + m_count; }

private:
  static constexpr int mostPairs = 8;
  static constexpr float leastRepeated = 32;     // in pixels
  static constexpr float leastSqueezed = 0.72f;  // any narrower, and the painter takes a blurred copy

  void add(Stretch part) {
    const float to = std::min(part.to, m_end);
    if (to <= part.from) return;
    part.textureTo = mix(part.textureFrom, part.textureTo, (to - part.from) / (part.to - part.from));
    part.to = to;
    m_parts[m_count++] = part;
  }

  float m_end;
  int m_count = 0;
  std::array<Stretch, 2 * mostPairs + 3> m_parts;
};

// A tint darkens a sprite to a quarter at most, and warmly: what is painted black is a dim picture, not a hole.
Color tintOf(Color color) {
  constexpr float quarter = 0.25f;
  const float lacking = std::max(0.0f, 1 - std::max({color.r, color.g, color.b}) / quarter);
  return {color.r + 0.28f * lacking, color.g + 0.24f * lacking, color.b + 0.2f * lacking, color.a};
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
  const Color8 tint = toColor8(sprite ? tintOf(color) : color);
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
  const Stretches across(room.x, room.width, right, border.left, border.right, pixels.width, onTexture.x,
                         onTexture.width);
  const Stretches up(room.y, room.height, top, border.bottom, border.top, pixels.height, onTexture.y, onTexture.height);
  for (const Stretch& y : up)
    for (const Stretch& x : across)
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

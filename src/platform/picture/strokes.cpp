/*
 * Turns what one camera sees into a list of strokes over shared corners and indices. compose sorts
 * the items, solid ones before see-through ones, and adds them in turn. m_next is the brush: it is
 * set from the material, then drawables and canvases write their corners, and push makes a stroke
 * of them or lengthens the last one when the brush is the same. Tint, addition and texture
 * movement are worked into the corners after drawing, from the corner noted before it.
 */
#include "platform/picture/strokes.h"

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/game_clock.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace platform {

namespace {

constexpr size_t joinedMeshLimit = 256;  // corners; larger meshes stay on the device

constexpr Vec4 one{1, 1, 1, 1}, nothing{}, stillTexture{0, 0, 1, 1};

uint8_t scaled(uint8_t part, float by) { return cut<uint8_t>(std::min(part * by + 0.5f, 255.0f)); }

}  // namespace

// Tint, addition and textureMove aren't compared, since the corners carry them. A stroke that
// clears the depth can't join the one before, though others may join it.
bool Strokes::Stroke::joins(const Stroke& o) const {
  return !mesh && !o.mesh && surface == o.surface && blend == o.blend && texture == o.texture && repeats == o.repeats &&
         depth == o.depth && shaded == o.shaded && underlies == o.underlies && !o.clearsDepth && window == o.window &&
         shine == o.shine;
}

// ---- The order

namespace {

// Flipping the top bit makes unsigned order follow signed order: -1 becomes 0x7FFFFFFF and 0
// becomes 0x80000000.
uint64_t rising(int value) { return static_cast<uint32_t>(value) ^ 0x80000000u; }
// A positive float's bits already rise with its value and need just the top bit. A negative one's
// rise as it falls, so they are inverted: -2 becomes 0x3FFFFFFF and -1 becomes 0x407FFFFF, both
// below zero's 0x80000000.
uint64_t rising(float value) {
  const auto bits = std::bit_cast<uint32_t>(value);
  return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}
uint64_t placeOf(int group, int order) { return rising(group) << 32 | rising(order); }

}  // namespace

void Strokes::collect(const Painter::Turn& turn, std::span<const Stage::Actor> actors,
                      std::span<const CanvasList* const> canvases) {
  m_solid.clear();
  m_seeThrough.clear();
  for (const Stage::Actor& actor : actors) {
    if (!(actor.seenBy & turn.seenBy)) continue;
    const Drawable& drawable = *actor.drawable;
    if (drawable.onCanvas()) continue;
    const float distance = dot(drawable.object().worldPosition() - turn.view.position, turn.view.forward);
    for (const MaterialRef& material : drawable.materials) {
      if (!material) continue;
      // Solid things are grouped by material, so that neighbours can join, and run from near to
      // far within it. See-through ones follow group and order, then run from far to near, since
      // blending needs what lies behind to be there already; the drawable's age settles ties.
      if (material->blend == Blend::Solid)
        m_solid.push_back({uint64_t(material->id()), rising(distance), &drawable, material.get(), nullptr});
      else
        m_seeThrough.push_back({placeOf(drawable.group, drawable.order), rising(-distance) << 32 | drawable.age(),
                                &drawable, material.get(), nullptr});
    }
  }
  uint64_t age = 0;
  for (const CanvasList* canvas : canvases) {
    if (!(canvas->inWorld ? turn.worldCanvases : turn.screenCanvases)) continue;
    const Vec3 at{canvas->place.m[12], canvas->place.m[13], canvas->place.m[14]};
    // Canvases sort among the drawables of group 0. One on the screen gets the lowest key here and
    // so comes before drawables of the same order.
    const uint64_t distance = canvas->inWorld ? rising(-dot(at - turn.view.position, turn.view.forward)) : 0;
    m_seeThrough.push_back({placeOf(0, canvas->order), distance << 32 | age++, nullptr, nullptr, canvas});
  }
  std::sort(m_solid.begin(), m_solid.end());
  std::sort(m_seeThrough.begin(), m_seeThrough.end());
}

void Strokes::compose(const Painter::Turn& turn, std::span<const Stage::Actor> actors,
                      std::span<const CanvasList* const> canvases) {
  collect(turn, actors, canvases);
  begin(turn.view, false);
  m_outlines = turn.outlines;
  for (const auto* items : {&m_solid, &m_seeThrough})
    for (const Item& item : *items) {
      if (item.canvas) add(*item.canvas);
      else add(*item.drawable, *item.material);
    }
}

void Strokes::begin(const View& view, bool forShadow) {
  m_view = view;
  m_forShadow = forShadow;
  m_outlines = false;
  m_modelBefore = false;
  m_next = {};
  m_strokes.clear();
  m_corners.clear();
  m_indices.clear();
}

// ---- Materials: their colours go into the corners, so that neighbours with other colours can be drawn together

Strokes::Colouring Strokes::colouringOf(const Material& material) {
  const Shader& shader = material.shader();
  Colouring c;
  if (!shader.properties.empty()) c.tint = material.value(0);
  switch (shader.surface) {
    case Surface::Figure:
      c.addition = material.value(FigureValue::addition);
      c.addition.w = 0;  // of a figure it marks the foe
      break;
    case Surface::Area: c.addition = material.value(AreaValue::grey); break;
    case Surface::Dissolve:
    case Surface::Shine: c.tint = one; break;
    case Surface::Plain:
      if (shader.properties.size() > EffectValue::textureMove) c.textureMove = material.value(EffectValue::textureMove);
      if (shader.scrolls) {
        // The remainder keeps the move below one turn: 0.25 a second after 10 seconds is 2.5, so
        // 0.5. A scrolling texture repeats, so the dropped turns don't show.
        c.textureMove.x = std::fmod(c.textureMove.x * gameTime(), 1.0f);
        c.textureMove.y = std::fmod(c.textureMove.y * gameTime(), 1.0f);
      }
      break;
    case Surface::Terrain: break;
  }
  return c;
}

void Strokes::apply(const Colouring& c, size_t first) {
  if (!(c.tint == one))
    for (size_t i = first; i < m_corners.size(); ++i) {
      Color8& color = m_corners[i].color;
      color = {scaled(color.r, c.tint.x), scaled(color.g, c.tint.y), scaled(color.b, c.tint.z),
               scaled(color.a, c.tint.w)};
    }
  // An empty addition leaves added alone, which keeps the place that addPiece has written there
  // for Shine.
  if (!(c.addition == nothing)) {
    const Color8 added = toColor8({c.addition.x, c.addition.y, c.addition.z, c.addition.w});
    for (size_t i = first; i < m_corners.size(); ++i) m_corners[i].added = added;
  }
  if (!(c.textureMove == stillTexture))
    for (size_t i = first; i < m_corners.size(); ++i) {
      Vec2& at = m_corners[i].texture;
      at = {at.x * c.textureMove.z + c.textureMove.x, at.y * c.textureMove.w + c.textureMove.y};
    }
}

// ---- The brush

void Strokes::push(int indexCount) {
  m_next.firstIndex = static_cast<int>(m_indices.size()) - indexCount;
  m_next.indexCount = indexCount;
  if (!m_strokes.empty() && m_strokes.back().joins(m_next)) m_strokes.back().indexCount += indexCount;
  else m_strokes.push_back(m_next);
  m_next.clearsDepth = false;
}

// The caller fills the corners through the span, and must do so before more are added: growth can
// move m_corners and leave the span dangling.
std::span<Vertex> Strokes::quads(int count) {
  const auto first = static_cast<uint32_t>(m_corners.size());
  m_corners.resize(first + size_t(count) * 4);
  for (uint32_t i = first; i < m_corners.size(); i += 4)
    for (int corner : quadTriangles) m_indices.push_back(i + corner);
  push(count * 6);
  return {m_corners.data() + first, size_t(count) * 4};
}

void Strokes::mesh(const Mesh& mesh, const Mat4& place) {
  const size_t count = mesh.points().size();
  if (mesh.triangles().empty()) return;
  if (count > joinedMeshLimit) {
    // A copy takes the mesh and its place, so that neither stays in the brush. These corners can't
    // be coloured here, so the stroke carries the tint and the rest that add put into m_next.
    Stroke whole = m_next;
    whole.mesh = &mesh;
    whole.place = place;
    m_strokes.push_back(whole);
    m_next.clearsDepth = false;
    return;
  }
  const auto first = static_cast<uint32_t>(m_corners.size());
  for (size_t i = 0; i < count; ++i) {
    Vertex corner = mesh.corner(i);
    corner.position = place.point(corner.position);
    const Vec3 normal = normalised(place.direction(mesh.normals()[i])) * 127;
    corner.normal[0] = cut<int8_t>(normal.x);
    corner.normal[1] = cut<int8_t>(normal.y);
    corner.normal[2] = cut<int8_t>(normal.z);
    m_corners.push_back(corner);
  }
  for (int index : mesh.triangles()) m_indices.push_back(first + static_cast<uint32_t>(index));
  push(static_cast<int>(mesh.triangles().size()));
}

Strokes::Colouring Strokes::prepare(const Material& material) {
  m_next.surface = material.shader().surface;
  m_next.blend = material.blend;
  m_next.texture = material.texture().get();
  m_next.repeats = material.repeats() || material.shader().scrolls;
  if (m_next.surface == Surface::Shine || m_next.surface == Surface::Dissolve)
    m_next.shine = {material.value(ShineValue::width).x, material.value(ShineValue::roughness).x,
                    material.value(ShineValue::location).x, 0};
  return colouringOf(material);
}

void Strokes::cover(const Material& material, Rect area) {
  const Colouring colouring = prepare(material);
  m_next.depth = false;
  const Vec3 lowerLeft{area.x * 2 - 1, area.y * 2 - 1, 0};
  fillQuad(quads(1).data(), lowerLeft, {area.width * 2, 0, 0}, {0, area.height * 2, 0}, {0, 0, 1, 1}, {});
  // Colours from corner 0 on, so nothing else may have been drawn since begin.
  apply(colouring, 0);
}

// The figure in one colour, moved a little in three directions and behind itself, also where it leans away from the
// picture.
void Strokes::addOutline(const Drawable& drawable, const Material& material) {
  const int color = drawable.outline()->color;
  if (color < 0 || !drawable.outline()->live()) return;
  constexpr Color8 sides[] = {{46, 110, 196, 0}, {206, 44, 28, 0}};  // friend, enemy
  const float distance = dot(drawable.object().worldPosition() - m_view.position, m_view.forward);
  // The width grows with the distance, so the rim looks equally thick near and far; a flat view
  // needs no such help. Behind the camera it is 0.
  const float width = 2.2f * m_view.pixelSize * (m_view.flat ? 1 : std::max(distance, 0.0f));
  const Vec3 up = m_view.up, side = m_view.right * 0.87f;
  // The three shifts are about one long and a third of a turn apart. The push forward by three
  // widths puts the copies behind the figure, which then covers them but for the rim.
  for (const Vec3& shift : {up, side - up * 0.5f, -side - up * 0.5f}) {
    const size_t first = m_corners.size();
    drawable.draw(*this, material);
    for (size_t i = first; i < m_corners.size(); ++i) {
      m_corners[i].position += shift * width + m_view.forward * (width * 3);
      m_corners[i].color = {0, 0, 0, m_corners[i].color.a};
      m_corners[i].added = sides[std::min(color, 1)];
    }
  }
}

void Strokes::add(const Drawable& drawable, const Material& material, float alpha) {
  Colouring colouring = prepare(material);
  colouring.tint.w *= alpha;
  if (alpha < 1 && m_next.blend == Blend::Solid) m_next.blend = Blend::Alpha;
  m_next.depth = !material.onTop;
  m_next.shaded = drawable.takesShadow && m_next.surface == Surface::Terrain;
  m_next.underlies = drawable.order < 0;
  m_next.tint = colouring.tint;
  m_next.addition = colouring.addition;
  m_next.textureMove = colouring.textureMove;
  // Comes before firstCorner is taken, so that apply doesn't tint the outline.
  if (m_outlines && drawable.outline() && m_next.surface == Surface::Figure) addOutline(drawable, material);
  const size_t firstCorner = m_corners.size();
  drawable.draw(*this, material);
  apply(colouring, firstCorner);
  // Has to follow apply, which may overwrite added as a whole.
  if (m_next.surface == Surface::Figure && drawable.outline() && drawable.outline()->color == OutlineMarker::foe)
    for (size_t i = firstCorner; i < m_corners.size(); ++i) m_corners[i].added.a = 255;
}

// ---- Canvases

void Strokes::add(const CanvasList& list) {
  // Drawables below order 0 go under the canvas's pieces, those of order 0 in their place among
  // them, the others on top.
  const auto withOrder = [&](auto fits) {
    for (const CanvasList::Piece& piece : list.pieces())
      if (piece.drawable && fits(piece.drawable->order)) addOnCanvas(list, piece);
  };
  m_modelBefore = false;
  withOrder([](int order) { return order < 0; });
  for (const CanvasList::Piece& piece : list.pieces()) {
    if (piece.indexCount > 0) addPiece(list, piece);
    else if (piece.drawable && piece.drawable->order == 0) addOnCanvas(list, piece);
  }
  withOrder([](int order) { return order > 0; });
  m_next = {};
}

void Strokes::addOnCanvas(const CanvasList& list, const CanvasList::Piece& piece) {
  if (!piece.drawable->live()) return;
  m_next.depth = true;
  // On the screen the first model after flat pieces clears the depth, so that what was drawn
  // before can't hide it; models right after it share the depth and can hide one another. In the
  // world the scene's depth has to stay.
  m_next.clearsDepth = !list.inWorld && !m_modelBefore;
  m_modelBefore = true;
  if (piece.clip > 0) {
    // The window is the upright rectangle round the clip's corners on the screen: a clip x of 0 on
    // a width of 1920 becomes 960. Without corners high stays below low, and the size is 0.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (Vec2 corner : list.clips()[piece.clip - 1].corners) {
      const Vec4 clip = m_view.toClip * Vec4{list.place.point({corner.x, corner.y, 0}).x,
                                             list.place.point({corner.x, corner.y, 0}).y, 0, 1};
      const Vec2 at{(clip.x / clip.w + 1) * 0.5f * m_view.pixels.width,
                    (clip.y / clip.w + 1) * 0.5f * m_view.pixels.height};
      low = {std::min(low.x, at.x), std::min(low.y, at.y)};
      high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    m_next.window = Rect{low.x, low.y, std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
  }
  for (const MaterialRef& material : piece.drawable->materials)
    if (material) add(*piece.drawable, *material, piece.alpha);
  m_next.window.reset();
}

void Strokes::addPiece(const CanvasList& list, const CanvasList::Piece& piece) {
  m_modelBefore = false;
  m_next = {};
  const Colouring colouring = piece.material ? prepare(*piece.material) : Colouring{};
  m_next.depth = list.inWorld;
  if (piece.texture) m_next.texture = piece.texture.get();
  const size_t firstCorner = m_corners.size();
  if (piece.clip > 0) {
    addClipped(list, piece);
  } else {
    // A piece's corners follow one another in the list; its indices lead to them.
    const auto from = list.indices().begin() + piece.firstIndex, to = from + piece.indexCount;
    // With indices from 12 to 19 and 100 corners so far, corners 12 to 19 are copied and the shift
    // is 88, so 12 becomes 100. When fewer than 12 are there the shift wraps round, and adding it
    // wraps back. The range mustn't be empty, which add sees to.
    const auto [low, high] = std::minmax_element(from, to);
    const auto shift = static_cast<uint32_t>(firstCorner) - *low;
    m_corners.insert(m_corners.end(), list.vertices().begin() + *low, list.vertices().begin() + *high + 1);
    for (auto index = from; index != to; ++index) m_indices.push_back(*index + shift);
    push(piece.indexCount);
  }
  // Needs the positions before they are moved below, as the area is in the canvas's own measure.
  // added.r tells how far across the area a corner lies, from its left edge to its right.
  if (m_next.surface == Surface::Shine && piece.area.width > 0)
    for (size_t i = firstCorner; i < m_corners.size(); ++i)
      m_corners[i].added.r = toColor8({(m_corners[i].position.x - piece.area.x) / piece.area.width, 0, 0, 0}).r;
  for (size_t i = firstCorner; i < m_corners.size(); ++i)
    m_corners[i].position = list.place.point(m_corners[i].position);
  apply(colouring, firstCorner);
  // Comes after apply, when the alpha is final: the colour is multiplied by it, so 200 at alpha
  // 128 becomes 100.
  if (m_next.texture && m_next.texture->drawnInto())
    for (size_t i = firstCorner; i < m_corners.size(); ++i) {
      Color8& c = m_corners[i].color;
      c = {scaled(c.r, c.a / 255.0f), scaled(c.g, c.a / 255.0f), scaled(c.b, c.a / 255.0f), c.a};
    }
}

// Each triangle loses what lies outside the clip.
void Strokes::addClipped(const CanvasList& list, const CanvasList::Piece& piece) {
  const CanvasClip& clip = list.clips()[piece.clip - 1];
  const size_t firstIndex = m_indices.size();
  for (int i = piece.firstIndex; i < piece.firstIndex + piece.indexCount; i += 3) {
    m_shape.clear();
    for (int corner = 0; corner < 3; ++corner) m_shape.push_back(list.vertices()[list.indices()[i + corner]]);
    clip.cut(m_shape, m_cut);
    if (clip.corners.empty() || m_shape.size() < 3) continue;
    const auto first = static_cast<uint32_t>(m_corners.size());
    m_corners.insert(m_corners.end(), m_shape.begin(), m_shape.end());
    // A fan from the first corner: five corners give the triangles 0 1 2, 0 2 3 and 0 3 4.
    for (uint32_t corner = 1; corner + 1 < m_shape.size(); ++corner)
      m_indices.insert(m_indices.end(), {first, first + corner, first + corner + 1});
  }
  if (m_indices.size() > firstIndex) push(static_cast<int>(m_indices.size() - firstIndex));
}

}  // namespace platform

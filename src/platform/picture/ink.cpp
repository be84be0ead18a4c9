#include "platform/picture/ink.h"

#include "platform/ground/basics/random.h"
#include "platform/picture/icons.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace platform {

using Sheet = Scribe::Sheet;
using Cover = Scribe::Cover;

namespace {

// ---- grain: what makes paper and hand-drawn lines irregular ----

constexpr int grainSize = 128;  // repeats after so many steps

struct Grain {
  float values[grainSize * grainSize];
  Grain() {
    Random random(7);
    for (float& value : values) value = random.real(-1, 1);
  }
  float at(int x, int y) const { return values[(y & (grainSize - 1)) * grainSize + (x & (grainSize - 1))]; }
};

const Grain table;

int wholeBelow(float value) {
  const int whole = static_cast<int>(value);
  return whole - (value < static_cast<float>(whole));
}

// Smooth noise from -1 to 1 that repeats after grainSize.
inline float grain(float x, float y) {
  const int i = wholeBelow(x), j = wholeBelow(y);
  float u = x - static_cast<float>(i), v = y - static_cast<float>(j);
  u = u * u * (3 - 2 * u);
  v = v * v * (3 - 2 * v);
  const float below = table.at(i, j) + (table.at(i + 1, j) - table.at(i, j)) * u;
  const float above = table.at(i, j + 1) + (table.at(i + 1, j + 1) - table.at(i, j + 1)) * u;
  return below + (above - below) * v;
}

// Light and dark of parchment around 1: clouds, fibres, specks.
float parchment(float x, float y) {
  return 1 + 0.055f * grain(x * 0.035f, y * 0.035f) + 0.03f * grain(x * 0.12f + 40, y * 0.12f) +
         0.022f * grain(x * 0.9f, y * 0.35f + 17);
}

// ---- laying colour on a sheet ----

Color darker(Color c, float factor) { return {c.r * factor, c.g * factor, c.b * factor, c.a}; }

void lay(Vec4& pixel, Color color, float cover) {
  const float alpha = clamp01(cover) * color.a, rest = 1 - alpha;
  pixel = {color.r * alpha + pixel.x * rest, color.g * alpha + pixel.y * rest, color.b * alpha + pixel.z * rest,
           alpha + pixel.w * rest};
}

float covered(float distance) { return clamp01(0.5f - distance); }  // inside a shape's edge
float stroke(float distance, float width) { return clamp01(0.5f + width * 0.5f - std::abs(distance)); }

// ---- distances to edges, negative inside ----

float discEdge(Vec2 p, float radius) { return length(p) - radius; }
float boxEdge(Vec2 p, Vec2 half, float corner) {
  const Vec2 q{std::abs(p.x) - half.x + corner, std::abs(p.y) - half.y + corner};
  return length(Vec2{std::max(q.x, 0.0f), std::max(q.y, 0.0f)}) + std::min(std::max(q.x, q.y), 0.0f) - corner;
}

// A pen's line is never quite straight nor evenly wide.
float wobble(float x, float y, float unit) { return unit * 0.7f * grain(x * 0.07f / unit + 5, y * 0.07f / unit + 11); }
float pressure(float x, float y, float unit) { return 1 + 0.35f * grain(x * 0.11f / unit + 60, y * 0.11f / unit); }

// ---- plates ----

struct PlateForm {
  float rim, line, innerLine, innerGap, rough, shadow;
};

// The measure of a plate's lines and grain, in pixels: a 96th of its size.
float unitOf(const Drawing& drawing) {
  return static_cast<float>(drawing.pen > 0 ? drawing.pen : std::min(drawing.width, drawing.height)) / 96.0f;
}

// The parts that all outlined plates share: shadow below, parchment darkening towards the rim, ink lines.
template<class Edge> void drawOutlined(Sheet& sheet, const Drawing& drawing, const PlateForm& form, Edge edge) {
  const float unit = unitOf(drawing);
  const Vec2 middle{sheet.width * 0.5f, sheet.height * 0.5f};
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      const Vec2 p{x + 0.5f - middle.x, y + 0.5f - middle.y};
      Vec4& pixel = sheet.at(x, y);
      const float outer = edge(p) + wobble(x, y, unit) * form.rough;
      if (form.shadow > 0) {
        const float below = edge(p + Vec2{0, 2.5f * unit});
        lay(pixel, {0.12f, 0.07f, 0.03f, 0.42f * form.shadow}, clamp01(0.6f - below / (4.5f * unit)));
      }
      if (outer > 1) continue;
      const float towardsRim = clamp01(1 + outer / (form.rim * unit));
      const Color paper = darker(drawing.color, parchment(x / unit, y / unit) * (1 - 0.24f * towardsRim * towardsRim));
      lay(pixel, paper, covered(outer));
      const float pen = pressure(x, y, unit);
      lay(pixel, drawing.edge, stroke(outer + form.line * unit * 0.5f, form.line * unit * pen));
      if (form.innerLine > 0)
        lay(pixel, drawing.edge.withAlpha(0.75f),
            stroke(outer + (form.line + form.innerGap) * unit, form.innerLine * unit * pen));
    }
}

// Small lozenges in the corners, as bookbinders set them.
void drawCorners(Sheet& sheet, const Drawing& drawing, float inset) {
  const float unit = unitOf(drawing), size = 4.2f * unit;
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      const float dx = std::min(x + 0.5f, sheet.width - x - 0.5f) - inset * unit;
      const float dy = std::min(y + 0.5f, sheet.height - y - 0.5f) - inset * unit;
      const float lozenge = (std::abs(dx) + std::abs(dy) - size) * 0.7f;
      lay(sheet.at(x, y), drawing.color, covered(lozenge - unit));
      lay(sheet.at(x, y), drawing.edge, covered(lozenge));
    }
}

void drawSeal(Sheet& sheet, const Drawing& drawing) {  // wax, pressed in the middle
  const float unit = std::min(sheet.width, sheet.height) / 96.0f;
  const Vec2 middle{sheet.width * 0.5f, sheet.height * 0.5f};
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      const Vec2 p = (Vec2{x + 0.5f, y + 0.5f} - middle) / unit;
      const float angle = std::atan2(p.y, p.x);
      const float outer = length(p) - 42 - 2.4f * std::sin(angle * 5 + 1) - 1.5f * std::sin(angle * 3);
      const float inner = length(p) - 32;
      lay(sheet.at(x, y), {0.12f, 0.05f, 0.02f, 0.45f}, clamp01(0.5f - (length(p + Vec2{0, 3}) - 42) / 5));
      const float slope = outer > -9 ? clamp(-p.x * 0.4f + p.y, -40, 40) / 40 : 0;  // light from the upper left
      const float dent = std::abs(inner) < 2.5f ? -clamp(-p.x * 0.4f + p.y, -32, 32) / 32 : 0;
      const float light = 1 + 0.30f * slope + 0.32f * dent + 0.05f * grain(p.x * 0.1f, p.y * 0.1f);
      lay(sheet.at(x, y), darker(drawing.color, light), covered(outer * unit));
    }
}

void drawBanner(Sheet& sheet, const Drawing& drawing) {  // a ribbon with cut ends
  const float unit = sheet.height / 96.0f;
  const Vec2 half{sheet.width * 0.5f, sheet.height * 0.5f};
  drawOutlined(sheet, drawing, {30, 2.2f, 0.9f, 4, 0.6f, 1}, [=](Vec2 p) {
    const float notch = half.x - 4 * unit - 16 * unit * (1 - clamp01(std::abs(p.y) / (34 * unit)));
    return std::max(std::abs(p.y) - 34 * unit, (std::abs(p.x) - notch) * 0.85f);
  });
}

void drawBubble(Sheet& sheet, const Drawing& drawing) {  // what somebody says, with a tail into one corner
  const float unit = std::min(sheet.width, sheet.height) / 96.0f;
  const Vec2 half{sheet.width * 0.5f, sheet.height * 0.5f};
  const auto bent = [&](Vec2 straight, Vec2 inwards) {
    return (straight + (inwards - straight) * drawing.tailBent) * unit - half;
  };
  const Vec2 tip = bent({3, 3}, {39, 1}), left = bent({19, 30}, {16, 22}), right = bent({40, 17}, {39, 22});
  const auto beside = [](Vec2 p, Vec2 from, Vec2 to) {  // above 0: to the right of the way
    const Vec2 way = normalised(to - from), off = p - from;
    return off.x * way.y - off.y * way.x;
  };
  drawOutlined(sheet, drawing, {24, 2.2f, 0, 0, 0.4f, 1}, [=](Vec2 p) {
    const Vec2 q{-drawing.tail.x * p.x, -drawing.tail.y * p.y};
    const float tail = std::max({beside(q, tip, right), beside(q, right, left), beside(q, left, tip)});
    return std::min(boxEdge(p, half - Vec2{14, 14} * unit, 12 * unit), tail);
  });
}

// Soft white shapes in the drawing's colour; effects tint them.
float effectCover(Plate plate, Vec2 p) {  // p from -1 to 1
  const float radius = length(p), angle = std::atan2(p.y, p.x);
  switch (plate) {
    case Plate::disc: return clamp01((0.97f - radius) * 24);
    case Plate::ring: return clamp01(1 - std::abs(radius - 0.82f) / 0.13f) * clamp01((1 - radius) * 12);
    case Plate::glow: return std::pow(clamp01(1 - radius), 1.7f);
    case Plate::smoke:
      return clamp01(1.25f * (1 - radius) + 0.5f * grain(p.x * 3 + 9, p.y * 3) + 0.25f * grain(p.x * 7, p.y * 7)) *
             clamp01((1 - radius) * 3) * 0.9f;
    case Plate::spark: {
      const float rays = std::pow(std::abs(std::cos(angle * 2)), 18.0f);
      return clamp01(std::pow(clamp01(1 - radius), 5.0f) * 1.6f + rays * std::pow(clamp01(1 - radius), 1.6f));
    }
    case Plate::flame: {
      const float up = (p.y + 1) * 0.5f, width = 0.62f * std::sqrt(clamp01(up * 3)) * (1 - up * up) + 0.02f;
      const float sway = 0.16f * std::sin(up * 5) * up;
      return clamp01(1.5f * (1 - std::abs(p.x - sway) / width)) * clamp01(up * 6);
    }
    case Plate::streak: return std::pow(clamp01(1 - std::abs(p.y)), 2.2f) * (0.75f + 0.25f * grain(p.x * 6, p.y * 3));
    case Plate::shadow: return 0.62f * clamp01(1.55f * (1 - radius)) * clamp01(1.55f * (1 - radius));
    default: return 0;
  }
}

void drawEffect(Sheet& sheet, const Drawing& drawing) {
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x)
      lay(sheet.at(x, y), drawing.color,
          effectCover(drawing.plate, {(x + 0.5f) * 2 / sheet.width - 1, (y + 0.5f) * 2 / sheet.height - 1}));
}

// One square for each step of blue, red across it and green upwards.
void drawLookup(Sheet& sheet, const Drawing& drawing) {
  const int steps = sheet.height;
  for (int y = 0; y < steps; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      const Vec3 given = Vec3{float(x % steps), float(y), float(x / steps)} / float(std::max(steps - 1, 1));
      const Color lean = mix(drawing.edge, drawing.color, dot(given, Vec3{0.299f, 0.587f, 0.114f}));
      sheet.at(x, y) = {given.x * lean.r, given.y * lean.g, given.z * lean.b, 1};
    }
}

// The room for marks on a plate, as shares of the drawing.
float roomOn(Plate plate) {
  switch (plate) {
    case Plate::round:
    case Plate::slot: return 0.58f;
    case Plate::seal: return 0.5f;
    case Plate::square:
    case Plate::page:
    case Plate::panel:
    case Plate::button: return 0.66f;
    case Plate::banner:
    case Plate::bar: return 0.55f;
    case Plate::figure:
    case Plate::scenery: return 0.86f;
    case Plate::disc: return 0.6f;
    default: return 0.94f;
  }
}

// ---- distance to the nearest covered pixel, for outlines of any shape ----

// Offers a pixel's squared distance to the `room` pixels that follow it by `step`. The first of them that knows
// something nearer ends it: so do all behind that one, as long as only pixels on that side have made their offers.
void spread(float squared, float* from, ptrdiff_t step, int room) {
  for (int steps = 1; steps <= room; ++steps) {
    from += step;
    const float offered = squared + static_cast<float>(steps * steps);
    if (offered >= *from) return;
    *from = offered;
  }
}

// Takes the neighbours of one axis into squared distances: first towards its end, then towards its beginning.
void spreadAlong(Cover& squared, bool upright, float farthest) {
  struct Source {
    float squared;
    int x, y;
  };
  const int w = squared.width, h = squared.height;
  const ptrdiff_t step = upright ? w : 1;
  const auto ahead = [=](int x, int y) { return upright ? h - 1 - y : w - 1 - x; };
  const auto behind = [=](int x, int y) { return upright ? y : x; };

  // A pixel has nothing to offer when it is far from everything, or when it lies between two covered ones.
  std::vector<Source> sources;
  for (int y = 0; y < h; ++y)
    for (int x = 0; x < w; ++x) {
      const float* own = &squared.at(x, y);
      if (*own >= farthest) continue;
      if (ahead(x, y) > 0 && behind(x, y) > 0 && own[step] < 1 && own[-step] < 1) continue;
      sources.push_back({*own, x, y});
    }
  for (auto it = sources.rbegin(); it != sources.rend(); ++it)
    spread(it->squared, &squared.at(it->x, it->y), step, ahead(it->x, it->y));
  for (const auto& [own, x, y] : sources) spread(own, &squared.at(x, y), -step, behind(x, y));
}

// Distance from each pixel to the nearest one that is covered (or, inverted, that is not), in pixels, up to `most`.
Cover distanceTo(Cover shape, float most, bool inverted = false) {
  const float farthest = most * most;
  for (float& pixel : shape.pixels) {
    const float bare = inverted ? pixel : 1 - pixel;
    pixel = bare <= 0.5f ? bare * bare : farthest;
  }
  for (const bool upright : {true, false}) spreadAlong(shape, upright, farthest);
  for (float& squared : shape.pixels)
    if (squared > 0) squared = squared < farthest ? std::sqrt(squared) : most;
  return shape;
}

// The shape with all that it encloses; gaps narrower than twice `gap` count as closed.
Cover filledIn(const Cover& shape, float gap) {
  const int w = shape.width, h = shape.height;
  const Cover away = distanceTo(shape, gap + 1);
  Cover outside(w, h);
  const auto isOpen = [&](int x, int y) { return outside.at(x, y) == 0 && away.at(x, y) > gap; };

  // The outside flows in from the sheet's edges, a stretch of a row at a time.
  std::vector<std::pair<int, int>> springs;
  for (int x = 0; x < w; ++x) springs.insert(springs.end(), {{x, 0}, {x, h - 1}});
  for (int y = 0; y < h; ++y) springs.insert(springs.end(), {{0, y}, {w - 1, y}});
  while (!springs.empty()) {
    const auto [from, y] = springs.back();
    springs.pop_back();
    if (!isOpen(from, y)) continue;
    int left = from, right = from;
    while (left > 0 && isOpen(left - 1, y)) --left;
    while (right < w - 1 && isOpen(right + 1, y)) ++right;
    std::fill_n(&outside.at(left, y), right - left + 1, 1.0f);
    for (const int beside : {y - 1, y + 1}) {
      if (beside < 0 || beside >= h) continue;
      for (int x = left; x <= right; ++x)
        if (isOpen(x, beside) && (x == left || !isOpen(x - 1, beside))) springs.emplace_back(x, beside);
    }
  }

  // It has stopped `gap` short of the shape, and goes the rest of the way.
  Cover filled = distanceTo(std::move(outside), gap + 1);
  for (size_t i = 0; i < filled.pixels.size(); ++i)
    filled.pixels[i] = std::max(shape.pixels[i], clamp01(filled.pixels[i] - gap + 0.5f));
  return filled;
}

void lay(Sheet& sheet, const Cover& cover, Color color, int left = 0, int low = 0) {
  for (int y = 0; y < cover.height; ++y)
    for (int x = 0; x < cover.width; ++x)
      if (cover.at(x, y) > 0) lay(sheet.at(left + x, low + y), color, cover.at(x, y));
}

// The pixels from one to the other of a row or column that lie within reach of a place.
std::pair<int, int> within(float reach, float place, int length) {
  const int first = std::clamp(cut<int>(place - reach), 0, length - 1);
  return {first, std::clamp(cut<int>(place + reach) + 1, first + 1, length)};
}

// Watercolour: uneven, darker where it dried at the edges.
void layWash(Sheet& sheet, const Cover& area, Color color) {
  const float unit = std::min(sheet.width, sheet.height) / 96.0f, rim = 4 * unit;
  const Cover toEdge = distanceTo(area, rim, true);
  for (int y = 0; y < sheet.height; ++y)
    for (int x = 0; x < sheet.width; ++x) {
      if (area.at(x, y) <= 0) continue;
      const float pool = 0.12f * grain(x * 0.08f / unit + 3, y * 0.08f / unit) + 0.05f * grain(x * 0.4f, y * 0.4f);
      const float dried = 0.16f * clamp01(1 - toEdge.at(x, y) / rim);
      const float light = 1.06f - dried + pool + 0.12f * (float(y) / sheet.height - 0.5f);
      lay(sheet.at(x, y), darker(color, light), area.at(x, y));
    }
}

void putOnItsFoot(Sheet& sheet) {
  const auto lowest = std::ranges::find_if(sheet.pixels, [](Vec4 pixel) { return pixel.w > 0.5f; });
  const ptrdiff_t clearRows = (lowest - sheet.pixels.begin()) / sheet.width;
  std::fill(std::shift_left(sheet.pixels.begin(), sheet.pixels.end(), clearRows * sheet.width), sheet.pixels.end(),
            Vec4{});
}

Color washOf(const Mark& mark, const Drawing& cutOut) { return mark.wash.a > 0 ? mark.wash : cutOut.color; }

// White paper for figures. That of scenery lies between the wash and the ink of its largest mark.
Color borderOf(const Drawing& cutOut) {
  if (cutOut.plate == Plate::figure) return {0.99f, 0.97f, 0.92f};
  const Mark& largest = *std::ranges::max_element(cutOut.marks, {}, &Mark::size);
  return mix(washOf(largest, cutOut), largest.ink, 0.45f).withAlpha(1);
}

Image finished(const Sheet& sheet, Color8 clearColor) {
  Image image(sheet.width, sheet.height);
  for (size_t i = 0; i < image.pixels.size(); ++i) {
    const Vec4 p = sheet.pixels[i];
    if (p.w < 0.002f) {  // its colour still shows when the picture is drawn smaller
      image.pixels[i] = {clearColor.r, clearColor.g, clearColor.b, 0};
      continue;
    }
    image.pixels[i] = toColor8({p.x / p.w, p.y / p.w, p.z / p.w, p.w});
  }
  return image;
}

}  // namespace

const Sheet& Scribe::plate(const Drawing& drawing) {
  const auto bits = [](Color c) { return std::bit_cast<uint32_t>(toColor8(c)); };
  const PlateKey key{drawing.plate,      drawing.width,  drawing.height, drawing.pen,     bits(drawing.color),
                     bits(drawing.edge), drawing.tail.x, drawing.tail.y, drawing.tailBent};
  const auto [place, fresh] = m_plates.try_emplace(key, drawing.width, drawing.height);
  Sheet& sheet = place->second;
  if (!fresh) return sheet;
  const float unit = unitOf(drawing);
  const Vec2 half{sheet.width * 0.5f, sheet.height * 0.5f};
  const auto box = [=](float inset, float corner) {
    return [=](Vec2 p) { return boxEdge(p, half - Vec2{inset, inset} * unit, corner * unit); };
  };
  switch (drawing.plate) {
    case Plate::none:
    case Plate::figure:
    case Plate::scenery:
    case Plate::ground: break;
    case Plate::round:
      drawOutlined(sheet, drawing, {26, 2.4f, 1, 4, 1, 1}, [=](Vec2 p) { return discEdge(p, 43 * unit); });
      break;
    case Plate::square: drawOutlined(sheet, drawing, {26, 2.4f, 1, 4, 1, 1}, box(5, 9)); break;
    case Plate::page: drawOutlined(sheet, drawing, {34, 0.8f, 0, 0, 2.6f, 1}, box(6, 2)); break;
    case Plate::panel:
      drawOutlined(sheet, drawing, {20, 2, 1, 4, 0.3f, 1}, box(5, 3));
      drawCorners(sheet, drawing, 12);
      break;
    case Plate::button: drawOutlined(sheet, drawing, {12, 2.2f, 0, 0, 0.5f, 1}, box(5, 14)); break;
    case Plate::slot: drawOutlined(sheet, drawing, {22, 1.2f, 0, 0, 0.7f, 0}, box(6, 10)); break;
    case Plate::bar: drawOutlined(sheet, drawing, {20, 3, 0, 0, 0.4f, 0}, box(4, 40)); break;
    case Plate::seal: drawSeal(sheet, drawing); break;
    case Plate::banner: drawBanner(sheet, drawing); break;
    case Plate::bubble: drawBubble(sheet, drawing); break;
    case Plate::lookup: drawLookup(sheet, drawing); break;
    default: drawEffect(sheet, drawing);
  }
  return sheet;
}

// The mark's signs in a row, as large as the room allows, in the middle of it.
Cover Scribe::marked(const Mark& mark, int width, int height, Vec2 middle, Vec2 room) const {
  if (!mark.outline.empty()) return drawIcon(mark, width, height, middle, room);
  std::vector<PlacedSign> signs;
  m_faces.shape(mark.text, Font::Text, signs);
  Typefaces::Extent whole{1e9f, 1e9f, -1e9f, -1e9f};
  for (const PlacedSign& sign : signs) {
    const Typefaces::Extent extent = m_faces.extent(sign.font, sign.glyph);
    whole = {std::min(whole.left, sign.x + extent.left), std::min(whole.bottom, sign.y + extent.bottom),
             std::max(whole.right, sign.x + extent.right), std::max(whole.top, sign.y + extent.top)};
  }
  Cover cover(width, height);
  if (signs.empty() || whole.right <= whole.left) return cover;
  const Vec2 box{whole.right - whole.left, whole.top - whole.bottom};
  const float size = std::min(room.x / box.x, room.y / box.y) * mark.size;
  const Vec2 centre{(whole.left + whole.right) * 0.5f, (whole.bottom + whole.top) * 0.5f};
  const GlyphTurn turn{mark.turn, mark.flipped};
  for (const PlacedSign& sign : signs) {
    // The sign's own origin, turned and mirrored around the middle of the whole mark.
    const Vec2 origin = middle + turn.apply((Vec2{sign.x, sign.y} - centre) * size);
    const float left = std::floor(origin.x), low = std::floor(origin.y);
    const GlyphShape shape = m_faces.draw(sign.font, sign.glyph, size, origin - Vec2{left, low}, turn);
    for (int row = 0; row < shape.height; ++row) {
      const int y = static_cast<int>(low) + shape.top - 1 - row;
      if (y < 0 || y >= height) continue;
      for (int column = 0; column < shape.width; ++column) {
        const int x = static_cast<int>(left) + shape.left + column;
        if (x < 0 || x >= width) continue;
        const float value = shape.coverage[size_t(row) * shape.width + column] / 255.0f;
        cover.at(x, y) = std::max(cover.at(x, y), value);
      }
    }
  }
  return cover;
}

void Scribe::drawCutOut(Sheet& sheet, const Drawing& drawing) const {
  if (drawing.marks.empty()) return;
  const int w = sheet.width, h = sheet.height;
  // A broad border also covers the gaps between the strokes, a thin one leaves them to the wash.
  const bool broad = drawing.plate == Plate::figure;
  const float unit = std::min(w, h) / 96.0f, border = (broad ? 3.4f : 1.3f) * unit, gap = (broad ? 1.4f : 2.4f) * unit;
  const Color paper = borderOf(drawing);
  std::vector<Cover> lines, areas;
  Cover body(w, h);
  for (const Mark& mark : drawing.marks) {
    const Vec2 middle{w * (0.5f + mark.shift.x), h * (0.5f + mark.shift.y)};
    const float room = roomOn(drawing.plate);
    lines.push_back(marked(mark, w, h, middle, Vec2{w * room, h * room}));
    areas.push_back(filledIn(lines.back(), gap));
    for (size_t i = 0; i < body.pixels.size(); ++i) body.pixels[i] = std::max(body.pixels[i], areas.back().pixels[i]);
  }
  const Cover away = distanceTo(std::move(body), border + unit + 1);
  for (int y = 0; y < h; ++y)
    for (int x = 0; x < w; ++x) {
      const float edge = away.at(x, y) - border;
      lay(sheet.at(x, y), drawing.edge.withAlpha(0.55f), covered(edge - 0.9f * unit));
      if (covered(edge) <= 0) continue;
      lay(sheet.at(x, y), darker(paper, parchment(x / unit, y / unit)), covered(edge));
    }
  for (size_t i = 0; i < drawing.marks.size(); ++i) {
    layWash(sheet, areas[i], washOf(drawing.marks[i], drawing));
    lay(sheet, lines[i], drawing.marks[i].ink);
  }
}

void Scribe::drawGround(Sheet& sheet, const Drawing& drawing) const {
  const int w = sheet.width, h = sheet.height;
  // The grain blends into its own neighbour, so that left meets right and low meets high.
  const auto tiled = [&](int x, int y, int steps, float seed) {
    const float across = float(x) / w, up = float(y) / h, u = across * steps + seed, v = up * steps;
    return mix(mix(grain(u, v), grain(u - steps, v), across),
               mix(grain(u, v - steps), grain(u - steps, v - steps), across), up);
  };
  for (int y = 0; y < h && drawing.color.a > 0; ++y)
    for (int x = 0; x < w; ++x) {
      const float light = 1 + 0.10f * tiled(x, y, 5, 0) + 0.06f * tiled(x, y, 17, 30) + 0.045f * tiled(x, y, 90, 60);
      lay(sheet.at(x, y), darker(drawing.color, light), 1);
    }
  if (drawing.marks.empty()) return;
  Random random(uint64_t(w) * 31 + drawing.strewn);
  for (int i = 0; i < drawing.strewn; ++i) {
    const Mark& mark = drawing.marks[random.whole(0, static_cast<int>(drawing.marks.size()))];
    const float size = w * 0.09f * mark.size * random.real(0.7f, 1.2f);
    const int side = static_cast<int>(size * 1.6f) + 2;
    Mark turned = mark;
    turned.size = 1;
    turned.turn += random.real(-12, 12);
    turned.flipped = random.whole(0, 2) == 1;
    const Cover cover = marked(turned, side, side, {side * 0.5f, side * 0.5f}, {size, size});
    const int left = random.whole(0, w), low = random.whole(0, h);
    for (int y = 0; y < side; ++y)
      for (int x = 0; x < side; ++x) lay(sheet.at((left + x) % w, (low + y) % h), mark.ink, cover.at(x, y));
  }
}

Image Scribe::draw(const Drawing& drawing) {
  const bool cutOut = drawing.plate == Plate::figure || drawing.plate == Plate::scenery;
  const bool bare = cutOut || drawing.plate == Plate::none || drawing.plate == Plate::ground;
  Sheet sheet = bare ? Sheet(drawing.width, drawing.height) : plate(drawing);
  if (cutOut) {
    drawCutOut(sheet, drawing);
    if (drawing.stands) putOnItsFoot(sheet);
    return finished(sheet, toColor8(drawing.edge));
  }
  if (drawing.plate == Plate::ground) {
    drawGround(sheet, drawing);
    return finished(sheet, {});
  }
  const Vec2 room = Vec2{float(sheet.width), float(sheet.height)} * roomOn(drawing.plate);
  for (const Mark& mark : drawing.marks) {
    const Vec2 middle{sheet.width * (0.5f + mark.shift.x), sheet.height * (0.5f + mark.shift.y)};
    // Ink alone needs only the piece of the sheet that the mark can reach, however it is turned.
    const bool washed = mark.wash.a > 0;
    const float reach = washed ? float(sheet.width + sheet.height) : length(room) * mark.size * 0.5f + 2;
    const auto [left, right] = within(reach, middle.x, sheet.width);
    const auto [low, high] = within(reach, middle.y, sheet.height);
    const Cover lines = marked(mark, right - left, high - low, middle - Vec2{float(left), float(low)}, room);
    if (washed) layWash(sheet, filledIn(lines, sheet.height / 70.0f), mark.wash);
    lay(sheet, lines, mark.ink, left, low);
  }
  const bool onPlate = drawing.plate != Plate::none || drawing.marks.empty();
  return finished(sheet, toColor8(onPlate ? drawing.color : drawing.marks[0].ink));
}

}  // namespace platform

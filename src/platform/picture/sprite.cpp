/*
 * Turns atlas and texture files into pictures when they load. An atlas's elements become drawings,
 * which get places on shelves in one sheet; the sheet is drawn, by several threads if it is large,
 * and becomes the texture that the sprites share, with a rectangle for each. One index ties a
 * drawing, its place and its sprite together, so the three lists have to keep the file's order. A
 * sprite is reached through its atlas, by the last part of its path.
 */
#include "platform/picture/sprite.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/authored.h"
#include "platform/picture/icons.h"
#include "platform/picture/ink.h"

#include <algorithm>
#include <atomic>
#include <cctype>
#include <numeric>
#include <thread>
#include <unordered_set>

namespace platform {

PLATFORM_RESOURCE(Sprite)

namespace {

constexpr int gap = 4;  // clear pixels between neighbours, for smaller copies of the texture

// A mark is written as attributes of the drawing itself or as a <mark> inside it.
std::optional<Mark> readMark(const Authored& element, const Typefaces& faces) {
  Mark mark;
  mark.text = element.text("glyph");
  if (const std::string icon = element.text("icon"); !icon.empty()) {
    mark.text = static_cast<char>(std::toupper(static_cast<unsigned char>(icon[0])));  // where the package lacks it
    mark.outline = iconOutline(icon);
  }
  mark.ink = element.color("ink", *inkNamed("sepia"));
  mark.size = element.number("glyphSize", 1);
  const Vec4 shift = element.vec4("shift");
  mark.shift = {shift.x, shift.y};
  mark.turn = element.number("turn");
  mark.flipped = element.flag("flip");
  mark.wash = element.color("wash", {0, 0, 0, 0});
  if (mark.text.empty()) return std::nullopt;
  // nextCharacter moves place on, perhaps by several bytes, so the loop needs no step of its own
  // and the complaint can quote the whole character.
  for (size_t place = 0; place < mark.text.size();) {
    const size_t begin = place;
    const char32_t character = nextCharacter(mark.text, place);
    const auto fonts = {Font::Text, Font::Signs, Font::Hebrew};
    if (std::none_of(fonts.begin(), fonts.end(), [&](Font font) { return faces.has(font, character); }))
      element.complain("no font has the glyph " + mark.text.substr(begin, place - begin));
  }
  return mark;
}

// Width and height fall back to size, and size to usualSize: size 96 with width 200 gives 200 by
// 96. The clamps keep a drawing from being empty.
Drawing readDrawing(const Authored& element, int usualSize, const Typefaces& faces) {
  Drawing drawing;
  const int size = element.whole("size", usualSize);
  drawing.width = std::clamp(element.whole("width", size), 1, 2048);
  drawing.height = std::clamp(element.whole("height", size), 1, 2048);
  drawing.pen = element.whole("pen");
  const std::string plate = element.text("plate", "none");
  if (const auto known = enumValue<Plate>(plate)) drawing.plate = *known;
  else element.complain("there is no plate " + plate);
  // This leans on the order of Plate's values: whatever stands from disc to streak counts as an
  // effect and starts from the default colour instead of parchment.
  const bool effect = drawing.plate >= Plate::disc && drawing.plate <= Plate::streak;
  drawing.color = element.color("color", drawing.plate == Plate::shadow ? Color{0.1f, 0.06f, 0.03f, 1}
                                         : effect                       ? Color{}
                                                                        : *inkNamed("parchment"));
  drawing.edge = element.color("edge", *inkNamed("sepia"));
  drawing.strewn = element.whole("strewn");
  if (const auto tail = element.numbers("tail"); tail.size() == 2) drawing.tail = {tail[0], tail[1]};
  drawing.tailBent = element.number("tailBent");
  if (const auto mark = readMark(element, faces)) drawing.marks.push_back(*mark);
  for (const Authored& child : element.children()) {
    if (const auto mark = readMark(child, faces)) drawing.marks.push_back(*mark);
    child.complainAboutUnread();
  }
  return drawing;
}

Edges readBorder(const Authored& element) {
  const std::vector<float> widths = element.numbers("border");
  if (widths.size() == 1) return {widths[0], widths[0], widths[0], widths[0]};
  if (widths.size() == 4) return {widths[0], widths[1], widths[2], widths[3]};
  if (!widths.empty()) element.complain("a border has one width or four: left, bottom, right, top");
  return {};
}

bool draws() { return Run::current()->settings().show != Show::Nothing; }

struct Place {
  int x = 0, y = 0;
};

// Gives indices and leaves the drawings where they are. The sort is stable, so equal heights keep
// the file's order and the same atlas is laid out alike each time.
std::vector<int> tallestFirst(const std::vector<Drawing>& drawings) {
  std::vector<int> order(drawings.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(), [&](int a, int b) { return drawings[a].height > drawings[b].height; });
  return order;
}

// Shelves of falling height. Gives the texture's height.
int arrange(const std::vector<Drawing>& drawings, int width, std::vector<Place>& places) {
  // Three drawings of 96 by 96 on a width of 256: the first two go to x 4 and 104, the third would
  // reach 304, so it starts a shelf at y 104, and the height is 204. The width must hold the
  // widest drawing with a gap on both sides, as widthFor sees to.
  places.resize(drawings.size());
  int x = gap, y = gap, shelf = 0;
  for (int i : tallestFirst(drawings)) {
    if (x + drawings[i].width + gap > width) {
      x = gap;
      y += shelf + gap;
      shelf = 0;
    }
    places[i] = {x, y};
    x += drawings[i].width + gap;
    shelf = std::max(shelf, drawings[i].height);
  }
  return y + shelf + gap;
}

int widthFor(const std::vector<Drawing>& drawings) {
  int64_t area = 0;
  int widest = 0;
  for (const Drawing& drawing : drawings) {
    area += int64_t(drawing.width + gap) * (drawing.height + gap);
    widest = std::max(widest, drawing.width + 2 * gap);
  }
  // Doubles until the widest drawing fits and the square holds the area: three of 96 by 96 need
  // 30000 pixels, so 128 is too narrow and 256 is taken.
  int width = 64;
  while (width < widest || int64_t(width) * width < area) width *= 2;
  return width;
}

// Several scribes share the work; each draws into places of its own. The large ones come first, so that all end
// together. A sprite has one pixel for each of its points, however fine the display is: with four, the start of the
// game would take three times as long.
void drawAll(const std::vector<Drawing>& drawings, const std::vector<Place>& places, Image& sheet) {
  const std::vector<int> order = tallestFirst(drawings);
  std::atomic<size_t> next = 0;
  const auto work = [&] {
    Scribe scribe;
    // The counter hands out a turn once, so no two threads draw the same one. The places don't
    // overlap, which lets them write to the sheet without a lock.
    for (size_t turn; (turn = next++) < order.size();) {
      const int i = order[turn];
      sheet.put(scribe.draw(drawings[i]), places[i].x, places[i].y);
    }
  };
  constexpr size_t pixelsWorthAThread = 100'000;
  // hardware_concurrency gives 0 where it can't tell; the lower bound keeps cores - 1 from
  // wrapping round.
  const size_t cores = std::clamp(std::thread::hardware_concurrency(), 1u, 8u);
  // The scarcest of the three decides. Forty drawings on a million pixels with eight cores allow
  // 20, 10 and 7, so seven helpers join the calling thread; a small sheet gets none.
  const size_t helpers = std::min({drawings.size() / 2, sheet.pixels.size() / pixelsWorthAThread, cores - 1});
  // Declared last, so that the threads are joined before what they refer to goes away. The
  // function thus returns with the sheet finished.
  std::vector<std::jthread> threads;
  for (size_t i = 0; i < helpers; ++i) threads.emplace_back(work);
  work();
}

}  // namespace

Rect Sprite::onTexture() const {
  if (!texture) return {0, 0, 1, 1};
  const float w = texture->width(), h = texture->height();
  return {pixels.x / w, pixels.y / h, pixels.width / w, pixels.height / h};
}

// Rows are tried from below and then from above. Ink in rows 12 to 83 of 96 gives 0.125 to 0.875,
// since high is the row after the last.
Vec2 Sprite::drawnHeights() const {
  constexpr uint8_t solid = 200;  // the shadow around a figure is clearer
  if (!texture) return {0, 1};
  const Image& image = texture->image();
  const int left = cut<int>(pixels.x), bottom = cut<int>(pixels.y), width = cut<int>(pixels.width),
            height = cut<int>(pixels.height);
  const auto isDrawn = [&](int y) {
    for (int x = 0; x < width; ++x)
      if (image.at(left + x, bottom + y).a > solid) return true;
    return false;
  };
  int low = 0, high = height;
  while (low < high && !isDrawn(low)) ++low;
  // Nothing solid, or no height at all: the whole range is given, and the next loop is kept from
  // running below row 0.
  if (low == high) return {0, 1};
  while (!isDrawn(high - 1)) --high;
  return Vec2{static_cast<float>(low), static_cast<float>(high)} / static_cast<float>(height);
}

SpriteRef Atlas::find(std::string_view name) const {
  const auto found = std::find_if(sprites.begin(), sprites.end(), [&](const SpriteRef& s) { return s->name == name; });
  return found == sprites.end() ? nullptr : *found;
}

AtlasRef ResourceKind<Atlas>::read(const std::string& path, std::span<const uint8_t> bytes) {
  const Authored file(path, bytes, "atlas");
  const Typefaces faces;
  auto atlas = std::make_shared<Atlas>();
  std::vector<Drawing> drawings;
  std::unordered_set<std::string> names;
  const int usualSize = file.whole("size", 96);
  const bool readable = file.flag("readable");  // code reads its pixels, also in a run without a picture
  for (const Authored& element : file.children()) {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = element.text("name");
    sprite->border = readBorder(element);
    drawings.push_back(readDrawing(element, usualSize, faces));
    drawings.back().stands = file.flag("stands");  // of the whole atlas: its figures stand on the ground
    element.complainAboutUnread();
    if (sprite->name.empty() || !names.insert(sprite->name).second)
      element.complain("a sprite needs a name of its own");
    atlas->sprites.push_back(std::move(sprite));
  }
  std::vector<Place> places;
  const int width = widthFor(drawings), height = arrange(drawings, width, places);
  Image sheet(width, height);
  // Without drawing, the sheet still has its size and the sprites get their places, so the layout
  // doesn't depend on what the run shows.
  if (draws() || readable) drawAll(drawings, places, sheet);
  const TextureRef texture = Texture::make(std::move(sheet));
  texture->keepSmaller();
  for (size_t i = 0; i < drawings.size(); ++i) {
    Sprite& sprite = *atlas->sprites[i];
    sprite.texture = texture;
    sprite.pixels = {float(places[i].x), float(places[i].y), float(drawings[i].width), float(drawings[i].height)};
  }
  return atlas;
}

TextureRef ResourceKind<Texture>::read(const std::string& path, std::span<const uint8_t> bytes) {
  if (path.ends_with(".png")) {
    std::optional<Image> image = decodePng(bytes);
    return image ? Texture::make(std::move(*image)) : nullptr;
  }
  const Authored file(path, bytes, "texture");
  Scribe scribe;
  const TextureRef texture = Texture::make(scribe.draw(readDrawing(file, 128, scribe.faces())));
  file.complainAboutUnread();
  texture->keepSmaller();
  return texture;
}

template<> SpriteRef load<Sprite>(std::string_view path) {
  // For "icons/guard" this loads "icons" and finds "guard". A path without a slash has no atlas
  // and gives null.
  const size_t end = path.rfind('/');
  const AtlasRef atlas = end == path.npos ? nullptr : load<Atlas>(path.substr(0, end));
  const SpriteRef sprite = atlas ? atlas->find(path.substr(end + 1)) : nullptr;
  // Shares ownership with the atlas but points at the sprite. A missing sprite gives a plain null,
  // which holds no atlas.
  return sprite ? SpriteRef(atlas, sprite.get()) : nullptr;  // keeps the atlas
}

template<> std::shared_ptr<void> readAhead<Sprite>(std::string_view path) {
  // rfind gives npos without a slash; min turns that into the whole path.
  return readAhead<Atlas>(path.substr(0, std::min(path.rfind('/'), path.size())));
}

}  // namespace platform

PLATFORM_RESOURCE(platform::Sprite)
PLATFORM_RESOURCE(platform::Atlas)
PLATFORM_RESOURCE(platform::Texture)

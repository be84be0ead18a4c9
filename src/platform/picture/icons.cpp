#include "platform/picture/icons.h"

#include "platform/ground/system/files.h"

#include <SDL_image.h>
#include <algorithm>
#include <locale>
#include <sstream>

namespace platform {

namespace {

constexpr float iconSide = 512;  // of the square that all outlines are drawn on, y downwards

struct Placing {
  Vec2 from, to;  // this point of the outline comes to that one of the picture, y downwards in both
  float scale = 1, turn = 0;
  bool flipped = false;
};

std::string svgOf(const std::string& outline, int width, int height, const Placing& placing) {
  std::ostringstream svg;
  svg.imbue(std::locale::classic());
  svg << std::fixed << "<svg width='" << width << "' height='" << height << "'><g transform='";
  svg << "translate(" << placing.to.x << ' ' << placing.to.y << ") rotate(" << -placing.turn << ") ";
  svg << "scale(" << (placing.flipped ? -placing.scale : placing.scale) << ' ' << placing.scale << ") ";
  svg << "translate(" << -placing.from.x << ' ' << -placing.from.y << ")'>" << outline << "</g></svg>";
  return svg.str();
}

Scribe::Cover coverOf(const std::string& outline, int width, int height, const Placing& placing) {
  Scribe::Cover cover(width, height);
  const std::string svg = svgOf(outline, width, height, placing);
  SDL_RWops* const source = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
  SDL_Surface* const drawn = IMG_LoadSizedSVG_RW(source, width, height);
  SDL_RWclose(source);
  if (!drawn) return cover;
  for (int row = 0; row < std::min(height, drawn->h); ++row) {
    const auto* pixels = reinterpret_cast<const Color8*>(static_cast<const char*>(drawn->pixels) + row * drawn->pitch);
    for (int x = 0; x < std::min(width, drawn->w); ++x) cover.at(x, height - 1 - row) = pixels[x].a / 255.0f;
  }
  SDL_FreeSurface(drawn);
  return cover;
}

// What the outline covers of its square, measured on a small picture of it.
Rect extentOf(const std::string& outline) {
  constexpr int side = 64;
  constexpr float step = iconSide / side;
  const Scribe::Cover cover = coverOf(outline, side, side, {.from = {}, .to = {}, .scale = 1 / step});
  int left = side, right = 0, top = side, bottom = 0;
  for (int row = 0; row < side; ++row)
    for (int x = 0; x < side; ++x) {
      if (cover.at(x, side - 1 - row) < 0.05f) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, row);
      bottom = std::max(bottom, row + 1);
    }
  if (right <= left) return {0, 0, iconSide, iconSide};
  return {left * step, top * step, (right - left) * step, (bottom - top) * step};
}

}  // namespace

std::string iconOutline(std::string_view name) {
  const std::filesystem::path file = std::string(name).append(iconEnding);
  return readText(std::filesystem::path(packageFolder()) / iconFolder / file.filename()).value_or("");
}

Scribe::Cover drawIcon(const Mark& mark, int width, int height, Vec2 middle, Vec2 room) {
  const Rect extent = extentOf(mark.outline);
  return coverOf(mark.outline, width, height,
                 {.from = extent.centre(),
                  .to = {middle.x, static_cast<float>(height) - middle.y},
                  .scale = std::min(room.x / extent.width, room.y / extent.height) * mark.size,
                  .turn = mark.turn,
                  .flipped = mark.flipped});
}

}  // namespace platform

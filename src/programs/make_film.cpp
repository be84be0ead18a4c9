// make_film RECIPE FILM: draws the film before the game into a file of the package. A circle of signs is drawn in ink,
// and a title is written into it:
//
//   <film title="NORVALE" signs="☉☽☿♀♂♃♄" length="6">
//     <sound length="6" channels="2"> ... </sound>
//   </film>
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"
#include "platform/picture/authored.h"
#include "platform/picture/canvas_list.h"
#include "platform/picture/display.h"
#include "platform/picture/film.h"
#include "platform/picture/glyphs.h"
#include "platform/picture/ink.h"
#include "platform/picture/target.h"
#include "platform/sound/synthesis/recipe.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <stdexcept>

using namespace platform;

namespace {

// Draws a title sequence picture by picture and writes it with its sound into a film file. main
// sets up an offscreen Run, which must exist before makeFilm touches the display; makeFilm asks
// TitlePicture for the canvas of each moment, shows it, steps the run and captures the result.
// Everything drawn is a function of the time alone, apart from buffers that are refilled, so no
// picture depends on the one before.
constexpr int picturesPerSecond = 30;
constexpr Vec2 middle{667, 375};
constexpr float circle = 268;
constexpr TextStyle titleStyle{.size = 132};

// How far something is that lasts from one moment to another; it begins and ends gently.
float progress(float time, float from, float to) {
  // Stays 0 before the first moment and 1 after the last, which must differ. A quarter of the way
  // gives 0.25 * 0.25 * 2.5 = 0.156, half of it 0.5.
  const float t = clamp01((time - from) / (to - from));
  return t * t * (3 - 2 * t);
}

// The y axis points up, so with a radius of 268, 0 degrees gives (667, 643) and 90 degrees gives
// (935, 375). Angles beyond 360 simply go round again.
Vec2 around(float radius, float degrees) {  // clockwise, from the top
  return middle + Vec2{std::sin(radians(degrees)), std::cos(radians(degrees))} * radius;
}

// Lays out the signs and letters once; at() then fills the same canvas list anew for each picture.
class TitlePicture {
public:
  TitlePicture(std::string title, const std::string& signs) : m_title(std::move(title)) {
    // The signs take several bytes each, so the text is cut where nextCharacter stops and not byte
    // by byte.
    for (size_t at = 0; at < signs.size();) {
      const size_t begin = at;
      nextCharacter(signs, at);
      m_signs.push_back(signs.substr(begin, at - begin));
    }
    // Here and in drawTitle each byte counts as one letter, so the title has to consist of
    // single-byte characters.
    for (char letter : m_title) {  // set wide apart
      const float width = textWidth({&letter, 1}, titleStyle);
      // Keeps the middle of each letter. Widths of 80 and 60 give 40 and 144 and, without the last
      // gap, a title 174 wide; moved by 667 - 87 = 580, the letters stand at 620 and 724.
      m_letterPlaces.push_back(m_titleWidth + width * 0.5f);
      m_titleWidth += width + 34;
    }
    m_titleWidth -= 34;
    for (float& place : m_letterPlaces) place += middle.x - m_titleWidth * 0.5f;
    Scribe scribe;
    const Color paper = *inkNamed("parchment");
    m_paper = Texture::make(scribe.draw({.width = 667, .height = 375, .plate = Plate::ground, .color = paper}));
    m_glow = Texture::make(scribe.draw({.width = 256, .height = 256, .plate = Plate::glow}));
    m_spark = Texture::make(scribe.draw({.width = 128, .height = 128, .plate = Plate::spark}));
    m_shine->blend = Blend::Additive;
  }

  // The list returned is the object's own and is overwritten by the next call.
  const CanvasList& at(float time, float length) {
    m_list.clear();
    // Has to be set before the drawing below, which multiplies its colours by it. With a length of
    // 6 it rises until 0.7, falls from 5.2 to 5.9 and leaves the last tenth of a second black.
    m_light = progress(time, 0, 0.7f) * (1 - progress(time, length - 0.8f, length - 0.1f));
    // The order is that of the layers, from the paper at the bottom to the sparks on top.
    drawPaper(time);
    drawCircle(time);
    drawTitle(time);
    drawSparks(time);
    return m_list;
  }

private:
  // Only the colour is dimmed, not the alpha: ink that covers the paper goes dark with it instead
  // of letting it through.
  Color8 ink(Color color, float alpha) const {
    return toColor8({color.r * m_light, color.g * m_light, color.b * m_light, alpha});
  }

  void glow(Vec2 at, Vec2 size, Color color, float strength, const TextureRef& texture) {
    m_list.use(texture, m_shine);
    // Added light has no darkness of its own, so here the alpha carries the fading.
    m_list.quad({at.x - size.x * 0.5f, at.y - size.y * 0.5f, size.x, size.y}, {0, 0, 1, 1},
                toColor8(color.withAlpha(strength * m_light)));
  }

  void drawPaper(float time) {
    // The product of the two sines lies between -1 and 1, so the flicker stays between 0.94 and 1.
    const float flicker = 0.97f + 0.03f * std::sin(time * 9) * std::sin(time * 5.3f);
    m_list.use(m_paper);
    m_list.quad(display().pixels(), {0, 0, 1, 1},
                toColor8({0.62f * m_light * flicker, 0.55f * m_light * flicker, 0.46f * m_light * flicker, 1}));
    glow(middle, {1500, 1000}, {0.62f, 0.47f, 0.26f}, 0.62f * flicker, m_glow);  // candle light
  }

  // Draws the first share of a line as one quad. Like ring, it leaves the choice of texture to the
  // caller, who calls use(nullptr) first. The two ends must differ, or the line has no direction.
  void stroke(Vec2 from, Vec2 to, float width, float share, Color8 color) {
    if (share <= 0) return;
    const Vec2 end = mix(from, to, share), along = normalised(to - from),
               side = Vec2{-along.y, along.x} * (width * 0.5f);
    const auto corners = m_list.quads(1);
    const Vec2 places[] = {from - side, from + side, end + side, end - side};
    for (int i = 0; i < 4; ++i) corners[i] = {{places[i].x, places[i].y, 0}, {}, color};
  }

  void ring(float radius, float width, float share, Color8 color) {
    // Pieces of 3 degrees each. A share of 0.505 makes 60.6 pieces: 60 whole ones and a last one
    // of 0.6 * 3 = 1.8 degrees, so the ring grows smoothly.
    constexpr int pieces = 120;
    for (int i = 0; i < pieces * share; ++i) {
      // A quill presses unevenly.
      const float pen = width * (1 + 0.25f * std::sin(i * 0.21f) + 0.12f * std::sin(i * 0.9f));
      // The extra 0.2 degrees let each piece reach into the next, so that no gap shows between
      // them.
      const float from = 360.0f * i / pieces, to = from + 360.0f / pieces * std::min(1.0f, pieces * share - i) + 0.2f;
      const Vec2 places[] = {around(radius - pen / 2, from), around(radius + pen / 2, from),
                             around(radius + pen / 2, to), around(radius - pen / 2, to)};
      const auto corners = m_list.quads(1);
      for (int k = 0; k < 4; ++k) corners[k] = {{places[k].x, places[k].y, 0}, {}, color};
    }
  }

  void drawCircle(float time) {
    const Color sepia = *inkNamed("sepia"), red = *inkNamed("vermilion");
    const int count = static_cast<int>(m_signs.size());
    const float fade = 1 - 0.45f * progress(time, 2.4f, 3.2f);  // steps back behind the title
    m_list.use(nullptr);
    ring(circle, 5, progress(time, 0.5f, 1.7f), ink(sepia, fade));
    ring(circle - 62, 3, progress(time, 0.7f, 1.8f), ink(sepia, fade));
    ring(circle + 10, 1.5f, progress(time, 0.9f, 2.0f), ink(sepia, fade * 0.8f));
    // With eight signs the steps of three meet every sign before they close: 0, 3, 6, 1, 4, 7, 2,
    // 5. The line from sign 7 ends at 450 degrees, which is sign 2. Without signs neither loop
    // runs, so nothing is divided by zero.
    for (int i = 0; i < count; ++i) {  // a star from each sign to the third after it
      const float begin = 1.1f + 0.13f * i;
      stroke(around(circle - 62, 360.0f * i / count), around(circle - 62, 360.0f * (i + 3) / count), 2.2f,
             progress(time, begin, begin + 0.5f), ink(sepia, fade * 0.75f));
    }
    for (int i = 0; i < count; ++i) {
      const float seen = progress(time, 1.0f + 0.14f * i, 1.4f + 0.14f * i);
      // The radius of 237 lies midway between the rings at 268 and 206. Each sign shrinks from 1.5
      // times its size to its own as it appears.
      write(m_signs[i], {.size = 44}, around(circle - 31, 360.0f * i / count), ink(red, seen * fade),
            1 + 0.5f * (1 - seen));
    }
  }

  // A text in the middle of a place.
  void write(const std::string& text, const TextStyle& style, Vec2 centre, Color8 color, float scale) {
    m_glyphs.clear();
    shapeText(text, style, m_glyphs);
    // Starts inside out, so that the first glyph sets all four borders.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const ShapedGlyph& glyph : m_glyphs) {
      const Rect place = glyphPicture(glyph, style).place;
      low = {std::min(low.x, glyph.x + place.x), std::min(low.y, place.y)};
      high = {std::max(high.x, glyph.x + place.x + place.width), std::max(high.y, place.y + place.height)};
    }
    for (const ShapedGlyph& glyph : m_glyphs) {
      const GlyphPicture& picture = glyphPicture(glyph, style);
      // A glyph without a picture still counted for the borders above, but there is nothing to
      // draw.
      if (!picture.texture) continue;
      // Scales about the middle of the whole text: with borders from 0 to 40 and a scale of 1.5,
      // the left edge lies 30 left of the centre.
      const Vec2 corner = centre + (Vec2{glyph.x + picture.place.x, picture.place.y} - (low + high) * 0.5f) * scale;
      m_list.use(picture.texture);
      m_list.quad({corner.x, corner.y, picture.place.width * scale, picture.place.height * scale}, picture.onTexture,
                  color);
    }
  }

  void drawTitle(float time) {
    const float band = progress(time, 2.3f, 2.9f);
    const Color paper = *inkNamed("parchment");
    if (band > 0) {  // bare paper under the letters
      m_list.use(nullptr);
      const auto corners = m_list.quads(2);
      // The band widens from the middle as it appears. Its two quads meet there at full strength
      // and fade to nothing at their outer ends.
      const float half = (m_titleWidth * 0.5f + 90) * band, x[] = {middle.x - half, middle.x, middle.x + half};
      for (int i = 0; i < 2; ++i) {
        const Color8 left = ink(paper, i ? 0.94f * band : 0), right = ink(paper, i ? 0 : 0.94f * band);
        corners[size_t(i) * 4] = {{x[i], middle.y - 72, 0}, {}, left};
        corners[size_t(i) * 4 + 1] = {{x[i], middle.y + 72, 0}, {}, left};
        corners[size_t(i) * 4 + 2] = {{x[i + 1], middle.y + 72, 0}, {}, right};
        corners[size_t(i) * 4 + 3] = {{x[i + 1], middle.y - 72, 0}, {}, right};
      }
      // A line above and one below, each made of two strokes that start in the middle. They
      // lengthen because half does, so their share is always 1.
      for (const float y : {-72.0f, 72.0f})
        stroke({middle.x, middle.y + y}, {middle.x + half * 0.8f, middle.y + y}, 2.5f, 1,
               ink(*inkNamed("sepia"), band)),
          stroke({middle.x, middle.y + y}, {middle.x - half * 0.8f, middle.y + y}, 2.5f, 1,
                 ink(*inkNamed("sepia"), band));
    }
    for (size_t i = 0; i < m_title.size(); ++i) {
      // Letters overlap in time: each takes 0.35 seconds, but the next begins after 0.17.
      const float begin = letterTime(i), seen = progress(time, begin, begin + 0.35f);
      if (seen > 0)
        write(m_title.substr(i, 1), titleStyle, {m_letterPlaces[i], middle.y}, ink(*inkNamed("black"), seen),
              1.12f - 0.12f * seen);
    }
  }

  void drawSparks(float time) {
    for (size_t i = 0; i < m_title.size(); ++i) {
      const float age = time - letterTime(i);
      // A spark lives 0.7 seconds from the start of its letter. Meanwhile it rises by 21, shrinks
      // from 190 to 57 and fades out.
      if (age <= 0 || age > 0.7f) continue;
      const float size = 190 * (1 - age);
      glow({m_letterPlaces[i], middle.y + 30 * age}, {size, size}, {1, 0.76f, 0.36f}, 0.9f * (1 - age / 0.7f), m_spark);
    }
    // These moments are fixed and don't follow the film's length. The seventh letter is complete
    // at 3.97, just before the glow begins.
    const float pulse = progress(time, 4.0f, 4.3f) * (1 - progress(time, 4.4f, 5.2f));
    if (pulse > 0) glow(middle, {1250, 420}, {1, 0.74f, 0.34f}, 0.6f * pulse, m_glow);
  }

  static float letterTime(size_t letter) { return 2.6f + 0.17f * float(letter); }

  std::string m_title;
  std::vector<float> m_letterPlaces;
  float m_titleWidth = 0;
  std::vector<std::string> m_signs;
  TextureRef m_paper, m_glow, m_spark;
  MaterialRef m_shine = Material::make("Effect");
  CanvasList m_list;
  std::vector<ShapedGlyph> m_glyphs;
  // Brightness of the whole picture, from 0 to 1; set by at() for the drawing methods.
  float m_light = 0;
};

// Takes the first sound of the film and ignores further ones. A film without any gets no samples.
std::vector<int16_t> renderedSound(const Authored& film) {
  for (const Authored& child : film.children()) {
    if (child.kind() != "sound") continue;
    const RenderedSound sound = renderRecipe(child.element());
    if (sound.rate != filmSoundRate || sound.channels != filmSoundChannels)
      throw std::runtime_error("A film's sound has 2 channels of 44100 samples");
    // Samples beyond the range are clipped, as they would overflow 16 bits: 1.2 becomes 32767.
    std::vector<int16_t> samples(sound.samples.size());
    std::transform(sound.samples.begin(), sound.samples.end(), samples.begin(),
                   [](float sample) { return cut<int16_t>(clamp(sample, -1, 1) * 32767); });
    return samples;
  }
  return {};
}

void makeFilm(const std::string& recipePath, const std::string& filmPath) {
  const auto bytes = readBytes(recipePath);
  if (!bytes) throw std::runtime_error("cannot be read");
  const Authored recipe(recipePath, *bytes, "film");
  const float length = recipe.number("length", 6);
  TitlePicture picture(recipe.text("title"), recipe.text("signs"));
  FilmWriter film(filmPath, display().width(), display().height(), picturesPerSecond);
  // A length of 6 makes 180 pictures, the last at 5.97 seconds. The run advances by a picture's
  // time and not by the clock, so slow drawing doesn't change the film.
  for (int i = 0; i < length * picturesPerSecond; ++i) {
    showCanvas(picture.at(float(i) / picturesPerSecond, length));
    Run::current()->step(1.0f / picturesPerSecond);
    film.add(capture(display().pixels()));
  }
  film.finish(renderedSound(recipe));
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::fputs("usage: make_film RECIPE FILM\n", stderr);
    return 2;
  }
  // The run's user folders lie beside the film, in a folder named after it with ".work" added.
  const std::filesystem::path film = std::filesystem::absolute(arguments[2]), folder = film.string() + ".work";
  try {
    RunSettings settings;
    settings.package = film.parent_path();
    settings.userData = folder / "user";
    settings.userConfig = folder / "config";
    settings.show = Show::Offscreen;
    Run run(settings);
    makeFilm(arguments[1], film);
    removeFolder(folder);
    return 0;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "make_film: %s: %s\n", arguments[1], problem.what());
    removeFolder(folder);
    // A film that broke off halfway must not stay in the package.
    removeFile(film);
    return 1;
  }
}

// Draws what an authored sprite or texture describes, as a scribe would: a plate of parchment, marks in ink on it.
// Plain pixels from plain data, on any thread.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/description/description.h"
#include "platform/picture/texture.h"
#include "platform/picture/typefaces.h"

#include <map>
#include <string>
#include <tuple>
#include <vector>

namespace platform {

enum class Plate {
  none,
  // Things of the manuscript, outlined in ink
  round,
  square,
  page,
  panel,
  button,
  slot,
  seal,
  banner,
  bar,
  bubble,
  // Cut out along the marks
  figure,   // with a broad white border, for what the player must find at once
  scenery,  // with a thin one of its own colours, for what only stands about
  // Plain shapes for effects
  disc,
  ring,
  glow,
  smoke,
  spark,
  flame,
  streak,
  shadow,
  // Repeats: parchment strewn with the marks
  ground,
  // 256 x 16, for colour grading: lights lean to its colour, shadows to that of its edge
  lookup,
};
BOOST_DESCRIBE_ENUM(Plate, none, round, square, page, panel, button, slot, seal, banner, bar, bubble, figure, scenery,
                    disc, ring, glow, smoke, spark, flame, streak, shadow, ground, lookup)

struct Mark {
  std::string text;  // a sign, or a few letters
  Color ink;
  float size = 1;  // share of the plate's free area
  Vec2 shift;      // from the middle, in shares of the drawing
  float turn = 0;  // degrees, anticlockwise
  bool flipped = false;
  Color wash{0, 0, 0, 0};  // what its closed shapes are filled with
  std::string outline{};   // of an icon, which is then drawn in place of the text
};

struct Drawing {
  int width = 96, height = 96;
  int pen = 0;  // of an outlined plate: the size whose lines and grain it has; 0: its own
  Plate plate = Plate::none;
  Color color{};  // of the plate
  Color edge{};   // of its outline
  std::vector<Mark> marks{};
  int strewn = 0;       // of a ground: how many marks lie on it
  Vec2 tail{-1, -1};    // of a bubble: the corner that it points into
  float tailBent = 0;   // from 0 to 1: its tip is drawn towards the middle, for a speaker below the bubble
  bool stands = false;  // moved down until its foot touches the lower edge
};

class Scribe {
public:
  Image draw(const Drawing&);
  const Typefaces& faces() const { return m_faces; }

  // Colours already multiplied with their alpha.
  struct Sheet {
    int width, height;
    std::vector<Vec4> pixels;
    Sheet(int w, int h) : width(w), height(h), pixels(size_t(w) * h) {}
    Vec4& at(int x, int y) { return pixels[size_t(y) * width + x]; }
  };
  // How much of each pixel something covers, row 0 at the bottom.
  struct Cover {
    int width, height;
    std::vector<float> pixels;
    Cover(int w, int h, float fill = 0) : width(w), height(h), pixels(size_t(w) * h, fill) {}
    float& at(int x, int y) { return pixels[size_t(y) * width + x]; }
    float at(int x, int y) const { return pixels[size_t(y) * width + x]; }
  };

private:
  using PlateKey = std::tuple<Plate, int, int, int, uint32_t, uint32_t, float, float, float>;  // sizes, colours, tail
  const Sheet& plate(const Drawing&);
  Cover marked(const Mark&, int width, int height, Vec2 middle, Vec2 room) const;
  void drawCutOut(Sheet&, const Drawing&) const;
  void drawGround(Sheet&, const Drawing&) const;

  Typefaces m_faces;
  std::map<PlateKey, Sheet> m_plates;  // many sprites stand on the same one
};

}  // namespace platform

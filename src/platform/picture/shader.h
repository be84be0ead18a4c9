// The shaders that materials can name, with their properties in order.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/picture/material.h"

#include <span>
#include <string_view>

namespace platform {

// How a picture's pixel becomes the one shown.
enum class Surface {
  Plain,     // times the colour
  Figure,    // the same in the figures' light, in fog
  Terrain,   // in sun, shadow, fog and fog of war
  Area,      // the colour's part plus a part of the grey picture, in light and fog as a figure
  Shine,     // a light band across a text
  Dissolve,  // plain, but for crumbs that are gone
};

struct Shader {
  struct Property {
    std::string_view name;
    Vec4 initial;
  };
  std::string_view name;
  Surface surface;
  Blend blend;
  bool scrolls = false;  // the texture moves with time
  std::span<const Property> properties;
};

const Shader* findShader(std::string_view name);

// Places of properties that the drawing reads, the same in all shaders of a kind.
namespace EffectValue {
constexpr int color = 0, textureMove = 1;
}
namespace FigureValue {
constexpr int tint = 0, addition = 1;
}
namespace AreaValue {
constexpr int color = 0, grey = 1;
}
namespace ShineValue {
constexpr int width = 0, roughness = 1, location = 2;
}

}  // namespace platform

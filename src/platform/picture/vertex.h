// A corner of a triangle, as drawables and canvases write it and as the device reads it.
#pragma once

#include "platform/ground/basics/mathematics.h"

namespace platform {

struct Vertex {
  Vec3 position;
  Vec2 texture;  // 0 to 1, origin at the lower left
  Color8 color;
  Color8 added{0, 0, 0, 0};           // added after the multiplication; the material's business
  int8_t normal[4] = {0, 127, 0, 0};  // for surfaces that the sun lights
};

// The corners of a quad in turning order: lower left, upper left, upper right, lower right.
inline void fillQuad(Vertex* quad, Vec3 lowerLeft, Vec3 across, Vec3 up, Rect texture, Color8 color) {
  const float right = texture.x + texture.width, top = texture.y + texture.height;
  quad[0] = {lowerLeft, {texture.x, texture.y}, color};
  quad[1] = {lowerLeft + up, {texture.x, top}, color};
  quad[2] = {lowerLeft + across + up, {right, top}, color};
  quad[3] = {lowerLeft + across, {right, texture.y}, color};
}
constexpr int quadTriangles[] = {0, 1, 2, 0, 2, 3};

}  // namespace platform

// Pictures that cameras draw into, and what can be done with a finished one. They are measured in points, and are as
// fine as the display.
#pragma once

#include "platform/picture/material.h"
#include "platform/picture/texture.h"

namespace platform {

class Target {
public:
  Target(int width, int height, int depthBits, Filter = Filter::Smooth);  // 0: without depth
  ~Target();
  int width() const { return m_texture->width(); }
  int height() const { return m_texture->height(); }
  int depthBits() const { return m_depthBits; }
  const TextureRef& texture() const { return m_texture; }

private:
  friend class GlTargets;
  struct Device;
  TextureRef m_texture;
  int m_depthBits;
  std::shared_ptr<Device> m_device;
};
using TargetRef = std::shared_ptr<Target>;

void copyPicture(const Texture* from, Target& to);                  // none: what the display shows
void drawOver(Target&, const Material&, Rect area = {0, 0, 1, 1});  // one quad; the area in shares of the picture
// Part of a picture, none: the display's, with a pixel for each point or with more. Without a picture device it is
// black and opaque.
Image capture(Rect area, const Target* from = nullptr, float density = 1);

}  // namespace platform

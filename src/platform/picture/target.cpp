/*
 * Passes copying, drawing over and capturing on to the painter of the one Stage, and answers alone
 * where there is none: copyPicture() and drawOver() then do nothing, and capture() gives black.
 */
#include "platform/picture/target.h"

#include "platform/ground/system/run.h"
#include "platform/picture/painter.h"

#include <algorithm>

namespace platform {

namespace {
Painter* painter() { return single<Stage>().painter(); }
}  // namespace

// A width or height below 1 becomes 1, so the target can be larger than was asked for.
Target::Target(int width, int height, int depthBits, Filter filter)
  : m_texture(Texture::make(std::max(width, 1), std::max(height, 1), filter)), m_depthBits(depthBits) {
  m_texture->m_drawnInto = true;
}
Target::~Target() = default;

void copyPicture(const Texture* from, Target& to) {
  if (Painter* present = painter()) present->copyPicture(from, to);
}
void drawOver(Target& target, const Material& material, Rect area) {
  if (Painter* present = painter()) present->drawOver(target, material, area);
}

Image capture(Rect area, const Target* from, float density) {
  const int width = cut<int>(area.width * density), height = cut<int>(area.height * density);
  if (width <= 0 || height <= 0) return {};
  if (Painter* present = painter()) return present->capture(area, from, density);
  return Image(width, height, {0, 0, 0, 255});
}

}  // namespace platform

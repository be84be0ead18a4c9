// What the interface has to know of an object's components, without asking each for its class in every frame.
#pragma once

#include "platform/ground/objects/component.h"

namespace platform {

enum WidgetPart : unsigned {
  isCanvas = 1,
  isFadeGroup = 2,
  isClip = 4,
  isVisual = 8,
  isDrawable = 16,
  isTaker = 32,
  isGlyphEffect = 64,
  isLayout = 128,
  isHugContent = 256,
  isSizeHint = 512
};
unsigned partsOf(const Component&);  // some of the above

}  // namespace platform

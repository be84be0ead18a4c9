/*
 * Tells which interface parts a component plays, as WidgetPart bits in one number. partsOf() looks
 * the answer up by class number; the first component of a class goes through askFor(), which tries
 * a dynamic_cast for each part, and later ones only read the table. The table lasts as long as the
 * program, so an answer has to depend on the class alone.
 */
#include "platform/widgets/widget_parts.h"

#include "platform/ground/description/class_info.h"
#include "platform/picture/drawable.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/masks.h"
#include "platform/widgets/pointer.h"

#include <vector>

namespace platform {

namespace {

unsigned askFor(const Component& component) {
  const auto is = [&](auto* none, WidgetPart part) {
    return dynamic_cast<decltype(none)>(&component) ? static_cast<unsigned>(part) : 0;
  };
  return is(static_cast<const Canvas*>(nullptr), isCanvas) | is(static_cast<const FadeGroup*>(nullptr), isFadeGroup) |
         is(static_cast<const Clip*>(nullptr), isClip) | is(static_cast<const Visual*>(nullptr), isVisual) |
         is(static_cast<const Drawable*>(nullptr), isDrawable) |
         is(static_cast<const PointerTaker*>(nullptr), isTaker) |
         is(static_cast<const GlyphEffect*>(nullptr), isGlyphEffect) |
         is(static_cast<const Layout*>(nullptr), isLayout) | is(static_cast<const HugContent*>(nullptr), isHugContent) |
         is(static_cast<const SizeHint*>(nullptr), isSizeHint);
}

}  // namespace

unsigned partsOf(const Component& component) {
  // Not 0, which is a real answer: a component with none of the parts. All bits together make
  // 1023, so ~0u can't be one.
  constexpr unsigned unasked = ~0u;
  static std::vector<unsigned> known;  // by the number of the class: the same for the whole program
  const auto number = static_cast<size_t>(component.classInfo().number);
  if (number >= known.size()) known.resize(number + 1, unasked);
  if (known[number] == unasked) known[number] = askFor(component);
  return known[number];
}

}  // namespace platform

#include "presentation/models/above_figure.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/models/hp_bar.h"

using namespace platform;

PLATFORM_CLASS(RD_AboveFigure)

void RD_AboveFigure::firstFrame() {
  constexpr float RISE = 1.4f;  // of the bar, for what the card rises: it leans back, and the camera looks from above
  const SceneObject* kUnit = object().findAbove<RD_UnitHPBar>()->object().parent();
  if (!kUnit) return;
  for (const OutlineMarker* kMarker : kUnit->findBelow<OutlineMarker>(/*alsoOff=*/true)) {
    const Card* kCard = kMarker->object().find<Card>();
    if (!kCard || !kCard->sprite) continue;
    const float fClear = 1 - kCard->sprite->drawnHeights().y;
    object().setPosition(object().position() - Vec3{0, fClear * kCard->size.y * RISE, 0});
    return;
  }
}

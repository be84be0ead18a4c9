#include "presentation/models/above_figure.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/models/figure.h"
#include "presentation/models/hp_bar.h"

using namespace platform;

PLATFORM_CLASS(RD_AboveFigure)

void RD_AboveFigure::firstFrame() {
  constexpr float RISE = 1.4f;  // of the bar, for what the card rises: it leans back, and the camera looks from above
  const SceneObject* kUnit = object().findAbove<RD_UnitHPBar>()->object().parent();
  if (!kUnit) return;
  const Card* kFigure = FigureOf(*kUnit);
  if (!kFigure || !kFigure->sprite) return;
  const float fClear = 1 - kFigure->sprite->drawnHeights().y;
  object().setPosition(object().position() - Vec3{0, fClear * kFigure->size.y * RISE, 0});
}

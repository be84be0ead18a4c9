#include "presentation/models/figure.h"

#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"

using namespace platform;

Card* FigureOf(const SceneObject& kUnit) {
  Card* kFigure = nullptr;
  for (const OutlineMarker* kMarker : kUnit.findBelow<OutlineMarker>(/*alsoOff=*/true)) {
    Card* kCard = kMarker->object().find<Card>();
    if (kCard && kCard->object().onInScene()) return kCard;
    if (!kFigure) kFigure = kCard;
  }
  return kFigure;
}

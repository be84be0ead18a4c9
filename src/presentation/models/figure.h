#pragma once

namespace platform {
class Card;
class SceneObject;
}  // namespace platform

// The card on which a unit's figure is drawn. Of several figures it is the one that is on, if any is; none for a unit
// without a figure.
platform::Card* FigureOf(const platform::SceneObject& kUnit);

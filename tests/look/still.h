// Pictures of one moment of a battle: no time passes between them.
#pragma once

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"
#include "platform/picture/target.h"

constexpr int STILL_WIDTH = 1334, STILL_HEIGHT = 750;

// What the player sees, without the interface, or a picture of it that is smaller by a whole factor. The first row is
// the lowest.
inline platform::Image TakeStill(int iSmaller = 1) {
  platform::Target kTarget(STILL_WIDTH / iSmaller, STILL_HEIGHT / iSmaller, 24);
  platform::mainCamera()->drawOnceInto(kTarget);
  return platform::capture({0, 0, float(kTarget.width()), float(kTarget.height())}, &kTarget);
}

// While it lives, nothing is drawn that belongs to a unit.
class WithoutUnits {
public:
  WithoutUnits() {
    for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits())
      for (platform::Drawable* kDrawable : kUnit->object().findBelow<platform::Drawable>())
        if (kDrawable->enabled()) m_kHidden.push_back(kDrawable);
    _enable(false);
  }
  ~WithoutUnits() { _enable(true); }
  WithoutUnits(const WithoutUnits&) = delete;

private:
  void _enable(bool bEnable) {
    for (platform::Drawable* kDrawable : m_kHidden) kDrawable->enable(bEnable);
  }
  std::vector<platform::Drawable*> m_kHidden;
};

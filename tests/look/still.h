// Pictures of one moment of a battle: no time passes between them.
#pragma once

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"
#include "platform/picture/target.h"

constexpr int STILL_WIDTH = 1334, STILL_HEIGHT = 750;

// What the player sees, without the interface. The first row is the lowest.
inline platform::Image TakeStill() {
  platform::Target kTarget(STILL_WIDTH, STILL_HEIGHT, 24);
  platform::mainCamera()->drawOnceInto(kTarget);
  return platform::capture({0, 0, STILL_WIDTH, STILL_HEIGHT}, &kTarget);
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

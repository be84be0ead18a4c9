#include "battle/units/registry/unit_registry.h"

#include "core/helpers/manager.h"

LC_ActorManager_Unit* LC_ActorManager_Unit::Instance() { return TheManager<LC_ActorManager_Unit>(); }

void LC_ActorManager_Unit::AsyncInit() {
  m_kInitWork = platform::inBackground([] {});
}

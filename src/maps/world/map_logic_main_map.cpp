#include "maps/world/map_logic_main_map.h"

#include "platform/ground/description/class_registration.h"
#include "platform/picture/world.h"

PLATFORM_CLASS(LC_MapLogic_MainMap)

void LC_MapLogic_MainMap::StartLogic() {
  LC_MapLogicBase::StartLogic();
  platform::World& kWorld = platform::world();
  kWorld.set("g_ColorHeightFog", platform::Color{});
  kWorld.set("g_HeighFog_MinY", -1000.0f);
  kWorld.set("g_HeighFog_MaxY", -999.0f);
}

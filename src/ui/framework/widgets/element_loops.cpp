#include "ui/framework/widgets/element_loops.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"

using namespace platform;

PLATFORM_CLASS(UI_ElementLoops)

void UI_ElementLoops::Play(int iRaceType) {
  const auto PlayFor = [iRaceType](int iOwnRace, Emitter& kLoop) {
    if (iOwnRace == iRaceType) kLoop.play();
    else kLoop.stop();
  };
  PlayFor(LC_Helper::URT_MAIGCCIRCLE_SOIL, *m_kNativeGfx_Soil);
  PlayFor(LC_Helper::URT_MAIGCCIRCLE_AIR, *m_kNativeGfx_Air);
  PlayFor(LC_Helper::URT_MAIGCCIRCLE_WATER, *m_kNativeGfx_Water);
  PlayFor(LC_Helper::URT_MAIGCCIRCLE_FIRE, *m_kNativeGfx_Fire);
}

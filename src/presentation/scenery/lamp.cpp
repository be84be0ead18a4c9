#include "presentation/scenery/lamp.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/world.h"

PLATFORM_CLASS(RD_Lamp)

void RD_Lamp::frame() {
  platform::Card* kCard = object().find<platform::Card>();
  if (!kCard) return;
  const platform::Color kAmbient = platform::world().ambient;
  kCard->color.a = platform::clamp01((m_fBrightWorld - (kAmbient.r + kAmbient.g + kAmbient.b) / 3) * 8);
}

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "platform/picture/world.h"

// A light that shows in the dark: the card on its object is the brighter, the darker the world is.
class RD_Lamp : public platform::Component {
public:
  void frame() override;

  float m_fBrightWorld = 0.53f;  // ambient light in which nothing of it is left
  BOOST_DESCRIBE_CLASS(RD_Lamp, (platform::Component), (m_fBrightWorld), (), ())
};

PLATFORM_CLASS(RD_Lamp)

void RD_Lamp::frame() {
  platform::Card* kCard = object().find<platform::Card>();
  if (!kCard) return;
  const platform::Color kAmbient = platform::world().ambient;
  kCard->color.a = platform::clamp01((m_fBrightWorld - (kAmbient.r + kAmbient.g + kAmbient.b) / 3) * 8);
}

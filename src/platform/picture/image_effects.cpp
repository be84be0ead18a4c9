#include "platform/picture/image_effects.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(platform::Bloom)
PLATFORM_CLASS(platform::ColorGrading)
PLATFORM_CLASS(platform::Outline)
PLATFORM_CLASS(platform::OutlineMarker)

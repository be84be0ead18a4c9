#include "ui/framework/widgets/touch_targets.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_Empty4Raycast)
PLATFORM_CLASS(UI_Touchable)

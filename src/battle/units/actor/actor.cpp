#include "battle/units/actor/actor.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_ActorBase)
PLATFORM_CLASS(LC_Actor_Unit)

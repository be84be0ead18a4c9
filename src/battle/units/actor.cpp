/*
 * Hands the base actor and the unit to the platform's class registration.
 */
#include "battle/units/actor.h"

#include "platform/ground/class_registration.h"

PLATFORM_CLASS(LC_ActorBase)
PLATFORM_CLASS(LC_Actor_Unit)

/*
 * Registers the base class of the fight actions with the platform.
 */
#include "maps/fight_components/fight_action.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_FightActionBase)

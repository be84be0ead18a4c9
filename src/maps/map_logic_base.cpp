/*
 * Registers the logic base class with the platform, beside the header's default lookup.
 */
#include "maps/map_logic_base.h"

#include "platform/ground/class_registration.h"

PLATFORM_CLASS(LC_MapLogicBase)

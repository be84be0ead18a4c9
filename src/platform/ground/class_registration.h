// Makes described classes and enums known by name. One line in the .cpp of each class:
//
//   PLATFORM_CLASS(LC_Door)        PLATFORM_ENUM(DoorState)
#pragma once

#include "platform/ground/class_info.h"
#include "platform/ground/description.h"

#define PLATFORM_CLASS(Class)
#define PLATFORM_ENUM(Enum)

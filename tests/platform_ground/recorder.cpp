/*
 * Hands both recorder classes to the platform's class registration.
 */
#include "recorder.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(Recorder)
PLATFORM_CLASS(SpecialRecorder)

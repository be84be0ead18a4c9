/*
 * Registers the music component and finds its instance by class name.
 */
#include "presentation/bgm_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(AD_BGMManager)

AD_BGMManager* AD_BGMManager::Instance() { return FindManager<AD_BGMManager>("AD_BGMManager"); }

/*
 * Registers the class and finds its instance through FindManager.
 */
#include "maps/scene_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(LC_SceneManager)

LC_SceneManager* LC_SceneManager::Instance() { return FindManager<LC_SceneManager>(); }

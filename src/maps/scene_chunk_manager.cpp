/*
 * Registers the scene chunk manager's class and finds its instance through FindManager.
 */
#include "maps/scene_chunk_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(UT_SceneChunkManager)

UT_SceneChunkManager* UT_SceneChunkManager::Instance() { return FindManager<UT_SceneChunkManager>(); }

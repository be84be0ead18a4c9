#include "maps/dungeon/scene_chunk_manager.h"

#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UT_SceneChunkManager)

UT_SceneChunkManager* UT_SceneChunkManager::Instance() { return FindManager<UT_SceneChunkManager>(); }

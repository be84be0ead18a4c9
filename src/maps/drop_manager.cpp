/*
 * Hands out the shared manager through TheManager; its Init and Update are empty.
 */
#include "maps/drop_manager.h"

#include "core/manager.h"

LC_DropManager* LC_DropManager::Instance() { return TheManager<LC_DropManager>(); }

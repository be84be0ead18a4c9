#include "maps/drops/drop_manager.h"

#include "core/helpers/manager.h"

LC_DropManager* LC_DropManager::Instance() { return TheManager<LC_DropManager>(); }

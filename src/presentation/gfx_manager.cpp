#include "presentation/gfx_manager.h"

#include "core/manager.h"

RD_GfxManager* RD_GfxManager::Instance() { return TheManager<RD_GfxManager>(); }

#include "presentation/effects/gfx_manager.h"

#include "core/helpers/manager.h"

RD_GfxManager* RD_GfxManager::Instance() { return TheManager<RD_GfxManager>(); }

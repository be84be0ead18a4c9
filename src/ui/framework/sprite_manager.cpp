#include "ui/framework/sprite_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(UI_SpriteManager)

UI_SpriteManager* UI_SpriteManager::Instance() { return FindManager<UI_SpriteManager>(); }

#include "ui/framework/ui_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(UI_Manager)
PLATFORM_ENUM(UIType)

UI_Manager* UI_Manager::Instance() { return FindManager<UI_Manager>(); }

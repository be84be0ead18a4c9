/*
 * Instance leaves finding the one handler manager to TheManager.
 */
#include "online/handler_manager.h"

#include "core/manager.h"

NW_HandlerManager* NW_HandlerManager::Instance() { return TheManager<NW_HandlerManager>(); }

/*
 * Hands out the shared message manager through the common manager lookup.
 */
#include "playerdata/message_manager.h"

#include "core/manager.h"

LC_MessageManager* LC_MessageManager::Instance() { return TheManager<LC_MessageManager>(); }

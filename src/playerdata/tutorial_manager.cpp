/*
 * Hands out the tutorial manager that TheManager supplies for this type.
 */
#include "playerdata/tutorial_manager.h"

#include "core/manager.h"

LC_TutorialManager* LC_TutorialManager::Instance() { return TheManager<LC_TutorialManager>(); }

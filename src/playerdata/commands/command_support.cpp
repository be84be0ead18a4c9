/*
 * Thin forwarding functions that give the commands one short way to the game mode, the event
 * reports and the scene manager.
 */
#include "playerdata/commands/command_support.h"

#include "core/main/game_main.h"
#include "maps/scenes/scene_manager.h"

bool Command::IsStandAlone() { return GameMain::IsStandAlone(); }

void Command::Report(const std::string& kEventName, const std::vector<UT_ReportManager::Parameter>& kParameters) {
  UT_ReportManager::Instance()->ReportCustomEvent(kEventName, kParameters);
}

void Command::NotifyScene(const LC_GameEvent& kEvent) {
  // Without a scene manager the event is dropped.
  if (LC_SceneManager* kScenes = LC_SceneManager::Instance()) kScenes->NotifyGameEvent(kEvent);
}

// What the commands have in common.
#pragma once

#include "core/shared/game_event.h"
#include "core/tables/game_data.h"
#include "online/services/report_manager.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"

namespace Command {

// Commands branch on this: true applies a change to the local data, false sends it to the server
// or stops.
bool IsStandAlone();
void Report(const std::string& kEventName, const std::vector<UT_ReportManager::Parameter>& kParameters);
void NotifyScene(const LC_GameEvent& kEvent);

}  // namespace Command

// What the presentation logs about content that it cannot use. It skips that content and goes on.
#pragma once

#include <string_view>

namespace RD_Helper {

// Once in a run for each text and name: a faulty model may stand in a battle three hundred times.
void LogErrorOnce(std::string_view kText, std::string_view kName = {});

// All that an authoring operation does: the game has no editor.
void RefuseAuthoring();

}  // namespace RD_Helper

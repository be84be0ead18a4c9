// Which scene layers meet on the battlefield, and which obstacles are closed to which units. Told to the platform once
// a run.
#pragma once

namespace platform {
class PathGrid;
}

void SetFieldRules(platform::PathGrid* kPathGrid);  // none in the tool scenes

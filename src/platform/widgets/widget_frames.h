// What the run calls in each frame.
#pragma once

namespace platform {

void movePointer();  // pointer events, after the touch gestures
void layoutWidgets();
void drawWidgets();  // hands the canvases to the picture

}  // namespace platform

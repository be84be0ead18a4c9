/*
 * Logs the pointer events that a test widget receives and passes them on.
 */
#include "sample_screen.h"

#include "platform/ground/description/class_registration.h"

using namespace platform;

void Recorder::pointer(PointerEvent::Kind kind, PointerEvent& event) {
  constexpr const char* names[] = {"Enter",     "Exit", "Down",    "Touched", "Up",   "Click",
                                   "BeginDrag", "Drag", "EndDrag", "Drop",    "Wheel"};
  // A kind is a single bit whose position picks the name, so bit 2 gives Down.
  if (log) *log += std::string(names[std::countr_zero(static_cast<unsigned>(kind))]) + " " + object().name + ", ";
  if (then) then(kind, event);
}

PLATFORM_CLASS(Recorder)

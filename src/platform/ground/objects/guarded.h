// Calls into the game. An exception that leaves a callback, a handler or a routine is logged, and the frame goes on.
#pragma once

#include <string_view>

namespace platform {

void logCaughtException(std::string_view where);  // inside a catch block only

template<class Call> void guarded(std::string_view where, Call&& call) {
  try {
    call();
  } catch (...) {
    logCaughtException(where);
  }
}

}  // namespace platform

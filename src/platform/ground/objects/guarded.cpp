#include "platform/ground/objects/guarded.h"

#include "platform/ground/system/log.h"

#include <exception>
#include <string>

namespace platform {

void logCaughtException(std::string_view where) {
  std::string text(where);
  try {
    throw;
  } catch (const std::exception& exception) {
    text += std::string(": ") + exception.what();
  } catch (...) {
    text += ": an exception without a text";
  }
  logMessage(LogKind::exception, text);
}

}  // namespace platform

#include "platform/picture/painter.h"

#include <stdexcept>

namespace platform {

std::unique_ptr<Painter> Painter::make(Show show) {
  if (show == Show::Nothing) return nullptr;
  throw std::runtime_error("This build draws no pictures yet");
}

}  // namespace platform

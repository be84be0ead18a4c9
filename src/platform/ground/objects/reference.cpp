#include "platform/ground/objects/reference.h"

namespace platform {

void Referable::free(Life* life) { delete life; }

}  // namespace platform

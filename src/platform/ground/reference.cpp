/*
 * Deletes a Life, which must have come from new.
 */
#include "platform/ground/reference.h"

namespace platform {

void Referable::free(Life* life) { delete life; }

}  // namespace platform

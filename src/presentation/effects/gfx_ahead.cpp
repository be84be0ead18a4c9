/*
 * Adds the materials and atlases of each component, once created, to a single shared set, whose
 * shared pointers keep them loaded after the component is gone.
 */
#include "presentation/effects/gfx_ahead.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/singles.h"

#include <set>

PLATFORM_CLASS(RD_GfxAhead)

namespace {
struct KeptPictures {
  std::set<std::shared_ptr<void>> m_kResources;
};
}  // namespace

void RD_GfxAhead::created() {
  auto& kKept = platform::single<KeptPictures>().m_kResources;
  kKept.insert(m_kMaterials.begin(), m_kMaterials.end());
  kKept.insert(m_kAtlases.begin(), m_kAtlases.end());
}

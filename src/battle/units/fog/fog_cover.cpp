#include "battle/units/fog/fog_cover.h"

#include "platform/battlefield/collider.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/render_helper.h"

#include <utility>

void FogCover::Set(platform::SceneObject& kObject, bool bCovered) {
  if (std::exchange(m_bCovered, bCovered) == bCovered) return;
  if (m_kParts.empty()) _findParts(kObject);
  for (const Part& kPart : m_kParts)
    if (kPart.m_kObject) kPart.m_kObject->layer = bCovered ? RD_Helper::SL_IN_FOG : kPart.m_iOwnLayer;
}

// An object with a collider keeps its layer, which says what it can touch.
void FogCover::_findParts(platform::SceneObject& kObject) {
  if (!kObject.find<platform::Collider>()) m_kParts.push_back({kObject, kObject.layer});
  for (platform::SceneObject* kChild : kObject.children()) _findParts(*kChild);
}

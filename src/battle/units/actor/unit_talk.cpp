#include "battle/units/actor/actor.h"
#include "core/shared/time_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/models/visible.h"

namespace {
float TimeToNextTalkCheck() { return platform::lookRandom().real(5, 15); }
}  // namespace

platform::SceneObject* LC_Actor_Unit::_headNode() const {
  const RD_VisibleBase* kVisible = GetVisibleData();
  return kVisible ? kVisible->GetHeadNode() : nullptr;
}

platform::Vec3 LC_Actor_Unit::GetHeadPosition() const {
  const platform::SceneObject* kHead = _headNode();
  return kHead ? kHead->worldPosition() : Position();
}

void LC_Actor_Unit::_initTalking() {
  m_kUnitBuffTitle = nullptr;
  m_fLastAutoTalkTime = UT_TimeManager::ProcessTime();
  m_fLastUpdateAutoTalkTime = m_fLastAutoTalkTime + TimeToNextTalkCheck();
}

void LC_Actor_Unit::_updateTalking(float) {}  // PENDING(orders)
void LC_Actor_Unit::CreateBuffTitleUI() {}    // PENDING(orders)
void LC_Actor_Unit::DestroyBuffTitleUI() {}   // PENDING(orders)

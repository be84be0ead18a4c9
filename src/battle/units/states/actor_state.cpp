#include "battle/units/states/actor_state.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/models/avatar.h"
#include "presentation/models/visible.h"

PLATFORM_CLASS(LC_State_ActorBase)
PLATFORM_CLASS(LC_StateMachine_ActorBase)

void LC_State_ActorBase::Init() {
  if (m_kActor) return;  // found in an earlier life
  m_kActor = object().find<LC_ActorBase>();
  if (!m_kActor && object().parent()) m_kActor = object().parent()->find<LC_ActorBase>();
  if (!m_kActor) GS_Debug::LogError("Can't Find ActorBase");
  m_kUnit = dynamic_cast<LC_Actor_Unit*>(m_kActor);
}

RD_VisibleBase* LC_State_ActorBase::_look() const {
  RD_Avatar_Base* kAvatar = m_kActor->GetAvatar();
  return kAvatar && kAvatar->IsVisible() ? kAvatar->GetVisibleData() : nullptr;
}

RD_VisibleBase* LC_State_ActorBase::_seenLook() const { return m_kActor->IsSeen() ? _look() : nullptr; }

void LC_State_ActorBase::_flip(RD_VisibleBase& kLook) const {
  if (m_kActor->m_eModelType == RD_Helper::VT_3D) return;
  kLook.Flip2DMode(RD_Helper::Compute2DSpriteFlip(m_kActor->Movement()->PlanDirToCamera()));
}

void LC_State_ActorBase::_play(RD_VisibleBase& kLook, AnimationName eName, bool bForce) {
  kLook.m_kAnimationPlayConfig.m_fPlaySpeed = 1;
  kLook.PlayAnimation(eName, bForce);
}

void LC_State_ActorBase::_flipAndPlay(RD_VisibleBase& kLook, AnimationName eName) const {
  _flip(kLook);
  _play(kLook, eName, /*bForce=*/true);
}

#include "presentation/models/avatar.h"

#include "core/debug/debug.h"
#include "platform/battlefield/collider.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/complaints.h"
#include "presentation/models/visible.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(RD_Avatar_Base)

namespace {

int OutlineColorOf(FactionType eFactionType) {
  if (IsInFactionGroup(eFactionType, FGT_FRIEND)) return OutlineMarker::friendly;
  return IsInFactionGroup(eFactionType, FGT_ENEMY) ? OutlineMarker::foe : OutlineMarker::none;
}

}  // namespace

RD_VisibleBase* RD_Avatar_Base::GetVisibleData() const {
  GS_Debug::Log("don't use this func");
  return nullptr;
}

void RD_Avatar_Base::CreateVisibleData(FactionType eFactionType) {
  for (OutlineMarker* kMarker : m_akOutlineEffects)
    if (kMarker) kMarker->color = OutlineColorOf(eFactionType);
}

void RD_Avatar_Base::UpdateVisibleData() {
  if (IsVisible()) GetVisibleData()->UpdateRender();
}

void RD_Avatar_Base::HideVisibleData() { _switch(GetVisibleData(), false); }

void RD_Avatar_Base::ShowVisibleData() {
  RD_VisibleBase* kVisible = GetVisibleData();
  if (!kVisible) return;
  _switch(kVisible, true);
  m_bHideAvatar = false;
}

bool RD_Avatar_Base::IsVisible() const {
  const RD_VisibleBase* kVisible = GetVisibleData();
  return kVisible && kVisible->object().onInScene();
}

Collider* RD_Avatar_Base::GetCollider() const {
  const RD_VisibleBase* kVisible = GetVisibleData();
  return kVisible ? kVisible->object().find<Collider>() : nullptr;
}

void RD_Avatar_Base::_initVisible(RD_VisibleBase* kVisible) {
  if (!kVisible) return RD_Helper::LogErrorOnce("Can't Find VisibleData ", object().name);
  kVisible->Init();
  kVisible->m_kAnimTranslateCallBack = [this](Vec3 kOffset, float) {
    if (RD_VisibleBase* kInUse = GetVisibleData()) kInUse->object().setPosition(kOffset);
  };
  kVisible->m_kAnimScaleCallBack = [this](Vec3 kScale) {
    if (RD_VisibleBase* kInUse = GetVisibleData()) kInUse->object().setScale(kScale);
  };
  kVisible->m_kAnimRotationCallBack = [this](Vec3 kAngles) {
    if (RD_VisibleBase* kInUse = GetVisibleData()) kInUse->object().setWorldRotation(fromAngles(kAngles));
  };
}

void RD_Avatar_Base::_switch(RD_VisibleBase* kVisible, bool bOn) {
  if (kVisible) kVisible->object().switchTo(bOn);
}

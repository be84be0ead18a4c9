#include "maps/logic/map_logic_base.h"

#include "core/shared/time_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"

PLATFORM_CLASS(LC_MapLogicBase)

void LC_MapLogicBase::StartLogic() {
  m_fMapLogicStartTime = UT_TimeManager::ProcessTime();
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  if (!kWorld) return;
  if (RD_Camera* kCamera = kWorld->m_kGameCamera) {
    kCamera->Rotation = m_fCameraRot;
    kCamera->m_kCameraComponent->viewAngle = static_cast<float>(m_iCameraFOV);
  }
  if (kWorld->m_kScreenSpaceCloudShadow) kWorld->m_kScreenSpaceCloudShadow->setWorldPosition({});
}

void LC_MapLogicBase::EnableMapLogic(bool bEnable) {
  m_bEnableMapLogic = bEnable;
  object().switchTo(bEnable);
}

float LC_MapLogicBase::GetMapLogicRunTime() const { return UT_TimeManager::ProcessTime() - m_fMapLogicStartTime; }

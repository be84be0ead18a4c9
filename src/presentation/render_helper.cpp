#include "presentation/render_helper.h"

#include "maps/world/world_manager.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/system/run.h"
#include "platform/picture/drawable.h"
#include "presentation/camera/camera.h"

using namespace platform;

namespace {

void CastShadows(SceneObject& kObj, bool bCast) {
  for (Drawable* kDrawable : kObj.findBelow<Drawable>(true)) kDrawable->castsShadow = bCast;
}

RD_Camera* GameCamera() {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  return kWorld ? kWorld->m_kGameCamera.get() : nullptr;
}

}  // namespace

float RD_Helper::GetTerrainHeight(float fX, float fZ) {
  const auto kHit = single<Physics>().ray({fX, 300, fZ}, {0, -1, 0}, 500, MaskOf(SL_TERRAIN));
  return kHit ? kHit->point.y : 0;
}

void RD_Helper::ResetTransformLocal(SceneObject& kObj) { kObj.setPose({}); }

void RD_Helper::ResetRTModel(SceneObject& kModelObj, Vec3 kRTCameraPos, Vec3 kRTCameraRot) {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  if (!kWorld || !kWorld->m_kRTModelNode) return;
  kModelObj.placeUnder(kWorld->m_kRTModelNode);
  ResetTransformLocal(kModelObj);
  if (kWorld->m_kRTCamera) kWorld->m_kRTCamera->object().setPose({kRTCameraPos, fromAngles(kRTCameraRot)});
}

void RD_Helper::StartSnapMainCamera() {
  if (RD_Camera* kCamera = GameCamera()) kCamera->StartFrozenView();
}
void RD_Helper::EndSnapMainCamera() {
  if (RD_Camera* kCamera = GameCamera()) kCamera->EndFrozenView();
}

void RD_Helper::EnableRealTimeShadowCast(SceneObject& kObj) { CastShadows(kObj, true); }
void RD_Helper::DisableRealTimeShadowCast(SceneObject& kObj) { CastShadows(kObj, false); }

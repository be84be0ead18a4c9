/*
 * Free functions over the world's singletons, most of which are looked up anew on each call.
 * Ground queries cast rays against one layer or read the shown scene's height map. Effects pass
 * through AllocGfx, are placed by the caller, and then go through StartGfx to the registry. The
 * rest adjusts models, tints, shadows and the game camera's still picture.
 */
#include "presentation/render_helper.h"

#include "core/device/performance_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "maps/scenes/scene_base.h"
#include "maps/world/world_manager.h"
#include "platform/battlefield/body.h"
#include "platform/battlefield/physics.h"
#include "platform/motion/object_motions.h"
#include "presentation/camera/camera.h"
#include "presentation/camera/post_effects.h"
#include "presentation/effects/gfx.h"
#include "presentation/ground/height_map.h"
#include "presentation/models/visible_animator.h"

using namespace platform;

// ---- The ground

namespace {

// The downward ray covers heights from 300 to -200; terrain outside that span counts as missing.
constexpr float RAY_START_HEIGHT = 300, RAY_LENGTH = 500;

// Gives none while there is no scene manager, no shown scene or no map in it, so callers have to
// check.
const RD_SceneHeightMap* ShownHeightMap() {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  const LC_SceneBase* kScene = kScenes ? kScenes->GetCurrentShowScene() : nullptr;
  return kScene ? kScene->m_kSceneHeightMap.get() : nullptr;
}

}  // namespace

float RD_Helper::GetTerrainHeight(float fX, float fZ) {
  float fHeight = 0;
  TryGetTerrainHeight(fX, fZ, fHeight);
  return fHeight;
}

bool RD_Helper::TryGetTerrainHeight(float fX, float fZ, float& fHeight) {
  const auto kHit = single<Physics>().ray({fX, RAY_START_HEIGHT, fZ}, {0, -1, 0}, RAY_LENGTH, MaskOf(SL_TERRAIN));
  fHeight = kHit ? kHit->point.y : 0;
  return kHit.has_value();
}

float RD_Helper::GetTerrainHeightFromScene(float fX, float fZ) {
  const RD_SceneHeightMap* kMap = ShownHeightMap();
  // A map that is there but holds no data also falls back to the ray.
  return kMap && kMap->HaveData() ? kMap->GetSceneHeight(fX, fZ) : GetTerrainHeight(fX, fZ);
}

bool RD_Helper::TryGetTerrainHeightFromScene(float fX, float fZ, float& fHeight) {
  fHeight = GetTerrainHeightFromScene(fX, fZ);
  return true;
}

Vec3 RD_Helper::GetSphereTerrainPos(Vec3 kPosition) {
  // Starts well outside and looks towards the origin, so that the terrain is met from its outer
  // side even if the position lies beneath it. A position 50 from the origin starts the ray at
  // 500, and its length of 500 ends it at the origin.
  const Vec3 kFarOutside = kPosition * 10;
  const auto kHit = single<Physics>().ray(kFarOutside, -normalised(kPosition), RAY_LENGTH, MaskOf(SL_TERRAIN));
  return kHit ? kHit->point : kPosition;
}

bool RD_Helper::CheckSceneBlock(Vec3 kStart, Vec3 kEnd) {
  const Vec3 kWay = kEnd - kStart;
  // Only the start is raised, since the way stays the same and so the end is raised with it. From
  // {0, 0, 0} to {3, 0, 4} the ray begins at {0, 0.5, 0} and is 5 long.
  return single<Physics>().ray(kStart + EYE_HEIGHT, kWay, length(kWay), MaskOf(SL_STATIC_OBSTACLES)).has_value();
}

// ---- Effects

int RD_Helper::ShowGfx(std::string_view kResName, const Pose& kPose, float fLifeTime, SceneObject* kParent) {
  RD_Gfx* kGfx = AllocGfx(kResName);
  if (!kGfx) return 0;
  // The parent comes before the pose, because the pose is relative to it.
  kGfx->object().placeUnder(kParent ? kParent : GfxNode());
  kGfx->object().setPose(kPose);
  return StartGfx(*kGfx, AnimationName::GFX_1, fLifeTime);
}

int RD_Helper::ShowGfxAt(std::string_view kResName, Vec3 kPosition, float fLifeTime) {
  return ShowGfx(kResName, {kPosition, {}}, fLifeTime);
}

RD_Gfx* RD_Helper::AllocGfx(std::string_view kResName) {
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  if (!kPools || kResName.empty() || kResName == LC_Helper::INVALID_STRING) return nullptr;
  constexpr bool SWITCHED_ON = true;
  UT_PrefabPool* kPool = kPools->FindPool(PT_GFX, kResName);
  SceneObject* kObject = kPool ? kPool->Alloc(nullptr, SWITCHED_ON) : nullptr;
  RD_Gfx* kGfx = kObject ? kObject->find<RD_Gfx>() : nullptr;
  // Covers a missing pool, a pool that gave nothing, and an object without an RD_Gfx. In the last
  // case the object has to go back, or the pool would lose it.
  if (!kGfx) {
    LogErrorOnce("Can't Alloc : ", kResName);
    if (kObject) kPool->Dealloc(kObject);
    return nullptr;
  }
  kGfx->Init();
  kGfx->Active();
  return kGfx;
}

int RD_Helper::StartGfx(RD_Gfx& kGfx, AnimationName eAnimationName, float fLifeTime, float fPlaySpeed) {
  constexpr float SHORTEST_LIFE = 0.001f;
  constexpr bool POOLED = true;
  // A missing animation is only logged. The effect is still registered, so that the registry can
  // end it and the caller gets an id.
  if (!kGfx.HaveAnimation(eAnimationName))
    LogErrorOnce("Can't Find Animation ", enumText(eAnimationName) + " of " + kGfx.object().name);
  kGfx.m_kAnimationPlayConfig.m_fPlaySpeed = fPlaySpeed;
  kGfx.PlayAnimation(eAnimationName);
  // A life time of 0.001 or less, ENDLESS_GFX among them, turns the automatic end off and is
  // passed on as 0.
  const bool bAutoDestory = fLifeTime > SHORTEST_LIFE;
  return RD_GfxManager::Instance()->RegisterGfx(kGfx, bAutoDestory, bAutoDestory ? fLifeTime : 0, fPlaySpeed, POOLED);
}

SceneObject* RD_Helper::GfxNode() {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  // None before there is a world; the effect is then placed under no parent.
  return kWorld ? kWorld->m_kGfxNode.get() : nullptr;
}

// ---- Models

std::unique_ptr<RD_AnimationBase> RD_Helper::CreateAnimation(int eAnimationType) {
  if (eAnimationType == RD_AnimationBase::AT_GFX_CONTROL) return std::make_unique<RD_Animation_GfxControl>();
  if (eAnimationType == RD_AnimationBase::AT_ANIMATOR_STATE) return std::make_unique<RD_Animation_AnimatorState>();
  return nullptr;
}

AnimationName RD_Helper::Compute2DAnimName_Walk(int iPlanDir, ModelType eModelType) {
  // Only the four-direction model has separate walks. Together with Compute2DSpriteFlip, heading 1
  // gives WALK_3 as drawn and 2 gives it mirrored; 6 gives WALK_2 as drawn and 5 mirrored. The
  // sideways headings 0 and 7 use WALK_1 as drawn, 3 and 4 mirrored.
  if (eModelType != VT_2D_4DIR) return AnimationName::WALK_1;
  if (iPlanDir == 5 || iPlanDir == 6) return AnimationName::WALK_2;  // away from the camera
  if (iPlanDir == 1 || iPlanDir == 2) return AnimationName::WALK_3;  // towards it
  return AnimationName::WALK_1;
}

void RD_Helper::PlaySkeletonTintAnim_1Time(RD_VisibleBase* kVisibleData, Color kColor, float fSeconds) {
  constexpr int FLASH_PRIORITY = 1;
  if (!kVisibleData || !UT_PerformanceManager::Instance()->Config().m_bFlash_Unit) return;
  RD_TintColorData* kTint = kVisibleData->GetTintColorData();
  // A pulse of higher priority runs on undisturbed, while one of equal priority is replaced, so a
  // new hit restarts the flash.
  if (!kTint || kTint->m_iPriority > FLASH_PRIORITY) return;
  // Has to precede the assignments: it resets the priority, times and colours, and empties the
  // curve, to which the points below would otherwise be added again.
  kTint->ReUse();
  kTint->m_iPriority = FLASH_PRIORITY;
  kTint->m_fStartPlayedTime = UT_TimeManager::ProcessTime();
  kTint->m_fTotalPlayedTime = fSeconds;
  kTint->m_kAdditionColor = kColor;
  // Strength rises from 0 to full at half time and falls back to 0, so a flash of 0.4 s is
  // brightest after 0.2 s.
  kTint->m_k1DCurveData.add(0, 0);
  kTint->m_k1DCurveData.add(0.5f, 1);
  kTint->m_k1DCurveData.add(1, 0);
}

void RD_Helper::PlayScaleTintAnim_1Time(SceneObject* kTransform, float fMaxScale, float fSeconds) {
  if (!kTransform) return;
  // Stops a pulse that is still running, which would otherwise go on changing the same scale.
  killMotions(*kTransform);
  kTransform->setScale({fMaxScale, fMaxScale, fMaxScale});
  // InBack first moves a little away from its goal, so a scale above 1 swells slightly before it
  // shrinks.
  scaleTo(*kTransform, 1, fSeconds).ease(Ease::InBack);
}

std::vector<int> RD_Helper::ConvertIndiceListToTriangleList(std::span<const int> kStrip) {
  std::vector<int> kTriangles;
  // Each index starts a triangle with its two successors: {0, 1, 2, 3} becomes {0, 1, 2, 1, 2, 3}.
  // Adding 2 to i, rather than subtracting it from the unsigned size, keeps lists shorter than
  // three from wrapping round; they give an empty result.
  for (size_t i = 0; i + 2 < kStrip.size(); ++i)
    kTriangles.insert(kTriangles.end(), {kStrip[i], kStrip[i + 1], kStrip[i + 2]});
  return kTriangles;
}

void RD_Helper::ResetTransformLocal(SceneObject& kObj) { kObj.setPose({}); }

void RD_Helper::AlignTransform(const SceneObject& kSource, SceneObject& kTarget) {
  kTarget.setWorldPosition(kSource.worldPosition());
  kTarget.setWorldRotation(kSource.worldRotation());
}

void RD_Helper::ClearRigidBodyAllForce(Body& kBody) { kBody.stopMotion(); }

void RD_Helper::ResetRTModel(SceneObject& kModelObj, Vec3 kRTCameraPos, Vec3 kRTCameraRot) {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  // Without the node the camera stays as it was, too.
  if (!kWorld || !kWorld->m_kRTModelNode) return;
  kModelObj.placeUnder(kWorld->m_kRTModelNode);
  // Follows placeUnder so that the cleared pose counts from the new parent.
  ResetTransformLocal(kModelObj);
  if (kWorld->m_kRTCamera) kWorld->m_kRTCamera->object().setPose({kRTCameraPos, fromAngles(kRTCameraRot)});
}

namespace {
void CastShadows(SceneObject& kObj, bool bCast) {
  for (Drawable* kDrawable : kObj.findBelow<Drawable>(true)) kDrawable->castsShadow = bCast;
}
}  // namespace

void RD_Helper::EnableRealTimeShadowCast(SceneObject& kObj) { CastShadows(kObj, true); }
void RD_Helper::DisableRealTimeShadowCast(SceneObject& kObj) { CastShadows(kObj, false); }

// ---- The game camera

namespace {

RD_PostEffect_SnapScreen* Snapshot() {
  const RD_Camera* kCamera = LC_WorldManager::GameCamera();
  return kCamera ? kCamera->object().find<RD_PostEffect_SnapScreen>() : nullptr;
}

}  // namespace

void RD_Helper::StartSnapMainCamera() {
  if (RD_Camera* kCamera = LC_WorldManager::GameCamera()) kCamera->StartFrozenView();
}

void RD_Helper::EndSnapMainCamera() {
  if (RD_Camera* kCamera = LC_WorldManager::GameCamera()) kCamera->EndFrozenView();
}

void RD_Helper::SnapScreen() {
  // The component's enabled state doubles as the mark of a pending picture, which InSnapingScreen
  // reads.
  if (RD_PostEffect_SnapScreen* kSnapshot = Snapshot()) kSnapshot->enable(true);
}

bool RD_Helper::InSnapingScreen() {
  const RD_PostEffect_SnapScreen* kSnapshot = Snapshot();
  return kSnapshot && kSnapshot->enabled();
}

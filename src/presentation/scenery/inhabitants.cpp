/*
 * Lets figures alternate between walking and standing for a random time. Both kinds share the
 * state clock and the per-frame look, which derives the facing from how far the moving node went
 * since the last frame. The login figure moves its node itself along a line path, while the one on
 * the main map starts, pauses and rewinds an authored motion and loads its model on demand. The
 * last component only mirrors a skeleton animation by the heading of its root.
 */
#include "presentation/scenery/inhabitants.h"

#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/motion/authored_motion.h"
#include "presentation/models/visible.h"
#include "presentation/scenery/line_path.h"

using namespace platform;

PLATFORM_CLASS(RD_InhabitantBase)
PLATFORM_CLASS(RD_Login_Inhabitant)
PLATFORM_CLASS(RD_WorldArea_Inhabitant)
PLATFORM_CLASS(UT_2DFlip_SkeletonAnimation)

namespace {

constexpr int SHORTEST_STATE = 5, LONGEST_STATE = 14;  // seconds

// Without a scene manager no scene counts as shown, so the figures rest.
bool IsShown(LC_SceneManager::SceneType eSceneType) {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  return kScenes && kScenes->GetCurrentShowSceneType() == eSceneType;
}

bool HeadsLeft(const SceneObject& kNode) {
  return RD_Helper::Compute2DSpriteFlip(UT_Math::Compute2DPlanDirToCamera(kNode.forwardAxis()));
}

void LogNoVisible(const SceneObject& kInhabitant) {
  GS_Debug::LogError("Can't Find Moving Visible Data ", kInhabitant.name);
}

}  // namespace

// ---- What all share

void RD_InhabitantBase::_startStateTime() {
  m_fInhabitantStateStartTime = UT_TimeManager::ProcessTime();
  m_fInhabitantChangetStateTime = static_cast<float>(lookRandom().whole(SHORTEST_STATE, LONGEST_STATE + 1));
}

bool RD_InhabitantBase::_isStateOver() const {
  return UT_TimeManager::ProcessTime() > m_fInhabitantStateStartTime + m_fInhabitantChangetStateTime;
}

// Expects the node to have been moved already in this frame. The last position is also renewed
// while standing, so that the first step of the next walk is not measured from an old place.
void RD_InhabitantBase::_stroll(RD_VisibleBase& kVisible, bool bWalking) {
  constexpr bool FORCED = true;
  const Vec3 kPosition = m_kMovingNode->worldPosition();
  const Vec3 kStep = kPosition - std::exchange(m_kLastMovePosition, kPosition);
  if (bWalking) m_kMovingNode->face(normalised(kStep));
  kVisible.PlayAnimation(bWalking ? AnimationName::WALK_1 : AnimationName::IDLE_1, !FORCED);
  // Comes after the turn above, because the side is read from the node's forward axis.
  kVisible.Flip2DMode(HeadsLeft(*m_kMovingNode));
}

// ---- In the login scene

void RD_Login_Inhabitant::firstFrame() {
  if (!m_kVisibleData) return LogNoVisible(object());
  m_kVisibleData->Init();
  _setState(IST_WALK);
  if (!m_kMovePath) return;
  m_kMovePath->Init();
  const float fLength = m_kMovePath->GetPathLength();
  // Turns units a second into a share of the path a second: 0.5 units on a path of 10 give 0.05,
  // so one way takes 20 seconds. An empty path gives 0 instead of a division by zero.
  m_fMoveLinePercentSpeed = fLength > 0 ? m_fMoveSpeed / fLength : 0;
}

void RD_Login_Inhabitant::frame() {
  if (!m_kVisibleData || !m_kMovingNode || !m_kMovePath || !IsShown(LC_SceneManager::ST_LOGIN)) return;
  const bool bWalking = m_eInhabitantStateType == IST_WALK;
  if (bWalking) _walk(frameTime());
  _stroll(*m_kVisibleData, bWalking);
  if (_isStateOver()) _setState(bWalking ? IST_IDLE : IST_WALK);
}

void RD_Login_Inhabitant::_setState(InhabitantStateType eState) {
  m_eInhabitantStateType = eState;
  _startStateTime();
}

void RD_Login_Inhabitant::_walk(float fSeconds) {
  const float fWanted = m_fMoveLinePercent + fSeconds * m_fMoveLinePercentSpeed;
  m_fMoveLinePercent = clamp01(fWanted);
  // Clamping changed the value, so an end was overrun: from 0.99 a step of 0.02 wants 1.01, stays
  // at 1 and the sign flips for the way back. Landing exactly on 1 turns only in the next walking
  // frame.
  if (m_fMoveLinePercent != fWanted) m_fMoveLinePercentSpeed = -m_fMoveLinePercentSpeed;
  m_kMovingNode->setWorldPosition(m_kMovePath->Sample(m_fMoveLinePercent) + Vec3{0, m_fStickTerrainHeight, 0});
}

// ---- On the main map

void RD_WorldArea_Inhabitant::Init() {
  UnLoadAvatar();
  m_bLoadFailed = false;
  if (m_kMoveingAvatarResName.empty()) GS_Debug::LogError("Inhabitan avatar ResName is null or empty.");
  _setState(IST_NONE);
}

void RD_WorldArea_Inhabitant::LoadAvatar() {
  if (m_bAvatarLoaded || m_bLoadFailed || m_kModel.IsLoading()) return;
  m_kModel.Load(*this, m_kMoveingAvatarResName, [this](SceneObject* kModel) { _onLoad(kModel); });
}

void RD_WorldArea_Inhabitant::_onLoad(SceneObject* kModel) {
  // Two failures end here: no model arrived, or it has no visible part. Either one gives the model
  // back and blocks further loads.
  m_kMovingVisibleData = kModel ? kModel->find<RD_VisibleBase>() : nullptr;
  if (!m_kMovingVisibleData) {
    if (kModel) LogNoVisible(object());
    m_bLoadFailed = true;
    return m_kModel.Release();
  }
  kModel->placeUnder(m_kMovingNode);
  RD_Helper::ResetTransformLocal(*kModel);
  m_kMovingVisibleData->Init();
  m_bAvatarLoaded = true;
}

// Leaves the failure mark alone, so unloading does not permit another try. Clearing the visible
// part makes the frame method return early.
void RD_WorldArea_Inhabitant::UnLoadAvatar() {
  m_kModel.Release();
  m_kMovingVisibleData = nullptr;
  m_bAvatarLoaded = false;
}

void RD_WorldArea_Inhabitant::frame() {
  if (!m_kMovingVisibleData || !m_kMovingNode || !IsShown(LC_SceneManager::ST_MAIN_MAP)) return;
  const bool bWalking = m_eInhabitantStateType == IST_WALK;
  _stroll(*m_kMovingVisibleData, bWalking);
  // The hidden starting state counts as not walking, so it too leads to a walk once its time is
  // over. That is checked only when a model is there, so a late model may start walking in its
  // first frame.
  if (_isStateOver()) _setState(bWalking ? IST_IDLE : IST_WALK);
}

void RD_WorldArea_Inhabitant::_setState(InhabitantStateType eState) {
  m_eInhabitantStateType = eState;
  _startStateTime();
  // Done before the path is looked at, so a figure without a path is still shown and hidden.
  if (m_kMovingNode) m_kMovingNode->switchTo(eState != IST_NONE);
  if (!m_kMovePath) return;
  switch (eState) {
    case IST_WALK: return m_kMovePath->play();
    case IST_IDLE: return m_kMovePath->pause();
    case IST_NONE: return m_kMovePath->rewind();
  }
}

// ---- Mirroring alone

void UT_2DFlip_SkeletonAnimation::frame() {
  if (m_kRootNode && m_kSkeletonAnimation) m_kSkeletonAnimation->mirrored = HeadsLeft(*m_kRootNode);
}

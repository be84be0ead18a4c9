/*
 * Runs the curtain as a chain in which each step starts the next. PrepareLoading closes the iris
 * and its end brings the panel in; a load then begins at the end of a frame, and frame counts the
 * percentage up behind it. Once the load is done and the count nearly full, OnFinish hands the
 * scene to LC_SceneManager and opens the iris. IsInPrepareLoading and IsBusy tell callers how far
 * the chain has come.
 */
#include "ui/framework/scene_loader.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/motion/widget_motions.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/render_helper.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_SceneLoader)

namespace {

constexpr float CLOSE_SECONDS = 1, PANEL_IN_SECONDS = 0.2f, PANEL_OUT_SECONDS = 0.5f, OPEN_SECONDS = 2;
constexpr Vec2 OPEN_SIZE{3000, 3000};
constexpr float AHEAD = 0.1f;  // of the load's progress: where the percentage is heading
constexpr float MOST_A_FRAME = 0.2f, ENOUGH = 0.99f;

}  // namespace

// ---- Closing

void UI_Sys_SceneLoader::PrepareLoading() {
  m_bIsInPrepareLoading = m_bIsBusy = true;
  UI_Helper::SetActive(m_kUINode, true);
  UI_Helper::SetActive(m_kNode_LoadingStatus, false);
  m_kText_LoadingPercent->text.clear();
  // The last opening may still run, as IsBusy turns false at its start. Its end would switch
  // m_kUINode off in the middle of this closing.
  killMotions(*m_kRectTransform_FocusCenter);
  m_kRectTransform_FocusCenter->setSize({2 * interfaceSize.x, 2 * interfaceSize.x});
  extentTo(*m_kRectTransform_FocusCenter, {}, CLOSE_SECONDS).ease(Ease::InBack).whenDone([this] {
    PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
  });
}

float UI_Sys_SceneLoader::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SPECIAL_1) _showPanel(fDelay);
  if (eAnimationName == AnimationName::UI_SPECIAL_2) _open(fDelay);
  return 0;
}

void UI_Sys_SceneLoader::_showPanel(float fDelay) {
  PlayEffectSound("UE_Loading_Start");
  UI_Helper::SetActive(m_kNode_LoadingStatus, true);
  killMotions(*m_kNode_LoadingStatusBack);
  m_kNode_LoadingStatusBack->object().setScale({});
  // Only a panel that is fully in ends the preparation; until then IsInPrepareLoading holds.
  scaleTo(*m_kNode_LoadingStatusBack, 1, PANEL_IN_SECONDS).delay(fDelay).ease(Ease::InBack).whenDone([this] {
    m_bIsInPrepareLoading = false;
  });
  _showLoadingUnit();
}

void UI_Sys_SceneLoader::_showLoadingUnit() {
  const int iCount = static_cast<int>(m_kNodes_LoadingUnit.size()), iShown = lookRandom().whole(0, iCount);
  for (int i = 0; i < iCount; ++i) UI_Helper::SetActive(m_kNodes_LoadingUnit[i], i == iShown);
}

// ---- Loading

void UI_Sys_SceneLoader::LoadLevel(const SceneInfoRef& kSceneInfo) { _load(kSceneInfo, false); }
void UI_Sys_SceneLoader::LoadLevelFast(const SceneInfoRef& kSceneInfo) { _load(kSceneInfo, true); }

void UI_Sys_SceneLoader::_reset() {
  // A routine left from an earlier load could otherwise still set the operation or finish with the
  // new scene's data.
  stopRoutines(*this);
  FinishLoad = false;
  lerpValue = 0;
  // Without an operation frame does nothing, so the count rests until _loadAsync has begun the new
  // load.
  m_kLoadSceneAsyncOper = nullptr;
  m_kText_LoadingPercent->text.clear();
}

void UI_Sys_SceneLoader::_load(const SceneInfoRef& kSceneInfo, bool bFast) {
  _reset();
  m_kLoadingSceneInfo = kSceneInfo;
  m_bIsFastLoading = bFast;
  // A kept scene needs no loading, so the empty one is loaded in its place; m_kLoadingSceneInfo
  // still names the scene that will be shown.
  start(*this, _loadAsync(bFast ? "Scene_Empty" : kSceneInfo->m_kSceneResName));
}

// The name is taken by value because the routine goes on after _load has returned, when a
// reference to its temporary would dangle.
Routine UI_Sys_SceneLoader::_loadAsync(std::string kSceneResName) {
  co_await endOfFrame();
  m_kLoadSceneAsyncOper = loadSceneAsync(kSceneResName);
}

// A load that has failed is done as well: the switcher finds out, and the curtain opens in any case.
void UI_Sys_SceneLoader::frame() {
  if (!m_kLoadSceneAsyncOper || FinishLoad || !m_kUINode->object().on()) return;
  const float fFrameTime = useTimeScale ? frameTime() : realFrameTime();
  // Moves a share of the way to the target. With a frame of 0.02 seconds and a speed of 3 the
  // share is 0.06, so from 0.5 with progress at 0.9 the count goes to 0.53. Aiming 0.1 past the
  // progress lets it reach 1 instead of only creeping towards it.
  const float fNext =
    std::min(mix(lerpValue, m_kLoadSceneAsyncOper->progress() + AHEAD, fFrameTime * SceneSmoothLoad), 1.0f);
  // After a long frame the count would leap. From 0.1 it gets to 0.3 at most, so even a finished
  // load takes several frames to count up.
  lerpValue = std::min(fNext, lerpValue + MOST_A_FRAME);
  m_kText_LoadingPercent->text = toText(cut<int>(lerpValue * 100)) + "%";
  if (m_kLoadSceneAsyncOper->done() && lerpValue > ENOUGH) OnFinish();
}

void UI_Sys_SceneLoader::OnFinish() {
  if (!m_kLoadSceneAsyncOper || FinishLoad) return;
  // Stops frame from counting and from finishing the same load a second time.
  FinishLoad = true;
  start(*this, _finishAsync());
}

// OnFinish can be called from outside before the load is done, hence the wait at the start.
Routine UI_Sys_SceneLoader::_finishAsync() {
  while (!m_kLoadSceneAsyncOper->done()) co_await nextFrame();
  // The count may have stopped just above 0.99, so the full figure is written here.
  m_kText_LoadingPercent->text = "100%";
  if (m_bIsFastLoading) LC_SceneManager::Instance()->OnLoadSceneFast(m_kLoadingSceneInfo);
  else LC_SceneManager::Instance()->OnLoadScene(m_kLoadingSceneInfo);
  co_await endOfFrame();
  RD_Helper::EndSnapMainCamera();
  PlayAnimation(AnimationName::UI_SPECIAL_2, 0);
}

// ---- Opening

void UI_Sys_SceneLoader::_open(float fDelay) {
  m_bIsBusy = false;
  PlayEffectSound("UE_Loading_End");
  killMotions(*m_kNode_LoadingStatusBack);
  m_kNode_LoadingStatusBack->object().setScale({1, 1, 0});
  scaleTo(*m_kNode_LoadingStatusBack, 0, PANEL_OUT_SECONDS).delay(fDelay).ease(Ease::InBack).whenDone([this] {
    UI_Helper::SetActive(m_kNode_LoadingStatus, false);
  });
  killMotions(*m_kRectTransform_FocusCenter);
  m_kRectTransform_FocusCenter->setSize({});
  // The iris waits until the panel has shrunk away. Without a delay it opens from 0.5 to 2.5
  // seconds, and then the whole curtain is switched off, which also keeps frame idle.
  extentTo(*m_kRectTransform_FocusCenter, OPEN_SIZE, OPEN_SECONDS)
    .delay(fDelay + PANEL_OUT_SECONDS)
    .ease(Ease::Linear)
    .whenDone([this] { UI_Helper::SetActive(m_kUINode, false); });
}

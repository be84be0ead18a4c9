// The curtain between two scenes. An iris closes over the old one, a panel counts up to 100 % while the new one loads,
// the scene switcher shows it, and the iris opens again. A scene that is still there comes back the same way, behind
// the load of an empty one.
//
// An object of the main scene, held by the scene switcher: no screen of the registry. It takes no notice of the game
// speed while it counts.
#pragma once

#include "maps/scenes/scene_manager.h"
#include "platform/ground/objects/scenes.h"
#include "platform/widgets/label.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"

#include <memory>
#include <vector>

class UI_Sys_SceneLoader : public UI_Base {
public:
  using SceneInfoRef = LC_SceneManager::SceneInfoRef;

  void PrepareLoading();  // closes the iris and shows the panel
  bool IsInPrepareLoading() const { return m_bIsInPrepareLoading; }
  bool IsBusy() const { return m_bIsBusy; }  // from the start of the closing until it begins to open
  void LoadLevel(const SceneInfoRef& kSceneInfo);
  void LoadLevelFast(const SceneInfoRef& kSceneInfo);  // for a scene that is kept
  void OnFinish();
  // UI_SPECIAL_1 moves the panel in, _2 everything away.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  void created() override { _reset(); }
  void frame() override;

  float SceneSmoothLoad = 3;  // how fast the percentage follows
  bool useTimeScale = false;
  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::WidgetRect> m_kRectTransform_FocusCenter;  // the opening of the iris
  platform::Ref<platform::WidgetRect> m_kNode_LoadingStatus, m_kNode_LoadingStatusBack;
  platform::Ref<platform::Label> m_kText_LoadingPercent;
  std::vector<platform::Ref<platform::SceneObject>> m_kNodes_LoadingUnit;  // one of them shows at each load

  BOOST_DESCRIBE_CLASS(UI_Sys_SceneLoader, (UI_Base),
                       (SceneSmoothLoad, useTimeScale, m_kUINode, m_kRectTransform_FocusCenter, m_kNode_LoadingStatus,
                        m_kNode_LoadingStatusBack, m_kText_LoadingPercent, m_kNodes_LoadingUnit, OnFinish),
                       (), ())

private:
  void _reset();
  void _load(const SceneInfoRef& kSceneInfo, bool bFast);
  platform::Routine _loadAsync(std::string kSceneResName);
  platform::Routine _finishAsync();
  void _showPanel(float fDelay);
  void _showLoadingUnit();
  void _open(float fDelay);

  bool m_bIsInPrepareLoading = false, m_bIsBusy = false;
  std::shared_ptr<platform::SceneLoad> m_kLoadSceneAsyncOper;
  bool FinishLoad = false;
  float lerpValue = 0;  // the percentage shown, 0 to 1
  SceneInfoRef m_kLoadingSceneInfo;
  bool m_bIsFastLoading = false;
};

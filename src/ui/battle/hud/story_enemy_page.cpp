#include "ui/battle/hud/story_enemy_page.h"

#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/render_helper.h"
#include "ui/battle/story_enemy.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_MapLogic_StoryEnemy)

void UI_Page_MapLogic_StoryEnemy::SetData(int iWorldAreaID) {
  const auto* kArea = Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iWorldAreaID);
  if (!kArea) return;
  const auto kModel = ReadStoryEnemyValue(*kArea, "Model");
  const auto kCameraPos = ReadStoryEnemyValue(*kArea, "CameraPos");
  const auto kCameraRot = ReadStoryEnemyValue(*kArea, "CameraRot");
  if (!kModel || !kCameraPos || !kCameraRot) return;

  m_kRTCameraPos = UT_Helper::ParseVector3Float(*kCameraPos);
  m_kRTCameraRot = UT_Helper::ParseVector3Float(*kCameraRot);
  m_kModel.Load(*this, *kModel, [this](SceneObject* kLoaded) {
    if (kLoaded) _placeModel(*kLoaded);
  });
  m_fLastTalkTime = 0;
  UI_Helper::SetActive(m_kCom_TalkBubble, false);
  m_kTimer_Update.Init(1);
}

void UI_Page_MapLogic_StoryEnemy::_placeModel(SceneObject& kModel) {
  if (!m_bIsVisible) return m_kModel.Release();
  RD_Helper::ResetRTModel(kModel, m_kRTCameraPos, m_kRTCameraRot);
  kModel.setRotation(fromAngles({0, -180, 0}));
}

void UI_Page_MapLogic_StoryEnemy::Show() {
  UI_Helper::SetActive(this, true);
  m_bIsVisible = true;
}

void UI_Page_MapLogic_StoryEnemy::Hide() {
  m_kModel.Release();
  UI_Helper::SetActive(this, false);
  m_bIsVisible = false;
}

void UI_Page_MapLogic_StoryEnemy::Talk(const std::string& kContent) {
  m_fLastTalkTime = UT_TimeManager::ProcessTime();
  UI_Helper::SetActive(m_kCom_TalkBubble, true);
  m_kCom_TalkBubble->SetData(kContent);
}

void UI_Page_MapLogic_StoryEnemy::frame() {
  constexpr float BUBBLE_SECONDS = 5;
  if (m_kTimer_Update.IsExpire() && UT_TimeManager::ProcessTime() > m_fLastTalkTime + BUBBLE_SECONDS)
    UI_Helper::SetActive(m_kCom_TalkBubble, false);
}

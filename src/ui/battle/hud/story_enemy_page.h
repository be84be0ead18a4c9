// Whoever holds an area, as a figure before the models' camera, with a bubble for what he says. No screen of the game
// carries this page.
#pragma once

#include "core/shared/time_manager.h"
#include "presentation/models/pooled_model.h"
#include "ui/framework/shell/talk_bubble.h"

class UI_Page_MapLogic_StoryEnemy : public UI_Base {
public:
  void SetData(int iWorldAreaID);
  void Show();
  void Hide();
  void Talk(const std::string& kContent);  // the bubble goes after five seconds
  void frame() override;

  platform::Ref<UI_Com_TalkBubble> m_kCom_TalkBubble;
  BOOST_DESCRIBE_CLASS(UI_Page_MapLogic_StoryEnemy, (UI_Base), (m_kCom_TalkBubble), (), ())
private:
  void _placeModel(platform::SceneObject& kModel);
  double m_fLastTalkTime = 0;
  UT_Timer m_kTimer_Update;
  platform::Vec3 m_kRTCameraPos, m_kRTCameraRot;
  RD_PooledModel m_kModel;
};

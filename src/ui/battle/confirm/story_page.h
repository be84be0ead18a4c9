// The confirmation's page for an area that the player does not hold yet: the two guides face whoever holds it.
#pragma once

#include "presentation/models/pooled_model.h"
#include "ui/battle/confirm/area_page.h"

class UI_Page_FightConfirm_Story : public UI_Page_FightConfirm_Area {
public:
  void Show(int iWorldAreaID);
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;
  void OnBtn_Fight();

  platform::Ref<platform::SceneObject> m_kNode_UIChar_Friend1, m_kNode_UIChar_Friend2, m_kNode_UIChar_Enemy;
  BOOST_DESCRIBE_CLASS(UI_Page_FightConfirm_Story, (UI_Page_FightConfirm_Area),
                       (m_kNode_UIChar_Friend1, m_kNode_UIChar_Friend2, m_kNode_UIChar_Enemy, OnBtn_Fight), (), ())
private:
  void _loadModel(RD_PooledModel& kModel, std::string_view kResName, platform::SceneObject* kParent);
  RD_PooledModel m_kWizard, m_kBat, m_kEnemy;
};

// The confirmation's page for an area that has risen up: who the rebels are, and the choice between a battle and an
// automatic fight. It closes the whole screen when the uprising ends meanwhile.
#pragma once

#include "core/shared/semaphore.h"
#include "ui/battle/confirm/area_page.h"

class UI_Page_FightConfirm_Rebel : public UI_Page_FightConfirm_Area {
public:
  void Show(int iWorldAreaID);
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  void OnBtn_Fight();
  void OnBtn_AutoFight();
  void OnBtn_DebugFight(int iRebelLogicIndex);  // counted from 1
  void OnSlider_DebugDifficultID();

  platform::Ref<UI_Com_FightConfirm_EnemyTroopEntry> m_kEnemyTroop_Tag1, m_kEnemyTroop_Tag2, m_kEnemyTroop_Tag3;
  platform::Ref<UI_Com_CustomButton> m_kBtn_AutoFight;
  platform::Ref<platform::SceneObject> m_kNode_Debug;
  platform::Ref<platform::Label> m_kText_Debug_DifficultID;
  platform::Ref<platform::ValueSlider> m_kSlider_Debug_DifficultID;
  BOOST_DESCRIBE_CLASS(UI_Page_FightConfirm_Rebel, (UI_Page_FightConfirm_Area),
                       (m_kEnemyTroop_Tag1, m_kEnemyTroop_Tag2, m_kEnemyTroop_Tag3, m_kBtn_AutoFight, m_kNode_Debug,
                        m_kText_Debug_DifficultID, m_kSlider_Debug_DifficultID, OnBtn_Fight, OnBtn_AutoFight,
                        OnBtn_DebugFight, OnSlider_DebugDifficultID),
                       (), ())
private:
  bool _isRising() const;
  LC_SceneManager::SceneInfoRef _describeRebelBattle() const;  // none, with an error, unless the area is rising
  LC_Semaphore m_kSemaphore;
};

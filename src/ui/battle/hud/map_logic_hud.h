// The screen over every battle: what the battle asks, how it stands, and what has been picked up. It only wires its
// pages to the battle on show. Folding its brief away is what tells the battle that the player is ready.
#pragma once

#include "core/shared/contents.h"
#include "core/shared/time_manager.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "ui/battle/hud/hud_pages.h"

class LC_MapLogic_FightBase;
class UI_Page_MapLogic_FightConditionBrief;
class UI_Page_MapLogic_FightConditionDetail;

class UI_Sys_MapLogic : public UI_Base {
public:
  void OnShow() override;
  void frame() override;

  void MiniMizeConditionBrief();  // and tells a battle that still waits that the player is ready
  void MaxMizeConditionBrief();
  // One icon flies from this point of the screen into the loot button.
  void PlayGatherResourceEffect(const ContentVector& kContent, platform::Vec3 kStartPosition);

  void OnBtn_PickPack();
  void OnBtn_UnitMonitor();
  void OnSliderChange_DebugTimeScale();

  platform::Ref<platform::Canvas> m_kCanvas2D, m_kCanvas3D;
  platform::Ref<UI_Page_MapLogic_FightConditionBrief> m_kPage_FightConditionBrief;
  platform::Ref<UI_Page_MapLogic_FightConditionDetail> m_kPage_FightConditionDetail;
  platform::Ref<UI_Page_MapLogic_Challenge_Push> m_kPage_Challenge_Push;
  platform::Ref<UI_Page_MapLogic_Effect> m_kPage_Effect;
  platform::Ref<platform::PushButton> m_kBtn_PickPack;
  platform::Ref<platform::Label> m_kText_PickedCount;
  platform::Ref<platform::SceneObject> m_kNode_Debug;
  platform::Ref<platform::Label> m_kText_Debug_DifficultID, m_kText_Debug_AdditionDifficultRate,
    m_kText_Debug_DifficultStandardMC, m_kText_Debug_TimeScale;
  platform::Ref<platform::ValueSlider> m_kSlider_Debug_TimeScale;
  BOOST_DESCRIBE_CLASS(UI_Sys_MapLogic, (UI_Base),
                       (m_kCanvas2D, m_kCanvas3D, m_kPage_FightConditionBrief, m_kPage_FightConditionDetail,
                        m_kPage_Challenge_Push, m_kPage_Effect, m_kBtn_PickPack, m_kText_PickedCount, m_kNode_Debug,
                        m_kText_Debug_DifficultID, m_kText_Debug_AdditionDifficultRate,
                        m_kText_Debug_DifficultStandardMC, m_kText_Debug_TimeScale, m_kSlider_Debug_TimeScale,
                        OnBtn_PickPack, OnBtn_UnitMonitor, OnSliderChange_DebugTimeScale),
                       (), ())

private:
  void _tidyUp() override;
  void _initFromBattle();
  void _refreshUI();
  void _refreshDebugCorner(const LC_MapLogic_FightBase& kBattle);
  UT_Timer m_kTimer_Update;
};

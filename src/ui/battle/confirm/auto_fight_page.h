// Stages an automatic fight whose outcome the main map has computed already: for five seconds the losses mount, then
// the player cancels or, after a win, accepts. The page only sends the commands; the events that come back close it.
#pragma once

#include "core/shared/time_manager.h"
#include "ui/battle/confirm/confirm_cells.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/custom_button.h"

class LC_MapLogic_MainMap;

class UI_Page_FightConfirm_AutoFight : public UI_Base {
public:
  enum StageType : int { ST_IDLE, ST_FIGHTING, ST_FINISH };

  void Show();
  void Hide();
  bool IsVisible() const override { return object().on(); }
  StageType CurrentStageType() const { return m_eCurrentStageType; }
  void frame() override;

  void OnBtn_AutoFight_Cancel();
  void OnBtn_AutoFight_Accept();

  platform::Ref<platform::SceneObject> m_kNode_CasualtyList;
  platform::Ref<platform::Picture> m_kFill_AutoFightProcess;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Cancel, m_kBtn_Accept;
  platform::Ref<platform::Label> m_kText_Result_Win, m_kText_Result_Fail;
  platform::Ref<platform::Emitter> m_kNativeGfx_FightStart, m_kNativeGfx_FightWin, m_kNativeGfx_FightFail;
  UI_PooledCells<UI_Com_FightConfirm_CasualtyEntry> m_kUIComs;
  BOOST_DESCRIBE_CLASS(UI_Page_FightConfirm_AutoFight, (UI_Base),
                       (m_kNode_CasualtyList, m_kFill_AutoFightProcess, m_kBtn_Cancel, m_kBtn_Accept,
                        m_kText_Result_Win, m_kText_Result_Fail, m_kNativeGfx_FightStart, m_kNativeGfx_FightWin,
                        m_kNativeGfx_FightFail, OnBtn_AutoFight_Cancel, OnBtn_AutoFight_Accept),
                       (), ())

private:
  void _setStageType(StageType eStageType);
  void _beginFighting();
  void _showProgress(LC_MapLogic_MainMap& kMap, float fProgress);
  void _finish(bool bWin);

  UT_Timer m_kTimer_Update;
  StageType m_eCurrentStageType = ST_IDLE;
  double m_fCurrentStageStartTime = 0;
};

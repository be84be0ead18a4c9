/*
 * Plays a fight in three stages, idle, fighting and finish, from a result that it reads off the
 * main map. Show resets everything to idle; frame() then waits for the map's flag, starts the
 * fight, moves the bar and the loss counts and ends with _finish. The stage and its start time are
 * set together in _setStageType, because progress is measured from that time.
 */
#include "ui/battle/confirm/auto_fight_page.h"

#include "maps/world/map_logic_main_map.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/screen_motions.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_FightConfirm_AutoFight)

namespace {

// Both the divisor of the progress and the limit that ends the stage, so it must stay above zero.
constexpr float FIGHT_SECONDS = 5;

}  // namespace

// Puts back what an earlier fight may have left: cells, bar, buttons, result texts and effects.
// The fight itself starts in frame(), once the map reports one.
void UI_Page_FightConfirm_AutoFight::Show() {
  UI_Helper::SetActive(this, true);
  m_kUIComs.Clear();
  m_kFill_AutoFightProcess->fill = 0;
  m_kTimer_Update.Init(0.1f);
  for (const UI_Node kNode :
       std::initializer_list<UI_Node>{m_kBtn_Cancel, m_kBtn_Accept, m_kText_Result_Win, m_kText_Result_Fail})
    UI_Helper::SetActive(kNode, false);
  for (const auto& kEffect : {m_kNativeGfx_FightStart, m_kNativeGfx_FightWin, m_kNativeGfx_FightFail}) kEffect->stop();
  _setStageType(ST_IDLE);
}

void UI_Page_FightConfirm_AutoFight::Hide() {
  m_kUIComs.Clear();
  UI_Helper::SetActive(this, false);
}

void UI_Page_FightConfirm_AutoFight::_setStageType(StageType eStageType) {
  m_eCurrentStageType = eStageType;
  m_fCurrentStageStartTime = UT_TimeManager::ProcessTime();
}

void UI_Page_FightConfirm_AutoFight::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  auto* kMap = ShownMapLogic<LC_MapLogic_MainMap>();
  if (!kMap) return logMessage(LogKind::error, "mapLogic error");
  const auto& kResult = kMap->GetAutoFightResult();
  // Returns at once, so the first progress is shown at the next tick of the timer.
  if (m_eCurrentStageType == ST_IDLE && kResult.m_bInAutoFight) return _beginFighting();
  if (m_eCurrentStageType != ST_FIGHTING) return;
  if (!kResult.m_bInAutoFight) return logMessage(LogKind::error, "AutoFight Logic Error");

  const float fElapsed = UT_TimeManager::ProcessTime() - m_fCurrentStageStartTime;
  // Capped because a tick seldom lands on the exact end: 2.5 s gives 0.5, and 5.08 s gives 1
  // rather than 1.016. The full bar is drawn before _finish runs in the same tick.
  _showProgress(*kMap, std::min(fElapsed / FIGHT_SECONDS, 1.0f));
  if (fElapsed > FIGHT_SECONDS) _finish(kResult.m_bFightWin);
}

void UI_Page_FightConfirm_AutoFight::_beginFighting() {
  _setStageType(ST_FIGHTING);
  m_kNativeGfx_FightStart->play();
  PlayEffectSound("UE_Fight_Start");
  std::vector<int> kUnitTypeIDs;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kUnitTypeIDs);
  float fDelay = 0;
  for (const int iUnitTypeID : kUnitTypeIDs) {
    auto* kCell = m_kUIComs.Take("UI_Com_FightConfirm_CasualtyEntry", m_kNode_CasualtyList);
    if (!kCell) continue;
    kCell->SetData(iUnitTypeID);
    // The cells appear one after another, each delayed by the sum of the times before it.
    fDelay += kCell->PlayAnimation(AnimationName::UI_SHOW, fDelay);
  }
}

// The losses of a type mount evenly, and are whole when the progress reaches its dead speed.
void UI_Page_FightConfirm_AutoFight::_showProgress(LC_MapLogic_MainMap& kMap, float fProgress) {
  constexpr int MOST_STEP_SOUNDS = 2;
  m_kFill_AutoFightProcess->fill = fProgress;
  PlayEffectSound("UE_Slider_Step", MOST_STEP_SOUNDS);
  for (const auto& kCell : m_kUIComs) {
    const auto* kLoss = kMap.GetAutoFightResult().m_kUnitCasualtyResult.find(kCell->UnitTypeID());
    // A type without an entry in the result keeps the 0 from SetData.
    if (!kLoss) continue;
    // With 40 dead and a dead speed of 0.8, progress 0.4 gives a share of 0.5 and so 20 dead; from
    // 0.8 on it is all 40. Comparing first also keeps a dead speed of 0 from becoming a divisor.
    const float fShare = fProgress >= kLoss->m_fUnitDeadSpeed ? 1 : fProgress / kLoss->m_fUnitDeadSpeed;
    kCell->SetDeadCount(cut<int>(static_cast<float>(kLoss->m_iUnitDeadCount) * fShare));
  }
}

void UI_Page_FightConfirm_AutoFight::_finish(bool bWin) {
  _setStageType(ST_FINISH);
  UI_Helper::SetActive(m_kBtn_Cancel, true);
  UI_Helper::SetActive(m_kBtn_Accept, true);
  PlayPops({{0, m_kBtn_Cancel, 0.3f}, {0.2f, m_kBtn_Accept, 0.3f}}, 0);
  PlayEffectSound(bWin ? "UE_Tip_2" : "UE_Fight_Fail");
  UI_Helper::SetActive(bWin ? m_kText_Result_Win : m_kText_Result_Fail, true);
  (bWin ? m_kNativeGfx_FightWin : m_kNativeGfx_FightFail)->play();
  m_kBtn_Cancel->SetButtonEnable(true);
  // Both buttons are shown after either outcome, but a lost fight leaves only cancelling enabled.
  m_kBtn_Accept->SetButtonEnable(bWin);
}

void UI_Page_FightConfirm_AutoFight::OnBtn_AutoFight_Cancel() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  // In the other stages a tap makes its sound and sends nothing.
  if (m_eCurrentStageType == ST_FINISH) LC_LogicCommand::Command_RebelWordArea_AutoFight_Cancel();
}

void UI_Page_FightConfirm_AutoFight::OnBtn_AutoFight_Accept() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  if (m_eCurrentStageType == ST_FINISH) LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept();
}

#include "ui/battle/hud/map_logic_hud.h"

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "core/shared/game_event.h"
#include "core/tables/game_data.h"
#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/condition_detail.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/shell/gather_resource.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

#include <cstdio>

using namespace platform;

PLATFORM_CLASS(UI_Sys_MapLogic)

namespace {

LC_MapLogic_FightBase* ShownBattle() {
  auto* kBattle = LC_MapLogic_FightBase::Shown();
  if (!kBattle && ShownMapLogic()) GS_Debug::LogError("Not a Fight Map Logic");
  return kBattle;
}

// Only the battles for an area have one; all others keep these values.
struct Difficulty {
  int iID = 1, iLevel = 0, iStandardMC = 0;
  float fAdditionRate = 0;
};

Difficulty DifficultyOf(const LC_MapLogic_FightBase& kBattle) {
  if (kBattle.m_eMapLogicType == LC_Helper::MT_STORY) {
    const auto* kRow = Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(kBattle.WorldAreaID());
    return kRow ? Difficulty{kRow->_iID, kRow->_iDifficultLevel, kRow->_iStandardMC} : Difficulty{};
  }
  if (kBattle.m_eMapLogicType != LC_Helper::MT_REBEL) return {};
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(kBattle.WorldAreaID());
  if (!kArea) return {};
  Difficulty kDifficulty{.iID = kArea->m_iRebelDifficultConfigID,
                         .fAdditionRate = kArea->m_fRebelAdditionDifficultRate};
  if (const auto* kRow = Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(kDifficulty.iID)) {
    kDifficulty.iLevel = kRow->_iDifficultLevel;
    kDifficulty.iStandardMC = kRow->_iStandardMC;
  }
  return kDifficulty;
}

std::string WithTwoDecimals(float fValue) {
  char kText[64];
  std::snprintf(kText, sizeof kText, "%.2f", static_cast<double>(fValue));
  return kText;
}

}  // namespace

// ---- Coming and going

void UI_Sys_MapLogic::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas2D);
  UI_Helper::InitCameraSpaceUI(m_kCanvas3D);
  m_kPage_FightConditionBrief->Init(*this);
  _tidyUp();
  m_kPage_Effect->Show();
  _initFromBattle();
  _refreshUI();
}

void UI_Sys_MapLogic::_tidyUp() {
  m_kPage_FightConditionBrief->Hide();
  m_kPage_FightConditionDetail->Hide();
  m_kPage_Challenge_Push->Hide();
  m_kPage_Effect->Hide();
}

void UI_Sys_MapLogic::_initFromBattle() {
  const LC_MapLogic_FightBase* kBattle = ShownBattle();
  if (!kBattle) return;
  m_kPage_FightConditionBrief->SetData(DifficultyOf(*kBattle).iLevel, kBattle->GetFightConditionList());
  m_kPage_FightConditionBrief->Show();
  m_kPage_FightConditionDetail->SetData(kBattle->GetFightConditionList());
  m_kPage_FightConditionDetail->Show();
  UI_Helper::SetActive(m_kNode_Debug, GameMain::Instance()->m_bDebugVersion);
  m_kTimer_Update.Init(0.1f);
}

// ---- During the battle

void UI_Sys_MapLogic::frame() {
  if (m_kTimer_Update.IsExpire()) _refreshUI();
}

void UI_Sys_MapLogic::_refreshUI() {
  const LC_MapLogic_FightBase* kBattle = ShownBattle();
  if (!kBattle) return;
  m_kText_PickedCount->text = toText(static_cast<int>(kBattle->PickedReward().size()));
  if (GameMain::Instance()->m_bDebugVersion) _refreshDebugCorner(*kBattle);
}

void UI_Sys_MapLogic::_refreshDebugCorner(const LC_MapLogic_FightBase& kBattle) {
  const Difficulty kDifficulty = DifficultyOf(kBattle);
  m_kText_Debug_DifficultID->text = toText(kDifficulty.iID);
  m_kText_Debug_DifficultStandardMC->text = toText(kDifficulty.iStandardMC);
  m_kText_Debug_AdditionDifficultRate->text = WithTwoDecimals(kDifficulty.fAdditionRate);
  m_kText_Debug_TimeScale->text = WithTwoDecimals(gameSpeed());
  m_kSlider_Debug_TimeScale->value = gameSpeed();
}

void UI_Sys_MapLogic::MiniMizeConditionBrief() {
  const float fDelay = m_kPage_FightConditionBrief->PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
  const LC_MapLogic_FightBase* kBattle = LC_MapLogic_FightBase::Shown();
  if (!kBattle) return;
  // The brief may be opened again during the fight, and a challenge takes a second "ready" for an error.
  if (kBattle->CurrentMapStageType() == LC_MapLogic_FightBase::MST_IDLE)
    LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(kBattle->ReadyEvent()));
  if (kBattle->m_eMapLogicType != LC_Helper::MT_CHALLENGE_PUSH) return;
  m_kPage_Challenge_Push->Show();
  m_kPage_Challenge_Push->PlayAnimation(AnimationName::UI_SPECIAL_1, fDelay);
}

void UI_Sys_MapLogic::MaxMizeConditionBrief() {
  m_kPage_FightConditionBrief->PlayAnimation(AnimationName::UI_SPECIAL_2, 0);
}

void UI_Sys_MapLogic::PlayGatherResourceEffect(const ContentVector& kContent, Vec3 kStartPosition) {
  const ContentVector kOnePiece = UT_Helper::NewVec4Int(KindOf(kContent), TypeOf(kContent), 0, 1);
  SendGatheredContent(kOnePiece, kStartPosition, m_kBtn_PickPack->object().worldPosition());
}

void UI_Sys_MapLogic::OnBtn_PickPack() { UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_PICKPACK); }
void UI_Sys_MapLogic::OnBtn_UnitMonitor() { UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_UNITMONITOR); }
void UI_Sys_MapLogic::OnSliderChange_DebugTimeScale() { setGameSpeed(m_kSlider_Debug_TimeScale->value); }

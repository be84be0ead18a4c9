/*
 * Runs an attempt as a state machine, polled five times a second while the research page is the
 * one in front. SetData hands one formula to the circle, both unit cards and the row of metals,
 * then picks the starting state. From there _step decides when to move on, and
 * _setCurrentStateType does what entering a state calls for. The command's result comes back
 * through NotifyGameEvent, which ends the waiting early. Init has to come before SetData.
 */
#include "ui/meta/unitlab/research_page.h"

#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "presentation/audio/effect_sound.h"
#include "ui/meta/unitlab/unit_lab_screen.h"

using namespace platform;
using Page = UI_Page_UnitLab_Research;

PLATFORM_CLASS(UI_Page_UnitLab_Research)

namespace {

constexpr float TICK_SECONDS = 0.2f, FADE_SECONDS = 0.5f;
constexpr float WORK_SECONDS = 5, LONGEST_WAIT = 3, OUTCOME_SECONDS = 3;
// Ten seconds outlast the five of work and the three of waiting, even with the tick by which each
// may overrun.
constexpr float SILENT_FROM_START = 10, SILENT_FROM_END = 1;  // the sought unit does not tell before the circle has

}  // namespace

void Page::Init(UI_Sys_UnitLab& kUISys) {
  m_kUISys = kUISys;
  // Metals are numbered by their place in the list, counting up from CT_LEAD, so a new order there
  // changes which metal each entry stands for.
  int iMetal = CT_LEAD;
  for (const auto& kCandidate : m_kComs_CandidateCash) kCandidate->Init(*this, iMetal++);
  m_kMagicCircleBluePrint->Init(*this);
  m_kTimer_Update.Init(TICK_SECONDS);
}

void Page::SetData(int iFormulaID) {
  m_iFormulaID = iFormulaID;
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iFormulaID, "Can't Find Item Formula ");
  if (!kFormula) return;
  const auto* kCircle =
    Tables().m_kCSVItemConfig.NeedEntry(kFormula->_iMagicCircleItemTypeID, "Can't find item config ");
  if (!kCircle) return;

  const int iSlots = static_cast<int>(UT_Helper::ParseIntList(kFormula->_kSephirotPath).size());
  const int iNeed = LC_Helper::ComputeResearchUnitFormulaNeedCashCount(iFormulaID);
  m_kMagicCircleBluePrint->SetData(iSlots, kCircle->_iRaceType, iNeed);
  // The number of the preceding formula serves as a unit type too: here for the card, and in
  // _updateResearchRequirement to count the units owned.
  m_kCom_Research_BaseUnit->SetData(kFormula->_iPreFormulaID);
  m_kCom_Research_ResultUnit->SetData(iFormulaID);
  for (const auto& kCandidate : m_kComs_CandidateCash) kCandidate->SetData(iNeed);
  _setCurrentStateType(_updateResearchRequirement() ? ST_IDLE : ST_CANT_RESEARCH);
}

// Besides answering, it switches the warning, so the calls from _step keep that current as units
// come and go. During an attempt nobody calls it.
bool Page::_updateResearchRequirement() {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(m_iFormulaID, "Can't Find Unit Formula ");
  if (!kFormula) return false;
  const int iPrerequisite = kFormula->_iPreFormulaID;
  const bool bHasUnit = Player().m_kAsset_Unit.GetUnitCount(iPrerequisite) > 0;
  UI_Helper::SetActive(m_kNode_RequirementWarning, !bHasUnit);
  if (!bHasUnit && iPrerequisite > 0)
    m_kImage_RequirementWarningIcon->sprite = UI_Helper::GetVecTypeIcon(VT_UNIT, iPrerequisite);
  return bHasUnit;
}

bool Page::_isDiscovered() const { return Player().m_kAsset_Formula.IsDiscoverFormula(m_iFormulaID); }

// ---- An attempt

// The page stays on while it fades away: by then the player has left it.
void Page::frame() {
  if (m_kUISys && m_kUISys->PageState() == UI_Sys_UnitLab::PST_SHOW_RESEARCH && m_kTimer_Update.IsExpire()) _step();
}

// One tick makes at most one move, so limits are overrun a little: the five seconds of work end at
// the first tick past 5.0, at about 5.2 if frames are quick.
void Page::_step() {
  const float fInState = UT_TimeManager::ProcessTime() - m_fCurrentStateStartTime;
  switch (m_eCurrentStateType) {
    case ST_CANT_RESEARCH:
      if (_updateResearchRequirement()) _setCurrentStateType(ST_IDLE);
      break;
    case ST_IDLE:
      // The unit is checked before the slots: if the last one is gone, a full circle is emptied
      // instead of starting an attempt.
      if (!_updateResearchRequirement()) _setCurrentStateType(ST_CANT_RESEARCH);
      else if (m_kMagicCircleBluePrint->IsAllCashSlotSet()) _setCurrentStateType(ST_RESEARCHING);
      break;
    case ST_RESEARCHING:
      if (fInState <= WORK_SECONDS) break;
      _setCurrentStateType(ST_RESEARCHING_WAITRESULT);  // first: the result arrives inside the command
      // On return the page may already be in ST_RESEARCH_END. Sent while still in ST_RESEARCHING,
      // the command would have its result dropped by NotifyGameEvent, and the page would sit out
      // the whole wait.
      LC_LogicCommand::Command_ResearchUnitFormula(m_iFormulaID, m_kMagicCircleBluePrint->GetAllCashSet());
      break;
    case ST_RESEARCHING_WAITRESULT:
      // Without a result the page moves on by itself, and NotifyGameEvent then ignores one that
      // comes late.
      if (fInState > LONGEST_WAIT) _setCurrentStateType(ST_RESEARCH_END);
      break;
    case ST_RESEARCH_END:
      if (fInState <= OUTCOME_SECONDS) break;
      _setCurrentStateType(ST_IDLE);
      if (_isDiscovered()) m_kUISys->OnBtn_Close();
      break;
  }
}

void Page::_setCurrentStateType(StateType eStateType) {
  m_eCurrentStateType = eStateType;
  m_fCurrentStateStartTime = UT_TimeManager::ProcessTime();
  switch (eStateType) {
    case ST_CANT_RESEARCH:
    case ST_IDLE: m_kMagicCircleBluePrint->ClearAllCashSlotSet(); break;
    case ST_RESEARCHING:
      m_kCom_Research_ResultUnit->LockUpdate(SILENT_FROM_START);
      m_kMagicCircleBluePrint->PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
      break;
    case ST_RESEARCHING_WAITRESULT: break;
    case ST_RESEARCH_END:
      m_kCom_Research_ResultUnit->LockUpdate(SILENT_FROM_END);
      // The player's record decides, not the event, so this also works when the wait ran out.
      m_kMagicCircleBluePrint->PlayAnimation(
        _isDiscovered() ? AnimationName::UI_SPECIAL_3 : AnimationName::UI_SPECIAL_2, 0);
      break;
  }
}

void Page::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_FORMULA_RESEARCH_RESULT) return;
  if (m_eCurrentStateType != ST_RESEARCHING_WAITRESULT) return;
  _setCurrentStateType(ST_RESEARCH_END);
  if (kEvent.VariableMap().GetBool("DiscoverResult")) return;
  const char* kText = kEvent.VariableMap().GetBool("DiscoverSlot")
                        ? "Researching failed,but some shinning dust last on the magic circle"
                        : "Researching failed,you find nothing valuable";
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_INFO, kText);
}

// ---- Coming and going

void Page::Show() {
  UI_Helper::SetActive(this, true);
  PlayEffectSound("UE_Research_Show");
}

void Page::Hide() { UI_Helper::SetActive(this, false); }

float Page::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    FadeIn(*m_kCanvasGroup, FADE_SECONDS).delay(fDelay).whenStarted([this] { Show(); });
    m_kCom_Research_BaseUnit->PlayAnimation(eAnimationName, fDelay + 0.3f);
    m_kCom_Research_ResultUnit->PlayAnimation(eAnimationName, fDelay + 0.4f);
    return FADE_SECONDS;
  }
  if (eAnimationName != AnimationName::UI_HIDE) return 0;
  m_kCom_Research_ResultUnit->UnLockUpdate();  // a discovery that it still keeps back is told before the page is off
  m_kCom_Research_ResultUnit->PlayAnimation(eAnimationName, fDelay);
  m_kCom_Research_BaseUnit->PlayAnimation(eAnimationName, fDelay + 0.1f);
  // From where it is: after a quick way back it has not appeared yet, and shall not.
  killMotions(*m_kCanvasGroup);
  fadeTo(*m_kCanvasGroup, 0, FADE_SECONDS).delay(fDelay + 0.2f).whenDone([this] { Hide(); });
  return FADE_SECONDS;
}

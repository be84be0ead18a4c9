#include "ui/battle/troop/fight_troop.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/registry/unit_registry.h"
#include "maps/logic/map_logic_base.h"
#include "platform/ground/description/class_registration.h"
#include "platform/widgets/canvas.h"
#include "ui/battle/shown_logic.h"
#include "ui/battle/troop/command_page.h"
#include "ui/battle/troop/tag_lists.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace LC_Helper;

PLATFORM_CLASS(UI_Sys_FightTroop)

namespace {

void MarkSelection() { MarkSemaphore(LC_SemaphoreManager::ST_UI_SYS_FIGHTROOP_UNITTAG); }

template<class Page> void ShowPage(Page& kPage, bool bShow) {
  if (bShow) kPage.Show();
  else kPage.Hide();
}

bool IsLivingOwn(const LC_Actor_Unit& kUnit, UnitTagType eTagType) {
  return kUnit.FactionType() == FT_FRIEND_LOCAL && kUnit.TagType() == eTagType && !kUnit.Dead();
}

}  // namespace

void UI_Sys_FightTroop::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  m_kCanSelectTroopUnitTypeIDList.clear();
  m_kSelectTroopUnitTypeIDList->clear();
  const LC_MapLogicBase* kMapLogic = ShownMapLogic();
  if (!kMapLogic) return;

  _fillCanSelectList();
  m_kPage_DefaultTroopList->Init(*this);
  m_kPage_ChallengePushTroopList->Init(*this);
  m_kPage_Command->Init(*this);
  m_bInMarshalConfigMode = false;
  m_iCurrentConfigMarshalType = FTMT_NONE;

  const MapLogicType eKind = kMapLogic->m_eMapLogicType;
  const bool bCommanded =
    eKind == MT_STORY || eKind == MT_REBEL || eKind == MT_CHALLENGE_ENDLESS || eKind == MT_DUNGEON;
  ShowPage(*m_kPage_DefaultTroopList, bCommanded);
  ShowPage(*m_kPage_Command, bCommanded);
  ShowPage(*m_kPage_ChallengePushTroopList, eKind == MT_CHALLENGE_PUSH);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_FightTroop::_tidyUp() {
  m_kPage_DefaultTroopList->Hide();
  m_kPage_ChallengePushTroopList->Hide();
  m_kPage_Command->Hide();
  m_kCanSelectTroopUnitTypeIDList.clear();
  m_kSelectTroopUnitTypeIDList->clear();
}

// The pages come together, and go one after the other.
float UI_Sys_FightTroop::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  UI_Base* const kPages[] = {m_kPage_DefaultTroopList, m_kPage_Command, m_kPage_ChallengePushTroopList};
  const bool bComes = eAnimationName == AnimationName::UI_SHOW || eAnimationName == AnimationName::UI_MAXIMIZE;
  float fAdded = 0;
  for (UI_Base* kPage : kPages) {
    if (!kPage->IsVisible()) continue;
    if (bComes) kPage->PlayAnimation(AnimationName::UI_MAXIMIZE, fDelay);
    if (eAnimationName == AnimationName::UI_MINIMIZE) fAdded += kPage->PlayAnimation(eAnimationName, fDelay + fAdded);
  }
  return fAdded;
}

void UI_Sys_FightTroop::frame() {
  if (m_kSemaphore_UnitTag.Check()) _selectAtOnce();
  if (!m_kTimer_Update.IsExpire()) return;
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  if (m_kSemaphore_RecruitInFight.Check() && kSelector) _addUnitsOfSelectedTroops();
  if (m_kSemaphore_UnitFocusCenter.Check() && kSelector) kSelector->FocusSelectionCenter();
  UI_Helper::SetActive(m_kNode_AimHint, kSelector && kSelector->SomebodyAims());
  if (m_kSemaphore_TroopRecordContent.Check()) {
    _renewCanSelectList();
    if (m_kPage_DefaultTroopList->IsVisible()) m_kPage_DefaultTroopList->RefreshUI();
    if (m_kPage_ChallengePushTroopList->IsVisible()) m_kPage_ChallengePushTroopList->RefreshUI();
  }
}

// The next order may follow on the heels of the choice.
void UI_Sys_FightTroop::_selectAtOnce() {
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  if (!kSelector) return;
  _rebuildUnitSelection();
  kSelector->PlayAllUnitSelectAudio();
}

void UI_Sys_FightTroop::_fillCanSelectList() {
  const LC_MapLogicBase* kMapLogic = ShownMapLogic();
  if (!kMapLogic) return;
  m_kCanSelectTroopUnitTypeIDList.clear();
  kMapLogic->GetAllTroopRecordUnitTypeIDListByStateType(LC_TroopRecordEntry::ST_ACTIVE,
                                                        m_kCanSelectTroopUnitTypeIDList);
}

// Whoever steps in while all are selected is selected too.
void UI_Sys_FightTroop::_renewCanSelectList() {
  const bool bAll = std::ranges::all_of(AllTroopKeys(), [this](int iKey) { return IsSelectTroop(iKey); });
  _fillCanSelectList();
  if (!bAll || !LC_UnitSelector::Instance()) return;
  *m_kSelectTroopUnitTypeIDList = AllTroopKeys();
  _addUnitsOfSelectedTroops();
}

// ---- The selection

bool UI_Sys_FightTroop::IsSelectTroop(int iTroopUnitTypeID) const {
  return std::ranges::count(*m_kSelectTroopUnitTypeIDList, iTroopUnitTypeID) > 0;
}

std::vector<int> UI_Sys_FightTroop::AllTroopKeys() const {
  std::vector<int> kKeys = m_kCanSelectTroopUnitTypeIDList;
  kKeys.push_back(LC_UnitSelector::REINFORCE_KEY);
  return kKeys;
}

void UI_Sys_FightTroop::SelectTroops(std::vector<int> kKeys) {
  *m_kSelectTroopUnitTypeIDList = std::move(kKeys);
  MarkSelection();
}

void UI_Sys_FightTroop::AddSelectTroop(int iTroopUnitTypeID) {
  if (!IsSelectTroop(iTroopUnitTypeID)) m_kSelectTroopUnitTypeIDList->push_back(iTroopUnitTypeID);
  MarkSelection();
}

void UI_Sys_FightTroop::RemoveSelectTroop(int iTroopUnitTypeID) {
  std::erase(*m_kSelectTroopUnitTypeIDList, iTroopUnitTypeID);
  MarkSelection();
}

// Without a mark, or the panel would select anew from its list.
void UI_Sys_FightTroop::LeaveSelection() {
  if (m_bInMarshalConfigMode) m_kPage_Command->OnBtn_MarshalConfigMode();
  m_kSelectTroopUnitTypeIDList->clear();
  m_kPage_DefaultTroopList->ShowSelection();
  m_kPage_Command->ClearTroopSelectType();
}

void UI_Sys_FightTroop::FocusSelection() { MarkSemaphore(LC_SemaphoreManager::ST_UI_SYS_FIGHTTROO_FOCUS_CENTER); }

// Whoever chooses anew means no skill any more for which nobody is ready.
void UI_Sys_FightTroop::_rebuildUnitSelection() {
  LC_UnitSelector& kSelector = *LC_UnitSelector::Instance();
  kSelector.ClearSelectUnits();
  _addUnitsOfSelectedTroops();
  if (!kSelector.SomebodyAims()) kSelector.m_kUnitManulSkillEntry.ReUse();
}

void UI_Sys_FightTroop::_addUnitsOfSelectedTroops() {
  LC_UnitSelector& kSelector = *LC_UnitSelector::Instance();
  const UnitList& kAllUnits = LC_ActorManager_Unit::Instance()->GetAllUnits();
  for (LC_Actor_Unit* kUnit : kAllUnits)
    if (IsLivingOwn(*kUnit, UTT_UNIT_TROOP) && IsSelectTroop(kUnit->m_iUnitTypeID)) kSelector.AddSelectUnit(kUnit);

  if (IsSelectTroop(LC_UnitSelector::REINFORCE_KEY))
    for (UnitTagType eTagType : {UTT_UNIT_REINFORCE, UTT_UNIT_FUNC})
      for (LC_Actor_Unit* kUnit : kAllUnits)
        if (IsLivingOwn(*kUnit, eTagType)) kSelector.AddSelectUnit(kUnit);

  kSelector.SetSelectTroopUnitTypeIDList(m_kSelectTroopUnitTypeIDList);
  kSelector.UpdateSelectionStatics();
}

#include "ui/battle/troop/tag_lists.h"

#include "battle/units/input/unit_selector.h"
#include "core/pools/prefab_pool_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/troop/command_page.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/battle/troop/manual_skill_button.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_FightTroop_TroopList)
PLATFORM_CLASS(UI_Page_FightTroop_DefaultTroopList)
PLATFORM_CLASS(UI_Page_FightTroop_ChallengePushTroopList)

namespace {
constexpr float TAG_POP_LENGTH = 0.2f;
}

// ---- Both lists

void UI_Page_FightTroop_TroopList::Init(UI_Sys_FightTroop& kUISys) {
  m_kUISys = kUISys;
  m_kChildComList.Clear();
}

void UI_Page_FightTroop_TroopList::Show() {
  UI_Helper::SetActive(this, true);
  RefreshUI();
}

void UI_Page_FightTroop_TroopList::Hide() {
  UI_Helper::SetActive(this, false);
  m_kChildComList.Clear();
}

void UI_Page_FightTroop_TroopList::RefreshUI() {
  m_kChildComList.Clear();
  for (int iUnitTypeID : m_kUISys->CanSelectTroopUnitTypeIDList())
    if (auto* kTag = m_kChildComList.Take(_tagTemplate(), m_kGrid_TroopTagList)) kTag->Init(*this, iUnitTypeID);
}

float UI_Page_FightTroop_TroopList::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) PlayAnimation(AnimationName::UI_MAXIMIZE, fDelay);
  const bool bGoes = eAnimationName == AnimationName::UI_MINIMIZE;
  if (!bGoes && eAnimationName != AnimationName::UI_MAXIMIZE) return 0;

  float fAdded = 0;
  const auto kPopNext = [&](UI_Base* kTag) {
    UI_Helper::Tween_ScaleYAnim_Default(kTag, bGoes, TAG_POP_LENGTH, fDelay + fAdded);
    fAdded += TAG_POP_LENGTH;
  };
  for (UI_Base* kTag : m_kChildComList) kPopNext(kTag);
  if (_fixedTag()) kPopNext(_fixedTag());
  return fAdded;
}

void UI_Page_FightTroop_TroopList::OnBtn_SelectTroop(int iTroopUnitTypeID) {
  m_kUISys->SelectTroops({iTroopUnitTypeID});
}

void UI_Page_FightTroop_TroopList::OnBtn_LongPressSelectTroop(int iTroopUnitTypeID) {
  if (m_kUISys->IsSelectTroop(iTroopUnitTypeID)) m_kUISys->RemoveSelectTroop(iTroopUnitTypeID);
}

void UI_Page_FightTroop_TroopList::OnRemoveScrollRectItem(SceneObject& kNewItem) {
  UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &kNewItem);
}

// ---- The usual list

void UI_Page_FightTroop_DefaultTroopList::Show() {
  m_kWatch.Start(0.1f)
    .Add(LC_SemaphoreManager::ST_RECRUIT_IN_FIGHT)
    .Add(LC_SemaphoreManager::ST_UI_SYS_FIGHTROOP_UNITTAG);
  UI_Page_FightTroop_TroopList::Show();
}

void UI_Page_FightTroop_DefaultTroopList::RefreshUI() {
  UI_Page_FightTroop_TroopList::RefreshUI();
  ShowSelection();
}

void UI_Page_FightTroop_DefaultTroopList::frame() {
  if (m_kWatch.Changed()) ShowSelection();
}

void UI_Page_FightTroop_DefaultTroopList::ShowSelection() {
  if (m_kChildComList.empty()) return;
  for (UI_Com_FightTroop_TroopTag* kTag : m_kChildComList)
    kTag->SetTagSelect(m_kUISys->IsSelectTroop(kTag->TroopUnitTypeID()));
  m_kCom_ReinforceUnitsTag->SetTagSelect(m_kUISys->IsSelectTroop(LC_UnitSelector::REINFORCE_KEY));
}

void UI_Page_FightTroop_DefaultTroopList::OnBtn_SelectTroop(int iTroopUnitTypeID) {
  if (m_kUISys->IsMarshalConfigMode()) _toggleMarshalGroup(iTroopUnitTypeID);
  else _selectOnly(iTroopUnitTypeID);
}

void UI_Page_FightTroop_DefaultTroopList::OnBtn_DoubleClickSelectTroop(int) { UI_Sys_FightTroop::FocusSelection(); }

void UI_Page_FightTroop_DefaultTroopList::OnBtn_SelectReinforce() { _selectOnly(LC_UnitSelector::REINFORCE_KEY); }

void UI_Page_FightTroop_DefaultTroopList::_selectOnly(int iKey) {
  m_kUISys->SelectTroops({iKey});
  m_kUISys->m_kPage_Command->ClearTroopSelectType();
}

void UI_Page_FightTroop_DefaultTroopList::_toggleMarshalGroup(int iTroopUnitTypeID) {
  LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  const int iGroup = m_kUISys->CurrentConfigMarshalType();
  const bool bLeaves = kTroop.GetTroopMarshalType(iTroopUnitTypeID) == iGroup;
  kTroop.SetTroopMarshalType(iTroopUnitTypeID, bLeaves ? LC_Helper::FTMT_NONE : iGroup);
  if (bLeaves) m_kUISys->RemoveSelectTroop(iTroopUnitTypeID);
  else m_kUISys->AddSelectTroop(iTroopUnitTypeID);
}

// ---- The list of the push challenge

void UI_Page_FightTroop_ChallengePushTroopList::OnAddNewScrollRectItem(SceneObject& kNewItem, int) {
  auto* kSkill = kNewItem.find<UI_Com_FightTroop_ManulSkill>();
  if (!kSkill) return LogLoopListFault("Can't Find UI Component");
  kSkill->PlayAnimation(AnimationName::UI_SHOW, m_kStagger.NextDelay(0.1f));
}

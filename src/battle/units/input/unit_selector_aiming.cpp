#include "battle/units/input/unit_selector.h"

#include "battle/skills/skill_pending_entry.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/input/aiming_guides.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/singles.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

using namespace platform;

namespace {

constexpr float REQUEST_VALID_TIME = 100;
constexpr uint32_t CIRCLE_KEY = 0;  // no unit has this id
constexpr std::string_view GUIDE_OF_AIMING_KIND[] = {"UnitManulSkillTip_ParabolaLine", "UnitManulSkillTip_StraightLine",
                                                     "UnitManulSkillTip_Circle"};

void MarkAimChanged() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_UNITSELECTOR_SKILL_WAITPENDING); }

std::shared_ptr<LC_SkillPendingEntry> MakeRequest(LC_StateDefine::StateType eSkillStateType) {
  auto kRequest = std::make_shared<LC_SkillPendingEntry>();
  kRequest->m_eSkillStateType = eSkillStateType;
  kRequest->m_fExpireTime = UT_TimeManager::ProcessTime() + REQUEST_VALID_TIME;
  return kRequest;
}

// None for a unit that is not meant: of another type, or a double, which never doubles itself.
const LC_Skill_Base* SkillOnCommand(const LC_Actor_Unit& kUnit, int iUnitTypeID, LC_StateDefine::StateType eSkill) {
  if (kUnit.m_iUnitTypeID != iUnitTypeID) return nullptr;
  const bool bMayUseIt = kUnit.TagType() == LC_Helper::UTT_UNIT_TROOP || kUnit.AutoUseManulSkill();
  return bMayUseIt ? kUnit.GetSkill(eSkill) : nullptr;
}

// In place of an earlier request, so that whoever corrects his aim uses the skill once, and there.
void AskFor(LC_Actor_Unit& kUnit, std::shared_ptr<LC_SkillPendingEntry> kRequest) {
  kUnit.RemovePendingSkill(kRequest->m_eSkillStateType);
  kUnit.AddPendingSkill(std::move(kRequest));
}

void ReturnGuide(RD_ManulSkillTip_Base* kGuide) {
  if (kGuide) UT_PrefabPoolManager::Instance()->Dealloc(PT_LOGIC, &kGuide->object());
}

}  // namespace

// ---- What waits

bool LC_UnitSelector::UnitManulSkillEntry::IsManulSkillState(StateType eStateType) {
  return eStateType >= LC_StateDefine::ST_SKILL_MANUL_1 && eStateType <= LC_StateDefine::ST_SKILL_MANUL_3;
}

void LC_UnitSelector::UnitManulSkillEntry::ReUse() {
  *this = {};
  MarkAimChanged();
}

void LC_UnitSelector::UnitManulSkillEntry::SetUnitTypeID(int iUnitTypeID) {
  m_iUnitTypeID = iUnitTypeID;
  MarkAimChanged();
}

void LC_UnitSelector::UnitManulSkillEntry::SetSkillStateType(StateType eStateType) {
  if (!IsManulSkillState(eStateType)) return GS_Debug::LogError("Manual Skill Error");
  m_eSkillStateType = eStateType;
  MarkAimChanged();
}

void LC_UnitSelector::UnitManulSkillEntry::SetManulPendingType(int eManulPendingType) {
  m_eManulPendingType = eManulPendingType;
  MarkAimChanged();
}

void LC_UnitSelector::CancelExecuteHeroSkill() {
  m_kHeroSkillEntry.ReUse();
  UI_Manager::Instance()->UnLoadUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR);
}

void LC_UnitSelector::ResetSkillEntries() {
  m_kUnitManulSkillEntry.ReUse();
  m_kHeroSkillEntry.ReUse();
}

// ---- Who follows the aim

bool LC_UnitSelector::_aims(const LC_Actor_Unit& kUnit) const {
  const StateType eSkill = m_kUnitManulSkillEntry.SkillStateType();
  return SkillOnCommand(kUnit, m_kUnitManulSkillEntry.UnitTypeID(), eSkill) && !kUnit.IsSkillInCD(eSkill);
}

LC_Actor_Unit* LC_UnitSelector::_aimingUnit(uint32_t uiUnitID) const {
  LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID);
  return kUnit && _aims(*kUnit) ? kUnit : nullptr;
}

LC_Actor_Unit* LC_UnitSelector::_firstAimingUnit() const {
  for (uint32_t uiUnitID : m_kSelectUnitIDs)
    if (LC_Actor_Unit* kUnit = _aimingUnit(uiUnitID)) return kUnit;
  return nullptr;
}

// At once when the player has chosen others. When all have just used the skill, as an earlier tap had asked, or have
// fallen, it lasts a little longer: a tap that corrects the aim must not make the whole selection march.
bool LC_UnitSelector::_aimIsOver() const {
  constexpr float TIME_TO_CORRECT = 3;
  const int iUnitTypeID = m_kUnitManulSkillEntry.UnitTypeID();
  const auto IsOfType = [iUnitTypeID](uint32_t uiUnitID) {
    const LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID);
    return kUnit && kUnit->m_iUnitTypeID == iUnitTypeID;
  };
  const bool bChosen =
    (m_kSelectTroopUnitTypeIDList && std::ranges::count(*m_kSelectTroopUnitTypeIDList, iUnitTypeID)) ||
    std::ranges::any_of(m_kSelectUnitIDs, IsOfType);
  return !bChosen || UT_TimeManager::ProcessTime() > m_fLastAimTime + TIME_TO_CORRECT;
}

// ---- Releasing a manual skill

void LC_UnitSelector::OnManulPendingSkillToSelectUnits(int iUnitTypeID, StateType eSkillStateType) {
  m_kUnitManulSkillEntry.ReUse();
  _destroyAllGuides();
  for (LC_Actor_Unit* kUnit : LivingSelectUnits()) {
    const LC_Skill_Base* kSkill = SkillOnCommand(*kUnit, iUnitTypeID, eSkillStateType);
    if (!kSkill) continue;
    const int eAimingKind = kSkill->GetManulPendingType();
    if (eAimingKind != LC_Skill_Base::MPT_IMMEDIATE) return _beginAim(iUnitTypeID, eSkillStateType, eAimingKind);
    if (!kUnit->IsSkillInCD(eSkillStateType)) AskFor(*kUnit, MakeRequest(eSkillStateType));
  }
  _countUnitSkillUse();
}

// The last choice is meant, so a hero's skill that has no place yet gives way.
void LC_UnitSelector::_beginAim(int iUnitTypeID, StateType eSkillStateType, int eAimingKind) {
  if (m_kHeroSkillEntry.WaitSkillLocation() && !m_kHeroSkillEntry.m_kTappedPoint) CancelExecuteHeroSkill();
  m_kUnitManulSkillEntry.SetUnitTypeID(iUnitTypeID);
  m_kUnitManulSkillEntry.SetSkillStateType(eSkillStateType);
  m_kUnitManulSkillEntry.SetManulPendingType(eAimingKind);
  m_fLastAimTime = UT_TimeManager::ProcessTime();
}

// False for a unit that does not aim.
bool LC_UnitSelector::_releaseAimedSkill(LC_Actor_Unit& kUnit, Vec3 kPoint) {
  if (!_aims(kUnit)) return false;
  const auto kRequest = MakeRequest(m_kUnitManulSkillEntry.SkillStateType());
  kRequest->AddSkillTargetLocation(kPoint);
  LC_AICommand_UnitBase* kOrder = kUnit.GetAICommand();
  if (kOrder && !kOrder->YieldToAimedSkill()) kUnit.ClearAICommand();
  kUnit.Movement()->PushOut();
  AskFor(kUnit, kRequest);
  PlayUnitTauntAudio(kUnit.m_iUnitTypeID);
  return true;
}

void LC_UnitSelector::_countUnitSkillUse() { Player().m_kAsset_Achivement.AddVariable("UseUnitSkillCount", 1); }

// ---- The guides

void LC_UnitSelector::_updateGuides() {
  if (!m_kUnitManulSkillEntry.Valide()) return _destroyAllGuides();
  const LC_Actor_Unit* kFirst = _firstAimingUnit();
  if (!kFirst) {
    if (_aimIsOver()) m_kUnitManulSkillEntry.ReUse();
    return _destroyAllGuides();
  }
  m_fLastAimTime = UT_TimeManager::ProcessTime();
  if (m_kUnitManulSkillEntry.ManulPendingType() == LC_Skill_Base::MPT_CIRCLE) _updateCircleGuide(*kFirst);
  else _updateLineGuides();
}

void LC_UnitSelector::_updateLineGuides() {
  for (uint32_t uiUnitID : m_kSelectUnitIDs)
    if (_aimingUnit(uiUnitID) && !m_kManulSkillTipMap.contains(uiUnitID)) _createGuide(uiUnitID, uiUnitID);

  const std::optional<Vec3> kPoint = _terrainAt(single<Input>().pointer());
  if (!kPoint) return;
  std::erase_if(m_kManulSkillTipMap, [&](const auto& kEntry) {
    RD_ManulSkillTip_Base* kGuide = kEntry.second;
    if (kGuide && _aimingUnit(kEntry.first) && kGuide->UpdateLogic(*kPoint)) return false;
    ReturnGuide(kGuide);
    return true;
  });
}

void LC_UnitSelector::_updateCircleGuide(const LC_Actor_Unit& kFirst) {
  if (!m_kManulSkillTipMap.contains(CIRCLE_KEY)) _createGuide(CIRCLE_KEY, kFirst.m_uiID);
  m_kUnitManulSkillEntry.SetManulTipCenter(kFirst.Position());
  const auto kCircle = m_kManulSkillTipMap.find(CIRCLE_KEY);
  if (kCircle != m_kManulSkillTipMap.end() && kCircle->second)
    kCircle->second->UpdateLogic(m_kUnitManulSkillEntry.ManulTipCenter());
}

void LC_UnitSelector::_createGuide(uint32_t uiKey, uint32_t uiUnitID) {
  const int eKind = m_kUnitManulSkillEntry.ManulPendingType();
  if (eKind < 0 || eKind >= std::ssize(GUIDE_OF_AIMING_KIND)) return GS_Debug::LogError("Unkonw Manul Pending Type");

  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  auto* kGuide = kPools->AllocComponent<RD_ManulSkillTip_Base>(PT_LOGIC, GUIDE_OF_AIMING_KIND[eKind]);
  if (!kGuide) return;
  kGuide->Init(uiUnitID, m_kUnitManulSkillEntry.SkillStateType());
  m_kManulSkillTipMap[uiKey] = kGuide;
}

void LC_UnitSelector::_destroyAllGuides() {
  for (const auto& [uiKey, kGuide] : m_kManulSkillTipMap) ReturnGuide(kGuide);
  m_kManulSkillTipMap.clear();
}

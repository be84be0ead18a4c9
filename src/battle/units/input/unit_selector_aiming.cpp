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

// None for a unit that is not meant: of another type, not ready for it, or a double, which never doubles itself.
const LC_Skill_Base* SkillOnCommand(const LC_Actor_Unit& kUnit, int iUnitTypeID, LC_StateDefine::StateType eSkill) {
  if (kUnit.m_iUnitTypeID != iUnitTypeID) return nullptr;
  const bool bMayUseIt = kUnit.TagType() == LC_Helper::UTT_UNIT_TROOP || kUnit.AutoUseManulSkill();
  return bMayUseIt ? kUnit.GetReadySkill(eSkill) : nullptr;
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
  if (m_kHeroSkillEntry.WaitSkillLocation()) m_kHeroSkillEntry.ReUse();
}

void LC_UnitSelector::ResetSkillEntries() {
  m_kUnitManulSkillEntry.ReUse();
  m_kHeroSkillEntry.ReUse();
}

// ---- Releasing a manual skill

void LC_UnitSelector::OnManulPendingSkillToSelectUnits(int iUnitTypeID, StateType eSkillStateType) {
  m_kUnitManulSkillEntry.ReUse();
  _destroyAllGuides();
  for (LC_Actor_Unit* kUnit : LivingSelectUnits()) {
    const LC_Skill_Base* kSkill = SkillOnCommand(*kUnit, iUnitTypeID, eSkillStateType);
    if (!kSkill) continue;
    if (kSkill->GetManulPendingType() == LC_Skill_Base::MPT_IMMEDIATE) {
      kUnit->AddPendingSkill(MakeRequest(eSkillStateType));
      continue;
    }
    m_kUnitManulSkillEntry.SetUnitTypeID(iUnitTypeID);
    m_kUnitManulSkillEntry.SetSkillStateType(eSkillStateType);
    m_kUnitManulSkillEntry.SetManulPendingType(kSkill->GetManulPendingType());
    return;
  }
  _countUnitSkillUse();
}

// False for a unit that is not meant.
bool LC_UnitSelector::_releaseAimedSkill(LC_Actor_Unit& kUnit, Vec3 kPoint) {
  const StateType eSkill = m_kUnitManulSkillEntry.SkillStateType();
  if (!SkillOnCommand(kUnit, m_kUnitManulSkillEntry.UnitTypeID(), eSkill)) return false;
  const auto kRequest = MakeRequest(eSkill);
  kRequest->AddSkillTargetLocation(kPoint);
  LC_AICommand_UnitBase* kOrder = kUnit.GetAICommand();
  if (kOrder && !kOrder->YieldToAimedSkill()) kUnit.ClearAICommand();
  kUnit.Movement()->PushOut();
  kUnit.AddPendingSkill(kRequest);
  PlayUnitTauntAudio(kUnit.m_iUnitTypeID);
  return true;
}

void LC_UnitSelector::_countUnitSkillUse() { Player().m_kAsset_Achivement.AddVariable("UseUnitSkillCount", 1); }

// ---- The guides

LC_Actor_Unit* LC_UnitSelector::_aimingUnit(uint32_t uiUnitID) const {
  LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID);
  return kUnit && kUnit->m_iUnitTypeID == m_kUnitManulSkillEntry.UnitTypeID() ? kUnit : nullptr;
}

LC_Actor_Unit* LC_UnitSelector::_firstAimingUnit() const {
  for (uint32_t uiUnitID : m_kSelectUnitIDs)
    if (LC_Actor_Unit* kUnit = _aimingUnit(uiUnitID)) return kUnit;
  return nullptr;
}

// The aim ends with the last selected unit that aims.
void LC_UnitSelector::_updateGuides() {
  const LC_Actor_Unit* kFirst = m_kUnitManulSkillEntry.Valide() ? _firstAimingUnit() : nullptr;
  if (!kFirst) {
    if (m_kUnitManulSkillEntry.Valide()) m_kUnitManulSkillEntry.ReUse();
    return _destroyAllGuides();
  }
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
    if (kGuide && kGuide->UpdateLogic(*kPoint)) return false;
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

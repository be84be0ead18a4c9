#include "battle/units/buffs/buff_kinds.h"

#include "battle/skills/damage_and_effects.h"
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/states/actor_state.h"
#include "core/helpers/limits.h"
#include "core/tables/cell_values.h"
#include "playerdata/rules/unit_values.h"
#include "presentation/models/avatar.h"

#include <algorithm>

using namespace LC_SkillHelper;

// ---- Attributes

bool LC_Buff_ChangeAttribute::InitLogic(const Row& kRow) {
  LC_BuffBase::InitLogic(kRow);
  m_kAttributeAppendMap.Clear();
  const CellValues kValues(kRow._kParameters);
  for (const auto& [kName, kParts] : kValues.Pairs()) {
    const auto eType = static_cast<UnitAttributeType>(LC_Helper::ParseUnitAttributeName(kName));
    const int iFlat = UT_Math::ParseInt(kParts[0]);
    const int iPercent = kParts.size() > 1 ? UT_Math::ParseInt(kParts[1]) : 0;
    if (iFlat != 0) m_kAttributeAppendMap.AddAttributeValueFunc(eType, iFlat);
    if (iPercent != 0) m_kAttributeAppendMap.AddAttributePercentFunc_SumValue(eType, iPercent);
  }
  return true;
}

bool LC_Buff_ChangeAttribute::CanActiveBuff(const LC_Actor_Unit& kBuffOwner, uint32_t) const {
  return LC_Helper::IsRace_Creature(kBuffOwner.Race());
}

void LC_Buff_ChangeAttribute::StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) {
  LC_BuffBase::StartLogic(kBuffOwner, uiAttacherUnitID, fTotalLifeTime);
  kBuffOwner.AttributeMap().AddAttributeAppendMap(UAMI_BUFF_BEGIN + BuffTypeID(), m_kAttributeAppendMap);
  kBuffOwner.AttributeMap().RecomputeAll();
}

void LC_Buff_ChangeAttribute::EndLogic(LC_Actor_Unit& kBuffOwner) {
  LC_BuffBase::EndLogic(kBuffOwner);
  kBuffOwner.AttributeMap().RemoveAttributeAppendMap(UAMI_BUFF_BEGIN + BuffTypeID());
  kBuffOwner.AttributeMap().RecomputeAll();
}

// ---- Damage over time

bool LC_Buff_Dot::InitLogic(const Row& kRow) {
  LC_BuffBase::InitLogic(kRow);
  CellValues kValues(kRow._kParameters);
  m_eConfig_DamageType = kValues.Enum<SkillDamageType>("DamageType");
  m_eSkillDamageElementType = kValues.Enum<SkillDamageElementType>("DamageElementType");
  m_fConfig_DamageRate = kValues.Float("DamageRate");
  m_fConfig_DamageStepTime = kValues.Float("DamageStepTime");
  m_iConfig_VisibleSkillEffectID = kValues.Int("SkillEffectID");
  return kValues.Complete();
}

void LC_Buff_Dot::StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) {
  LC_BuffBase::StartLogic(kBuffOwner, uiAttacherUnitID, fTotalLifeTime);
  const LC_Actor_Unit* kAttacher = LC_ActorManager_Unit::Instance()->FindUnit(uiAttacherUnitID);
  const int iBase = kAttacher ? ComputeDamageBase(*kAttacher, kBuffOwner, m_eConfig_DamageType) : 0;
  m_iFinalDamageCount = std::max(platform::cut<int>(static_cast<float>(iBase) * m_fConfig_DamageRate), 1);
  m_fLastDamageTime = 0;
}

void LC_Buff_Dot::UpdateLogic(LC_Actor_Unit& kBuffOwner, double fCurrentTime) {
  LC_BuffBase::UpdateLogic(kBuffOwner, fCurrentTime);
  if (CanDelete() || fCurrentTime < m_fLastDamageTime + m_fConfig_DamageStepTime) return;
  m_fLastDamageTime = fCurrentTime;
  kBuffOwner.SetHP(LimitedSum(kBuffOwner.HP(), -m_iFinalDamageCount));
  DoSkillEffect(kBuffOwner.Position(), nullptr, &kBuffOwner, m_iConfig_VisibleSkillEffectID);
}

// ---- Healing

bool LC_Buff_RecoverHP::InitLogic(const Row& kRow) {
  LC_BuffBase::InitLogic(kRow);
  CellValues kValues(kRow._kParameters);
  m_iConfig_RecoverValue = kValues.Int("RecoverValue");
  m_fConfig_RecoverPercent = kValues.Float("RecoverPercent");
  m_fConfig_RecoverStepTime = kValues.Float("RecoverStepTime");
  m_fConfig_RecoverRadius = kValues.Float("RecoverRadius");
  m_iConfig_VisibleSkillEffectID = kValues.Int("SkillEffectID");
  return kValues.Complete();
}

void LC_Buff_RecoverHP::StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) {
  LC_BuffBase::StartLogic(kBuffOwner, uiAttacherUnitID, fTotalLifeTime);
  m_fLastRecoverTime = 0;
}

void LC_Buff_RecoverHP::UpdateLogic(LC_Actor_Unit& kBuffOwner, double fCurrentTime) {
  LC_BuffBase::UpdateLogic(kBuffOwner, fCurrentTime);
  if (CanDelete() || fCurrentTime < m_fLastRecoverTime + m_fConfig_RecoverStepTime) return;
  m_fLastRecoverTime = fCurrentTime;
  if (m_fConfig_RecoverRadius <= 0) return _recover(kBuffOwner);

  m_kNearbyUnitsList.clear();
  const UT_Shape_Circle kAround(kBuffOwner.Position(), m_fConfig_RecoverRadius);
  LC_ActorManager_Unit::Instance()->LockInShape_NoGC(kAround, m_kNearbyUnitsList);
  for (LC_Actor_Unit* kUnit : m_kNearbyUnitsList)
    if (LC_Helper::CheckFactionFriendShip(kBuffOwner.FactionType(), kUnit->FactionType())) _recover(*kUnit);
}

void LC_Buff_RecoverHP::_recover(LC_Actor_Unit& kUnit) const {
  if (kUnit.Dead()) return;
  if (m_iConfig_RecoverValue > 0) kUnit.SetHP(LimitedSum(kUnit.HP(), m_iConfig_RecoverValue));
  if (m_fConfig_RecoverPercent > 0) {
    const float fMaxHP = static_cast<float>(kUnit.GetUnitAttribute(UAT_MAX_HP));
    kUnit.SetHP(LimitedSum(kUnit.HP(), platform::cut<int>(m_fConfig_RecoverPercent * fMaxHP)));
  }
  DoSkillEffect(kUnit.Position(), nullptr, &kUnit, m_iConfig_VisibleSkillEffectID);
}

// ---- Flags

bool LC_Buff_SetSkillBuffFlag::InitLogic(const Row& kRow) {
  LC_BuffBase::InitLogic(kRow);
  CellValues kValues(kRow._kParameters);
  m_eBuffFlag = kValues.Enum<SkillBuffFlag>("SkillBuffFlag");
  return kValues.Complete();
}

bool LC_Buff_SetSkillBuffFlag::CanActiveBuff(const LC_Actor_Unit& kBuffOwner, uint32_t) const {
  return m_eBuffFlag != SBF_CANT_FLY || kBuffOwner.ConfigMoveMode() == LC_Helper::UMM_AIR;
}

void LC_Buff_SetSkillBuffFlag::StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) {
  LC_BuffBase::StartLogic(kBuffOwner, uiAttacherUnitID, fTotalLifeTime);
  kBuffOwner.SetSkillBuffFlag(m_eBuffFlag, /*bOn=*/true);
}

void LC_Buff_SetSkillBuffFlag::EndLogic(LC_Actor_Unit& kBuffOwner) {
  kBuffOwner.SetSkillBuffFlag(m_eBuffFlag, /*bOn=*/false);
  LC_BuffBase::EndLogic(kBuffOwner);
}

// ---- Another shape

namespace {

// Whatever the unit was about to do, it did in its other shape.
void TakeShape(LC_Actor_Unit& kUnit, RD_Avatar_Base::AvatarType eShape) {
  kUnit.SetSkillBuffFlag(SBF_SHAPESHIFT, eShape == RD_Avatar_Base::AET_SHAPESHIFT);
  kUnit.ClearPendingSkill();
  kUnit.StateMachine()->FixCurrentState(LC_StateDefine::ST_ACTOR_IDLE, 0, /*bForce=*/false);
  if (RD_Avatar_Base* kAvatar = kUnit.GetAvatar()) kAvatar->ChangeAvatar(eShape);
  kUnit.PlaceBuffTitleUI();
}

}  // namespace

void LC_Buff_ShapeShift::StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) {
  LC_BuffBase::StartLogic(kBuffOwner, uiAttacherUnitID, fTotalLifeTime);
  TakeShape(kBuffOwner, RD_Avatar_Base::AET_SHAPESHIFT);
}

void LC_Buff_ShapeShift::EndLogic(LC_Actor_Unit& kBuffOwner) {
  LC_BuffBase::EndLogic(kBuffOwner);
  TakeShape(kBuffOwner, RD_Avatar_Base::AET_BORN);
}

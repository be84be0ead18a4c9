#include "battle/skills/effects/summon_effects.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/tables/cell_values.h"

using platform::Vec3;

namespace {

LC_Actor_Unit* SpawnReinforcement(int iUnitTypeID, const LC_Actor_Unit& kSummoner, Vec3 kPosition, int iAttributeRate,
                                  float fLifeTime) {
  const LC_Helper::UnitSpawnConfig kConfig{.m_eAttributeMode = LC_Helper::UnitSpawnConfig::AM_MANUL_ATTRIBUTERATE,
                                           .m_iManul_AttributeRate = iAttributeRate,
                                           .m_eFactionType = kSummoner.FactionType(),
                                           .m_eTagType = LC_Helper::UTT_UNIT_REINFORCE,
                                           .m_fLifeTime = fLifeTime};
  return LC_Helper::SpawnUnit(iUnitTypeID, kConfig, kPosition);
}

}  // namespace

void Summons::Read(CellValues& kConfig) {
  m_iSummonUnitTypeID = kConfig.Int("UnitTypeID");
  m_fSummonUnitLifeTime = kConfig.Float("UnitLifeTime");
}

// The spawn itself puts the unit into its state of birth.
void Summons::Call(const LC_Actor_Unit& kSummoner, Vec3 kPosition) const {
  constexpr int ATTRIBUTE_RATE = 2000;
  SpawnReinforcement(m_iSummonUnitTypeID, kSummoner, kPosition, ATTRIBUTE_RATE, m_fSummonUnitLifeTime);
}

void LC_SkillEffect_SummonDirect::Init(CellValues& kConfig) { m_kSummons.Read(kConfig); }

void LC_SkillEffect_SummonDirect::DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) {
  if (kSrcUnit) m_kSummons.Call(*kSrcUnit, kEffectPosition);
}

void LC_SkillEffect_SummonFromCorpse::Init(CellValues& kConfig) { m_kSummons.Read(kConfig); }

void LC_SkillEffect_SummonFromCorpse::DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) {
  if (kSrcUnit && TakeCorpse(kDstUnit)) m_kSummons.Call(*kSrcUnit, kDstUnit->Position());
}

void LC_SkillEffect_SummonWithHP::Init(CellValues& kConfig) {
  m_iHPCostValue = kConfig.Int("HPCost");
  m_kSummons.Read(kConfig);
}

void LC_SkillEffect_SummonWithHP::DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) {
  if (!kSrcUnit || m_iHPCostValue >= kSrcUnit->HP()) return;
  kSrcUnit->SetHP(kSrcUnit->HP() - m_iHPCostValue);
  m_kSummons.Call(*kSrcUnit, kEffectPosition);
}

void LC_SkillEffect_SummonCorpse::Init(CellValues& kConfig) { m_kSummons.Read(kConfig); }

void LC_SkillEffect_SummonCorpse::DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) {
  if (!kSrcUnit) return;
  LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->CreateUnit(
    m_kSummons.m_iSummonUnitTypeID, kSrcUnit->FactionType(), LC_Helper::UTT_UNIT_REINFORCE);
  if (!kUnit) return;
  kUnit->InitVisibleData();
  kUnit->Movement()->SetCurrentLocation(kEffectPosition);
  kUnit->Movement()->Stop();
  LC_Helper::SwitchUnitAI(*kUnit, /*bOpen=*/true);
  kUnit->SetHP(0);
  kUnit->SetCorpseRemainTime(m_kSummons.m_fSummonUnitLifeTime);
}

void LC_SkillEfffect_Clone::Init(CellValues& kConfig) {
  m_iCloneUnitAttributeRate = kConfig.Int("AttributeRate");
  m_fCloneUnitLifeTime = kConfig.Float("UnitLifeTime");
}

void LC_SkillEfffect_Clone::DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) {
  if (!kSrcUnit) return;
  LC_Actor_Unit* kClone = SpawnReinforcement(kSrcUnit->m_iUnitTypeID, *kSrcUnit, kEffectPosition,
                                             m_iCloneUnitAttributeRate, m_fCloneUnitLifeTime);
  if (!kClone) return;
  kClone->InitAttributeFromOtherUnit(*kSrcUnit);
  kClone->InitAttributeBaseRate(m_iCloneUnitAttributeRate);
  kClone->FullHP();
  kClone->SetAutoUseManulSkill(false);
}

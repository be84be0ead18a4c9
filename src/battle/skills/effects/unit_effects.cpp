#include "battle/skills/effects/unit_effects.h"

#include "battle/skills/damage_and_effects.h"
#include "battle/units/actor/actor.h"
#include "battle/units/rules/unit_filters.h"
#include "core/tables/cell_values.h"
#include "platform/ground/basics/random.h"

#include <algorithm>

using namespace LC_SkillHelper;
using platform::Vec3;

namespace {

bool IsAlive(const LC_Actor_Unit* kUnit) { return kUnit && !kUnit->Dead(); }

int ShareOf(int iValue, float fShare) { return platform::cut<int>(static_cast<float>(iValue) * fShare); }

void ChangeHP(LC_Actor_Unit& kUnit, int64_t iChange) {
  kUnit.SetHP(static_cast<int>(std::clamp<int64_t>(kUnit.HP() + iChange, INT32_MIN, INT32_MAX)));
}

void Hurt(LC_Actor_Unit& kUnit, int64_t iDamage, const LC_Actor_Unit* kSource) {
  kUnit.SetLastDamageSrcUnitTypeID(kSource ? kSource->m_iUnitTypeID : 0);
  kUnit.SetLastDamageSrcUnitID(kSource ? kSource->m_uiID : LC_Helper::INVALID_ID);
  ChangeHP(kUnit, -std::max<int64_t>(iDamage, 1));
}

float Varied(float fForce) { return fForce * platform::gameRandom().real(0.8f, 1.2f); }

// The force grows with the mass, so that light and heavy targets fly alike.
Vec3 ForceAwayFrom(Vec3 kOrigin, const LC_Actor_Unit& kUnit, float fForce) {
  const Vec3 kDirection = normalised(kUnit.Position() - kOrigin);
  const float fX = kDirection.x * kUnit.FixedMass() * Varied(fForce);
  const float fZ = kDirection.z * kUnit.FixedMass() * Varied(fForce);
  return {fX, 0, fZ};
}

}  // namespace

// ---- Damage

void LC_SkillEffect_DamageOnce::Init(CellValues& kConfig) {
  m_eSkillDamageType = kConfig.Enum<SkillDamageType>("DamageType");
  m_eSkillDamageElementType = kConfig.Enum<SkillDamageElementType>("DamageElementType");
  m_fSkillDamageRate = kConfig.Float("DamageRate");
}

void LC_SkillEffect_DamageOnce::DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) {
  if (!kSrcUnit || !IsAlive(kDstUnit) || !LC_Helper::AreFoes(*kSrcUnit, *kDstUnit)) return;
  Hurt(*kDstUnit, ShareOf(ComputeDamageBase(*kSrcUnit, *kDstUnit, m_eSkillDamageType), m_fSkillDamageRate), kSrcUnit);
}

void LC_SkillEffect_DamageNoSrc::Init(CellValues& kConfig) {
  m_iDamageValue = kConfig.Int("DamageValue");
  m_fDamagePercent = kConfig.Float("DamagePercent");
}

void LC_SkillEffect_DamageNoSrc::DoEffect(Vec3, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) {
  if (!IsAlive(kDstUnit)) return;
  int64_t iDamage = std::max(m_iDamageValue, 0);
  if (m_fDamagePercent > 0) iDamage += ShareOf(kDstUnit->GetUnitAttribute(UAT_MAX_HP), m_fDamagePercent);
  Hurt(*kDstUnit, iDamage, nullptr);
}

// ---- Healing

void LC_SkillEffect_RecoverHPDirect::Init(CellValues& kConfig) { m_iRecoverHP = kConfig.Int("RecoverHP"); }

void LC_SkillEffect_RecoverHPDirect::DoEffect(Vec3, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) {
  if (IsAlive(kDstUnit)) ChangeHP(*kDstUnit, m_iRecoverHP);
}

void LC_SkillEffect_RecoverHPByAttribute::Init(CellValues& kConfig) {
  m_eAttributeType = kConfig.Enum<UnitAttributeType>("AttributeType");
  m_fRecoverEfficientcy = kConfig.Float("RecoverEfficientcy");
  m_iMaxRecoverHP = kConfig.Int("MaxRecoverHP");
}

void LC_SkillEffect_RecoverHPByAttribute::DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) {
  if (!kSrcUnit || !kDstUnit) return;
  const int iHealing = ShareOf(kSrcUnit->GetUnitAttribute(m_eAttributeType), m_fRecoverEfficientcy);
  ChangeHP(*kDstUnit, std::min(std::max(iHealing, 1), m_iMaxRecoverHP));
}

void LC_SkillEffect_RecoverHPFromCorpse::Init(CellValues& kConfig) { m_iMaxRecoverHP = kConfig.Int("MaxRecoverHP"); }

void LC_SkillEffect_RecoverHPFromCorpse::DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) {
  // A unit that was killed since its last update still fires its key; the meal must not revive it.
  constexpr float EDIBLE_SHARE = 0.1f;
  if (!IsAlive(kSrcUnit) || !TakeCorpse(kDstUnit)) return;
  ChangeHP(*kSrcUnit, std::min(ShareOf(kDstUnit->GetUnitAttribute(UAT_MAX_HP), EDIBLE_SHARE), m_iMaxRecoverHP));
}

// ---- Pushes

void LC_SkillEffect_PunchBack::Init(CellValues& kConfig) {
  m_fMaxMass = kConfig.Float("MaxMass");
  m_fPunchForce_H = kConfig.Float("PunchForce");
}

void LC_SkillEffect_PunchBack::DoEffect(Vec3 kEffectPosition, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) {
  if (!IsAlive(kDstUnit) || kDstUnit->FixedMass() > m_fMaxMass) return;
  kDstUnit->PunchBack(ForceAwayFrom(kEffectPosition, *kDstUnit, m_fPunchForce_H));
}

void LC_SkillEffect_PunchDown::Init(CellValues& kConfig) {
  m_fMaxMass = kConfig.Float("MaxMass");
  m_fPunchForce_H = kConfig.Float("PunchForce", 0);
  m_fPunchForce_V = kConfig.Float("PunchForce", 1);
}

void LC_SkillEffect_PunchDown::DoEffect(Vec3 kEffectPosition, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) {
  if (!IsAlive(kDstUnit) || kDstUnit->FixedMass() > m_fMaxMass) return;
  Vec3 kForce = ForceAwayFrom(kEffectPosition, *kDstUnit, m_fPunchForce_H);
  kForce.y = kDstUnit->FixedMass() * Varied(m_fPunchForce_V);
  kDstUnit->PunchDown(kForce);
}

// ---- Buffs

void LC_SkillEffect_ActiveBuff::Init(CellValues& kConfig) {
  m_iBuffTypeID = kConfig.Int("BuffTypeID");
  m_fTotalLifeTime = kConfig.Float("Time");
  m_fProbability = kConfig.Float("Probability");
}

void LC_SkillEffect_ActiveBuff::DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) {
  if (!kDstUnit) return;
  if (m_fProbability < 1 && platform::gameRandom().real(0, 1) > m_fProbability) return;
  const uint32_t uiAttacherID = kSrcUnit ? kSrcUnit->m_uiID : LC_Helper::INVALID_ID;
  kDstUnit->ActiveBuff(m_iBuffTypeID, uiAttacherID, m_fTotalLifeTime, /*bForce=*/false);
}

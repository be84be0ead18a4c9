// The effects that change a unit: its hit points, its footing, its buffs.
#include "battle/skills/damage_and_effects.h"
#include "battle/skills/effects/skill_effect.h"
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

// A share of the damage formula. Friends are spared unless one of the two is confused.
class LC_SkillEffect_DamageOnce : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_eSkillDamageType = kConfig.Enum<SkillDamageType>("DamageType");
    m_eSkillDamageElementType = kConfig.Enum<SkillDamageElementType>("DamageElementType");
    m_fSkillDamageRate = kConfig.Float("DamageRate");
  }

  void DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override {
    if (!kSrcUnit || !IsAlive(kDstUnit) || !LC_Helper::AreFoes(*kSrcUnit, *kDstUnit)) return;
    Hurt(*kDstUnit, ShareOf(ComputeDamageBase(*kSrcUnit, *kDstUnit, m_eSkillDamageType), m_fSkillDamageRate), kSrcUnit);
  }

private:
  SkillDamageType m_eSkillDamageType{};
  SkillDamageElementType m_eSkillDamageElementType{};
  float m_fSkillDamageRate = 0;
};

// Needs no source, and spares nobody.
class LC_SkillEffect_DamageNoSrc : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_iDamageValue = kConfig.Int("DamageValue");
    m_fDamagePercent = kConfig.Float("DamagePercent");
  }

  void DoEffect(Vec3, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) override {
    if (!IsAlive(kDstUnit)) return;
    int64_t iDamage = std::max(m_iDamageValue, 0);
    if (m_fDamagePercent > 0) iDamage += ShareOf(kDstUnit->GetUnitAttribute(UAT_MAX_HP), m_fDamagePercent);
    Hurt(*kDstUnit, iDamage, nullptr);
  }

private:
  int m_iDamageValue = 0;
  float m_fDamagePercent = 0;  // of the target's maximum
};

// ---- Healing

class LC_SkillEffect_RecoverHPDirect : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override { m_iRecoverHP = kConfig.Int("RecoverHP"); }

  void DoEffect(Vec3, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) override {
    if (IsAlive(kDstUnit)) ChangeHP(*kDstUnit, m_iRecoverHP);
  }

private:
  int m_iRecoverHP = 0;
};

// By an attribute of the source. It would revive a corpse: use it behind a filter for the living.
class LC_SkillEffect_RecoverHPByAttribute : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_eAttributeType = kConfig.Enum<UnitAttributeType>("AttributeType");
    m_fRecoverEfficientcy = kConfig.Float("RecoverEfficientcy");
    m_iMaxRecoverHP = kConfig.Int("MaxRecoverHP");
  }

  void DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override {
    if (!kSrcUnit || !kDstUnit) return;
    const int iHealing = ShareOf(kSrcUnit->GetUnitAttribute(m_eAttributeType), m_fRecoverEfficientcy);
    ChangeHP(*kDstUnit, std::min(std::max(iHealing, 1), m_iMaxRecoverHP));
  }

private:
  float m_fRecoverEfficientcy = 0;
  int m_iMaxRecoverHP = 0;
  UnitAttributeType m_eAttributeType{};
};

// The source eats the target.
class LC_SkillEffect_RecoverHPFromCorpse : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override { m_iMaxRecoverHP = kConfig.Int("MaxRecoverHP"); }

  void DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override {
    // A unit that was killed since its last update still fires its key; the meal must not revive it.
    constexpr float EDIBLE_SHARE = 0.1f;
    if (!IsAlive(kSrcUnit) || !TakeCorpse(kDstUnit)) return;
    ChangeHP(*kSrcUnit, std::min(ShareOf(kDstUnit->GetUnitAttribute(UAT_MAX_HP), EDIBLE_SHARE), m_iMaxRecoverHP));
  }

private:
  int m_iMaxRecoverHP = 0;
};

// ---- Pushes

// Away from the effect's place, for targets up to a mass.
class LC_SkillEffect_PunchBack : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_fMaxMass = kConfig.Float("MaxMass");
    m_fPunchForce_H = kConfig.Float("PunchForce");
  }

  void DoEffect(Vec3 kEffectPosition, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) override {
    if (!IsAlive(kDstUnit) || kDstUnit->FixedMass() > m_fMaxMass) return;
    kDstUnit->PunchBack(ForceAwayFrom(kEffectPosition, *kDstUnit, m_fPunchForce_H));
  }

private:
  float m_fMaxMass = 0;
  float m_fPunchForce_H = 0;
};

// The same, and off its feet.
class LC_SkillEffect_PunchDown : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_fMaxMass = kConfig.Float("MaxMass");
    m_fPunchForce_H = kConfig.Float("PunchForce", 0);
    m_fPunchForce_V = kConfig.Float("PunchForce", 1);
  }

  void DoEffect(Vec3 kEffectPosition, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) override {
    if (!IsAlive(kDstUnit) || kDstUnit->FixedMass() > m_fMaxMass) return;
    Vec3 kForce = ForceAwayFrom(kEffectPosition, *kDstUnit, m_fPunchForce_H);
    kForce.y = kDstUnit->FixedMass() * Varied(m_fPunchForce_V);
    kDstUnit->PunchDown(kForce);
  }

private:
  float m_fMaxMass = 0;
  float m_fPunchForce_H = 0, m_fPunchForce_V = 0;
};

// ---- Buffs

class LC_SkillEffect_ActiveBuff : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_iBuffTypeID = kConfig.Int("BuffTypeID");
    m_fTotalLifeTime = kConfig.Float("Time");
    m_fProbability = kConfig.Float("Probability");
  }

  void DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override {
    if (!kDstUnit) return;
    if (m_fProbability < 1 && platform::gameRandom().real(0, 1) > m_fProbability) return;
    const uint32_t uiAttacherID = kSrcUnit ? kSrcUnit->m_uiID : LC_Helper::INVALID_ID;
    kDstUnit->ActiveBuff(m_iBuffTypeID, uiAttacherID, m_fTotalLifeTime, /*bForce=*/false);
  }

private:
  int m_iBuffTypeID = 0;
  float m_fTotalLifeTime = 0;
  float m_fProbability = 0;
};

std::span<const SkillEffectKind> UnitEffects() {
  static const SkillEffectKind KINDS[] = {
    SkillEffectKind::Of<LC_SkillEffect_DamageOnce>("DamageOnce"),
    SkillEffectKind::Of<LC_SkillEffect_DamageNoSrc>("DamageNoSrc"),
    SkillEffectKind::Of<LC_SkillEffect_PunchDown>("PunchDown"),
    SkillEffectKind::Of<LC_SkillEffect_PunchBack>("PunchBack"),
    SkillEffectKind::Of<LC_SkillEffect_RecoverHPFromCorpse>("RecoverHPFromCorpse"),
    SkillEffectKind::Of<LC_SkillEffect_RecoverHPByAttribute>("RecoverHPByAttribute"),
    SkillEffectKind::Of<LC_SkillEffect_RecoverHPDirect>("RecoverHPDirect"),
    SkillEffectKind::Of<LC_SkillEffect_ActiveBuff>("ActiveBuff")};
  return KINDS;
}

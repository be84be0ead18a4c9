// The effects that change a unit: its hit points, its footing, its buffs.
#pragma once

#include "battle/skills/effects/skill_effect.h"
#include "battle/skills/skill_enums.h"
#include "core/shared/protocol_enums.h"

// A share of the damage formula. Friends are spared unless one of the two is confused.
class LC_SkillEffect_DamageOnce : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  LC_SkillHelper::SkillDamageType m_eSkillDamageType{};
  LC_SkillHelper::SkillDamageElementType m_eSkillDamageElementType{};
  float m_fSkillDamageRate = 0;
};

// Needs no source, and spares nobody.
class LC_SkillEffect_DamageNoSrc : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  int m_iDamageValue = 0;
  float m_fDamagePercent = 0;  // of the target's maximum
};

class LC_SkillEffect_RecoverHPDirect : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  int m_iRecoverHP = 0;
};

// By an attribute of the source. It would revive a corpse: use it behind a filter for the living.
class LC_SkillEffect_RecoverHPByAttribute : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  float m_fRecoverEfficientcy = 0;
  int m_iMaxRecoverHP = 0;
  UnitAttributeType m_eAttributeType{};
};

// The source eats the target.
class LC_SkillEffect_RecoverHPFromCorpse : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  int m_iMaxRecoverHP = 0;
};

// Away from the effect's place, for targets up to a mass.
class LC_SkillEffect_PunchBack : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  float m_fMaxMass = 0;
  float m_fPunchForce_H = 0;
};

// The same, and off its feet.
class LC_SkillEffect_PunchDown : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  float m_fMaxMass = 0;
  float m_fPunchForce_H = 0, m_fPunchForce_V = 0;
};

class LC_SkillEffect_ActiveBuff : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  int m_iBuffTypeID = 0;
  float m_fTotalLifeTime = 0;
  float m_fProbability = 0;
};

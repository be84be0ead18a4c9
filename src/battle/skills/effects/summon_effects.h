// The effects that bring a unit onto the field. It fights on its source's side, as a reinforcement, for a time.
#pragma once

#include "battle/skills/effects/skill_effect.h"

// Whom a row summons, and for how long.
struct Summons {
  void Read(CellValues& kConfig);
  void Call(const LC_Actor_Unit& kSummoner, platform::Vec3 kPosition) const;

  int m_iSummonUnitTypeID = 0;
  float m_fSummonUnitLifeTime = 0;
};

class LC_SkillEffect_SummonDirect : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  Summons m_kSummons;
};

// In the place of the target's corpse.
class LC_SkillEffect_SummonFromCorpse : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  Summons m_kSummons;
};

// Paid with hit points, but never with the last one.
class LC_SkillEffect_SummonWithHP : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  int m_iHPCostValue = 0;
  Summons m_kSummons;
};

// The unit comes dead, and the time is its corpse's.
class LC_SkillEffect_SummonCorpse : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  Summons m_kSummons;
};

// A weaker double of the source, which never uses its manual skill.
class LC_SkillEfffect_Clone : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  int m_iCloneUnitAttributeRate = 0;
  float m_fCloneUnitLifeTime = 0;
};

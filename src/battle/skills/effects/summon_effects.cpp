// The effects that bring a unit onto the field. It fights on its source's side, as a reinforcement, for a time.
#include "battle/skills/effects/skill_effect.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/tables/cell_values.h"

using platform::Vec3;

namespace {

constexpr int ATTRIBUTE_RATE = 2000;

LC_Actor_Unit* SpawnReinforcement(int iUnitTypeID, const LC_Actor_Unit& kSummoner, Vec3 kPosition, int iAttributeRate,
                                  float fLifeTime) {
  const LC_Helper::UnitSpawnConfig kConfig{.m_eAttributeMode = LC_Helper::UnitSpawnConfig::AM_MANUL_ATTRIBUTERATE,
                                           .m_iManul_AttributeRate = iAttributeRate,
                                           .m_eFactionType = kSummoner.FactionType(),
                                           .m_eTagType = LC_Helper::UTT_UNIT_REINFORCE,
                                           .m_fLifeTime = fLifeTime};
  return LC_Helper::SpawnUnit(iUnitTypeID, kConfig, kPosition);
}

// Whom a row summons, and for how long.
struct Summons {
  void Read(CellValues& kConfig) {
    m_iSummonUnitTypeID = kConfig.Int("UnitTypeID");
    m_fSummonUnitLifeTime = kConfig.Float("UnitLifeTime");
  }

  // The spawn itself puts the unit into its state of birth.
  void Call(const LC_Actor_Unit& kSummoner, Vec3 kPosition) const {
    SpawnReinforcement(m_iSummonUnitTypeID, kSummoner, kPosition, ATTRIBUTE_RATE, m_fSummonUnitLifeTime);
  }

  int m_iSummonUnitTypeID = 0;
  float m_fSummonUnitLifeTime = 0;
};

}  // namespace

class LC_SkillEffect_SummonDirect : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override { m_kSummons.Read(kConfig); }

  void DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) override {
    if (kSrcUnit) m_kSummons.Call(*kSrcUnit, kEffectPosition);
  }

private:
  Summons m_kSummons;
};

// In the place of the target's corpse.
class LC_SkillEffect_SummonFromCorpse : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override { m_kSummons.Read(kConfig); }

  void DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override {
    if (kSrcUnit && TakeCorpse(kDstUnit)) m_kSummons.Call(*kSrcUnit, kDstUnit->Position());
  }

private:
  Summons m_kSummons;
};

// Paid with hit points, but never with the last one.
class LC_SkillEffect_SummonWithHP : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_iHPCostValue = kConfig.Int("HPCost");
    m_kSummons.Read(kConfig);
  }

  void DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) override {
    if (!kSrcUnit || m_iHPCostValue >= kSrcUnit->HP()) return;
    kSrcUnit->SetHP(kSrcUnit->HP() - m_iHPCostValue);
    m_kSummons.Call(*kSrcUnit, kEffectPosition);
  }

private:
  int m_iHPCostValue = 0;
  Summons m_kSummons;
};

// The unit comes dead, and the time is its corpse's.
class LC_SkillEffect_SummonCorpse : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override { m_kSummons.Read(kConfig); }

  void DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) override {
    if (!kSrcUnit) return;
    LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->CreateUnit(
      m_kSummons.m_iSummonUnitTypeID, kSrcUnit->FactionType(), LC_Helper::UTT_UNIT_REINFORCE);
    if (!kUnit) return;
    kUnit->InitAttributeFromManulAttributeRate(ATTRIBUTE_RATE);  // of which its eater gets a share
    kUnit->InitVisibleData();
    kUnit->Movement()->SetCurrentLocation(kEffectPosition);
    kUnit->Movement()->Stop();
    LC_Helper::SwitchUnitAI(*kUnit, /*bOpen=*/true);
    kUnit->SetHP(0);
    kUnit->SetCorpseRemainTime(m_kSummons.m_fSummonUnitLifeTime);
  }

private:
  Summons m_kSummons;
};

// A weaker double of the source, which never uses its manual skill.
class LC_SkillEfffect_Clone : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_iCloneUnitAttributeRate = kConfig.Int("AttributeRate");
    m_fCloneUnitLifeTime = kConfig.Float("UnitLifeTime");
  }

  void DoEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) override {
    if (!kSrcUnit) return;
    LC_Actor_Unit* kClone = SpawnReinforcement(kSrcUnit->m_iUnitTypeID, *kSrcUnit, kEffectPosition,
                                               m_iCloneUnitAttributeRate, m_fCloneUnitLifeTime);
    if (!kClone) return;
    kClone->InitAttributeFromOtherUnit(*kSrcUnit);
    kClone->InitAttributeBaseRate(m_iCloneUnitAttributeRate);
    kClone->FullHP();
    kClone->SetAutoUseManulSkill(false);
  }

private:
  int m_iCloneUnitAttributeRate = 0;
  float m_fCloneUnitLifeTime = 0;
};

std::span<const SkillEffectKind> SummonEffects() {
  static const SkillEffectKind KINDS[] = {SkillEffectKind::Of<LC_SkillEffect_SummonFromCorpse>("SummonFromCorpse"),
                                          SkillEffectKind::Of<LC_SkillEffect_SummonDirect>("SummonDirect"),
                                          SkillEffectKind::Of<LC_SkillEffect_SummonCorpse>("SummonCorpse"),
                                          SkillEffectKind::Of<LC_SkillEffect_SummonWithHP>("SummonWithHP"),
                                          SkillEffectKind::Of<LC_SkillEfffect_Clone>("Clone")};
  return KINDS;
}

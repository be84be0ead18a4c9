// The five kinds of buffs, as the column _kProtoType names them.
#pragma once

#include "battle/skills/skill_enums.h"
#include "battle/units/actor/attributes.h"
#include "battle/units/buffs/buff.h"

#include <vector>

// "MAX_HP=100|500": for each attribute a flat value, and a share of the sum in 1/10000, here 5 %. For creatures only,
// even when forced.
class LC_Buff_ChangeAttribute : public LC_BuffBase {
public:
  bool InitLogic(const Row& kRow) override;
  bool CanActiveBuff(const LC_Actor_Unit& kBuffOwner, uint32_t) const override;
  void StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) override;
  void EndLogic(LC_Actor_Unit& kBuffOwner) override;

private:
  LC_ActorAttribute_AppendMap m_kAttributeAppendMap;
};

// Damage in steps, whose size is fixed at the start. It leaves the unit's last damage source as it is.
class LC_Buff_Dot : public LC_BuffBase {
public:
  bool InitLogic(const Row& kRow) override;
  void StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) override;
  void UpdateLogic(LC_Actor_Unit& kBuffOwner, double fCurrentTime) override;

private:
  LC_SkillHelper::SkillDamageType m_eConfig_DamageType{};
  LC_SkillHelper::SkillDamageElementType m_eSkillDamageElementType{};
  float m_fConfig_DamageRate = 0, m_fConfig_DamageStepTime = 0;
  int m_iConfig_VisibleSkillEffectID = 0;
  int m_iFinalDamageCount = 0;
  double m_fLastDamageTime = 0;
};

// Heals in steps: its owner, or with a radius all living friends around.
class LC_Buff_RecoverHP : public LC_BuffBase {
public:
  bool InitLogic(const Row& kRow) override;
  void StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) override;
  void UpdateLogic(LC_Actor_Unit& kBuffOwner, double fCurrentTime) override;

private:
  void _recover(LC_Actor_Unit& kUnit) const;
  float m_fConfig_RecoverStepTime = 0;
  int m_iConfig_RecoverValue = 0;
  float m_fConfig_RecoverPercent = 0;  // a fraction of the maximum
  float m_fConfig_RecoverRadius = 0;
  int m_iConfig_VisibleSkillEffectID = 0;
  std::vector<LC_Actor_Unit*> m_kNearbyUnitsList;
  double m_fLastRecoverTime = 0;
};

// A flag is one bit: the first of two buffs that ends clears it.
class LC_Buff_SetSkillBuffFlag : public LC_BuffBase {
public:
  bool InitLogic(const Row& kRow) override;
  bool CanActiveBuff(const LC_Actor_Unit& kBuffOwner, uint32_t) const override;
  void StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) override;
  void EndLogic(LC_Actor_Unit& kBuffOwner) override;

private:
  LC_SkillHelper::SkillBuffFlag m_eBuffFlag{};
};

class LC_Buff_ShapeShift : public LC_BuffBase {
public:
  void StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) override;
  void EndLogic(LC_Actor_Unit& kBuffOwner) override;
};

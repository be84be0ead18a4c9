/*
 * Computes damage from attack and defence values and applies effects, found by their id, to one
 * target or to several. Both ways of applying look the effect up, log a missing one, and then pass
 * through Apply, which checks the units immediately before the effect runs. That check matters
 * because an effect can kill, and a death can remove units that are still waiting in the caller's
 * list.
 */
#include "battle/skills/damage_and_effects.h"

#include "battle/skills/effects/skill_effect_manager.h"
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/complaints.h"

#include <algorithm>
#include <string>

PLATFORM_FUNCTIONS(LC_SkillHelper, DoSkillEffect)

using platform::Vec3;

namespace LC_SkillHelper {

namespace {

int _getAttribte_Att(const LC_Actor_Unit& kUnit, SkillDamageType eDamageType) {
  switch (eDamageType) {
    case DT_PHYSICS_MELEE: return kUnit.GetUnitAttribute(UAT_ATT_PHYSICS_MELEE);
    case DT_PHYSICS_RANGE: return kUnit.GetUnitAttribute(UAT_ATT_PHYSICS_RANGE);
    case DT_MAGIC: return kUnit.GetUnitAttribute(UAT_ATT_MAGIC);
    // Other damage types count as an attack of 0, which ComputeDamage still raises to 1 damage.
    default: return 0;
  }
}

int _getAttribute_Def(const LC_Actor_Unit& kUnit, SkillDamageType eDamageType) {
  switch (eDamageType) {
    case DT_PHYSICS_MELEE: return kUnit.GetUnitAttribute(UAT_DEF_PHYSICS_MELEE);
    case DT_PHYSICS_RANGE: return kUnit.GetUnitAttribute(UAT_DEF_PHYSICS_RANGE);
    case DT_MAGIC: return kUnit.GetUnitAttribute(UAT_DEF_MAGIC);
    default: return 0;
  }
}

LC_SkillEffect_Base* FindEffectOrLog(int iSkillEffctTypeID) {
  LC_SkillEffect_Base* kEffect = LC_SkillEffectManager::Instance()->FindSkillEffect(iSkillEffctTypeID);
  if (!kEffect) RD_Helper::LogErrorOnce("Can't Find SkillEffect ", std::to_string(iSkillEffctTypeID));
  return kEffect;
}

// A death may end the fight, and all units are back in their pools before the next effect is applied.
bool HasLeftTheField(const LC_Actor_Unit* kUnit) {
  // No unit at all does not count as having left, since effects may go without source or target.
  // The pointer is compared because the manager may know the id no longer, or know another object
  // by it.
  return kUnit && LC_ActorManager_Unit::Instance()->FindUnit(kUnit->m_uiID) != kUnit;
}

void Apply(LC_SkillEffect_Base& kEffect, Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) {
  // Asked anew for each target, as the effect on the one before may have changed the field.
  if (HasLeftTheField(kSrcUnit) || HasLeftTheField(kDstUnit)) return;
  kEffect.DoEffect(kEffectPosition, kSrcUnit, kDstUnit);
}

}  // namespace

int ComputeDamage(int iAttack, int iDefence) {
  // Squared in 64 bits: an attack of 50000 gives 2.5 billion, more than an int holds.
  const float fSquare = static_cast<float>(int64_t{iAttack} * iAttack);
  // A defence below 1 counts as 1, which also rules out division by zero. Attack 30 against
  // defence 40 gives 900 / 40 = 22.5, so 22; attack 5 against 100 gives 0.25, so 1.
  return platform::cut<int>(std::max(fSquare / static_cast<float>(std::max(iDefence, 1)), 1.0f));
}

int ComputeDamageBase(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, SkillDamageType eDamageType) {
  return ComputeDamage(_getAttribte_Att(kSrcUnit, eDamageType), _getAttribute_Def(kDstUnit, eDamageType));
}

void DoSkillEffect(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit, int iSkillEffctTypeID) {
  if (LC_SkillEffect_Base* kEffect = FindEffectOrLog(iSkillEffctTypeID))
    Apply(*kEffect, kEffectPosition, kSrcUnit, kDstUnit);
}

void DoSkillEffectToMultiDst(Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit,
                             const std::vector<LC_Actor_Unit*>& kDstUnits, int iSkillEffctTypeID) {
  // Looked up once for the whole list; an unknown id ends here before a target is touched.
  LC_SkillEffect_Base* kEffect = FindEffectOrLog(iSkillEffctTypeID);
  if (!kEffect) return;
  for (LC_Actor_Unit* kDstUnit : kDstUnits) Apply(*kEffect, kEffectPosition, kSrcUnit, kDstUnit);
}

}  // namespace LC_SkillHelper

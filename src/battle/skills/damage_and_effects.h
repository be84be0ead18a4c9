// The damage formula, and the two ways to apply a row of the skill-effect table. Skills, projectiles, buffs and the
// heroes' scripts all act on units through these.
#pragma once

#include "battle/skills/skill_enums.h"
#include "platform/ground/basics/mathematics.h"

#include <vector>

class LC_Actor_Unit;

namespace LC_SkillHelper {

// The attack squared, over the defence: at least 1, without its fraction.
int ComputeDamage(int iAttack, int iDefence);
int ComputeDamageBase(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, SkillDamageType eDamageType);
// Elements and resistances play no part in the game.
inline float ComputeDamageElementRate(const LC_Actor_Unit&, const LC_Actor_Unit&, SkillDamageElementType) { return 1; }

// Source and target may be none: a kind of effect that needs them then does nothing.
void DoSkillEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit,
                   int iSkillEffctTypeID);
void DoSkillEffectToMultiDst(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit,
                             const std::vector<LC_Actor_Unit*>& kDstUnits, int iSkillEffctTypeID);

}  // namespace LC_SkillHelper

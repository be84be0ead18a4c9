#include "battle/skills/skill_helper.h"

#include <algorithm>
#include <cstdint>

using platform::Vec3;

namespace LC_SkillHelper {

int ComputeDamage(int iAttack, int iDefence) {
  const float fSquare = static_cast<float>(int64_t{iAttack} * iAttack);
  return platform::cut<int>(std::max(fSquare / static_cast<float>(std::max(iDefence, 1)), 1.0f));
}

// PENDING(skills)
int ComputeDamageBase(const LC_Actor_Unit&, const LC_Actor_Unit&, SkillDamageType) { return 1; }
void DoSkillEffect(Vec3, LC_Actor_Unit*, LC_Actor_Unit*, int) {}
void DoSkillEffectToMultiDst(Vec3, LC_Actor_Unit*, const std::vector<LC_Actor_Unit*>&, int) {}

}  // namespace LC_SkillHelper

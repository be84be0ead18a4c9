/*
 * Finds the units inside a strike's areas, filters them, draws at most the allowed number and
 * applies the effects to them. The list of targets lives in shared storage that is moved out for a
 * strike and moved back at its end. Smaller helpers apply several effects to one target and work
 * out positions.
 */
#include "battle/skills/effects/area_strike.h"

#include "battle/skills/damage_and_effects.h"
#include "battle/units/actor/actor.h"
#include "battle/units/rules/unit_filters.h"
#include "core/helpers/lists.h"
#include "platform/ground/system/singles.h"

using platform::Vec3;

namespace LC_SkillHelper {

namespace {

// Lent to one strike at a time; a strike inside a strike finds it gone and gets its own.
struct TargetMemory {
  std::vector<LC_Actor_Unit*> m_kUnits;
};

}  // namespace

void StrikeAreas(Vec3 kEffectPosition, LC_Actor_Unit& kSrcUnit, const AreaStrike& kStrike) {
  std::vector<LC_Actor_Unit*>& kMemory = platform::single<TargetMemory>().m_kUnits;
  std::vector<LC_Actor_Unit*> kTargets = LC_Helper::LockUnitByCollisions(kStrike.m_kAreas, std::move(kMemory));
  kTargets = LC_Helper::FilterUnitList(kSrcUnit, std::move(kTargets), kStrike.m_kUnitFilterIDs);
  // Drawn after filtering, so that units the filter rejects take no places.
  kTargets = UT_Helper::RandomPickList(std::move(kTargets), kStrike.m_iMaxUnitCount);
  for (int iEffectID : kStrike.m_kEffectIDs) DoSkillEffectToMultiDst(kEffectPosition, &kSrcUnit, kTargets, iEffectID);
  // Given back only now, because the effects read the targets until here; it replaces whatever a
  // strike inside this one left behind.
  kMemory = std::move(kTargets);
}

void DoSkillEffects(Vec3 kEffectPosition, LC_Actor_Unit& kSrcUnit, LC_Actor_Unit* kDstUnit,
                    const std::vector<int>& kEffectIDs) {
  for (int iEffectID : kEffectIDs) DoSkillEffect(kEffectPosition, &kSrcUnit, kDstUnit, iEffectID);
}

Vec3 MiddleOf(const LC_Actor_Unit& kUnit) { return kUnit.Position() + Vec3{0, kUnit.Height() * 0.5f, 0}; }

Vec3 ScatterOnGround(Vec3 kCentre, float fRadius) {
  // Dropping the height flattens the ball, which is thickest over its middle, so points gather
  // near the centre. With radius 2, (0.5, 0.7, -0.5) becomes an offset of (1, 0, -1).
  const Vec3 kInBall = platform::gameRandom().inBall();
  return kCentre + Vec3{kInBall.x, 0, kInBall.z} * fRadius;
}

}  // namespace LC_SkillHelper

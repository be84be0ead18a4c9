// How skills, blasts and traps bring several effects to their targets.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/reference.h"

#include <vector>

class LC_Actor_Unit;
class RD_ShapeHelperBase;

namespace LC_SkillHelper {

struct AreaStrike {
  const std::vector<platform::Ref<RD_ShapeHelperBase>>& m_kAreas;
  const std::vector<int>& m_kUnitFilterIDs;
  int m_iMaxUnitCount;  // of more units that pass, so many are drawn
  const std::vector<int>& m_kEffectIDs;
};

// The targets are sought once; then each effect goes to all of them before the next.
void StrikeAreas(platform::Vec3 kEffectPosition, LC_Actor_Unit& kSrcUnit, const AreaStrike& kStrike);

// One effect after the other, to one target or to none.
void DoSkillEffects(platform::Vec3 kEffectPosition, LC_Actor_Unit& kSrcUnit, LC_Actor_Unit* kDstUnit,
                    const std::vector<int>& kEffectIDs);

platform::Vec3 MiddleOf(const LC_Actor_Unit& kUnit);  // at half its height: where it is hit

// Up to the radius from the centre, on its level, and more often near it.
platform::Vec3 ScatterOnGround(platform::Vec3 kCentre, float fRadius);

}  // namespace LC_SkillHelper

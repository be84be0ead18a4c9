// Kinds of damage and what buffs do to a unit, by the names that the tables use.
#pragma once

#include <boost/describe.hpp>

namespace LC_SkillHelper {

// Which attack meets which defence.
enum SkillDamageType : int { DT_NONE, DT_PHYSICS_MELEE, DT_PHYSICS_RANGE, DT_MAGIC };
BOOST_DESCRIBE_ENUM(SkillDamageType, DT_NONE, DT_PHYSICS_MELEE, DT_PHYSICS_RANGE, DT_MAGIC)

enum SkillDamageElementType : int { DET_NONE, DET_ICE, DET_FIRE, DET_THUNDER, DET_POISON };
BOOST_DESCRIBE_ENUM(SkillDamageElementType, DET_NONE, DET_ICE, DET_FIRE, DET_THUNDER, DET_POISON)

// Bits of a unit's flag word.
enum SkillBuffFlag : int {
  SBF_NONE = 0,
  SBF_DIZZ = 1,
  SBF_SLEEP = 2,
  SBF_CANT_FLY = 4,
  SBF_SCARE = 8,
  SBF_SHAPESHIFT = 16,
  SBF_CHAOS = 32
};
BOOST_DESCRIBE_ENUM(SkillBuffFlag, SBF_NONE, SBF_DIZZ, SBF_SLEEP, SBF_CANT_FLY, SBF_SCARE, SBF_SHAPESHIFT, SBF_CHAOS)

}  // namespace LC_SkillHelper

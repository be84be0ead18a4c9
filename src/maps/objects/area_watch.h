// How map objects look for units in an area.
#pragma once

#include "battle/units/registry/unit_registry.h"

class RD_ShapeHelperBase;

class AreaWatch {
public:
  // The oldest living unit of that group whose body touches the area and that is accepted.
  LC_Actor_Unit* FindLiving(RD_ShapeHelperBase& kArea, LC_Helper::FactionGroupType eGroup,
                            const LC_ActorManager_Unit::FastLockInShapeValidator& kAccepts);

private:
  UnitList m_kCache_ActorUnitList;
};

/*
 * Finds one living unit in an area by asking the unit registry for at most a single match.
 */
#include "maps/objects/area_watch.h"

#include "battle/units/actor/actor.h"
#include "presentation/ground/area_shapes.h"

LC_Actor_Unit* AreaWatch::FindLiving(RD_ShapeHelperBase& kArea, LC_Helper::FactionGroupType eGroup,
                                     const LC_ActorManager_Unit::FastLockInShapeValidator& kAccepts) {
  // An area without shape data counts as empty.
  const UT_ShapeBase* kShape = kArea.GetShapeData();
  if (!kShape) return nullptr;
  // Emptied first, so a unit from an earlier query can't be returned.
  m_kCache_ActorUnitList.clear();
  LC_ActorManager_Unit::Instance()->LockInShape_NoGC(
    *kShape, m_kCache_ActorUnitList, eGroup, /*iLockMaxCount=*/1,
    [&kAccepts](const LC_Actor_Unit& kUnit) { return !kUnit.Dead() && kAccepts(kUnit); });
  return m_kCache_ActorUnitList.empty() ? nullptr : m_kCache_ActorUnitList.front();
}

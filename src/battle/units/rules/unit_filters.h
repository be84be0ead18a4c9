// Whom a skill or a projectile may hit: the units in its areas that pass one of its rows of the filter table. An empty
// list of filters lets nobody pass; an unknown id is logged and left out.
#pragma once

#include "core/tables/unit_tables.h"
#include "platform/ground/objects/reference.h"

#include <vector>

class LC_Actor_Unit;
class RD_ShapeHelperBase;

namespace LC_Helper {

using UnitFilterRow = CF_UnitFilterConfig::DataEntry;
using ShapeList = std::vector<platform::Ref<RD_ShapeHelperBase>>;

// A confused unit is the foe of all but itself.
bool AreFoes(const LC_Actor_Unit& kOne, const LC_Actor_Unit& kOther);

bool FilterUnit(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, const UnitFilterRow& kRow);
bool FilterUnit(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit,
                const std::vector<const UnitFilterRow*>& kRows);
bool FilterUnit(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, const std::vector<int>& kFilterIDList);

// Those that pass, in their order. A list that is moved in comes back without an allocation.
std::vector<LC_Actor_Unit*> FilterUnitList(const LC_Actor_Unit& kSrcUnit, std::vector<LC_Actor_Unit*> kDstUnitList,
                                           const std::vector<int>& kUnitFilterIDList);

// Each unit once, corpses too, in the order found. The result takes over the memory of a list that is moved in.
std::vector<LC_Actor_Unit*> LockUnitByCollisions(const ShapeList& kCollisions,
                                                 std::vector<LC_Actor_Unit*> kMemory = {});

}  // namespace LC_Helper

// The row of a unit type, for those who have to report that it is missing.
#pragma once

#include "core/tables/unit_tables.h"

const CF_UnitConfig::DataEntry* NeedUnitRow(int iUnitTypeID);  // none is logged

/*
 * Finds a unit type's row in the loaded tables, logging the id and returning null if missing.
 */
#include "core/tables/unit_row.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"

const CF_UnitConfig::DataEntry* NeedUnitRow(int iUnitTypeID) {
  const auto* kRow = LC_DBManager::Instance()->m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kRow) GS_Debug::LogError("Can't find unit config ", iUnitTypeID);
  return kRow;
}

// What the lists of a result know of one unit type of the fight on show.
#pragma once

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "ui/battle/shown_logic.h"

// Without its row or a fight there is no record; a record that is missing is logged.
struct FoughtUnitType {
  explicit FoughtUnitType(int iUnitTypeID) : m_kRow(Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID)) {
    const LC_MapLogicBase* kLogic = ShownMapLogic();
    if (!m_kRow || !kLogic) return;
    m_kRecord = kLogic->GetTroopRecordEntry(iUnitTypeID);
    if (!m_kRecord) GS_Debug::LogError("Can't find troop record entry ", iUnitTypeID);
  }

  const CF_UnitConfig::DataEntry* m_kRow;
  std::shared_ptr<const LC_TroopRecordEntry> m_kRecord;
};

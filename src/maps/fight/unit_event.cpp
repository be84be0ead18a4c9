/*
 * Takes the race from the type's table row, not the event.
 */
#include "maps/fight/unit_event.h"

#include "core/tables/game_data.h"

bool UnitEvent::IsCreature() const {
  const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(m_iUnitTypeID);
  return kRow && LC_Helper::IsRace_Creature(kRow->_iRaceType);
}

/*
 * Ties a list cell to one unit type: it starts the watch on that type's counter, checks both
 * tables, and then draws the emblem and the count.
 */
#include "ui/framework/widgets/counted_unit.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_CountedUnit)

void UI_CountedUnit::_showUnit(int iUnitTypeID, LC_SemaphoreManager::SemaphoreTag eCounter) {
  constexpr float POLL_SECONDS = 0.2f;
  m_iUnitTypeID = iUnitTypeID;
  m_kWatch.Start(POLL_SECONDS).Add(eCounter, iUnitTypeID);
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return;
  if (!Tables().m_kCSVFormulaConfig.ContainsID(iUnitTypeID))
    return GS_Debug::LogError("Can't Find Formula Config ", iUnitTypeID);
  m_kEmblem->Show(*kUnit);
  // The watch reports only later changes, so the first count is written here.
  _refreshUI();
}

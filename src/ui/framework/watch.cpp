/*
 * Collects the change counters that a widget depends on and asks them together. Filling a widget
 * starts the watch, which drops the earlier keys, and then adds the new ones.
 */
#include "ui/framework/watch.h"

#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_Watching)

UI_Watch& UI_Watch::Start(float fInterval) {
  m_kSemaphores.clear();
  m_kTimer.Init(fInterval);
  m_bStarted = true;
  return *this;
}

UI_Watch& UI_Watch::Add(LC_SemaphoreManager::SemaphoreTag eTag, int iID) {
  m_kSemaphores.emplace_back(eTag, iID);
  return *this;
}

UI_Watch& UI_Watch::AddOwned(const ContentList& kContents) {
  for (const ContentVector& kContent : kContents) {
    // x is the kind and y the type ID. Other kinds add no key.
    if (kContent->x() == VT_CASH) Add(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, kContent->y());
    if (kContent->x() == VT_UNIT) Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, kContent->y());
    if (kContent->x() == VT_ITEM) Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, kContent->y());
  }
  return *this;
}

void UI_Watch::Stop() {
  m_kSemaphores.clear();
  m_bStarted = false;
}

bool UI_Watch::TakeChanges() {
  bool bChanged = false;
  // Unlike ||, this still calls Check on the remaining keys once one has changed.
  for (LC_Semaphore& kSemaphore : m_kSemaphores) bChanged |= kSemaphore.Check();
  return bChanged;
}

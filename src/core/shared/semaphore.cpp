/*
 * Lets code ask whether something was marked as changed since it last looked. The manager keeps a
 * version for each key of a tag and two IDs; a semaphore holds the version it saw last, and a
 * difference means a change.
 */
#include "core/shared/semaphore.h"

#include "core/helpers/manager.h"
#include "core/shared/time_manager.h"

LC_SemaphoreManager* LC_SemaphoreManager::Instance() { return TheManager<LC_SemaphoreManager>(); }

// Taking over the present version makes earlier marks count as seen.
void LC_SemaphoreManager::InitSemaphoreVersion(LC_Semaphore& kSemaphore) const {
  const auto kFound = m_kSemaphoreVersionMap.find(kSemaphore.m_kKey);
  kSemaphore.m_iVersion = kFound == m_kSemaphoreVersionMap.end() ? 0 : kFound->second;
}

bool LC_SemaphoreManager::CheckSemaphoreVersion(LC_Semaphore& kSemaphore, bool bUpdate) const {
  const auto kFound = m_kSemaphoreVersionMap.find(kSemaphore.m_kKey);
  // With 3 in the map and 2 held the answer is yes; if bUpdate is set, 3 is taken over and the
  // next check says no, otherwise the change stays pending.
  if (kFound == m_kSemaphoreVersionMap.end() || kFound->second == kSemaphore.m_iVersion) return false;
  if (bUpdate) kSemaphore.m_iVersion = kFound->second;
  return true;
}

void LC_Helper::MarkSemaphore(LC_SemaphoreManager::SemaphoreTag eTag, int ID1, int ID2) {
  LC_SemaphoreManager::Instance()->MarkSemaphore({eTag, ID1, ID2});
}

LC_Semaphore::LC_Semaphore(LC_SemaphoreManager::SemaphoreTag eTag, int ID1, int ID2) : m_kKey{eTag, ID1, ID2} {
  if (eTag != LC_SemaphoreManager::ST_NONE) Init();
}

void LC_Semaphore::Init() { LC_SemaphoreManager::Instance()->InitSemaphoreVersion(*this); }

bool LC_Semaphore::Check(bool bUpdateVersion) {
  if (m_bLock) {
    // Locked at 10 for 0.5, it says no up to and including 10.5 and then frees itself. The version
    // is not touched meanwhile, so a change during the lock is reported afterwards.
    if (UT_TimeManager::ProcessTime() <= m_fLockStartTime + m_fLockValidTime) return false;
    UnLock();
  }
  return LC_SemaphoreManager::Instance()->CheckSemaphoreVersion(*this, bUpdateVersion);
}

void LC_Semaphore::Lock(float fLockValidTime) {
  m_bLock = true;
  m_fLockStartTime = UT_TimeManager::ProcessTime();
  m_fLockValidTime = fLockValidTime;
}

void LC_Semaphore::UnLock() {
  m_bLock = false;
  m_fLockStartTime = m_fLockValidTime = 0;
}

void LC_SemaphoreGroup::InitAllSemaphore() {
  for (LC_Semaphore* kSemaphore : m_kSemaphoreList) kSemaphore->Init();
}

bool LC_SemaphoreGroup::Check(bool bUpdateVersion) {
  // Stops at the first change, so with bUpdateVersion set two changed members give yes on two
  // calls.
  for (LC_Semaphore* kSemaphore : m_kSemaphoreList)
    if (LC_SemaphoreManager::Instance()->CheckSemaphoreVersion(*kSemaphore, bUpdateVersion)) return true;
  return false;
}

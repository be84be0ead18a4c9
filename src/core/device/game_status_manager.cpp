/*
 * Takes new figures at each UpdateLogic and keeps them for the getters. Memory and unit count
 * change with every call, while the frame rate is an average that changes only when its interval
 * has run out.
 */
#include "core/device/game_status_manager.h"

#include "battle/units/registry/unit_registry.h"
#include "core/helpers/manager.h"
#include "platform/ground/system/device.h"
#include "platform/ground/system/game_clock.h"

UT_GameStatusManager* UT_GameStatusManager::Instance() { return TheManager<UT_GameStatusManager>(); }

void UT_GameStatusManager::Init() {
  m_fFPSAccumTime = 0;
  m_iFPSAccumFrames = 0;
  // Also called at the end of each interval to begin the next. The last rate is left alone, so
  // readers keep a value meanwhile.
  m_fFPSTimeLeft = m_fFPSUpdateInterval;
}

void UT_GameStatusManager::UpdateLogic() {
  _updateFPS();
  _updateMemory();
  m_iCurrentMiscInfo_UnitCount = LC_ActorManager_Unit::Instance()->GetAllUnitsCount();
}

// In real time, so that the rate holds at every game speed.
void UT_GameStatusManager::_updateFPS() {
  const float fFrameTime = platform::realFrameTime();
  m_fFPSTimeLeft -= fFrameTime;
  m_fFPSAccumTime += fFrameTime;
  ++m_iFPSAccumFrames;
  if (m_fFPSTimeLeft > 0) return;
  // Divides by the time really passed, which may exceed the interval: 30 frames in 1.2 seconds are
  // a rate of 25.
  m_iCurrentFPS = platform::cut<int>(static_cast<float>(m_iFPSAccumFrames) / m_fFPSAccumTime);
  Init();
}

void UT_GameStatusManager::_updateMemory() {
  const platform::Device::Memory kMemory = platform::device().memory();
  const auto millions = [](int64_t llBytes) { return static_cast<int>(llBytes / 1'000'000); };
  // With 300 million bytes resident, 100 shared and 450 of data, managed is 200, total 300 and
  // unused 250.
  const int64_t llManaged = kMemory.resident - kMemory.shared;
  m_iCurrentMemeory_Managed = millions(llManaged);
  m_iCurrentMemeory_Total = millions(kMemory.resident);
  m_iCurrentMemeory_Unused = millions(kMemory.data - llManaged);
}

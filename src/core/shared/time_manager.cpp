/*
 * Adds up the steps of the engine time to the process time, and reckons the system time from the
 * value last set plus the process time since then. A timer on that same process time starts a
 * synchronisation at intervals: without a server the device clock is taken at once, with one a
 * message asks for the time.
 */
#include "core/shared/time_manager.h"

#include "core/main/game_main.h"
#include "online/server/network_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/calendar.h"
#include "platform/ground/system/game_clock.h"

PLATFORM_CLASS(UT_TimeManager)

namespace {
constexpr float SYNC_INTERVAL = 5;
uint64_t DeviceSeconds() { return static_cast<uint64_t>(platform::localNow() / platform::ticksPerSecond); }
}  // namespace

// The last engine time becomes 0 as well, so the next frame adds the whole time since launch.
void UT_TimeManager::Init() {
  m_fProcessTime = m_fLastRealTime = m_fLastSyncSystemTimeTime = 0;
  m_ullSystemTime = 0;
  // The timer starts from the process time, so that has to be zeroed before.
  m_kTimer_SyncServerTime.Init(SYNC_INTERVAL);
  const GameMain* kMain = GameMain::Instance();
  if (kMain && kMain->m_eGameMode == GameMain::GM_WITHSERVER) return;
  m_ullSystemTime = DeviceSeconds();
}

void UT_TimeManager::frameBegin() {
  const double fEngineTime = platform::gameTime();
  const double fStep = fEngineTime - m_fLastRealTime;
  m_fLastRealTime = fEngineTime;
  // An engine clock that went back adds nothing, but its time is kept: readings of 10, 4 and 5 add
  // only the 1 from 4 to 5.
  if (fStep <= 0) return;
  m_fProcessTime += fStep;
  if (m_kTimer_SyncServerTime.IsExpire()) _synchronise();
}

void UT_TimeManager::_synchronise() {
  const GameMain* kMain = GameMain::Instance();
  if (!kMain) return;
  if (kMain->m_eGameMode != GameMain::GM_WITHSERVER) return SetSystemrTime(DeviceSeconds());
  const LC_StateMachine_Base* kFlow = kMain->StateMachine();
  // Outside of play nothing is sent, and the timer, already restarted, comes back after a full
  // interval.
  if (kFlow && kFlow->CurrentStateType() == LC_StateDefine::ST_GAME_PLAY)
    NW_NetworkManager::Instance()->SendMessageToGameServer("sync_servertime", {});
}

uint64_t UT_TimeManager::GetSystemTime() const {
  // A value of 1000 set at process time 20 reads as 1003 at 23.
  const float fPassed = m_fProcessTime - m_fLastSyncSystemTimeTime;
  return fPassed >= 1 ? m_ullSystemTime + platform::cut<uint64_t>(fPassed) : m_ullSystemTime;
}

void UT_TimeManager::SetSystemrTime(uint64_t ullServerTime) {
  m_ullSystemTime = ullServerTime;
  m_fLastSyncSystemTimeTime = m_fProcessTime;
}

int64_t UT_TimeManager::GetDateTimeTick() const { return platform::localNow(); }
std::string UT_TimeManager::GetClientTime(const std::string& kFormat) const {
  return platform::formatLocal(platform::localNow(), kFormat);
}
std::string UT_TimeManager::GetClientGMTTime() const { return platform::formatUtc(); }

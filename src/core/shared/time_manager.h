// The game clock and the timers that run on it. The process time counts seconds of game time: it never goes back,
// stands still at game speed 0, and is the same for everything within one frame. The system time counts whole
// seconds of local time since the year 1, as saved data hold it; between two synchronisations it follows the process
// time.
#pragma once

#include "platform/ground/objects/component.h"

#include <cstdint>
#include <string>
#include <string_view>

// Expires once for each interval that has passed when it is asked; missed intervals are not caught up.
class UT_Timer {
public:
  void Init(float fExpireTime);
  bool IsExpire();
  void Reset();
  float GetUnExpirePercent() const;  // the part of the interval that has passed
private:
  float m_fExpireTime = 0.2f;
  double m_fLastExpireTime = 0;
};

class UT_TimeManager : public platform::Component {
public:
  static UT_TimeManager* Instance() { return ms_kInstance; }
  static double ProcessTime() { return ms_kInstance ? ms_kInstance->m_fProcessTime : 0; }  // 0 without a clock

  void Init();
  double GetProcessTime() const { return m_fProcessTime; }
  uint64_t GetSystemTime() const;
  void SetSystemrTime(uint64_t ullServerTime);
  int64_t GetDateTimeTick() const;
  std::string GetClientTime(const std::string& kFormat) const;
  std::string GetClientGMTTime() const;

  void created() override { ms_kInstance = this; }
  void destroyed() override {
    if (ms_kInstance == this) ms_kInstance = nullptr;
  }
  void frameBegin() override;

private:
  void _synchronise();
  static inline UT_TimeManager* ms_kInstance = nullptr;  // of the present scene; timers read it all the time
  double m_fProcessTime = 0;
  double m_fLastRealTime = 0;
  uint64_t m_ullSystemTime = 0;
  double m_fLastSyncSystemTimeTime = 0;
  UT_Timer m_kTimer_SyncServerTime;

  BOOST_DESCRIBE_CLASS(UT_TimeManager, (platform::Component),
                       (Instance, GetProcessTime, GetSystemTime, GetDateTimeTick, GetClientTime), (), ())
};

inline void UT_Timer::Init(float fExpireTime) {
  m_fExpireTime = fExpireTime;
  Reset();
}

inline bool UT_Timer::IsExpire() {
  const double fNow = UT_TimeManager::ProcessTime();
  if (fNow < m_fLastExpireTime + m_fExpireTime) return false;
  m_fLastExpireTime = fNow;
  return true;
}

inline void UT_Timer::Reset() { m_fLastExpireTime = UT_TimeManager::ProcessTime(); }

inline float UT_Timer::GetUnExpirePercent() const {
  if (m_fExpireTime == 0) return 1;
  const float fPart = (UT_TimeManager::ProcessTime() - m_fLastExpireTime) / m_fExpireTime;
  return fPart < 0 ? 0 : fPart > 1 ? 1 : fPart;
}

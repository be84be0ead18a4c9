// Nesting stopwatches for named stretches of code. What runs inside a profiled stretch counts as its children's time.
//
//   const auto kPart = UT_ProfilerFactory::GetAndStartProfiler("Find targets");      // until kPart->Stop()
//   UT_ProfilerFactory::DumpProfilerInfo(0.5, true);
#pragma once

#include <chrono>
#include <string>

class UT_StopwatchProfiler {
public:
  explicit UT_StopwatchProfiler(std::string kName = {}) : m_kStopWatchName(std::move(kName)) {}
  void Start();
  void Stop();
  void Dispose() { Stop(); }
  void ForceStop();  // whatever its nesting level
  void Reset();

  const std::string& Name() const { return m_kStopWatchName; }
  double ElapsedMilliseconds() const;
  double ElapsedMillisecondsSelf() const { return ElapsedMilliseconds() - m_dChildrenElapsedMilliseconds; }
  int NumberOfCalls() const { return m_iNumberOfCalls; }

private:
  using Clock = std::chrono::steady_clock;
  void _stopWatch();
  void _leaveStack();

  std::string m_kStopWatchName;
  Clock::duration m_kElapsed{};  // of all finished stretches
  Clock::time_point m_kStarted;
  bool m_bRunning = false;
  int m_iNestingLevel = 0;
  double m_dChildrenElapsedMilliseconds = 0;
  double m_dLastElapsedMilliseconds = 0;
  int m_iNumberOfCalls = 0;
};

namespace UT_ProfilerFactory {

bool DoNotProfile();  // while it is set there are no profilers
void SetDoNotProfile(bool bDoNotProfile);
UT_StopwatchProfiler* GetProfiler(const std::string& kProfilerInput);  // made at first request
UT_StopwatchProfiler* GetAndStartProfiler(const std::string& kInput);
void DumpProfilerInfo(float fTimeThresholdToLog, bool bResetProfilers);  // stops all, shortest first

}  // namespace UT_ProfilerFactory

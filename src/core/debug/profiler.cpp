/*
 * Times named stretches of code with a shared stack of running stopwatches, so that a profiler
 * that stops can book its time as children's time of the one beneath it. The factory makes
 * profilers on demand and keeps them by name. The dump stops them all, sorts them by total time
 * and logs those whose own time is above the threshold.
 */
#include "core/debug/profiler.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <vector>

namespace {

struct Profilers {
  std::vector<UT_StopwatchProfiler*> m_kStack;  // the running ones, innermost last
  // A map's entries stay at their address when others are added, which the pointers in the stack
  // and those handed to callers rely on.
  std::map<std::string, UT_StopwatchProfiler> m_kByName;
  bool m_bDoNotProfile = false;
};

Profilers& All() { return platform::single<Profilers>(); }

void Log(const std::string& kText) { platform::logMessage(platform::LogKind::information, kText); }

std::string TwoDigits(double dValue) {
  char kText[32];
  std::snprintf(kText, sizeof kText, "%.2f", dValue);
  return kText;
}

}  // namespace

double UT_StopwatchProfiler::ElapsedMilliseconds() const {
  // Adds the stretch still running, so the time can be read without stopping.
  const Clock::duration kNow = m_bRunning ? Clock::now() - m_kStarted : Clock::duration();
  return std::chrono::duration<double, std::milli>(m_kElapsed + kNow).count();
}

void UT_StopwatchProfiler::_stopWatch() {
  if (m_bRunning) m_kElapsed += Clock::now() - m_kStarted;
  m_bRunning = false;
}

// Erases by value, since a profiler that is stopped by force need not be the innermost.
void UT_StopwatchProfiler::_leaveStack() { std::erase(All().m_kStack, this); }

void UT_StopwatchProfiler::Start() {
  auto& kStack = All().m_kStack;
  // A profiler started twice in a row stands in the stack once; the nesting level counts the rest.
  if (kStack.empty() || kStack.back() != this) kStack.push_back(this);
  ++m_iNumberOfCalls;
  // Only the outermost start sets the clock. Inner ones still count as calls.
  if (m_iNestingLevel++ > 0) return;
  m_kStarted = Clock::now();
  m_bRunning = true;
}

void UT_StopwatchProfiler::Stop() {
  // A Stop without a Start is ignored, and after two Starts only the second Stop ends the
  // measurement.
  if (m_iNestingLevel == 0 || --m_iNestingLevel > 0) return;
  _stopWatch();
  auto& kStack = All().m_kStack;
  if (!kStack.empty() && kStack.back() == this) kStack.pop_back();
  const double dTotal = ElapsedMilliseconds();
  // The total covers all stretches so far, so only its growth goes to the parent: totals of 5 ms
  // and then 8 ms book 5 and 3. The pop above has to come first, or the profiler would book the
  // time to itself.
  if (!kStack.empty()) kStack.back()->m_dChildrenElapsedMilliseconds += dTotal - m_dLastElapsedMilliseconds;
  m_dLastElapsedMilliseconds = dTotal;
}

void UT_StopwatchProfiler::ForceStop() {
  _stopWatch();
  m_iNestingLevel = 0;
  _leaveStack();
}

void UT_StopwatchProfiler::Reset() {
  // Has to come before the assignment, which sets the nesting level to 0: a later Stop would then
  // return early and never pop the entry.
  _leaveStack();
  *this = UT_StopwatchProfiler(std::move(m_kStopWatchName));
}

bool UT_ProfilerFactory::DoNotProfile() { return All().m_bDoNotProfile; }
void UT_ProfilerFactory::SetDoNotProfile(bool bDoNotProfile) { All().m_bDoNotProfile = bDoNotProfile; }

UT_StopwatchProfiler* UT_ProfilerFactory::GetProfiler(const std::string& kProfilerInput) {
  // Constructs a profiler only for a new name. The result is null while profiling is switched off,
  // which GetAndStartProfiler tests before starting.
  return DoNotProfile() ? nullptr : &All().m_kByName.try_emplace(kProfilerInput, kProfilerInput).first->second;
}

UT_StopwatchProfiler* UT_ProfilerFactory::GetAndStartProfiler(const std::string& kInput) {
  UT_StopwatchProfiler* kProfiler = GetProfiler(kInput);
  if (kProfiler) kProfiler->Start();
  return kProfiler;
}

void UT_ProfilerFactory::DumpProfilerInfo(float fTimeThresholdToLog, bool bResetProfilers) {
  std::vector<UT_StopwatchProfiler*> kSorted;
  for (auto& [kName, kProfiler] : All().m_kByName) {
    // Stopping all before the sort keeps the totals fixed while they are compared.
    kProfiler.ForceStop();
    kSorted.push_back(&kProfiler);
  }
  std::stable_sort(kSorted.begin(), kSorted.end(),
                   [](auto* a, auto* b) { return a->ElapsedMilliseconds() < b->ElapsedMilliseconds(); });
  double dSum = 0;
  for (UT_StopwatchProfiler* kProfiler : kSorted) {
    const double dSelf = kProfiler->ElapsedMillisecondsSelf();
    if (dSelf < 0)
      platform::logMessage(platform::LogKind::warning,
                           "found negative value, check profiler code " + kProfiler->Name());
    // Adds up own times, not totals, so nested stretches are not counted twice. Profilers below
    // the threshold count here too.
    dSum += dSelf;
    if (dSelf > fTimeThresholdToLog && kProfiler->NumberOfCalls() > 0)
      Log("Profiler " + kProfiler->Name() + " - Total: " + platform::toText(kProfiler->ElapsedMilliseconds()) +
          "ms | Self - " + TwoDigits(dSelf) + "ms | Number of calls - " + platform::toText(kProfiler->NumberOfCalls()));
    // Comes after the logging because it clears the numbers. The entry stays in the map.
    if (bResetProfilers) kProfiler->Reset();
  }
  if (dSum > fTimeThresholdToLog) Log("Full stopwatch measured(ms): " + platform::toText(dSum));
}

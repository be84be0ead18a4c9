#pragma once

#include <ctime>

// What this thread has worked so far, whatever else the machine does.
inline double ProcessorSeconds() {
  timespec kTime;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &kTime);
  return static_cast<double>(kTime.tv_sec) + static_cast<double>(kTime.tv_nsec) * 1e-9;
}

template<class Work> double ProcessorSecondsOf(Work kWork) {
  const double fStart = ProcessorSeconds();
  kWork();
  return ProcessorSeconds() - fStart;
}

#pragma once
#include <time.h>

inline double SecondsOn(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}
/// Returns the processor time of this thread in seconds: without other processes, and without the sample server.
inline double ProcessorSeconds() { return SecondsOn(CLOCK_THREAD_CPUTIME_ID); }
/// Returns the processor time of all threads, including those of software rendering.
inline double SecondsOfAllThreads() { return SecondsOn(CLOCK_PROCESS_CPUTIME_ID); }

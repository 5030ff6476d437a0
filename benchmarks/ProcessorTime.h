#pragma once
#include <time.h>

inline double SecondsOn(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}
/// The seconds of processor time that this thread has used: other processes don't count, nor does the sample server.
inline double ProcessorSeconds() { return SecondsOn(CLOCK_THREAD_CPUTIME_ID); }
/// Those of all threads, also of the ones that draw where there is no graphics card.
inline double SecondsOfAllThreads() { return SecondsOn(CLOCK_PROCESS_CPUTIME_ID); }

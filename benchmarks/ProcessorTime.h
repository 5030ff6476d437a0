#pragma once
#include <time.h>

/// The seconds of processor time that this thread has used: other processes don't count, nor does the sample server.
inline double ProcessorSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

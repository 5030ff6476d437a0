#pragma once
#include <ctime>

/// How long a thread keeps looking whether another has done its work. Only the time counts in which it could run, so it
/// doesn't give up because the machine is busy.
class Patience {
public:
    explicit Patience(double seconds) : end(SecondsRun() + seconds) {}
    bool IsOver() const { return SecondsRun() > end; }

private:
    static double SecondsRun() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    }
    double end;
};

#pragma once
#include <ctime>

/// How long a thread keeps looking whether another has done its work. Only the time counts in which it could run, and its
/// naps, so it doesn't give up because the machine is busy.
class Patience {
public:
    explicit Patience(double seconds) : end(SecondsRun() + seconds) {}
    bool IsOver() const { return SecondsRun() > end; }
    /// Between two looks, so that the other has the processor.
    void Nap() {
        constexpr timespec nap{.tv_nsec = 20'000};
        nanosleep(&nap, nullptr);
        end -= 20e-6;
    }

private:
    static double SecondsRun() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    }
    double end;
};

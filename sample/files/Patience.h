#pragma once
#include <ctime>

/// How long a thread keeps looking whether another has done its work. Only the time counts in which it could run, and
/// its naps, so it doesn't give up because the machine is busy.
class Patience {
public:
    explicit Patience(double seconds) : seconds(seconds) {}
    /// One look in a hundred asks for the time, which is a call of the system. Most waits are over by then.
    bool IsOver() {
        if (++looks % 100) return false;
        if (looks == 100) began = SecondsRun();
        return SecondsRun() - began > seconds;
    }
    /// Between two looks, so that the other has the processor.
    void Nap() {
        constexpr timespec nap{.tv_nsec = 20'000};
        nanosleep(&nap, nullptr);
        Spend(20e-6);
    }
    void Spend(double spent) { seconds -= spent; }

private:
    static double SecondsRun() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    }
    double seconds, began = 0;
    int looks = 0;
};

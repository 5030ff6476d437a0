#pragma once
#include <ctime>

/// A timeout for a thread that polls for another thread's work. It counts only this thread's CPU time and its naps, so
/// it doesn't expire because the machine is busy.
class PollTimeout {
public:
    explicit PollTimeout(double seconds) : seconds(seconds) {}
    /// Reads the clock only in every 100th call, because that is a system call. Most waits end before the first time.
    bool IsOver() {
        if (++looks % 100) return false;
        if (looks == 100) began = SecondsRun();
        return SecondsRun() - began > seconds;
    }
    /// Call between two checks, so that the other thread can run.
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

#include "engine/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace Clock {
namespace {

double SystemTime() {
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t clock = CLOCK_BOOTTIME; // includes a phone's deep sleep
#else
    constexpr clockid_t clock = CLOCK_MONOTONIC; // these systems include deep sleep in this clock
#endif
    std::timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

long long SystemDate() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

struct ClockState {
    double start = SystemTime();
    long long startDate = SystemDate();
    bool held = false;
    double heldTime = 0;
    long long heldUtc = 0;
    int heldOffset = 0;

    double frameReal = 0, time = 0, fixedTime = 0;
    float delta = 0, unscaledDelta = 0, smoothDelta = 0;
    float scale = 1, fixedStep = 0.02f;
    int frames = 0;
    bool inFixedStep = false;
} now;

constexpr double LongestFrame = 1.0 / 3; // game time doesn't catch up after a longer stall
constexpr float LargestScale = 100;      // limits the fixed steps in one frame
constexpr double MostSteps = 60; // seconds: if a test skips a day, only the fixed steps of its last minute are run

} // namespace

double RealTime() { return now.held ? now.heldTime : SystemTime() - now.start; }
bool Reached(double realTime) { return RealTime() + 1e-5 >= realTime; }
double Time() { return now.inFixedStep ? now.fixedTime : now.time; }
double UnscaledTime() { return now.frameReal; }
float DeltaTime() { return now.inFixedStep ? now.fixedStep : now.delta; }
float UnscaledDeltaTime() { return now.unscaledDelta; }
float SmoothDeltaTime() { return now.smoothDelta; }
int FrameCount() { return now.frames; }
float Scale() { return now.scale; }
void SetScale(float scale) { now.scale = scale > 0 ? std::min(scale, LargestScale) : 0; }
float FixedStep() { return now.fixedStep; }
void SetFixedStep(float seconds) { now.fixedStep = std::max(seconds, 0.0001f); }

long long UtcMilliseconds() { return now.held ? now.heldUtc : SystemDate(); }
long long SteadyUtcMilliseconds() {
    return now.held ? now.heldUtc : now.startDate + static_cast<long long>(RealTime() * 1000);
}

int ZoneOffsetSeconds(long long utcMilliseconds) {
    if (now.held) return now.heldOffset;
    tzset(); // the player may have travelled to another time zone
    const std::time_t seconds = utcMilliseconds / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    return static_cast<int>(local.tm_gmtoff);
}

void Hold() { Hold(HeldDate, 0); }

void Hold(long long utcMilliseconds, int zoneOffsetSeconds) {
    // Starts at the same time in every run, unless frames have already used the real clock.
    if (!now.held) now.frameReal = now.heldTime = now.frames ? RealTime() : 1;
    now.heldUtc = utcMilliseconds;
    now.heldOffset = zoneOffsetSeconds;
    now.held = true;
}

void Advance(double seconds) {
    const auto milliseconds = [](double time) { return static_cast<long long>(time * 1000 + 1e-6); };
    now.heldUtc += milliseconds(now.heldTime + seconds) - milliseconds(now.heldTime);
    now.heldTime += seconds;
}

void BeginRun() { now = ClockState{}; }

void BeginFrame() {
    const double real = RealTime();
    const double passed = real - now.frameReal;
    now.frameReal = real;
    now.unscaledDelta = static_cast<float>(passed);
    now.delta = static_cast<float>((now.held ? passed : std::min(passed, LongestFrame)) * now.scale);
    now.time += now.delta;
    now.fixedTime = std::max(now.fixedTime, now.time - MostSteps);
    now.smoothDelta = now.frames ? now.smoothDelta + (now.delta - now.smoothDelta) * 0.2f : now.delta;
    now.frames++;
}

bool BeginFixedStep() {
    now.inFixedStep = now.fixedTime + now.fixedStep <= now.time + 1e-7;
    if (now.inFixedStep) now.fixedTime += now.fixedStep;
    return now.inFixedStep;
}

void EndFixedSteps() { now.inFixedStep = false; }

} // namespace Clock

#pragma once

/// The clocks of the main loop, in seconds. Game time stands still while the time scale is 0; real time never stops.
/// Tests hold them and move them by hand.
namespace Clock {

double RealTime();             // since start-up, a phone's deep sleep included; read anew at each call
bool Reached(double realTime); // whether it is that late, up to the last bits that sums of floats lose
double Time();                 // scaled time at the start of this frame (of this fixed step, inside one)
double UnscaledTime();         // real time at the start of this frame
float DeltaTime();             // scaled length of the last frame (of a fixed step, inside one)
float UnscaledDeltaTime();     // real length of the last frame
float SmoothDeltaTime();       // scaled, smoothed over the last frames
int FrameCount();

float Scale();
void SetScale(float scale); // 0 to 100
float FixedStep();          // scaled seconds from one fixed step to the next; 0.02 at start
void SetFixedStep(float seconds);

/// Milliseconds since 1970-01-01 UTC, and the local zone's offset from it at that moment.
long long UtcMilliseconds();
/// The same by the device's date at start-up: it goes on evenly if somebody sets that meanwhile.
long long SteadyUtcMilliseconds();
int ZoneOffsetSeconds(long long utcMilliseconds);

/// For tests: from now on real time and dates stand still until Advance moves both.
inline constexpr long long HeldDate = 1781092800000; // Wednesday, 2026-06-10 12:00 UTC
void Hold();                                         // at that date, in zone 0
void Hold(long long utcMilliseconds, int zoneOffsetSeconds);
void Advance(double seconds);

// For the main loop.
void BeginRun();
void BeginFrame();
bool BeginFixedStep(); // true while a fixed step is due
void EndFixedSteps();

} // namespace Clock

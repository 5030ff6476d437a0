#pragma once

/// The clocks of the main loop, in seconds. Game time stops while the time scale is 0; real time never stops. Tests can
/// stop both and advance them by hand.
namespace Clock {

// since the app started, including a phone's deep sleep; advances during a frame, too
double RealTime();
bool Reached(double realTime); // whether real time has reached this value, allowing for rounding errors
double Time();                 // game time at the start of this frame or, inside a fixed step, of the step
double UnscaledTime();         // real time at the start of this frame
float DeltaTime();             // game time of the last frame or, inside a fixed step, of the step
float UnscaledDeltaTime();     // real time that the last frame took
float SmoothDeltaTime();       // game time, smoothed over the last frames
int FrameCount();

float Scale();
void SetScale(float scale); // 0 to 100
float FixedStep();          // game seconds between two fixed steps; 0.02 at start
void SetFixedStep(float seconds);

/// Milliseconds since 1970-01-01 UTC; ZoneOffsetSeconds returns the local time zone's offset at such a time.
long long UtcMilliseconds();
/// Like UtcMilliseconds, but not affected if somebody changes the device's date while the app runs.
long long SteadyUtcMilliseconds();
int ZoneOffsetSeconds(long long utcMilliseconds);

/// For tests: stops real time and dates, which only Advance moves from then on.
inline constexpr long long HeldDate = 1781092800000; // Wednesday, 2026-06-10 12:00 UTC
void Hold();                                         // at HeldDate, in time zone 0
void Hold(long long utcMilliseconds, int zoneOffsetSeconds);
void Advance(double seconds);

// For the main loop.
void BeginRun();
void BeginFrame();
bool BeginFixedStep(); // true while a fixed step is due
void EndFixedSteps();

} // namespace Clock

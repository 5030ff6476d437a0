#pragma once

/// Real time for sounds, in seconds. It doesn't depend on the game's speed, and long stalls aren't counted.
namespace SoundClock {

double globalTime();            // the wall clock
double globalTimeSinceLaunch(); // since the first call
double SystemDeltaTime();       // of the last frame; 0 after a stall
double systemTime();            // sum of all SystemDeltaTime values

void updateSystemTime(); // called each frame by the sound manager

} // namespace SoundClock

#pragma once

/// Real time as the sounds count it, in seconds: the game's speed doesn't touch it, and a long stall adds nothing.
namespace SoundClock {

double globalTime();            // the wall clock
double globalTimeSinceLaunch(); // since it was first asked
double SystemDeltaTime();       // the last frame's; 0 after a stall
double systemTime();            // the sum of these

void updateSystemTime(); // each frame, by the sound manager

} // namespace SoundClock

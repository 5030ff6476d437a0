#include "ground/ui/sound/SoundClock.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"

#include <optional>

namespace SoundClock {

static constexpr double LongestFrame = 1.0 / 3 + 0.01;

namespace {

struct State {
    std::optional<double> launched, last; // empty until the first call, and until the first frame
    double delta = 0, sum = 0;
};
PerRun<State> state;

} // namespace

double globalTime() {
    const long long now = Clock::UtcMilliseconds();
    return static_cast<double>(now) / 1000 + Clock::ZoneOffsetSeconds(now);
}
double globalTimeSinceLaunch() {
    if (!state->launched) state->launched = Clock::RealTime();
    return Clock::RealTime() - *state->launched;
}
double SystemDeltaTime() { return state->delta; }
double systemTime() { return state->sum; }

void updateSystemTime() {
    const double now = globalTimeSinceLaunch(), passed = now - state->last.value_or(now);
    state->last = now;
    state->delta = passed <= LongestFrame ? passed : 0;
    state->sum += state->delta;
}

} // namespace SoundClock

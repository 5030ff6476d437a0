/*
 * Keeps a clip's events in order of time and interpolates its tracks. Track::At and the mixing in
 * Animation both build their results with AddShare.
 */
#include "engine/models/AnimationClip.h"

#include <algorithm>

void AnimationClip::AddEvent(AnimationEvent event) {
    // Events at the same time stay in the order in which they were added.
    const auto later = std::ranges::upper_bound(events, event.time, {}, &AnimationEvent::time);
    events.insert(later, std::move(event));
}

AnimationClip::Value AnimationClip::Track::At(float time) const {
    // Needs ascending times and at least one key. Before the first key and from the last one on,
    // that key's value holds.
    const size_t after = static_cast<size_t>(std::upper_bound(times.begin(), times.end(), time) - times.begin());
    if (after == 0) return values.front();
    if (after == times.size()) return values.back();
    // With keys at 1 and 3, time 1.5 gives 0.25 of the later one.
    const float share = (time - times[after - 1]) / (times[after] - times[after - 1]);
    Value sum{};
    AddShare(sum, values[after - 1], 1 - share, channel);
    AddShare(sum, values[after], share, channel);
    return sum;
}

void AddShare(AnimationClip::Value& sum, const AnimationClip::Value& value, float share,
              AnimationClip::Channel channel) {
    float* to = sum.data();
    const float* from = value.data();
    // A quaternion and its negative are the same rotation. Flipping the sign keeps them from
    // cancelling out and takes the shorter way; an empty sum gives 0 and flips nothing.
    if (channel == AnimationClip::Channel::Rotation &&
        to[0] * from[0] + to[1] * from[1] + to[2] * from[2] + to[3] * from[3] < 0)
        share = -share;
    for (int i = 0; i < 4; i++) to[i] += from[i] * share;
}

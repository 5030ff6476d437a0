#pragma once
#include <array>
#include <string>
#include <vector>

struct ResourceKind;

/// A moment of a clip. When it is reached, the AnimationEventReceivers next to the Animation are notified.
struct AnimationEvent {
    std::string functionName;
    float time = 0; // seconds
    bool operator==(const AnimationEvent&) const = default;
};

/// A movement of a model's bones. Bones are found by name, so a clip fits every model that has them.
struct AnimationClip {
    static const ResourceKind Kind; // the first clip of a .glb file

    enum class Channel : unsigned char { Position, Rotation, Scale };
    using Value = std::array<float, 4>; // a vector or a quaternion
    struct Track {
        std::string bone;
        Channel channel;
        std::vector<float> times;  // ascending; at least one
        std::vector<Value> values; // one for each time
        /// The value at this time: linear between the keys, constant before the first and after the last one.
        Value At(float time) const;
    };

    std::string name;
    float length = 0;   // seconds
    bool loops = false; // whether the clip loops, unless its AnimationState says otherwise
    std::vector<Track> tracks;
    std::vector<AnimationEvent> events; // sorted by time

    void AddEvent(AnimationEvent event);
};

/// Adds a weighted value to a sum; rotations take the shorter way.
void AddShare(AnimationClip::Value& sum, const AnimationClip::Value& value, float share, AnimationClip::Channel);

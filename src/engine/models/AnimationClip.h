#pragma once
#include <array>
#include <string>
#include <vector>

struct ResourceKind;

/// A moment of a clip that the model's components are told of.
struct AnimationEvent {
    std::string functionName;
    float time = 0; // seconds
    bool operator==(const AnimationEvent&) const = default;
};

/// How the bones of a model move for a while. Bones are found by name, so a clip fits every model that has them.
struct AnimationClip {
    static const ResourceKind Kind; // the first clip of a .glb file

    enum class Channel : unsigned char { Position, Rotation, Scale };
    using Value = std::array<float, 4>; // a vector or a quaternion
    struct Track {
        std::string bone;
        Channel channel;
        std::vector<float> times;  // rising; at least one
        std::vector<Value> values; // as many
        /// Straight between the keys, and held beyond them.
        Value At(float time) const;
    };

    std::string name;
    float length = 0;   // seconds
    bool loops = false; // unless its player is told otherwise
    std::vector<Track> tracks;
    std::vector<AnimationEvent> events; // by time

    void AddEvent(AnimationEvent event);
};

/// Adds a share of a value to a sum; rotations take the shorter way.
void AddShare(AnimationClip::Value& sum, const AnimationClip::Value& value, float share, AnimationClip::Channel);

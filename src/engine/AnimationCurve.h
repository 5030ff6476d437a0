#pragma once
#include <vector>

class Fields;

/// A curve of a value over time, interpolated smoothly between its keys.
struct AnimationCurve {
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0; // the slope before and after the key
        void NameFields(Fields& fields);
    };
    std::vector<Key> keys; // sorted by time

    // Two curves whose value goes from 0 at the time 0 to 1 at the time 1.
    static AnimationCurve Linear();
    static AnimationCurve EaseInOut();

    /// Before the first key this returns the first key's value, after the last key the last one's; 0 without keys.
    float Evaluate(float time) const;
    void NameFields(Fields& fields);
};

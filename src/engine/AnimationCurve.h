#pragma once
#include <vector>

class Fields;

/// A value over time, drawn smoothly through its keys.
struct AnimationCurve {
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0; // the slope before and after the key
        void NameFields(Fields& fields);
    };
    std::vector<Key> keys; // by ascending time

    // From 0 to 1.
    static AnimationCurve Linear();
    static AnimationCurve EaseInOut();

    /// Before the first key its value holds, after the last one that one's; 0 without keys.
    float Evaluate(float time) const;
    void NameFields(Fields& fields);
};

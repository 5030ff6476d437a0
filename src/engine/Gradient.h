#pragma once
#include "engine/Vector.h"

#include <vector>

class Fields;

/// A colour that changes from 0 to 1: {"keys": [{"color": "#ffffff"}, {"time": 1, "color": "#ffffff00"}]}
struct Gradient {
    struct Key {
        float time = 0;
        Color color;
        void NameFields(Fields& f);
    };
    std::vector<Key> keys; // sorted by time

    /// Before the first key this returns the first key's colour, after the last key the last one's; white without keys.
    Color Evaluate(float time) const;
    void NameFields(Fields& f);
};

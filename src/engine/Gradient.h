#pragma once
#include "engine/Vector.h"

#include <vector>

class Fields;

/// A colour over a progress from 0 to 1: {"keys": [{"color": "#ffffff"}, {"time": 1, "color": "#ffffff00"}]}
struct Gradient {
    struct Key {
        float time = 0;
        Color color;
        void NameFields(Fields& f);
    };
    std::vector<Key> keys; // by ascending time

    /// Before the first key its colour holds, after the last one that one's; white without keys.
    Color Evaluate(float time) const;
    void NameFields(Fields& f);
};

#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <vector>

/// Moves its object through keys that are spread evenly over its length, in game time, from the start whenever it is
/// enabled. What has no keys is left alone.
///     "Animator": {"length": 0.8, "loops": true, "positions": [[0, 0], [0, 0.1], [0, 0]], "alphas": [1, 0.5, 1]}
class Animator : public Component {
public:
    float length = 1; // seconds
    bool loops = false;
    float speed = 1;

    void Play(float normalizedTime); // goes on from there

    void NameFields(Fields& f) override;
    void OnEnable() override { Play(0); }
    void OnFrame() override;

private:
    std::vector<Vector3> positions;
    std::vector<float> scales, angles, alphas; // the last of the object's own sprite
    float time = 0;
};

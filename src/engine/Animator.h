#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <vector>

/// Animates its object through keyframes spread evenly over `length` seconds of game time. It restarts whenever it is
/// enabled. Properties without keys aren't touched.
///     "Animator": {"length": 0.8, "loops": true, "positions": [[0, 0], [0, 0.1], [0, 0]], "alphas": [1, 0.5, 1]}
class Animator : public Component {
public:
    float length = 1; // seconds
    bool loops = false;
    float speed = 1;

    void Play(float normalizedTime); // jumps to this time, from 0 to 1, and continues from there

    void NameFields(Fields& f) override;
    void OnEnable() override { Play(0); }
    void OnFrame() override;

private:
    std::vector<Vector3> positions;
    std::vector<float> scales, angles, alphas; // alphas: of the object's own sprite
    float time = 0;
};

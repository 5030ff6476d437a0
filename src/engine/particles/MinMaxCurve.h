#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Vector.h"

/// A value of a particle system: a constant, or a random value between two. If there are curves, it is multiplied by
/// `curve`, or by a random value between `curve` and `curveMax`. In a template: 2, [1, 3], or {"range": [2, 2],
/// "curve": {...}, "curveMax": {...}}.
struct MinMaxCurve {
    Vector2 range;
    AnimationCurve curve, curveMax;

    MinMaxCurve(float constant = 0) : range{constant, constant} {}
    MinMaxCurve(float min, float max) : range{min, max} {}

    bool HasCurve() const { return !curve.keys.empty(); }
    /// Both parameters go from 0 to 1.
    float Evaluate(float time, float random) const;

    MinMaxCurve& operator*=(float factor) {
        range = range * factor;
        return *this;
    }
    MinMaxCurve operator*(float factor) const { return MinMaxCurve(*this) *= factor; }
    void NameFields(Fields& f);
};

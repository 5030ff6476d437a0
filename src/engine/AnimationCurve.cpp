/*
 * Evaluates curves made of keys with a value and two slopes. Evaluate finds the two keys around a
 * time and blends them with a cubic polynomial that meets both values and slopes.
 */
#include "engine/AnimationCurve.h"

#include "engine/Fields.h"

// Slopes of 1 make the cubic a straight line; the curve below leaves them at 0, so it starts and
// ends flat.
AnimationCurve AnimationCurve::Linear() { return {{{0, 0, 1, 1}, {1, 1, 1, 1}}}; }
AnimationCurve AnimationCurve::EaseInOut() { return {{{0, 0}, {1, 1}}}; }

float AnimationCurve::Evaluate(float time) const {
    // Finds the first key strictly later than time, so the length below is never 0, even if two
    // keys share a time.
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    if (keys.empty()) return 0;
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Key &a = next[-1], &b = *next;
    // an infinite slope means a step: the value stays until the next key
    if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
    const float length = b.time - a.time, t = (time - a.time) / length, u = 1 - t;
    // With EaseInOut, a time of 0.25 gives 2.5 * 0.0625 = 0.156. The slopes are multiplied by
    // length because t runs from 0 to 1 between the keys.
    return a.value * (1 + 2 * t) * u * u + b.value * (3 - 2 * t) * t * t +
           length * (a.outTangent * t * u * u - b.inTangent * t * t * u);
}

void AnimationCurve::Key::NameFields(Fields& fields) {
    fields("time", time);
    fields("value", value);
    fields("inTangent", inTangent);
    fields("outTangent", outTangent);
}
void AnimationCurve::NameFields(Fields& fields) { fields("keys", keys); }

#include "engine/particles/MinMaxCurve.h"

#include "engine/Fields.h"
#include "engine/Lerp.h"

float MinMaxCurve::Evaluate(float time, float random) const {
    const float value = range.x + (range.y - range.x) * random;
    if (!HasCurve()) return value;
    const float low = curve.Evaluate(time);
    return value * (curveMax.keys.empty() ? low : Lerp(low, curveMax.Evaluate(time), random));
}

void MinMaxCurve::NameFields(Fields& f) {
    f("range", range);
    f("curve", curve);
    f("curveMax", curveMax);
}

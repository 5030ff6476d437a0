/*
 * Turns linear progress into eased progress. Eased cuts off both ends and maps the other forms
 * onto their family's In curve, so In needs formulas for the In forms only.
 */
#include "engine/Ease.h"

#include <cmath>
#include <numbers>

static float Bounce(float t) {
    const auto arc = [t](float middle, float top) { return 7.5625f * (t - middle) * (t - middle) + top; };
    // Neighbouring arcs meet at height 1: at t = 1 / 2.75 the first gives 1 and the second 0.25 +
    // 0.75.
    if (t < 1 / 2.75f) return arc(0, 0);
    if (t < 2 / 2.75f) return arc(1.5f / 2.75f, 0.75f);
    return t < 2.5f / 2.75f ? arc(2.25f / 2.75f, 0.9375f) : arc(2.625f / 2.75f, 0.984375f);
}

static float In(Ease ease, float t, float overshoot) {
    constexpr float pi = std::numbers::pi_v<float>;
    switch (ease) {
    case Ease::InSine: return 1 - std::cos(t * pi / 2);
    case Ease::InQuad: return t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::InExpo: return std::exp2(10 * (t - 1));
    case Ease::InCirc: return 1 - std::sqrt(1 - t * t);
    case Ease::InBack: return t * t * ((overshoot + 1) * t - overshoot);
    case Ease::InBounce: return 1 - Bounce(1 - t);
    case Ease::InElastic: {
        // Keeps 1 / swing within the range of asin.
        const float swing = std::fmax(overshoot, 1.f), period = 0.3f;
        return -swing * std::exp2(10 * (t - 1)) * std::sin((t - 1) * 2 * pi / period - std::asin(1 / swing));
    }
    default: return t;
    }
}

float Eased(Ease ease, float t, float overshoot) {
    // Also catches NaN, and makes the start exactly 0, where InExpo would give 2^-10.
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    if (ease == Ease::Linear) return t;
    // Out is In reversed, and InOut consists of half of each.
    const int form = (static_cast<int>(ease) - 1) % 3;
    // OutQuad is 5, so form is 1 and the curve is 4, InQuad: t = 0.25 gives 1 - 0.75 * 0.75 =
    // 0.4375.
    const auto in = [&](float at) { return In(static_cast<Ease>(static_cast<int>(ease) - form), at, overshoot); };
    if (form == 0) return in(t);
    if (form == 1) return 1 - in(1 - t);
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

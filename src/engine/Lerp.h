#pragma once
#include "engine/Vector.h"

/// NaN becomes 0.
constexpr float Clamp01(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }

/// Interpolates from one value to another; a `t` outside 0 to 1 goes beyond them.
template <class T>
constexpr T LerpUnclamped(const T& from, const T& to, float t) {
    return from * (1 - t) + to * t;
}
constexpr Color LerpUnclamped(const Color& from, const Color& to, float t) {
    return {LerpUnclamped(from.r, to.r, t), LerpUnclamped(from.g, to.g, t), LerpUnclamped(from.b, to.b, t),
            LerpUnclamped(from.a, to.a, t)};
}
/// Like LerpUnclamped, but limits `t` to 0 to 1.
template <class T>
constexpr T Lerp(const T& from, const T& to, float t) {
    return LerpUnclamped(from, to, Clamp01(t));
}

#pragma once
#include "engine/Vector.h"

struct AnimationCurve;

/// Numbers, chances and geometry, in single precision.
namespace CustomUtils {

int RoundToInt(float x);          // x + 0.5 without decimals: -1.2 gives 0
int GetCloseEvenInteger(float x); // RoundToInt(x), plus 1 if that is positive and odd
constexpr float Abs(float x) { return x < 0 ? -x : x; }
constexpr int Clamp(int value, int min, int max) { return value < min ? min : value > max ? max : value; }
constexpr float Clamp(float value, float min, float max) { return value < min ? min : value > max ? max : value; }

/// Returns true with a chance of `permilliValue` in 1000, or `percentValue` in 100.
bool IsPermilliRangeCheck(int permilliValue);
bool IsPercentRangeCheck(int percentValue);

// Angles in degrees.
float Tangent(float angle);
float Cosine(float angle);
float Sine(float angle);

constexpr float SqrDistance(float x1, float y1, float x2, float y2) {
    return (x1 - x2) * (x1 - x2) + (y1 - y2) * (y1 - y2);
}
constexpr float SqrDistance(Vector2 a, Vector2 b) { return SqrDistance(a.x, a.y, b.x, b.y); }
constexpr float SqrMagnitude2D(Vector3 a, Vector3 b) { return SqrDistance(a.x, a.y, b.x, b.y); }
constexpr Vector3 CreateVector3(Vector2 v) { return {v.x, v.y, 0}; }

/// The time of a curve's last key; -1 without keys.
float GetLength(const AnimationCurve& curve);

// Parts of a transformation matrix.
Vector3 GetPosition(const Matrix4& m);
Vector3 GetScale(const Matrix4& m);               // the lengths of the rows
Vector3 ExtractScaleFromMatrix(const Matrix4& m); // the lengths of the columns
Quaternion GetRotation(const Matrix4& m);         // of a matrix without scale

} // namespace CustomUtils

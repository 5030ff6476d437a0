#include "ground/core/util/CustomUtilsNumbers.h"

#include "engine/AnimationCurve.h"
#include "engine/Numbers.h"

namespace CustomUtils {

int RoundToInt(float x) { return ToInt(x + 0.5f); }
int GetCloseEvenInteger(float x) {
    const int n = RoundToInt(x);
    return n % 2 == 1 ? n + 1 : n;
}

bool IsPermilliRangeCheck(int permilliValue) { return Random::Range(0, 1000) < permilliValue; }
bool IsPercentRangeCheck(int percentValue) { return Random::Range(0, 100) < percentValue; }

constexpr float ToRadians = 0.017453292f;
float Tangent(float angle) { return std::tan(angle * ToRadians); }
float Cosine(float angle) { return std::cos(angle * ToRadians); }
float Sine(float angle) { return std::sin(angle * ToRadians); }

float GetLength(const AnimationCurve& curve) {
    float length = -1;
    for (const auto& key : curve.keys) length = std::max(length, key.time);
    return length;
}

static float Length(float a, float b, float c, float d = 0) { return std::sqrt(a * a + b * b + c * c + d * d); }

Vector3 GetPosition(const Matrix4& m) { return {m[0][3], m[1][3], m[2][3]}; }
Vector3 GetScale(const Matrix4& m) {
    const auto row = [&](int r) { return Length(m[r][0], m[r][1], m[r][2]); };
    return {row(0), row(1), row(2)};
}
Vector3 ExtractScaleFromMatrix(const Matrix4& m) {
    const auto column = [&](int c) { return Length(m[0][c], m[1][c], m[2][c], m[3][c]); };
    return {column(0), column(1), column(2)};
}
Quaternion GetRotation(const Matrix4& m) {
    const float w = std::sqrt(1 + m[0][0] + m[1][1] + m[2][2]) / 2;
    return {(m[2][1] - m[1][2]) / (4 * w), (m[0][2] - m[2][0]) / (4 * w), (m[1][0] - m[0][1]) / (4 * w), w};
}

} // namespace CustomUtils

#include "engine/Vector.h"

#include <algorithm>
#include <utility>

static constexpr float Radians = 0.017453292f;

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    const float length = axis.Length();
    if (length == 0) return {};
    const float half = degrees * Radians / 2, s = std::sin(half) / length;
    return {axis.x * s, axis.y * s, axis.z * s, std::cos(half)};
}

Quaternion Quaternion::Euler(float x, float y, float z) {
    return AngleAxis(y, {0, 1, 0}) * AngleAxis(x, {1, 0, 0}) * AngleAxis(z, {0, 0, 1});
}

Vector3 Quaternion::EulerAngles() const {
    const float sinX = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    Vector3 angles;
    if (std::abs(sinX) > 0.99999f) { // looking straight up or down: y and z rotate around the same axis
        angles = {std::copysign(90.f, sinX), 2 * std::atan2(y, w) / Radians, 0};
    } else {
        angles = {std::asin(sinX) / Radians, std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / Radians,
                  std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / Radians};
    }
    const auto wrap = [](float a) { return a < -0.001f ? a + 360 : std::max(a, 0.f); }; // ignores rounding errors
    return {wrap(angles.x), wrap(angles.y), wrap(angles.z)};
}

Matrix4 Matrix4::operator*(const Matrix4& b) const {
    Matrix4 out;
    for (int r = 0; r < 4; r++)
        for (int c = 0; c < 4; c++)
            out.m[r][c] = m[r][0] * b.m[0][c] + m[r][1] * b.m[1][c] + m[r][2] * b.m[2][c] + m[r][3] * b.m[3][c];
    return out;
}

Vector3 Matrix4::Direction(Vector3 d) const {
    return {m[0][0] * d.x + m[0][1] * d.y + m[0][2] * d.z, m[1][0] * d.x + m[1][1] * d.y + m[1][2] * d.z,
            m[2][0] * d.x + m[2][1] * d.y + m[2][2] * d.z};
}

Matrix4 Matrix4::Placement(Vector3 p, const Quaternion& q, Vector3 s) {
    const Vector3 x = q * Vector3{s.x, 0, 0}, y = q * Vector3{0, s.y, 0}, z = q * Vector3{0, 0, s.z};
    return {{{x.x, y.x, z.x, p.x}, {x.y, y.y, z.y, p.y}, {x.z, y.z, z.z, p.z}, {0, 0, 0, 1}}};
}

Matrix4 Matrix4::Inverse() const {
    double a[4][8] = {};
    for (int r = 0; r < 4; r++) {
        for (int c = 0; c < 4; c++) a[r][c] = m[r][c];
        a[r][4 + r] = 1;
    }
    for (int c = 0; c < 4; c++) {
        int pivot = c;
        for (int r = c + 1; r < 4; r++)
            if (std::abs(a[r][c]) > std::abs(a[pivot][c])) pivot = r;
        if (a[pivot][c] == 0) return {{{}, {}, {}, {}}};
        std::swap(a[c], a[pivot]);
        for (int k = 7; k >= c; k--) a[c][k] /= a[c][c];
        for (int r = 0; r < 4; r++)
            if (r != c)
                for (int k = 7; k >= c; k--) a[r][k] -= a[r][c] * a[c][k];
    }
    Matrix4 out;
    for (int r = 0; r < 4; r++)
        for (int c = 0; c < 4; c++) out.m[r][c] = static_cast<float>(a[r][4 + c]);
    return out;
}

Color32 Color32::Of(const Color& color) {
    const auto byte = [](float part) {
        return static_cast<unsigned char>(part > 0 ? std::fmin(part, 1.f) * 255 + 0.5f : 0);
    };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

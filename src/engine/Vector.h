#pragma once
#include <cmath>

/// Vectors, rotations, matrices, colours and rectangles, all in single precision.
struct Vector2 {
    float x = 0, y = 0;
    constexpr Vector2 operator+(Vector2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vector2 operator-(Vector2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vector2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vector2 operator/(float s) const { return {x / s, y / s}; }
    constexpr bool operator==(const Vector2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    constexpr Vector3 operator+(Vector3 b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr Vector3 operator-(Vector3 b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vector3 operator/(float s) const { return {x / s, y / s, z / s}; }
    constexpr bool operator==(const Vector3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    constexpr Vector2 XY() const { return {x, y}; }
};
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
/// Multiplies component by component.
constexpr Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    constexpr bool operator==(const Quaternion&) const = default;
    constexpr Quaternion operator*(const Quaternion& b) const {
        return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
                w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
    }
    constexpr Vector3 operator*(Vector3 v) const {
        const Vector3 u{x, y, z};
        const Vector3 t = Cross(u, v) * 2;
        return v + t * w + Cross(u, t);
    }
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; } // only for unit quaternions
    /// From degrees about x, y and z, applied in the order z, x, y.
    static Quaternion Euler(float x, float y, float z);
    Vector3 EulerAngles() const;
    static Quaternion AngleAxis(float degrees, Vector3 axis);
};

/// m[row][column], the translation in column 3.
struct Matrix4 {
    float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};
    const float* operator[](int row) const { return m[row]; }
    float* operator[](int row) { return m[row]; }
    Matrix4 operator*(const Matrix4& b) const;
    constexpr Vector3 Point(Vector3 p) const { // for points: with translation
        return {m[0][0] * p.x + m[0][1] * p.y + m[0][2] * p.z + m[0][3],
                m[1][0] * p.x + m[1][1] * p.y + m[1][2] * p.z + m[1][3],
                m[2][0] * p.x + m[2][1] * p.y + m[2][2] * p.z + m[2][3]};
    }
    Vector3 Direction(Vector3 d) const; // for directions: without translation
    Matrix4 Inverse() const;            // all zeros if the matrix is singular
    static Matrix4 Placement(Vector3 position, const Quaternion& rotation, Vector3 scale);
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr bool operator==(const Color&) const = default;
};

struct Color32 {
    unsigned char r = 255, g = 255, b = 255, a = 255;
    constexpr bool operator==(const Color32&) const = default;
    constexpr operator Color() const { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
    /// The nearest 8-bit colour. Values outside 0 to 1 are clamped.
    static Color32 Of(const Color& color);
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
};

/// An axis-aligned box, given by its centre and half its size.
struct Bounds {
    Vector3 center, extents;
    constexpr bool operator==(const Bounds&) const = default;
    constexpr Vector3 Size() const { return extents * 2; }
    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    static constexpr Bounds Between(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
};

#pragma once
#include <cmath>

struct Vector {
    float x = 0, y = 0, z = 0;

    friend constexpr Vector operator+(Vector a, Vector b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector operator-(Vector a, Vector b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector operator-(Vector a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vector operator*(Vector a, Vector b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vector operator*(Vector a, float factor) { return {a.x * factor, a.y * factor, a.z * factor}; }
    friend constexpr Vector operator/(Vector a, float divisor) { return {a.x / divisor, a.y / divisor, a.z / divisor}; }
    friend bool operator==(Vector, Vector) = default;
    Vector& operator+=(Vector other) { return *this = *this + other; }
    Vector& operator-=(Vector other) { return *this = *this - other; }

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    Vector Normalized() const {  // zero for what is too short to have a direction
        const float length = Length();
        return length > 0.00001f ? *this / length : Vector{};
    }
};

constexpr float Dot(Vector a, Vector b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector Cross(Vector a, Vector b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr Vector Mixed(Vector from, Vector to, float progress) { return from + (to - from) * progress; }
constexpr float Mixed(float from, float to, float progress) { return from + (to - from) * progress; }
constexpr float SmoothStep(float from, float to, float value) {  // 0 before, 1 after, softly risen between
    const float share = value <= from ? 0 : value >= to ? 1 : (value - from) / (to - from);
    return share * share * (3 - 2 * share);
}

constexpr float Pi = 3.14159265f, RadiansPerDegree = 0.017453292f;

// How something is turned. The player looks along +z, so that plain pictures only turn about that axis.
struct Rotation {
    float x = 0, y = 0, z = 0, w = 1;

    static Rotation AboutZ(float degrees);
    static Rotation Euler(Vector degrees);            // about z first, then x, then y
    static Rotation Look(Vector forward, Vector up);  // z axis along forward, y axis as near to up as that allows
    static Rotation Between(Vector from, Vector to);  // the shortest
    static Rotation Mixed(Rotation from, Rotation to, float progress);  // along the shorter arc

    Vector Euler() const;  // each in [0, 360)
    float AngleZ() const;  // of its x axis, in (-180, 180]
    Rotation Inverse() const { return {-x, -y, -z, w}; }
    Vector Turn(Vector v) const {
        const Vector axis{x, y, z};
        if (axis == Vector{}) return v;  // most things aren't turned
        const Vector twice = Cross(axis, v) * 2;
        return v + twice * w + Cross(axis, twice);
    }

    friend Rotation operator*(Rotation a, Rotation b);  // b first, then a
    friend bool operator==(Rotation, Rotation) = default;
};

// About the z axis, counter-clockwise.
inline Vector Turned(Vector v, float degrees) {
    if (degrees == 0) return v;
    const float angle = degrees * RadiansPerDegree, sine = std::sin(angle), cosine = std::cos(angle);
    return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine, v.z};
}

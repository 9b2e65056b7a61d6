#include "base/Vector.h"
#include <algorithm>

Rotation Rotation::AboutZ(float degrees) {
    const float half = degrees * RadiansPerDegree / 2;
    return {0, 0, std::sin(half), std::cos(half)};
}

Rotation Rotation::Euler(Vector degrees) {
    const Vector half = degrees * (RadiansPerDegree / 2);
    const Rotation aboutX{std::sin(half.x), 0, 0, std::cos(half.x)}, aboutY{0, std::sin(half.y), 0, std::cos(half.y)};
    return aboutY * aboutX * AboutZ(degrees.z);
}

// From the three axes it turns x, y and z into.
static Rotation FromAxes(Vector x, Vector y, Vector z) {
    const float trace = x.x + y.y + z.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

Rotation Rotation::Look(Vector forward, Vector up) {
    const Vector z = forward.Normalized();
    if (z == Vector{}) return {};
    Vector x = Cross(up, z).Normalized();
    // Up says nothing here.
    if (x == Vector{}) x = Cross(std::abs(z.y) < 0.9f ? Vector{0, 1} : Vector{1}, z).Normalized();
    return FromAxes(x, Cross(z, x), z);
}

Rotation Rotation::Between(Vector from, Vector to) {
    const Vector a = from.Normalized(), b = to.Normalized();
    const float cosine = Dot(a, b);
    if (cosine < -0.99999f) {  // any axis across will do
        const Vector axis = Cross(a, std::abs(a.z) < 0.9f ? Vector{0, 0, 1} : Vector{1}).Normalized();
        return {axis.x, axis.y, axis.z, 0};
    }
    const Vector axis = Cross(a, b);
    const float length = std::sqrt(axis.SquaredLength() + (1 + cosine) * (1 + cosine));
    return length == 0 ? Rotation{}
                       : Rotation{axis.x / length, axis.y / length, axis.z / length, (1 + cosine) / length};
}

Rotation Rotation::Mixed(Rotation from, Rotation to, float progress) {
    float cosine = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    if (cosine < 0) {
        to = {-to.x, -to.y, -to.z, -to.w};
        cosine = -cosine;
    }
    float a = 1 - progress, b = progress;
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine);
        a = std::sin(a * angle) / std::sin(angle);
        b = std::sin(b * angle) / std::sin(angle);
    }
    const Rotation mixed{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
    const float length = std::sqrt(mixed.x * mixed.x + mixed.y * mixed.y + mixed.z * mixed.z + mixed.w * mixed.w);
    return {mixed.x / length, mixed.y / length, mixed.z / length, mixed.w / length};
}

Vector Rotation::Euler() const {
    const Vector right = Turn({1}), up = Turn({0, 1}), forward = Turn({0, 0, 1});
    Vector angles{std::asin(std::clamp(-forward.y, -1.f, 1.f)), std::atan2(forward.x, forward.z),
                  std::atan2(right.y, up.y)};
    // Y and z turn about the same axis.
    if (std::abs(forward.y) > 0.99999f) angles = {angles.x, std::atan2(-right.z, right.x), 0};
    const auto degrees = [](float radians) {
        const float angle = radians / RadiansPerDegree;
        return angle < -0.0001f ? angle + 360 : std::max(angle, 0.f);
    };
    return {degrees(angles.x), degrees(angles.y), degrees(angles.z)};
}

float Rotation::AngleZ() const {
    const Vector right = Turn({1});
    return std::atan2(right.y, right.x) / RadiansPerDegree;
}

Rotation operator*(Rotation a, Rotation b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

#pragma once
#include "base/Random.h"
#include "scene/SceneObject.h"

enum class Axis { X, Y, Z };

namespace EZMath {
int RandomSign();
// Within the range to both sides of the offset; a signed offset goes to the side that chance chose.
Vector ScatteredVector3(Vector scatterRange, Vector offset = {}, bool isOffsetSigned = false);
Vector RotateVector3Deg(Vector vector3, Vector eulerRotation);
inline Vector RotateVector3Deg(Vector vector3, float rotation, Vector axis) {
    return RotateVector3Deg(vector3, axis * rotation);
}
inline float GetDistanceSquared(Vector v1, Vector v2) { return (v1 - v2).SquaredLength(); }
inline Vector GetDirection(Vector v1, Vector v2) { return (v1 - v2).Normalized(); }  // from v2 to v1
float XZAngleRad(Vector position1, Vector position2);                                // 0 along z, positive towards x
float XZAngleDeg(Vector position1, Vector position2);
inline float Heading(Vector way) { return std::atan2(way.y, way.x) / RadiansPerDegree; }  // degrees from the x axis
// In degrees, the shorter way round.
inline float TurnedTowards(float from, float to, float atMost) {
    return from + std::clamp(std::remainder(to - from, 360.f), -atMost, atMost);
}
float Snap(float value, float snap);  // to the nearest multiple
// Euler angles as a designer would write them, from -180 to 180.
Vector GetInspectorRotation(const SceneObject& object);
void LookAt(SceneObject& object, Vector target, Axis axisToFace);  // turns this one of its axes there

template <class T>
std::vector<T> ShuffleList(std::vector<T> list) {
    std::vector<T> shuffled;
    while (!list.empty()) {
        const auto chosen = list.begin() + Random::Below(static_cast<int>(list.size()));
        shuffled.push_back(std::move(*chosen));
        list.erase(chosen);
    }
    return shuffled;
}
}

namespace VectorUtils {
inline Vector Scattered(Vector vector3, Vector range, Vector offset = {}, bool isOffsetSigned = false) {
    return vector3 + EZMath::ScatteredVector3(range, offset, isOffsetSigned);
}
inline Vector Rotated(Vector vector3, float eulerRotation, Vector axis) {
    return EZMath::RotateVector3Deg(vector3, eulerRotation, axis);
}
inline Vector Rotated(Vector vector3, Vector eulerRotation) { return EZMath::RotateVector3Deg(vector3, eulerRotation); }
}

#include "toolkit/EZMath.h"
#include "base/Numbers.h"

int EZMath::RandomSign() { return Random::Below(2) ? 1 : -1; }

static float Scatter(float range, float offset, bool isOffsetSigned) {
    const float scatter = Random::Between(-range, range);
    return scatter + (isOffsetSigned && scatter < 0 ? -offset : offset);
}
Vector EZMath::ScatteredVector3(Vector scatterRange, Vector offset, bool isOffsetSigned) {
    const float x = Scatter(scatterRange.x, offset.x, isOffsetSigned);
    const float y = Scatter(scatterRange.y, offset.y, isOffsetSigned);
    return {x, y, Scatter(scatterRange.z, offset.z, isOffsetSigned)};
}

Vector EZMath::RotateVector3Deg(Vector vector3, Vector eulerRotation) {
    return Rotation::Euler(eulerRotation).Turn(vector3);
}

float EZMath::XZAngleRad(Vector position1, Vector position2) {
    return std::atan2(position1.x - position2.x, position1.z - position2.z);
}
float EZMath::XZAngleDeg(Vector position1, Vector position2) { return XZAngleRad(position1, position2) * 57.29578f; }

float EZMath::Snap(float value, float snap) { return static_cast<float>(RoundHalfEven(value / snap)) * snap; }

Vector EZMath::GetInspectorRotation(const SceneObject& object) {
    const Vector angles = object.WorldRotation().Euler();
    const auto isSigned = [](float angle) { return angle > 180 ? angle - 360 : angle; };
    const bool isUpsideDown = object.Up().y < 0 && (angles.x <= 90 || angles.x >= 270);
    return {isUpsideDown      ? 180 - angles.x
            : angles.x >= 270 ? angles.x - 360
                              : angles.x,
            isSigned(angles.y), isSigned(angles.z)};
}

void EZMath::LookAt(SceneObject& object, Vector target, Axis axisToFace) {
    const Vector direction = GetDirection(target, object.WorldPosition());
    switch (axisToFace) {
    case Axis::X:
        return object.SetWorldRotation(Rotation::Look(object.Forward(), object.Up()) *
                                       Rotation::Between({1, 0, 0}, direction));
    case Axis::Y: return object.SetWorldRotation(Rotation::Look(object.Forward(), direction));
    case Axis::Z: return object.SetWorldRotation(Rotation::Look(direction, object.Up()));
    }
}

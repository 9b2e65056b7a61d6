/*
 * Finds which edge of the field a moving thing has crossed outwards and gives the unit vector
 * pointing back in.
 */
#include "combat/Boundary.h"

void Boundary::Describe(Description& boundary) { boundary.Fields<&Boundary::_field>(); }

std::optional<Vector> Boundary::Met(Vector place, Vector velocity) {
    if (!Instance()) return {};
    const Area& field = Instance()->_field;
    // Beyond a corner only one edge answers, left and right before bottom and top.
    if (place.x < field.left && velocity.x < 0) return Vector{1, 0};
    if (place.x > field.right && velocity.x > 0) return Vector{-1, 0};
    if (place.y < field.bottom && velocity.y < 0) return Vector{0, 1};
    if (place.y > field.top && velocity.y > 0) return Vector{0, -1};
    return {};
}

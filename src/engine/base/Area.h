#pragma once
#include "base/Vector.h"
#include <algorithm>

// An upright rectangle; y points up.
struct Area {
    float left = 0, bottom = 0, right = 0, top = 0;

    static constexpr Area Around(Vector middle, Vector size) {
        return {middle.x - size.x / 2, middle.y - size.y / 2, middle.x + size.x / 2, middle.y + size.y / 2};
    }

    constexpr float Width() const { return right - left; }
    constexpr float Height() const { return top - bottom; }
    constexpr Vector Size() const { return {Width(), Height()}; }
    constexpr Vector Middle() const { return {(left + right) / 2, (bottom + top) / 2}; }
    // (0, 0) is the lower left corner.
    constexpr Vector At(Vector share) const { return {left + Width() * share.x, bottom + Height() * share.y}; }
    constexpr bool Has(Vector point) const {
        return point.x >= left && point.x <= right && point.y >= bottom && point.y <= top;
    }
    constexpr bool IsEmpty() const { return right <= left || top <= bottom; }
    constexpr Area Grown(float by) const { return {left - by, bottom - by, right + by, top + by}; }
    constexpr Area Cut(const Area& by) const {
        return {std::max(left, by.left), std::max(bottom, by.bottom), std::min(right, by.right), std::min(top, by.top)};
    }
    friend bool operator==(const Area&, const Area&) = default;
};

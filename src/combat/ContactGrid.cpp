#include "combat/ContactGrid.h"

constexpr int MostSquaresAcross = 128;

void ContactGrid::Clear() {
    _spots.clear();
    _outlines.clear();
}

void ContactGrid::Add(const Outline& outline) {
    _spots.push_back({outline.centre, outline.isBox ? -1 : outline.radiusSquared});
    _outlines.push_back(outline);
}

void ContactGrid::Build() {
    if (_spots.empty()) return;
    Vector low = _spots[0].centre, high = low;
    float reaches = 0;
    for (const Outline& outline : _outlines) {
        low = {std::min(low.x, outline.centre.x), std::min(low.y, outline.centre.y)};
        high = {std::max(high.x, outline.centre.x), std::max(high.y, outline.centre.y)};
        reaches += outline.Reach();
    }
    const Vector extent = high - low;
    // Squares as wide as the usual outline hold few of them, and few outlines lie in many squares.
    const float width = std::max({reaches / static_cast<float>(_spots.size()), extent.x / MostSquaresAcross, extent.y / MostSquaresAcross, 0.01f});
    _corner = low;
    _squaresPerUnit = 1 / width;
    _columns = static_cast<int>(extent.x * _squaresPerUnit) + 1;
    _rows = static_cast<int>(extent.y * _squaresPerUnit) + 1;

    // Counted first, then sorted in from the last to the first, so that each square's numbers rise.
    _starts.assign(static_cast<size_t>(_columns * _rows) + 1, 0);
    const auto eachSquare = [this](const Outline& outline, auto visit) {
        const auto [left, bottom, right, top] = SquaresAround(outline.centre, outline.Reach() + SmallReach);
        for (int row = bottom; row <= top; ++row)
            for (int column = left; column <= right; ++column) visit(_starts[static_cast<size_t>(row * _columns + column)]);
    };
    for (const Outline& outline : _outlines) eachSquare(outline, [](uint32_t& count) { ++count; });
    uint32_t end = 0;
    for (uint32_t& start : _starts) start = end += start;
    _numbers.resize(end);
    for (size_t number = _outlines.size(); number-- > 0;)
        eachSquare(_outlines[number], [&](uint32_t& start) { _numbers[--start] = static_cast<uint32_t>(number); });
    _found.assign((_spots.size() + 63) / 64, 0);
}

ContactGrid::Squares ContactGrid::SquaresAround(Vector centre, float reach) const {
    const auto square = [this](float distance, int count) {    // what lies outside counts to the nearest one
        const float place = distance * _squaresPerUnit;
        return place > 0 ? place < static_cast<float>(count) ? static_cast<int>(place) : count - 1 : 0;
    };
    const Vector from = centre - _corner;
    return {square(from.x - reach, _columns), square(from.y - reach, _rows), square(from.x + reach, _columns), square(from.y + reach, _rows)};
}

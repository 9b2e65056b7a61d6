#include "combat/ContactGrid.h"

constexpr int MostSquaresAcross = 128;

void ContactGrid::Build() {
    _spots.resize(_outlines.size());
    _numbers.resize(_outlines.size());
    if (_outlines.empty()) return;
    _low = _high = _outlines[0].centre;
    float sum = 0;
    _hasBoxes = false;
    for (const Outline& outline : _outlines) {
        _low = {std::min(_low.x, outline.centre.x), std::min(_low.y, outline.centre.y)};
        _high = {std::max(_high.x, outline.centre.x), std::max(_high.y, outline.centre.y)};
        sum += outline.radiusSquared;
        _hasBoxes |= outline.isBox;
    }
    const float most = 4 * sum / static_cast<float>(_outlines.size());    // a few large ones shall not widen the search for all
    Outline largest;
    for (const Outline& outline : _outlines)
        if (outline.radiusSquared <= most) largest.radiusSquared = std::max(largest.radiusSquared, outline.radiusSquared);
    _reach = largest.Reach();
    const Vector extent = _high - _low;
    _squaresPerUnit = 1 / std::max({2 * _reach, extent.x / MostSquaresAcross, extent.y / MostSquaresAcross, 0.01f});
    _columns = static_cast<int>(extent.x * _squaresPerUnit) + 1;
    _rows = static_cast<int>(extent.y * _squaresPerUnit) + 1;

    const size_t large = static_cast<size_t>(_columns * _rows);
    const auto squareOf = [&](const Outline& outline) {
        const Vector place = outline.centre - _low;
        return outline.radiusSquared > most ? large : static_cast<size_t>(Square(place.y, _rows) * _columns + Square(place.x, _columns));
    };
    _starts.assign(large + 1, 0);
    for (const Outline& outline : _outlines) ++_starts[squareOf(outline)];
    uint32_t end = 0;
    for (uint32_t& start : _starts) start = end += start;
    for (size_t number = _outlines.size(); number-- > 0;) {    // backwards, so that the numbers of a square rise
        const uint32_t place = --_starts[squareOf(_outlines[number])];
        _numbers[place] = static_cast<uint32_t>(number);
        _spots[place] = {_outlines[number].centre, _outlines[number].radiusSquared};
    }
}

int ContactGrid::Square(float distance, int count) const {    // what lies outside counts to the nearest one
    const float place = distance * _squaresPerUnit;
    return place > 0 ? place < static_cast<float>(count) ? static_cast<int>(place) : count - 1 : 0;
}

const std::vector<uint32_t>& ContactGrid::Touching(const Outline& tester) const {
    Find(tester);
    if (_found.size() > 1) std::ranges::sort(_found);
    return _found;
}

int ContactGrid::Closest(const Outline& tester) const {
    Find(tester);
    int closest = -1;
    float least = 0;
    for (const uint32_t found : _found) {
        const int number = static_cast<int>(found);
        const float distance = (_outlines[found].centre - tester.centre).SquaredLength();
        if (closest < 0 || distance < least || (distance == least && number < closest)) closest = number, least = distance;
    }
    return closest;
}

void ContactGrid::Find(const Outline& tester) const {
    _found.clear();
    if (_spots.empty()) return;
    const float reach = tester.Reach() + _reach;
    const Vector low = tester.centre - _low, high = _high - tester.centre;
    if (std::min({low.x, low.y, high.x, high.y}) >= -reach) {
        const int left = Square(low.x - reach, _columns), right = Square(low.x + reach, _columns), top = Square(low.y + reach, _rows);
        for (int row = Square(low.y - reach, _rows); row <= top; ++row) {
            const auto* starts = &_starts[static_cast<size_t>(row * _columns)];
            FindAmong(starts[left], starts[right + 1], tester);
        }
    }
    if (const uint32_t large = _starts.back(); large < _spots.size()) FindAmong(large, static_cast<uint32_t>(_spots.size()), tester);
}

void ContactGrid::FindAmong(uint32_t from, uint32_t to, const Outline& tester) const {
    for (uint32_t i = from; i < to; ++i) {
        const auto& [centre, radiusSquared] = _spots[i];
        if ((centre - tester.centre).SquaredLength() > 2 * (tester.radiusSquared + radiusSquared)) continue;
        if (!(tester.isBox || _hasBoxes) || RPGPhysics::IsOverlapping(tester, _outlines[_numbers[i]])) _found.push_back(_numbers[i]);
    }
}

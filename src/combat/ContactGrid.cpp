#include "combat/ContactGrid.h"

constexpr int MostColumns = 512, MostRows = 128;

void ContactGrid::Build() {
    _spots.resize(_outlines.size());
    _numbers.resize(_outlines.size());
    _near.resize(_outlines.size() + 1);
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
    _columnsPerUnit = 1 / std::max({0.5f * _reach, extent.x / MostColumns, 0.01f});
    _rowsPerUnit = 1 / std::max({4 * _reach, extent.y / MostRows, 0.01f});
    _columns = static_cast<int>(extent.x * _columnsPerUnit) + 1;
    _rows = static_cast<int>(extent.y * _rowsPerUnit) + 1;

    const size_t large = static_cast<size_t>(_columns * _rows);
    const auto cellOf = [&](const Outline& outline) {
        const Vector place = outline.centre - _low;
        return outline.radiusSquared > most ? large : static_cast<size_t>(Row(place.y) * _columns + Column(place.x));
    };
    _starts.assign(large + 1, 0);
    for (const Outline& outline : _outlines) ++_starts[cellOf(outline)];
    uint32_t end = 0;
    for (uint32_t& start : _starts) start = end += start;
    for (size_t number = _outlines.size(); number-- > 0;) {    // backwards, so that the numbers of a cell rise
        const uint32_t place = --_starts[cellOf(_outlines[number])];
        _numbers[place] = static_cast<uint32_t>(number);
        _spots[place] = {_outlines[number].centre, _outlines[number].radiusSquared};
    }
}

static int Nearest(float place, int count) { return static_cast<int>(std::min(std::max(0.f, place), static_cast<float>(count - 1))); }
int ContactGrid::Column(float x) const { return Nearest(x * _columnsPerUnit, _columns); }
int ContactGrid::Row(float y) const { return Nearest(y * _rowsPerUnit, _rows); }

const std::vector<uint32_t>& ContactGrid::Touching(const Outline& tester) const {
    TouchingInAnyOrder(tester);
    if (_found.size() > 1) std::ranges::sort(_found);
    return _found;
}

int ContactGrid::Closest(const Outline& tester) const {
    int closest = -1;
    float least = 0;
    for (const uint32_t found : TouchingInAnyOrder(tester)) {
        const int number = static_cast<int>(found);
        const float distance = (_outlines[found].centre - tester.centre).SquaredLength();
        if (closest < 0 || distance < least || (distance == least && number < closest)) closest = number, least = distance;
    }
    return closest;
}

const std::vector<uint32_t>& ContactGrid::TouchingInAnyOrder(const Outline& tester) const {
    _found.clear();
    if (_spots.empty()) return _found;
    uint32_t* end = _near.data();
    const float reach = tester.Reach() + _reach;
    const Vector low = tester.centre - _low, high = _high - tester.centre;
    if (std::min({low.x, low.y, high.x, high.y}) >= -reach) {
        const int left = Column(low.x - reach), right = Column(low.x + reach), top = Row(low.y + reach);
        for (int row = Row(low.y - reach); row <= top; ++row) {
            const auto* starts = &_starts[static_cast<size_t>(row * _columns)];
            end = FindAmong(starts[left], starts[right + 1], tester, end);
        }
    }
    if (const uint32_t large = _starts.back(); large < _spots.size()) end = FindAmong(large, static_cast<uint32_t>(_spots.size()), tester, end);
    if (end != _near.data()) _found.assign(_near.data(), end);
    if (tester.isBox || _hasBoxes) std::erase_if(_found, [&](uint32_t number) { return !RPGPhysics::IsOverlapping(tester, _outlines[number]); });
    return _found;
}

// Nobody can foresee who is near enough, a processor neither: each number is written, and the next one over it unless it touches.
uint32_t* ContactGrid::FindAmong(uint32_t from, uint32_t to, const Outline& tester, uint32_t* end) const {
    for (uint32_t i = from; i < to; ++i) {
        const auto& [centre, radiusSquared] = _spots[i];
        *end = _numbers[i];
        end += (centre - tester.centre).SquaredLength() <= 2 * (tester.radiusSquared + radiusSquared);
    }
    return end;
}

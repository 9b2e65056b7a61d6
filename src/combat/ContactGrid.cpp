#include "combat/ContactGrid.h"

constexpr int MostColumns = 512, MostRows = 128;
constexpr float Margin = 1.001f;  // against rounding

void ContactGrid::Build() {
    if (_outlines.empty()) return;
    Measure();
    _spots.resize(_outlines.size());
    _found.resize(_outlines.size() + 1);

    const auto large = static_cast<uint32_t>(_columns * _rows);
    _starts.assign(large + 1, 0);
    std::vector<uint32_t>& cells = _found;  // no question is open
    for (size_t number = 0; number < _outlines.size(); ++number) {
        const Vector place = _outlines[number].centre - _low;
        const bool isLarge = _outlines[number].radiusSquared > _largestRadiusSquared;
        ++_starts[cells[number] = isLarge ? large : static_cast<uint32_t>(Row(place.y) * _columns + Column(place.x))];
    }
    uint32_t end = 0;
    for (uint32_t& start : _starts) start = end += start;
    for (size_t number = _outlines.size(); number-- > 0;) {  // backwards, so that the numbers of a cell rise
        const Outline& outline = _outlines[number];
        _spots[--_starts[cells[number]]] = {outline.centre, outline.radiusSquared, static_cast<uint32_t>(number)};
    }
}

// Where the outlines lie, and which cells suit them.
void ContactGrid::Measure() {
    Vector low = _outlines[0].centre, high = low;
    float sum = 0;
    bool hasBoxes = false;
    for (const Outline& outline : _outlines) {
        low = {std::min(low.x, outline.centre.x), std::min(low.y, outline.centre.y)};
        high = {std::max(high.x, outline.centre.x), std::max(high.y, outline.centre.y)};
        sum += outline.radiusSquared;
        hasBoxes |= outline.isBox;
    }
    // A few large ones shall not widen the search for all.
    const float most = 4 * sum / static_cast<float>(_outlines.size());
    Outline largest;
    for (const Outline& outline : _outlines)
        if (outline.radiusSquared <= most)
            largest.radiusSquared = std::max(largest.radiusSquared, outline.radiusSquared);

    _low = low;
    _high = high;
    _hasBoxes = hasBoxes;
    _largestRadiusSquared = largest.radiusSquared;
    const float reach = ReachOf(largest);
    const Vector extent = high - low;
    _columnsPerUnit = 1 / std::max({reach / 4, extent.x / MostColumns, 0.01f});
    _rowsPerUnit = 1 / std::max({2 * reach, extent.y / MostRows, 0.01f});  // one of them meets two rows
    _columns = static_cast<int>(extent.x * _columnsPerUnit) + 1;
    _rows = static_cast<int>(extent.y * _rowsPerUnit) + 1;
}

static int Nearest(float place, int count) {
    return static_cast<int>(std::min(std::max(0.f, place), static_cast<float>(count - 1)));
}
int ContactGrid::Column(float x) const { return Nearest(x * _columnsPerUnit, _columns); }
int ContactGrid::Row(float y) const { return Nearest(y * _rowsPerUnit, _rows); }
float ContactGrid::ReachOf(const Outline& tester) const {
    return std::sqrt(2 * (tester.radiusSquared + _largestRadiusSquared)) * Margin;
}

ContactGrid::Numbers ContactGrid::Touching(const Outline& tester) const {
    const std::span<uint32_t> found = Find(tester, ReachOf(tester));
    if (found.size() > 1) std::ranges::sort(found);
    return found;
}

// In a crowd the closest one is right beside it: the tester's whole reach is only searched when none is that near.
int ContactGrid::Closest(const Outline& tester) const {
    const float whole = ReachOf(tester), near = std::min(ReachOf({}) * 1.5f, whole);
    std::pair<float, int> closest{INFINITY, -1};  // its squared distance, its number
    for (const float reach : {near, whole}) {
        for (const uint32_t number : Find(tester, reach))
            closest = std::min(closest,
                               {(_outlines[number].centre - tester.centre).SquaredLength(), static_cast<int>(number)});
        if (closest.first * Margin < reach * reach) break;
    }
    return closest.second;
}

// All that touch it and lie within that reach, and perhaps more that touch it.
std::span<uint32_t> ContactGrid::Find(const Outline& tester, float reach) const {
    if (_outlines.empty()) return {};
    uint32_t *const first = _found.data(), *end = first;
    const Vector low = tester.centre - _low, high = _high - tester.centre;
    if (std::min({low.x, low.y, high.x, high.y}) >= -reach) {
        const int left = Column(low.x - reach), right = Column(low.x + reach), top = Row(low.y + reach);
        for (int row = Row(low.y - reach); row <= top; ++row) {
            const auto* starts = &_starts[static_cast<size_t>(row * _columns)];
            end = FindAmong(starts[left], starts[right + 1], tester, end);
        }
    }
    if (const uint32_t large = _starts.back(); large < _outlines.size())
        end = FindAmong(large, static_cast<uint32_t>(_outlines.size()), tester, end);
    if (tester.isBox || _hasBoxes)
        end = std::remove_if(first, end,
                             [&](uint32_t number) { return !RPGPhysics::IsOverlapping(tester, _outlines[number]); });
    return {first, end};
}

// A processor can't foresee who touches: so each number is written, and the next one over it unless it does.
uint32_t* ContactGrid::FindAmong(uint32_t from, uint32_t to, const Outline& tester, uint32_t* end) const {
    for (uint32_t i = from; i < to; ++i) {
        const Spot& spot = _spots[i];
        const float reachSquared = 2 * (tester.radiusSquared + spot.radiusSquared);
        *end = spot.number;
        end += (spot.centre - tester.centre).SquaredLength() <= reachSquared;
    }
    return end;
}

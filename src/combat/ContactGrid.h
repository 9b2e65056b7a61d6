#pragma once
#include "combat/RPGPhysics.h"
#include <bit>

// Outlines sorted into the squares of a grid, so that each test meets only its neighbours and still finds exactly what testing every
// pair would find. It is filled anew for each pass and keeps its memory.
class ContactGrid {
public:
    void Clear();
    void Add(const Outline& outline);
    void Build();                       // once all are in
    size_t Count() const { return _spots.size(); }
    Vector Place(size_t number) const { return _spots[number].centre; }

    // Calls visit(number) for all that touch the tester, in the order in which they were added, until it answers false.
    template <class Visit> void EachTouching(const Outline& tester, Visit visit) const;

private:
    struct Spot {                       // what the usual test reads
        Vector centre;
        float radiusSquared;            // below 0: a box
    };
    struct Squares { int left, bottom, right, top; };
    Squares SquaresAround(Vector centre, float reach) const;
    bool IsTouching(const Outline& tester, size_t number) const {
        const Spot& spot = _spots[number];
        if (tester.isBox || spot.radiusSquared < 0) return RPGPhysics::IsOverlapping(tester, _outlines[number]);
        return (spot.centre - tester.centre).SquaredLength() <= 2 * (tester.radiusSquared + spot.radiusSquared);
    }

    static constexpr float SmallReach = 0.4f;    // units: what is no larger, as shots are, looks into one square only
    std::vector<Spot> _spots;
    std::vector<Outline> _outlines;
    std::vector<uint32_t> _numbers;              // square by square, rising in each
    std::vector<uint32_t> _starts;               // where each square's numbers begin, and the end of the last
    mutable std::vector<uint64_t> _found;        // a bit for each outline; empty between two tests
    Vector _corner;
    float _squaresPerUnit = 1;
    int _columns = 1, _rows = 1;
};

template <class Visit>
void ContactGrid::EachTouching(const Outline& tester, Visit visit) const {
    if (_spots.empty()) return;
    const auto [left, bottom, right, top] = SquaresAround(tester.centre, std::max(tester.Reach() - SmallReach, 0.f));
    if (left == right && bottom == top) {
        const size_t square = static_cast<size_t>(bottom * _columns + left);
        for (uint32_t i = _starts[square]; i < _starts[square + 1]; ++i)
            if (IsTouching(tester, _numbers[i]) && !visit(_numbers[i])) return;
        return;
    }
    for (int row = bottom; row <= top; ++row)    // the squares of a row lie side by side
        for (uint32_t i = _starts[static_cast<size_t>(row * _columns + left)]; i < _starts[static_cast<size_t>(row * _columns + right + 1)]; ++i)
            _found[_numbers[i] / 64] |= 1ull << _numbers[i] % 64;
    bool goesOn = true;
    for (size_t word = 0; word < _found.size(); ++word)
        for (uint64_t bits = std::exchange(_found[word], 0); bits && goesOn; bits &= bits - 1) {
            const size_t number = word * 64 + static_cast<size_t>(std::countr_zero(bits));
            goesOn = !IsTouching(tester, number) || visit(number);
        }
}

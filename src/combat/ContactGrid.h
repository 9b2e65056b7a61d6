#pragma once
#include "combat/RPGPhysics.h"
#include <span>

// Outlines sorted into the cells of a grid, so that each test meets only its neighbours and still finds exactly what
// testing every pair would find. It is filled anew for each pass and keeps its memory.
class ContactGrid {
public:
    // Of outlines, counted as they were added; they stay until the next question.
    using Numbers = std::span<const uint32_t>;

    void Clear() { _outlines.clear(); }
    void Add(const Outline& outline) { _outlines.push_back(outline); }
    void Build();  // once all are in
    const Outline& At(size_t number) const { return _outlines[number]; }

    Numbers Touching(const Outline& tester) const;  // rising
    Numbers TouchingInAnyOrder(const Outline& tester) const { return Find(tester, ReachOf(tester)); }
    int Closest(const Outline& tester) const;  // of those that touch it, by their centres; -1: none does

private:
    std::span<uint32_t> Find(const Outline& tester, float reach) const;
    uint32_t* FindAmong(uint32_t from, uint32_t to, const Outline& tester, uint32_t* end) const;
    void Measure();
    float ReachOf(const Outline& tester) const;  // to the centre of any that lies in a cell
    int Column(float x) const;                   // from the lower corner; what lies outside counts to the nearest one
    int Row(float y) const;

    struct Spot {
        Vector centre;
        float radiusSquared;
        uint32_t number;
    };
    std::vector<Outline> _outlines;
    std::vector<Spot> _spots;       // cell by cell, each row from left to right; at the end those too large for cells
    std::vector<uint32_t> _starts;  // of each cell, and of the large ones
    mutable std::vector<uint32_t> _found;         // has room for one more than there are
    Vector _low, _high;                           // corners
    float _columnsPerUnit = 1, _rowsPerUnit = 1;  // few high rows, as each costs a loop
    float _largestRadiusSquared = 0;              // of those that lie in cells
    int _columns = 1, _rows = 1;
    bool _hasBoxes = false;
};

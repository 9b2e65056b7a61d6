#pragma once
#include "combat/RPGPhysics.h"

// Outlines sorted into the cells of a grid, so that each test meets only its neighbours and still finds exactly what testing every
// pair would find. It is filled anew for each pass and keeps its memory.
class ContactGrid {
public:
    void Clear() { _outlines.clear(); }
    void Add(const Outline& outline) { _outlines.push_back(outline); }
    void Build();                                  // once all are in
    const Outline& At(size_t number) const { return _outlines[number]; }

    // The numbers of all that touch the tester, in the order in which they were added. They stay until the next question.
    const std::vector<uint32_t>& Touching(const Outline& tester) const;
    const std::vector<uint32_t>& TouchingInAnyOrder(const Outline& tester) const;
    int Closest(const Outline& tester) const;      // of those that touch it, by their centres; -1: none does

private:
    struct Spot {
        Vector centre;
        float radiusSquared;
    };
    uint32_t* FindAmong(uint32_t from, uint32_t to, const Outline& tester, uint32_t* end) const;
    int Column(float x) const;    // from the lower corner; what lies outside counts to the nearest one
    int Row(float y) const;

    std::vector<Outline> _outlines;
    // Cell by cell, each row from left to right; at the end those that are too large for cells.
    std::vector<Spot> _spots;
    std::vector<uint32_t> _numbers, _starts;       // starts: of each cell, and of the large ones
    mutable std::vector<uint32_t> _near, _found;
    Vector _low, _high;                            // corners
    float _columnsPerUnit = 1, _rowsPerUnit = 1;   // few high rows, as each costs a loop
    float _reach = 0;                              // of the largest that lies in a cell
    int _columns = 1, _rows = 1;
    bool _hasBoxes = false;
};

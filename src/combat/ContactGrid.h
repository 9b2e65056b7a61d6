#pragma once
#include "combat/RPGPhysics.h"

// Outlines sorted into the squares of a grid, so that each test meets only its neighbours and still finds exactly what testing every
// pair would find. It is filled anew for each pass and keeps its memory.
class ContactGrid {
public:
    void Clear() { _outlines.clear(); }
    void Add(const Outline& outline) { _outlines.push_back(outline); }
    void Build();                                  // once all are in
    const Outline& At(size_t number) const { return _outlines[number]; }

    // The numbers of all that touch the tester, in the order in which they were added. They stay until the next question.
    const std::vector<uint32_t>& Touching(const Outline& tester) const;
    int Closest(const Outline& tester) const;      // of those that touch it, by their centres; -1: none does

private:
    struct Spot {
        Vector centre;
        float radiusSquared;
    };
    void Find(const Outline& tester) const;
    void FindAmong(uint32_t from, uint32_t to, const Outline& tester) const;
    int Square(float distance, int count) const;

    std::vector<Outline> _outlines;
    // Square by square, each row from left to right; at the end those that are too large for squares.
    std::vector<Spot> _spots;
    std::vector<uint32_t> _numbers, _starts;       // starts: of each square, and of the large ones
    mutable std::vector<uint32_t> _found;
    Vector _low, _high;                            // corners
    float _squaresPerUnit = 1, _reach = 0;         // reach: of the largest that lies in a square
    int _columns = 1, _rows = 1;
    bool _hasBoxes = false;
};

#pragma once
#include "battle/board/CellBlock.h"

// A rock that no ball breaks.
class UnbreakableRockBlock : public CellBlock {
public:
    static void Describe(Description& rock) { CellBlock::Describe(rock); }
    void OnBounceBall(class Ball&) override {}
};

// A piece that only takes up its cell, and can never be picked up.
class UnplacableBlock : public CellBlock {
public:
    static void Describe(Description& block) { CellBlock::Describe(block); }
    void OnPlaceOnCell(class Cell& cell) override;
};

// Slows the balls in the cell of the piece on the same object.
class SandyBlock : public Component {
public:
    static void Describe(Description& sand);

private:
    void OnStart() override;

    float _sandSpeed = 1;  // the cell's speed factor
};

#pragma once
#include "ui/Rectangle.h"

// Puts the active children of its object side by side, below each other, or in a grid. Children keep their own sizes unless
// a LayoutElement or the grid says otherwise.
class LayoutGroup : public Component {
public:
    static void Describe(Description& group);

    enum class Direction { Right, Down, Grid };
    Direction direction = Direction::Right;
    Area padding;                            // its four sides
    Vector spacing;
    Vector alignment{0.5f, 0.5f};            // of all children together, in what room there is
    Vector cellSize{100, 100};               // of a grid
    int columns = 0;                         // of a grid; 0: as many as fit
    bool stretchesChildren = false;          // across the direction
    bool sharesRoom = false;                 // along it, by their flexibility
    bool fitsWidth = false, fitsHeight = false;    // the group's own rectangle follows its content

    void Arrange();
    Vector ContentSize() const;
};

// What an element tells the group it is in.
class LayoutElement : public Component {
public:
    static void Describe(Description& element);
    Vector preferredSize{-1, -1};            // -1: its own
    float flexibility = 1;
    bool isIgnored = false;
};

#pragma once
#include "ui/Rectangle.h"

// Puts the active children of its object side by side, below each other, or in a grid. Texts take the room they need,
// other children keep their own sizes, unless a LayoutElement or the grid says otherwise. Whoever moves a child may do
// so until something about the group changes or it is rebuilt.
class LayoutGroup final : public Component {
public:
    static void Describe(Description& group);

    enum class Direction { Right, Down, Grid };
    Direction direction = Direction::Right;
    Area padding;  // its four sides
    Vector spacing;
    Vector alignment{0.5f, 0.5f};                // of all children together, in what room there is
    Vector cellSize{100, 100};                   // of a grid
    int columns = 0;                             // of a grid; 0: as many as fit
    bool alignsRows = false;                     // of a grid: one that isn't full is only as wide as what it has
    bool stretchesChildren = false;              // across the direction
    bool sharesRoom = false;                     // along it, among those with flexibility
    bool fitsWidth = false, fitsHeight = false;  // the group's own rectangle follows its content

    Vector ContentSize() const;  // with its padding
    // It and all below; unless forced, only groups that something happened to.
    static void ArrangeAll(SceneObject& object, bool isForced);

private:
    using Axis = float Vector::*;
    struct Span {  // what a child gets along one axis, in the group's coordinates
        uint64_t child;
        float from, to;
        friend bool operator==(const Span&, const Span&) = default;
    };
    static void Collect(SceneObject& object, std::vector<LayoutGroup*>& groups);
    std::vector<Ref<Rectangle>> Arranged() const;   // the children that take part
    int LinesAlong(Axis axis, size_t count) const;  // of a grid
    float ContentSize(Axis axis) const;
    std::vector<Span> Spans(Axis axis) const;
    void Measure(Axis axis);  // takes the size of its content, if it follows that
    void Apply(Axis axis, bool isForced);

    std::vector<Span> _columns, _rows;  // as they were last applied
};

// What an element tells the group it is in.
class LayoutElement final : public Component {
public:
    static void Describe(Description& element);
    Vector preferredSize{-1, -1};  // -1: its own
    float flexibility = 1;         // its part of shared room; 0: it keeps its size
    bool isModest = false;         // of its part it takes no more than it wants
    bool isIgnored = false;
};

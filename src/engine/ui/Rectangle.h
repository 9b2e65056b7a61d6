#pragma once
#include "base/Area.h"
#include "scene/SceneObject.h"
#include <array>

// Where in the parent's rectangle an element is tied: one point [x, y], or [left, bottom, right, top] to stretch with
// it. Shares of the parent: [0.5, 1] is the middle of its upper edge.
struct Anchor {
    Vector min{0.5f, 0.5f}, max{0.5f, 0.5f};
    friend bool operator==(const Anchor&, const Anchor&) = default;
};
void ReadValue(Anchor& value, const Node& node, Reading& reading);
void WriteValue(const Anchor& value, Node& node, const Writing& writing);

// The place and size of an element of the interface. Its object stands at the pivot, so that world places, scales and
// turns mean the same as for everything else: who moves the object moves the rectangle, and the other way round. In
// files: {"Rectangle": {"anchor": [0, 1], "pivot": [0, 1], "place": [20, -22], "size": [96, 96]}}
class Rectangle final : public Component {
public:
    static void Describe(Description& rectangle);

    Vector Place() const;  // of the pivot, from where the anchor puts it
    void SetPlace(Vector place);
    Vector Size() const;  // as it is at the moment
    void SetSize(Vector size);
    Area Local() const;                          // around the pivot: in the object's own coordinates
    std::array<Vector, 4> WorldCorners() const;  // from the lower left one clockwise
    Vector WorldMiddle() const;
    bool Has(Vector worldPlace) const;

    Vector Pivot() const { return _pivot; }
    void SetPivot(Vector pivot);  // its place on the screen changes
    const Anchor& Anchoring() const { return _anchor; }
    void SetAnchor(const Anchor& anchor);
    void Update();  // takes over what happened to the parent and to the object; done for all once a frame

    bool clips = false;  // what is below it is neither drawn nor touched outside

private:
    void OnWake() override { Settle(); }
    void OnEnable() override { Settle(); }
    void OnShow(Sight& sight) const override;
    Area ParentArea() const;
    Vector Tie() const;  // where the anchor puts the pivot, in the parent's coordinates
    void TakeOver();     // the place that its object was given meanwhile
    void Settle();
    template <class Change> void Apply(Change change);

    Anchor _anchor;
    Vector _pivot{0.5f, 0.5f}, _place;
    Vector _size{100, 100};  // where it stretches: how much larger than what lies between the anchors
    Vector _applied;         // the object's place as it was last set from here
};

// Brings a group and all below it into order at once: children first, then themselves.
void RebuildLayout(SceneObject& object);

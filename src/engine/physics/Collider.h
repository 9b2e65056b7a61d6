#pragma once
#include "base/Event.h"
#include "scene/SceneObject.h"

// The shape of an object that can be picked or touched: a disc, or a box that turns with it. It follows its object at
// once, also while time stands still. Offsets and sizes are within the object.
class Collider : public Component {
public:
    static void Describe(Description& collider);

    enum class Shape { Disc, Box };
    Shape shape = Shape::Box;
    Vector offset, size{1, 1};  // of a disc, x is the diameter
    bool isTrigger = true;
    int pickOrder = 0;  // of several under a finger the highest one is found, then the youngest

    bool Has(Vector worldPoint) const;
    Vector ClosestPoint(Vector worldPoint) const;  // the point itself when it lies inside
    bool Touches(const Collider& other) const;

    Event<Collider&> OnTouchBegin;  // with another collider, found in the fixed step; one of the two needs a Body
    Event<Collider&> OnTouchEnd;    // also when one of them is switched off

private:
    void OnEnable() override;
    void OnDisable() override;
};

// Moves an object by its speed and whatever pushes it, in the fixed step. There is no gravity.
class Body : public Component {
public:
    static void Describe(Description& body);

    Vector velocity;                        // units a second
    float turningSpeed = 0;                 // degrees a second
    float damping = 0, turningDamping = 0;  // the share of speed lost a second
    float mass = 1;
    bool isKinematic = false;  // moves by velocity alone; nothing pushes it

    void Push(Vector impulse);

private:
    void OnFixedStep() override;  // after all others: they may have moved what it touches
    void OnDisable() override;
    void FindTouches();
    void EndTouches(bool all);
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> _touches;  // mine, and the other one
};

struct Physics {
    static Collider* At(Vector worldPoint, std::initializer_list<Name> layers = {});  // topmost; no layers means all
    // Topmost first.
    static std::vector<Ref<Collider>> AllAt(Vector worldPoint, std::initializer_list<Name> layers = {});
};

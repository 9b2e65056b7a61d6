#pragma once
#include "scene/SceneObject.h"

// What happens to an element under the finger. A component that wants to know derives from this, too; a press goes to
// the topmost element and from there to the nearest of its parents that has one. All of that object hear of it.
class Touchable {
public:
    virtual ~Touchable() = default;
    virtual void OnPress(Vector) {}                           // places are pixels of the screen
    virtual void OnRelease(Vector) {}                         // wherever the finger is by then
    virtual void OnClick() {}                                 // released on the same element
    virtual bool IsControl() const { return false; }          // a hasty second tap isn't for what comes in its place
    virtual bool IsGlidingAt(Vector) const { return false; }  // a finger there stops it, and presses nothing
    // The nearest that wants it gets it, and nothing is clicked any more.
    virtual bool WantsDrag(Vector /*direction*/) const { return false; }
    virtual void OnDragBegin(Vector) {}
    virtual void OnDrag(Vector, Vector /*moved*/) {}
    virtual void OnDragEnd(Vector) {}
    virtual bool OnWheel(float /*notches*/) { return false; }  // goes up from what is pointed at until one takes it
};

struct Interface {
    static std::vector<Ref<SceneObject>> HitsAt(Vector screenPlace);  // what takes input there, topmost first
    static bool IsInteractable(const SceneObject& object);            // no group above it says no
    static void Advance();  // the pointer's news, once a frame before everything else

    // Its middle is on the screen, and it is neither faded, shrunk nor clipped away. It may be covered.
    static bool IsSeen(const SceneObject& element);
    static bool IsUncovered(SceneObject& element);  // what touches its middle touches it
    // For tests and scripts: the topmost element that is seen and shows this text, or whose object is called so.
    static SceneObject* FindShown(std::string_view textOrName);
    // A press and a release at its middle, seen in the next frames; false when it is covered or no tap counts yet.
    static bool Tap(SceneObject& element);
};

#pragma once
#include "base/Event.h"
#include "base/Vector.h"
#include "toolkit/Singletons.h"

// Lets the finger tap pieces, and drag them while the shop is open: onto a free cell, into an equal piece, in exchange for
// another one, or into the recycle bin. What can't stay where it was dropped flies back.
class PlacementSystem : public SingletonNonpersistent<PlacementSystem> {
public:
    static void Describe(Description& system);

    void SetInputState(bool state);             // whether touches count at all; a piece in the air goes back when they don't
    Vector GetTouchPoint(float offset) const;   // in the world, so much above the finger
    void SetOverlayState(bool state);           // the board behind a dragged piece is dimmed
    void PlacePlacableItem(class PlacableItem& item, class Cell& cell);
    void MergePlacableItem(class MergableItem& existingItem, class PlacableItem& draggingItem, class Cell& cell);

    Event<class PlacableItem&> OnTapPlacableItemEvent;
    Event<class PlacableItem&> OnSelectPlacableItemEvent;      // a drag began
    Event<class PlacableItem&> OnUnSelectPlacableItemEvent;    // a drag ended; what becomes of the piece is still open
};

#pragma once
#include "scene/SceneObject.h"

// A card on which a piece lies until the player drags it onto the board, or into an equal piece there. What that costs
// is up to its heirs.
class OfferSlot : public Component {
public:
    static void Describe(Description& slot);
    static OfferSlot* Of(const class PlacableItem& piece);  // none for a piece of the board

    class PlacableItem* PlacableItem() const { return _currentItem; }
    virtual bool IsPlaceThroughRvPossible() const = 0;  // an ad comes first
    virtual bool IsShortOfGems() const { return false; }

protected:
    void Hold(class PlacableItem& piece, float delaySeconds);  // it pops up after the delay
    void Discard();                                            // destroys the piece, if there is one
    virtual void OnTaken(class PlacableItem& piece) = 0;       // it is the player's now, and the slot is empty

    Ref<class PlacableItem> _currentItem;

private:
    void OnSelect();
    void OnUnselect();
    void OnItemPlace();
    void LetGo();

    Ref<class Cell> Cell;   // where the piece lies; it has no neighbours
    Ref<class Skin> _card;  // in the colour of the unit's rarity
};

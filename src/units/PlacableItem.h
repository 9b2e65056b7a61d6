#pragma once
#include "battle/board/CellBlock.h"
#include "scene/WiredEvent.h"

// A piece that the player buys and moves about: tower, bouncer, helper.
class PlacableItem : public CellBlock {
public:
    static void Describe(Description& item);

    // Right after it is made. On the idle board units are as strong as at their first level.
    void Equip(const std::vector<Direction>& tails, int mergeLevel, bool isOffline);
    const class UniqueKey* UniqueKey() const override;  // a tower has that of its data
    void OnPlaceOnCell(class Cell& cell) override;
    void SetMergableVFXState(bool state);  // it could take in the dragged piece

    int DiscountedPrice() const { return GetDiscountPrice(Price); }
    int GetDiscountPrice(int currentPrice) const;
    void SetBasePrice(int amount) { Price = amount; }
    int GetBasePrice() const { return Price; }

    int Price = 0;  // in the run's coins
    float DiscountPercent = 0;
    bool CanBeDragged = false, CanBePlaced = false;
    WiredEvent<class Cell&> OnPlace;  // after each placement, for the other parts of the piece

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnSelectPlacableItem(PlacableItem& selectedItem);  // some piece is being dragged
    void OnUnselectPlacableItem() { SetMergableVFXState(false); }

    Ref<class ParticleEffect> _placeVfx, _mergableVfx;
    Ref<class Signal> _audioPlace;
};

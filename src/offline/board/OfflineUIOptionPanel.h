#pragma once
#include "battle/shop/OfferSlot.h"
#include "offline/board/OfflineBoard.h"

// One slot of the idle board's offers. Its piece is free, or costs an ad.
class OfflineUIOptionItem : public OfferSlot {
public:
    static void Describe(Description& slot);
    void SetupItem(const OfflineOffer& offer, int index);
    void Clear();
    bool IsPlaceThroughRvPossible() const override { return _isAdAvailable; }

    Event<int, OfflineUIOptionItem&> OnItemPlaceEvent;  // the index of the offer that is on the board now

private:
    void OnTaken(class PlacableItem&) override;

    Ref<SceneObject> rvHolder, _freeHolder;
    bool _isAdAvailable = false;
    int _index = 0;
};

// Hands out the offers of the day's board, in their order: a slot whose piece has been placed takes the next one.
class OfflineUIOptionPanel : public Component {
public:
    static void Describe(Description& panel);

    void InitInfo(const OfflineBoard& board, bool isReset);  // unless it is reset, without those of the saved board
    void Save() const;
    const std::vector<Ref<OfflineUIOptionItem>>& Slots() const { return OfflineUIOptionItems; }

private:
    void OnWake() override;
    void OnItemPlace(int index, OfflineUIOptionItem& slot);
    void Refill(OfflineUIOptionItem& slot);

    std::vector<Ref<OfflineUIOptionItem>> OfflineUIOptionItems;
    Ref<class BoardSaver> _saver;
    Ref<class Label> _waitingText;

    std::vector<std::pair<int, OfflineOffer>> _waiting;  // for a slot, with their indexes; the next one first
    std::vector<int> _usedIndexCache;                    // on the board
};

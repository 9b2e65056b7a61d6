#pragma once
#include "base/Dictionary.h"
#include "battle/run/KeptInRun.h"
#include "battle/shop/InGameUnitPurchaseInfo.h"
#include "config/level/Direction.h"

class InGameShopLogic;
class PlacableItem;

// Chooses the units that the shop offers, says what pieces cost, and now and then has a better deal: a unit that is
// merged already, of level 2 for an ad or of level 4 for gems.
class InGameShopUnitDealManager {
public:
    explicit InGameShopUnitDealManager(InGameShopLogic& shop) : _inGameShopLogic(shop) {}

    PlacableItem* SpawnUnit();        // none without a deck
    PlacableItem* SpawnFourthUnit();  // a better deal, or none this time
    InGameUnitPurchaseInfo GetPlaceableItemPrice(const PlacableItem& piece) const;
    static bool IsLockUnitAvailableWithAd();  // whether an ad keeps an offer for the next wave

    void OnUnitPlaceOnGrid(int unitId) { ++_unitIdToGridPlacementCount[unitId]; }
    int UnitPlaceOnGridCount(int unitId) const;  // also of those that were sold or merged since
    void Keep(RunRecord& run);
    // So that it reaches into the road from beside it.
    static Direction GetUnitTailDirectionForBallDirection(Direction ballDirection);

private:
    struct TierDeal {
        static void Describe(Description& deal) { deal.Fields<&TierDeal::SpawnProgress>(); }
        int MergeLevel;
        int SpawnProgress = 0;  // other units since the last one
    };
    InGameUnitPurchaseInfo InItUnitPurchaseInfo(const PlacableItem& piece, int currentPrice) const;  // in coins
    bool IsTierTwoUnitAvailable() const;
    bool IsTierFourUnitAvailable() const;
    static bool IsAvailable(int overdue, int chancePercentage, int chapterIndex, int stageIndex);
    int DrawMergeLevel();
    Direction DrawBallDirection();
    PlacableItem* SpawnBestUnit(int mergeLevel) const;

    InGameShopLogic& _inGameShopLogic;
    Dictionary<int, int> _unitIdToGridPlacementCount;
    TierDeal _tierTwo{2}, _tierFour{4};
    Direction _lastTailDirection = Direction::None;  // of the ball that the last unit was meant for
};

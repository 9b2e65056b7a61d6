#pragma once
#include "battle/run/KeptInRun.h"
#include "battle/shop/InGameShopBouncerManager.h"
#include "battle/shop/InGameShopUnitDealManager.h"
#include "config/level/PredefinedCellblockInfo.h"
#include "toolkit/Singletons.h"

class PlacableDataContainer;
class PlacableItem;
class UnitData;

// Composes what the shop between the waves offers: first what the level has in store, then bouncers and units that suit
// the road of the balls.
class InGameShopLogic : public SingletonNonpersistent<InGameShopLogic>, public KeptInRun {
public:
    static void Describe(Description& logic);
    void Keep(RunRecord& run) override;
    static constexpr int OptionCount = 3;

    std::vector<Ref<PlacableItem>> GetOptionsList();  // new pieces, switched off yet; whoever shows them owns them
    void OnPlaceItem(const PlacableItem& item);       // one of them has been bought

    PlacableItem& SpawnPlaceableItem(const Template<PlacableItem>& piece, const std::vector<Direction>& tails = {},
                                     int mergeLevel = 1);
    PlacableItem& SpawnUnitWithTail(const UnitData& unit, Direction tail, int mergeLevel = 1);
    PlacableItem& SpawnSpecialUnit();  // any one, with all four tails; no roll asks for it

    UnitData* GetUnit(int id) const;  // of the deck, by its key; or none
    const Template<PlacableItem>* GetBouncer(int id) const;
    const std::vector<Ref<UnitData>>& GetAllEquippedUnits() const { return _allEquipedUnitDataList; }
    const std::vector<Ref<UnitData>>& GetAvailableUnits() const { return _availableUnits; }
    const std::vector<Direction>& GetBallPathDirections() const { return _ballPath; }

    InGameShopUnitDealManager inGameShopUnitDealManager{*this};

private:
    void OnStart() override;
    void OnWaveStart() { _rollCount = 0; }

    void UpdateAvailableList();
    void UpdateBallPath();
    void Offer(PlacableItem* item);  // or none
    bool HandlePredefinedItems();
    int DetermineUnitOptionCount() const;
    void HandleFirstWaveOptions();
    void HandleSubsequentWaveOptions();
    void SpawnUnitForFirstWave();
    Direction GetFirstWaveTailDirection() const;
    void SpawnBouncerOfDirection(Direction direction);
    void SpawnBouncerFromRandomBallPathDirection();
    Direction GetBouncerFromBallDirection(Direction ballDirection);
    int RemainingOptions() const { return OptionCount - static_cast<int>(_currentOptionList.size()); }

    Ref<PlacableDataContainer> _bouncerDataContainer;  // one for each diagonal
    Ref<PlacableDataContainer> _specialUnitDataContainer;
    Template<PlacableItem> _merchantPlacableItem;  // one of them
    InGameShopBouncerManager _bouncers;
    std::vector<PredefinedCellblockInfo> _predefinedItemInfoList;  // of this level
    size_t _predefinedOfferCount = 0;                              // how many of them have been offered
    std::vector<Ref<UnitData>> _allEquipedUnitDataList;
    std::vector<Ref<UnitData>> _availableUnits;  // that the player can afford, or nearly so

    std::vector<Ref<PlacableItem>> _currentOptionList;  // of the roll that is being composed
    std::vector<int> _previousKinds;                    // offered by the last one
    std::vector<Direction> _previousBouncerOptionList;  // offered lately
    std::vector<Direction> _ballPath;  // in which a ball moves, from the entry pipe until it is back in the ring
    int _waveIndex = 0;
    int _rollCount = 0;                    // since the last wave began
    int _uniqueBouncerRecursionCount = 0;  // bouncers of this roll that were exchanged since they came twice
    bool isRequiredBouncerShown = false;   // the one that turns balls where they enter
};

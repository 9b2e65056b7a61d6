#pragma once
#include "lobby/ui/TabEventManager.h"
#include "toolkit/Singletons.h"

class Label;
class UiArmoryCardInfo;
class UnitData;

// The armory: the deck above all other units. A unit that is equipped takes a free slot; when there is none, the deck's
// cards wobble until the player has picked the one that goes.
class UIDeckBuildingManager : public SingletonNonpersistent<UIDeckBuildingManager> {
public:
    using Cards = std::vector<Ref<UiArmoryCardInfo>>;
    static void Describe(Description& armory);

    void OnTryingToEquipUnit(UnitData& unitData);
    void OnClickUnitButton(UiArmoryCardInfo& card);
    void OnUpgradeUnit(const UnitData& unitData);
    void OnSwapComplete();
    bool IsTryingToSwapCard() const { return _selectedSwapUnit; }

    const Cards& DeckCards() const { return _deckCards; }  // by slot; that of a free one is hidden and has no unit
    Cards StorageCards() const;                            // in the order in which they are shown

    Event<float, float> ShowCpCountTextAnim;  // the deck's power before and after the player changed it

private:
    void OnStart() override { Initialize(); }
    void Initialize();
    void OnTabSelected(TabType tab);
    void OnTabUnselected(TabType tab);
    void OnSideSelected(int) { OnSwapComplete(); }  // towers or commanders

    void BeginSwap(UnitData& unitData);
    void Swap(UiArmoryCardInfo& deckCard);
    void Welcome(UiArmoryCardInfo& deckCard);
    void RefreshAll();
    void CheckForUpgradeAvailableAlert();
    void InItCurrentPowerText(bool showToast);

    Template<UiArmoryCardInfo> _cardPrefab;
    Ref<class Rows> _deckSlots;  // each is a placeholder, with its card over it
    Ref<SceneObject> _storageHolder, _swapHint;
    Ref<class ScrollView> _storageView;
    Ref<class UiDeckSortingManager> _sorting;
    Ref<Label> _deckCountText, _storageCountText;
    Ref<class DeckPowerText> cpHolder;
    Ref<SceneObject> alertTracker, alertTrackerInBtn;  // on the lobby's tab, and on the armory's own
    Ref<class Signal> _deckSelectSFX;

    Cards _deckCards;
    Cards _rosterCards;  // one for each unit, in the storage; hidden while it is in the deck
    Ref<UnitData> _selectedSwapUnit;
    float _shownPower = 0;
    bool _isTabActive = false;
};

#pragma once
#include "base/Colour.h"
#include "battle/run/KeptInRun.h"
#include "toolkit/Singletons.h"

class Button;
class CanvasGroup;
class Label;
class PlacableItem;
class Shine;

// The shop between the waves: what is on offer, new offers for some coins, and the way into the fight.
class UIOptionPanel : public SingletonNonpersistent<UIOptionPanel>, public KeptInRun {
public:
    static constexpr Colour TooDear = Colour::Hex(0xFF6A62);  // a price that can't be paid
    static void Describe(Description& panel);
    void Keep(RunRecord& run) override { run.Fields<&UIOptionPanel::_isLuckAvailableOnReRoll>(*this); }
    static inline Event<> OnShopShowEvent;  // it has opened, and its slots are filled

    void Show();
    void Hide();  // locked pieces stay for the next time
    void OnFight();
    void OnPointerDownFightButton();
    void OnClickReroll();
    void OnReroll();                       // costs nothing
    void OnItemPlace(PlacableItem& item);  // bought
    bool IsOpen() const { return _isOpen; }

    int GetCurrentAmountForReRoll() const;
    bool HasEnoughCoinForReRoll() const;
    bool HasEnoughDps() const { return currentDPS >= minDPSToFight; }
    int GetTotalReRollCount() const { return _totalRerollCount; }
    int RerollCountCurrentWave() const { return _rerollCountCurrentWave; }
    const std::vector<Ref<class UIOptionItem>>& GetUIOptionItems() const { return _optionItems; }
    std::vector<Ref<UIOptionItem>> AllSlots() const;  // with the one for better deals
    SceneObject& FightButton() const;
    void UpdateButtons();
    void UpdateOwnGems() const;  // the player sees them while anything here costs some

    Ref<class UiBallPurchaseOption> uiBallPurchaseOption;
    Ref<class UiItemLockPanel> uiItemLockPanel;
    bool ShouldAutoRerollIfEmpty = true;  // when the last piece has been bought

private:
    void OnStart() override;
    void OnResumeChoiceMade(bool isResume);
    void OnOpened();
    void OnDPSChange(float dps);
    void OnCoinAmountChange();

    void GenerateRandomPlacableItems();
    void GenerateRandomPlaceableItemsFromSaveData();
    void GenerateFourthOption();
    void ClearSpawnedPlacableItems();
    int SpawnedItemCount() const;  // pieces that are still to be had
    void SetFightButtonState(bool state, bool bounceAnim);
    void UpdateFightButton();
    void UpdateRerollButtonState();

    Ref<CanvasGroup> _canvasGroup;
    Ref<class Rectangle> _holder;
    std::vector<Ref<UIOptionItem>> _optionItems;  // three
    Ref<UIOptionItem> fourthOption;               // for better deals
    Ref<Button> _fightButton, _rerollButton;
    Ref<Shine> _fightButtonShine, _rerollShine;
    Ref<Label> _rerollCostText;
    Ref<SceneObject> _rerollLuckIcon, _ownGems;
    Ref<CanvasGroup> _rerollLuckFloater;

    float currentDPS = 0;
    float minDPSToFight = 0.02f;
    float _minCoinToFightButtonBounce = 5;
    int _rerollCountCurrentWave = 0, _totalRerollCount = 0;
    bool _isLuckAvailableOnReRoll = false;  // the next one costs half
    bool _loadPreviousSavedOptions = false;
    bool _isOpen = false;  // its offers have come
    Tween _opening, _rerollPulse, delayedRerollTextBounceTween;
};

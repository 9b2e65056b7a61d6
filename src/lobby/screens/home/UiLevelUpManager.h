#pragma once
#include "toolkit/Callback.h"

class UnitData;

// A tower's card in the celebration.
class UiLevelUpRewardInfo : public Component {
public:
    static void Describe(Description& card);
    void Show(const UnitData& unit, float delay);  // pops in after so many real seconds

private:
    Ref<SceneObject> holder;
    Ref<class Skin> _skin;
    Ref<class Image> icon;
    Ref<class Label> nameText;
    Ref<class Signal> _cardShowSFX;
};

// Celebrates towers that join the player: those that a new chapter brings, and those whose first card he has found.
class UiLevelUpManager : public Component {
public:
    using Units = std::vector<Ref<UnitData>>;
    static void Describe(Description& manager);

    // Unlocks what the chapters up to now bring. Answers when the panel has closed, or at once when there is nothing.
    void Initialize(Callback<> onComplete);
    void ShowUnlockUnits(Units unitDatas, Callback<> onComplete = {});
    void Hide();
    bool IsOpen() const { return _isOpen; }

    static int CelebratedChapter();  // the last one on this device, of whichever account
    static void ForgetCelebrations();

private:
    void OnStart() override;
    void OnFrame() override;
    void OnUnlocksPending() { _hasPendingUnlocks = true; }
    void Show(int levelIndex, Units units, Callback<> onComplete);
    Routine Present(Units units, bool hasLevel);

    Ref<class Popup> holder;
    Ref<SceneObject> _levelRoot, newCharacterUnlockText, collectButton;
    Ref<class Label> levelText, _titleText;
    Ref<class Rows> rewardContainer;
    Ref<class Signal> _showSFX;

    Callback<> _onComplete;
    bool _isOpen = false, _hasPendingUnlocks = false;
};

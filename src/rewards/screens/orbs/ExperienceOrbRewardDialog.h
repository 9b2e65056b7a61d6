#pragma once
#include "config/RewardCells.h"
#include "toolkit/Signal.h"

class BoxRewardItem;
class Rows;
struct ExpOrbBoxData;

// One of the knocks that the player has for a box.
class ExperienceOrbRewardLevelUpItem : public Component {
public:
    static void Describe(Description& marker);
    Ref<SceneObject> blackItem;  // once it is used
};

// Opens a full box of the day. Its rarity is drawn and its rewards are granted before anything is seen; the player then
// knocks on it four times, which raises it step by step to that rarity, and takes its rewards out one at a time.
class ExperienceOrbRewardDialog : public Component {
public:
    static constexpr int MaxClickTimes = 4;
    static void Describe(Description& dialog);
    static void OpenBox(const ExpOrbBoxData& box);
    static bool IsAnyOpen() { return _open; }
    // The steps that are missing fall on the knocks that are left, at random.
    static bool DoesKnockRaise(int missingSteps, int knocksLeft);

    void OnTouch();  // anywhere: a knock, or the wish for the next reward
    void ClickSkipBtn();
    void Close();

private:
    enum class Stage { Knocking, Opening, Waiting, Summary };
    void OnDestroy() override;
    void Show(int baseRarity, int lastRarity, std::vector<RewardItemBase> rewards);
    void ShowRarity();
    void LevelUpBox();
    void ShowRaise();
    void ShowMiss();
    void OnShowNextReward();
    void Open(bool isFirst);
    void ShowReward();
    void ShowSummary();

    static inline Ref<ExperienceOrbRewardDialog> _open;
    Ref<class ChestBoxStore> _box;
    Ref<class Label> _titleText, _knockText;
    Ref<Rows> rewardLevelUpItems, crownItems;
    Ref<SceneObject> rewarLevelUpRoot, crownRoot;
    Ref<SceneObject> TapToContinueBtn, skipBtn, closeBtn;
    Ref<BoxRewardItem> rewardShowItem;
    Ref<class BoxSummary> _summary;
    Ref<Signal> box1_2, box2_3, box3_4, box4_5, levelUpFail, boxOpen, bgm;

    Stage _stage = Stage::Knocking;
    int _lastRarity = 1, _currentRarity = 1;  // as it was drawn, and as it is shown
    int ClickTimes = 0;
    std::vector<RewardItemBase> _rewards;
    size_t showIndex = 0;
};

#pragma once
#include "assets/Template.h"
#include "config/RewardCells.h"
#include "roster/UnitRewardData.h"
#include "scene/Routine.h"
#include "toolkit/Signal.h"
#include "toolkit/studio/Transaction.h"

class Bar;
class Button;
class Label;
class UiResourceInfo;

// The screen at a run's end: how far the player came, what each unit has done, and what the stage pays for it. All
// rewards are granted when it opens. While experience orbs are open, it shows those instead and pays nothing.
class UIGameEnd : public Component {
public:
    static void Describe(Description& screen);

    // Stages, called by its animation.
    void ShowWaveProgress();
    void ShowTotalDamage();
    void ShowRewards();
    void ShowReturnButton();

    void OnClickCollect();
    void OnClickCollectRV();  // watches an ad for more
    void ReturnToLobby();

private:
    struct ShownReward {
        Ref<UiResourceInfo> card;
        int amount;
    };

    void OnStart() override;
    void OnGameEnd(bool isWin);
    void ShowOutcome(bool isWin);
    void ShowOrbs(bool isWin);
    void CollectRewards(bool isWin);
    std::vector<UnitRewardData> GetUnitCardRewardList() const;
    void GiveReward(float percentage, Transaction::PlacementType placement);
    Routine SpawnReward();
    void SetupRewardCard(SceneObject& holder, Sprite* icon, Sprite* background, int amount);
    void ConvertLeftoverCoins();
    void Multiply();
    bool ShouldShowRVButton() const;
    void HideButtons();
    void Leave();
    bool AreAllExpOrbBoxesClaimed() const;
    void StartRefreshTimeCountdown();

    Ref<class Animator> _animator;
    Ref<class CanvasGroup> _canvasGroup;
    Ref<Label> _chapterStageText, _totalDamageText, _progressText, _collectRVText;
    Ref<SceneObject> _winHolder, _failHolder, _failLineRoot;
    Ref<Bar> _progressFill;
    Ref<SceneObject> _damageHolderRect;
    Template<class UITowerDamageCard> _uiTowerDamageCardPrefab;

    Ref<SceneObject> _rewardHolderRect, _rewardItemHolder, _unitRewardItemHolder;
    Template<UiResourceInfo> _uiRewardPrefab;
    Ref<Button> _collectButton, _collectRVButton, tapToContinueBtn;
    Ref<SceneObject> _gameCurrencyHolder;  // the coins that a won run has left
    Ref<Label> _gameCurrencyAmountTxt;

    Ref<SceneObject> expBorHolder, normalRoot, noRewardRoot;  // orbs; with boxes left to fill, and without
    Ref<Bar> expBorImage;
    Ref<Label> expBorCountText, refreshTimeText;

    Ref<Signal> _rewardSFX, _collectButtonSFX;

    int _playedChapter = 0, _playedStage = 0;  // a win moves the campaign on before the screen opens
    bool _isFirstStage = false;
    int currentWave = 0, totalWave = 0;  // completed, and all
    std::vector<RewardInfo> _currentRewardInfoList;
    std::vector<UnitRewardData> unitRewardCardDataList;
    std::vector<ShownReward> _shownRewards;  // in the order of their cards
    Ref<UiResourceInfo> GoldCoinInfoRef;
    bool _isWin = false, _watchAd = false;
};

#pragma once
#include "toolkit/Signal.h"

class Bar;
class Button;
class Label;
class RewardCard;

// The screen at a run's end: how far the player came, what each unit has done, and what the RunPayout has paid for it.
// While experience orbs are open, it shows those instead.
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
    void OnStart() override;
    void OnGameEnd(bool isWin);
    void ShowOutcome(bool isWin);
    void ShowOrbs();
    void FillBoxes();
    Routine SpawnReward();
    void ShowLeftoverCoins(RewardCard& goldCard, int gold);
    void Multiply();
    void HideButtons();
    void Leave();

    Ref<class RunPayout> _payout;
    Ref<class Animator> _animator;
    Ref<class CanvasGroup> _canvasGroup;
    Ref<Label> _chapterStageText, _totalDamageText, _progressText, _collectRVText;
    Ref<SceneObject> _winHolder, _failHolder, _failLineRoot;
    Ref<Bar> _progressFill;
    Ref<SceneObject> _damageHolderRect;
    Template<class UITowerDamageCard> _uiTowerDamageCardPrefab;

    Ref<SceneObject> _rewardHolderRect, _rewardItemHolder, _unitRewardItemHolder;
    Ref<Button> _collectButton, _collectRVButton, tapToContinueBtn;
    Ref<SceneObject> _gameCurrencyHolder;  // the coins that a won run has left
    Ref<Label> _gameCurrencyAmountTxt;

    Ref<SceneObject> expBorHolder, normalRoot, noRewardRoot;  // orbs; with boxes left to open, and without
    Ref<Bar> expBorImage;                                     // the part of its orbs that the run has brought
    Ref<class Rows> _boxes;                                   // of the day
    Ref<Label> expBorCountText;
    Ref<class Countdown> refreshTimeText;

    Ref<Signal> _rewardSFX, _collectButtonSFX;

    int _playedChapter = 0, _playedStage = 0;  // a win moves the campaign on before the screen opens
    bool _isFirstStage = false;
    int currentWave = 0, totalWave = 0;  // completed, and all
    std::vector<Ref<RewardCard>> _shownRewards;
    bool _watchAd = false;
};

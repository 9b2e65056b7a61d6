#pragma once
#include "toolkit/Singletons.h"

// One drag that the first stage shows: the piece of the next slot goes onto this cell.
struct TutorialDrag {
    static void Describe(Description& drag);
    int row = 0, column = 0;
    std::string textKey;  // what is said meanwhile
};

// Guides a new player through the first stage: two shops in which each offer has its cell and the coins are just
// enough, then a second ball. Its wall hardly falls. It keeps nothing: a first stage that was left begins anew.
class GameplayTutorialManager : public SingletonNonpersistent<GameplayTutorialManager> {
public:
    static void Describe(Description& tutorial);

    static bool IsTutorialLevel();
    static bool IsAllTutorialComplete();  // its drags are done, or it is another stage
    static bool IsLeading();              // it waits for something; until then there is no fight and no reroll
    static bool IsLastTower(const class PlacableItem& piece);  // of the first stage, where that one can't be sold
    bool IsShowingBall() const { return static_cast<bool>(_uifocus); }

    Event<> OnAllCompleteEvent;

private:
    void OnStart() override;
    void OnDestroy() override { HideSpotlight(); }
    void OnShopShow();
    void OnClickFightButton();
    void OnWaveEnd(int waveIndex);
    void OnBaseTakeDamage();
    void OnGameEnd();

    Routine StartTutorialSeq();
    void Complete();
    Routine ShowPlusOneBallFocus();
    void OnClickPlusOneBall();
    void HideSpotlight();
    void SetLeading(bool isLeading);

    std::vector<TutorialDrag> _cellPositions;
    int _spareCoins = 5;   // beyond the prices of the last guided shop
    int _ballCoins = 150;  // after the second wave
    float _healing = 100;  // whenever the wall is below a half, and after each wave
    Vector _plusOneBallFocusSizeDeltaAddition{-20, -20};

    size_t _stepIndex = 0;
    bool _isAllComplete = false, _isLeading = false;
    Routine _lesson;
    Ref<class UIFocus> _uifocus;  // while it is on the ball's button
};

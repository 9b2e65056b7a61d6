#pragma once
#include "battle/run/KeptInRun.h"
#include "scene/SceneObject.h"

// The shop's button for one more ball. It takes coins, once in a run gems, and once an ad from those who are stuck
// before the last wave.
class UiBallPurchaseOption : public Component, public KeptInRun {
public:
    static void Describe(Description& option);
    void Keep(RunRecord& run) override {
        run.Fields<&UiBallPurchaseOption::hasPurchasedWithGemOnce, &UiBallPurchaseOption::_isBallPurchaseWithRvDone>(
            *this);
    }

    void InIt();  // the board's first balls are there
    void UpdateBallPurchaseButtonState();
    bool IsBallSpawnCountReachMax() const;
    bool CostsGems() const;  // by the price that shows
    int PurchaseCount() const { return ballPurchaseCount; }
    Event<> OnBallPurchaseEvent;

private:
    void OnPress();
    void OnClick();
    void OnPurchaseNewBall();
    void OnPurchaseBallWithRv();
    void PurchaseBall();
    void OnResourceChangeEvent() { UpdateBallPurchaseButtonState(); }
    void OnWaveEnd() { _isBallPurchaseRvTriggerSent = false; }
    bool HasEnoughResourcesForBall() const;
    bool TakesGems() const;
    bool IsBallPurchaseAvailableWithRv() const;
    void SetButtonPriceState() const;
    void ChangeRvHolderButtonState(bool state);
    void ChangeGemHolderState(bool state) const;
    void Beckon(bool state);  // it shines and pulses
    static void ShowBadge(SceneObject& badge, bool state);

    Ref<class Button> ballButton;
    Ref<class Shine> ballButtonShine;
    Ref<class Image> ballResourceIcon;
    Ref<class Sprite> lockIcon;  // in its place when there can be no more balls
    Ref<class Label> ballPriceText, gemPriceText;
    Ref<Label> coinsInsteadText;                      // beside the gems: one may rather save
    Ref<SceneObject> coinPrice, gemHolder, rvHolder;  // one at a time
    Ref<SceneObject> gemLook;                         // covers the whole button, so that nobody takes gems for coins

    int ballPurchaseCount = 0;
    bool hasPurchasedWithGemOnce = false, _isBallPurchaseWithRvDone = false;
    bool _isBallPurchaseRvTriggerSent = false;  // analytics knows of this visit's ad sign
    Tween _pulse;
};

#pragma once
#include "units/UnitBase.h"

// Fires at nobody: once it is full it gives something to the player.
class SupportUnit : public UnitBase {
    void OnReadyFill() final;
    virtual void Give() = 0;
};

// Pays coins.
class MarchentUnitEntity : public SupportUnit {
public:
    static void Describe(Description& unit);

private:
    void Give() override;
    int _coinAmount = 0;
};

// Gives every ball top speed and top power for a while, and charges again only afterwards.
class BallBoostUnitEntity : public SupportUnit {
public:
    static void Describe(Description& unit);

private:
    void OnStart() override;
    void Give() override { BoostAllBalls(); }
    void BoostAllBalls();
    void OnBallBoostStateChange(bool isActive) { _boostTween.SetPaused(!isActive); }

    float _boostDuration = 0;                            // seconds
    Ref<class SpriteRenderer> _boostFillSpriteRenderer;  // shows how much of it is left
    Tween _boostTween;
};

// Sends a heart to the wall, which heals it.
class MedicUnitEntity : public SupportUnit {
public:
    static void Describe(Description& unit);

private:
    void Give() override;
    void RestoreHP();
    void DeliverHeart();

    float _hpPercentage = 0.1f;  // the share of the wall's full health
    Ref<SceneObject> _heartIcon, _heartStartPosition;
};

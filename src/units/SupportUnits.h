#pragma once
#include "units/UnitBase.h"

// Units that fire at nobody: once they are full they give something to the player.

// Pays coins.
class MarchentUnitEntity : public UnitBase {
public:
    static void Describe(Description& unit);

private:
    void OnReadyFill() override;
    int _coinAmount = 0;
};

// Gives every ball top speed and top power for a while, and charges again only afterwards.
class BallBoostUnitEntity : public UnitBase {
public:
    static void Describe(Description& unit);

private:
    void OnStart() override;
    void OnReadyFill() override;
    void BoostAllBalls();
    void OnBallBoostStateChange(bool isActive) { _boostTween.SetPaused(!isActive); }

    float _boostDuration = 0;                            // seconds
    Ref<class SpriteRenderer> _boostFillSpriteRenderer;  // shows how much of it is left
    Tween _boostTween;
};

// Sends a heart to the wall, which heals it.
class MedicUnitEntity : public UnitBase {
public:
    static void Describe(Description& unit);

private:
    void OnReadyFill() override;
    void RestoreHP();
    void DeliverHeart();

    float _hpPercentage = 0.1f;  // the share of the wall's full health
    Ref<SceneObject> _heartIcon, _heartStartPosition;
};

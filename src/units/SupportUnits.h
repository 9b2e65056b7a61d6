#pragma once
#include "roster/UnitStats.h"
#include "units/UnitBase.h"

// Fires at nobody: once it is full it gives something to the player, and more of it at each of its levels.
class SupportUnit : public UnitBase {
protected:
    virtual void Give() = 0;
    float Amount(StatType stat) const;  // by its level, as its sheet tells

private:
    void OnReadyFill() final;
};

// Pays coins.
class MarchentUnitEntity : public SupportUnit {
    void Give() override;
};

// Gives every ball top speed and top power for a while, and charges again only afterwards.
class BallBoostUnitEntity : public SupportUnit {
public:
    static void Describe(Description& unit);

private:
    void OnStart() override;
    void Give() override { BoostAllBalls(Amount(StatType::Duration)); }
    void BoostAllBalls(float duration);
    void OnBallBoostStateChange(bool isActive) { _boostTween.SetPaused(!isActive); }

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

    Ref<SceneObject> _heartIcon, _heartStartPosition;
};

#pragma once
#include "units/towers/AreaTower.h"

// Its bottles leave clouds of poison.
class UnitEntityPoison : public AreaTower {
public:
    static void Describe(Description& unit);

    TickingAreaSettings Clouds;
    float MoveSpeedMultiplier = 1;  // of those in a cloud

private:
    void OnBulletReachedEnd(Vector place) override;
    Ref<EzPool> poisonPool;
};

class PoisonEntity : public TickingArea {
public:
    static void Describe(Description& cloud);
    float MoveSpeedMultiply = 1;

private:
    void OnAppear() override;
    void OnFade() override;
    void OnHitboxHitSuccess(HittableTarget& target) override;

    Ref<SceneObject> maskRoot;  // all that grows with it, its reach included
    Vector maskScale{1, 0.7f, 1};
    Ref<SceneObject> bg;  // wafts
    float bgShakeDuration = 5, bgShakeStrength = 0.25f;
    int bgShakeVibrato = 1;
    Tween _waft;
};

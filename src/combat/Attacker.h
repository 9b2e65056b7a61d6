#pragma once
#include "combat/HitData.h"
#include "scene/SceneObject.h"

class Hitbox;
class HittableTarget;

// Makes a hit of each wish to attack its target. What the hit does is up to its heirs, or to whoever hears of it.
class Attacker : public Component {
public:
    static void Describe(Description& attacker);
    virtual void Attack();
    void AssignTarget(HittableTarget* target);
    void ConfirmAttackDelivery(HittableTarget& target);

    float CritChance = 0;  // percent
    float CritDamageMultiply = 1;
    struct HitData HitData{.damage = 1};
    struct HitData HitDataCalculated;  // of the last attack, with its luck
    bool IsCrit = false;               // the last attack, until it is delivered
    Ref<HittableTarget> Target;

    Event<HittableTarget*> AssignedTarget, Attacked;  // may be none
    Event<HittableTarget&> OnAttackSuccess;

protected:
    void CheckCritical();
    bool _showsCritical = true;  // otherwise a critical hit is only stronger
};

// Strikes with hitboxes, which it holds out towards its target.
class MeleeHitter : public Attacker {
public:
    MeleeHitter();
    static void Describe(Description& hitter);
    void Attack() override;

    bool IsDirectional = true;

private:
    void OnWake() override;
    std::vector<Ref<Hitbox>> hitboxes;
};

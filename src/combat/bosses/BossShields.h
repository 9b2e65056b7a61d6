#pragma once
#include "combat/enemies/EnemyShieldEntity.h"

// One of the shields that circle a boss. It stays upright.
class BossShieldEntity : public EnemyShieldEntity {
public:
    static void Describe(Description& shield) { EnemyShieldEntity::Describe(shield); }

private:
    void OnLateFrame() override { Object().SetWorldRotation({}); }
    void OnOwnerDeath() override;  // it stops no more shots, and stays until its holder has hidden it
};

// Lets a boss's shields appear one after another, and vanish so when he falls.
class BossShieldHolder : public Component {
public:
    static void Describe(Description& holder);
    void ShowShields();
    void HideShields() { ScaleShields(0); }

private:
    void OnWake() override;
    void ScaleShields(float size);

    std::vector<Ref<BossShieldEntity>> _shields;
};

// Multiplies the health in the Damagable of its object by the laps of the campaign that the player has finished.
class BossPowerScaler : public Component {
public:
    static void Describe(Description& scaler);
    void SetupValues();

private:
    float _hpMultiplier = 1;  // for each lap
};

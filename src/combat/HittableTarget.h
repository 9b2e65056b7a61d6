#pragma once
#include "combat/HitData.h"
#include "combat/ProcessedModule.h"
#include <unordered_set>

class RPGCollider;

// Anything that can be hit. It knows its side, its shape and its health, and is the one place where a hit becomes lost
// health.
class HittableTarget : public ProcessedModule {
public:
    static void Describe(Description& target);
    static constexpr float ResistantShare = 0.3f, WeaknessFactor = 1.3f;                    // of a tower's damage
    void AddMatchUp(const std::vector<int>& resisted, const std::vector<int>& weaknesses);  // towers by config id

    HitOutcome ReceiveHit(HitData hit);
    void Die();  // afterwards it stands at full health, ready for its next life, and nothing finds it
    void Revive();
    void Register();
    void Unregister();
    bool IsRegistered() const { return _registration >= 0; }
    // The number of its present stay among the targets; no other has the same.
    int Registration() const { return _registration; }

    float MaxHealth() const { return maxHealth; }
    void SetMaxHealth(float health);  // leaves its health as it is
    float HealthRemaining() const { return _healthRemaining; }
    void SetHealthRemaining(float health);  // from 0 to the maximum, which also stands for what is no number
    float GetHealthPercentage() const { return _healthRemaining / maxHealth; }
    bool IsAtMaxHealth() const { return _healthRemaining >= maxHealth; }

private:
    friend class HittableTargetManager;
    HitOutcome Take(HitData& hit);
    void OnWake() override;
    void OnEnable() override { Register(); }
    void OnDisable() override;

    float maxHealth = 10;  // what each pass asks of all targets comes first
    float _healthRemaining = 10;
    int _registration = -1;

public:
    Ref<RPGCollider> Collider;
    Team Type = Team::Player;
    bool IsInvulnurable = false;
    int HitDodgeChance = 0, DamageReduction = 0;  // percent
    Ref<class EnemyEntity> EnemyEntity;           // whose target it is; none for the player's things
    bool HasResistance = false, HasWeakness = false;
    std::vector<int> ResistanceUnitKeyList, WeaknessUnitKeyList;  // towers by their config ids; read when it wakes
    Vector DamageSourcePosition;                                  // of the hit that it receives

    Event<> OnGotHitAsInvulnurable, OnResistantHit, OnWeaknessHit, OnDodgedHit;
    Event<const HitData&> OnGotHit;                // with the damage that was left for it
    Event<const HitData&, HitOutcome> OnHitEvent;  // each one, whatever became of it; before a death
    Event<HittableTarget&> OnDied, OnDisabled;
    Event<> ReachedEnd;  // of its way; raised by others

private:
    Ref<class EnemyBulletAbsorber> _absorber;
    std::unordered_set<int> _resistances, _weaknesses;
};

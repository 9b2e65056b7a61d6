#pragma once
#include "combat/enemies/StatusEffects.h"
#include "render/Renderer.h"
#include "toolkit/Callback.h"
#include "toolkit/KTimer.h"

class EnemyEntity;

// What has hold of one enemy, for how long, and how that looks: ice, stars, glue, a change of heart, fire, poison and
// whatever slows it down. The enemy tells others of each change.
class EnemyStatus : public Tracked {
public:
    static void Describe(Description& status);
    explicit EnemyStatus(EnemyEntity& enemy);

    void BeginLife();  // nothing is left of the last one
    void EndLife();    // ice, stars and a change of heart go; the enemy tells of it

    void Freeze(float duration);  // a second one doesn't extend the first
    void UnFreeze();
    void Stun(float duration);
    void UnStun();
    void Glued(float duration);  // real seconds
    void UnGlued();
    // Its strikes heal the wall; a second one begins anew.
    void Invert(float duration, Callback<EnemyEntity&> OnComplete);
    void UnInvert();
    int BurnCount() const { return _burnCount; }  // fires on it
    void SetBurnCount(int count);
    void ShowPoison(float duration);  // only a look: the cloud does the harm

    void MovementSpeedMultiply(float duration, float multiplier);  // no duration: until the next one or the reset
    void ResetMovementSpeedMultiplier() { SetSpeedMultiplier(1); }
    float SpeedMultiplier() const { return movementSpeedMultiplier; }

    bool HasAny(StatusEffects status) const { return (currentStatus & status) != StatusEffects::None; }
    bool IsHeld() const { return HasAny(StatusEffects::Stunned | StatusEffects::Glued | StatusEffects::Frozen); }
    void AddStatus(StatusEffects status) { currentStatus = currentStatus | status; }
    void RemoveStatus(StatusEffects status) { currentStatus = currentStatus & ~status; }
    std::vector<StatusEffects> GetActiveStatusEffects() const;

    void Flash();  // white for a moment, as it is hit

    bool canBeFrozen = true, canBeStunned = true, canBeGlued = true, canBeInverted = false;

private:
    using ChangeEvent = Event<bool, EnemyEntity&>;
    void Hold(StatusEffects status, const ChangeEvent& event);
    void Release(StatusEffects status, const ChangeEvent& event);
    void SetSpeedMultiplier(float multiplier);
    void Show();
    Colour Tint() const;

    EnemyEntity& _enemy;
    StatusEffects currentStatus = StatusEffects::None;
    int _burnCount = 0;
    float movementSpeedMultiplier = 1;

    // Laid over the body.
    Colour DefaultMaterial = Clear, InvertedMaterial = Clear;
    Colour _frozenTint = Clear, _gluedTint = Clear, _burningTint = Clear, _poisonedTint = Clear, _hitTint = Clear;
    Ref<class IceCube> _iceCube;
    Ref<SceneObject> _stunnedLook, _gluedLook, _invertedLook, _poisonedLook;  // switched on while it lasts

    KTimer freezeTimer, stunTimer, movementSpeedResetTimer, _poisonTimer, _flashTimer;
    Tween _glue, _invert;
};

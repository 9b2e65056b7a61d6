/*
 * Keeps an enemy's statuses as bits in one mask and derives its looks and tint from them. Freeze,
 * Stun and Glued go through Hold, which stops the enemy, and end through Release, which lets it go
 * on; both tell listeners. Inversion, fire and poison leave it walking. Timers and delays end what
 * they began, and Show then works out the whole look anew from the current state.
 */
#include "combat/enemies/EnemyStatus.h"
#include "combat/enemies/EnemyEntity.h"
#include "units/towers/IceCube.h"

constexpr float HitFlashDuration = 0.035f;  // two frames

void EnemyStatus::Describe(Description& status) {
    status
        .Fields<&EnemyStatus::canBeFrozen, &EnemyStatus::canBeStunned, &EnemyStatus::canBeGlued,
                &EnemyStatus::canBeInverted, &EnemyStatus::DefaultMaterial, &EnemyStatus::InvertedMaterial,
                &EnemyStatus::_frozenTint, &EnemyStatus::_gluedTint, &EnemyStatus::_burningTint,
                &EnemyStatus::_poisonedTint, &EnemyStatus::_hitTint, &EnemyStatus::_iceCube, &EnemyStatus::_stunnedLook,
                &EnemyStatus::_gluedLook, &EnemyStatus::_invertedLook, &EnemyStatus::_poisonedLook>();
}

EnemyStatus::EnemyStatus(EnemyEntity& enemy)
    : _enemy(enemy),
      freezeTimer(enemy),
      stunTimer(enemy),
      movementSpeedResetTimer(enemy),
      _poisonTimer(enemy),
      _flashTimer(enemy) {
    // Wired once for all lives of the enemy. The last two timers change no status: Show asks
    // whether they have finished.
    freezeTimer.Finished.Add<&EnemyStatus::UnFreeze>(this);
    stunTimer.Finished.Add<&EnemyStatus::UnStun>(this);
    movementSpeedResetTimer.Finished.Add<&EnemyStatus::ResetMovementSpeedMultiplier>(this);
    _poisonTimer.Finished.Add<&EnemyStatus::Show>(this);
    _flashTimer.Finished.Add<&EnemyStatus::Show>(this);
}

// Clears the mask directly, without Release, so listeners hear nothing of it and the enemy isn't
// told to go on.
void EnemyStatus::BeginLife() {
    currentStatus = StatusEffects::None;
    _burnCount = 0;
    movementSpeedMultiplier = 1;
    movementSpeedResetTimer.Stop(false);
    _poisonTimer.Stop(false);
    Show();
}

void EnemyStatus::EndLife() {
    UnFreeze();
    UnStun();
    UnInvert();
    _poisonTimer.Stop(false);
    Show();
}

// What holds it in place

void EnemyStatus::Hold(StatusEffects status, const ChangeEvent& event) {
    // The bit is set before anyone is told, so a listener that asks IsHeld gets the new answer.
    AddStatus(status);
    _enemy.Halt();
    Show();
    event.Raise(true, _enemy);
}

void EnemyStatus::Release(StatusEffects status, const ChangeEvent& event) {
    // Holds may overlap. Stunned and Frozen make 1 | 4 = 5; without Frozen 1 is left, and IsHeld
    // is still true when GoOn is called.
    RemoveStatus(status);
    Show();
    _enemy.GoOn();
    event.Raise(false, _enemy);
}

void EnemyStatus::Freeze(float duration) {
    if (!canBeFrozen || _enemy.IsDead || HasAny(StatusEffects::Frozen)) return;
    _iceCube->Object().SetActive(true);
    _iceCube->ShowIce();
    freezeTimer.Start(duration);
    Hold(StatusEffects::Frozen, _enemy.OnFrozenStateChangeEvent);
}

void EnemyStatus::UnFreeze() {
    // The timer, EndLife or a caller may come here. Without the bit nothing happens, so the ice
    // breaks and the event is raised once per freeze.
    if (!HasAny(StatusEffects::Frozen)) return;
    freezeTimer.Stop(false);
    _iceCube->BreakIce();
    Release(StatusEffects::Frozen, _enemy.OnFrozenStateChangeEvent);
}

void EnemyStatus::Stun(float duration) {
    if (!canBeStunned || _enemy.IsDead || HasAny(StatusEffects::Stunned)) return;
    stunTimer.Start(duration);
    Hold(StatusEffects::Stunned, _enemy.OnStunStateChangeEvent);
}

void EnemyStatus::UnStun() {
    if (HasAny(StatusEffects::Stunned)) Release(StatusEffects::Stunned, _enemy.OnStunStateChangeEvent);
}

// Glue outlasts a death: the next life may meet what is left of it.
void EnemyStatus::Glued(float duration) {
    if (!canBeGlued || HasAny(StatusEffects::Glued) || (_glue.IsRunning() && _glue.Elapsed() > duration)) return;
    _glue.Kill();
    _glue = Tween::Delay(_enemy, duration, [this] { UnGlued(); }).InRealTime();
    Hold(StatusEffects::Glued, _enemy.OnGluedStateChangeEvent);
}

void EnemyStatus::UnGlued() {
    if (HasAny(StatusEffects::Glued)) Release(StatusEffects::Glued, _enemy.OnGluedStateChangeEvent);
}

// What lets it walk on

void EnemyStatus::Invert(float duration, Callback<EnemyEntity&> OnComplete) {
    // Unlike the holds it raises no change event and doesn't halt the enemy. canBeInverted is
    // false unless the enemy's data say otherwise.
    if (_enemy.IsDead || !canBeInverted) return;
    AddStatus(StatusEffects::Inverted);
    Show();
    _invert.Kill();
    _invert = Tween::Delay(_enemy, duration, [this, OnComplete = std::move(OnComplete)] {
        // First the status goes, then the caller is told, so OnComplete meets an enemy that is
        // itself again.
        UnInvert();
        OnComplete(_enemy);
    });
}

void EnemyStatus::UnInvert() {
    if (!HasAny(StatusEffects::Inverted)) return;
    RemoveStatus(StatusEffects::Inverted);
    Show();
    _invert.Kill();
}

void EnemyStatus::SetBurnCount(int count) {
    // The bit follows the count: 2 fires set it, and 0 or a negative count clears it. Change the
    // count here alone, or the two part ways.
    _burnCount = std::max(0, count);
    if (_burnCount > 0) AddStatus(StatusEffects::Burning);
    else RemoveStatus(StatusEffects::Burning);
    Show();
}

void EnemyStatus::ShowPoison(float duration) {
    _poisonTimer.Start(duration);
    Show();
}

void EnemyStatus::MovementSpeedMultiply(float duration, float multiplier) {
    if (duration > 0) movementSpeedResetTimer.Start(duration);
    else movementSpeedResetTimer.Stop(true);
    // Set after the timer is dealt with: should stopping it raise Finished, the reset to 1 can't
    // overwrite the new multiplier.
    SetSpeedMultiplier(multiplier);
}

void EnemyStatus::SetSpeedMultiplier(float multiplier) {
    movementSpeedMultiplier = multiplier;
    // While it is held the multiplier is just stored, so that a change of speed doesn't set a held
    // enemy walking.
    if (!IsHeld()) _enemy.KeepPace();
}

// The order is that of the list below, not that in which they came. Poison is missing, as it is a
// timer and has no bit.
std::vector<StatusEffects> EnemyStatus::GetActiveStatusEffects() const {
    std::vector<StatusEffects> active;
    for (const StatusEffects status : {StatusEffects::Stunned, StatusEffects::Glued, StatusEffects::Frozen,
                                       StatusEffects::Inverted, StatusEffects::Burning})
        if (HasAny(status)) active.push_back(status);
    return active;
}

// How it looks

void EnemyStatus::Flash() {
    // The timer starts first: if Show runs during the flash, Tint still answers with the hit
    // colour. When the timer ends, Show brings back the tint that is due.
    _flashTimer.Start(HitFlashDuration);
    _enemy.BodySprite->flash = _hitTint;
}

// May be called at any time and repeatedly, as it reads the state and switches just the looks that
// differ. A dead enemy shows none of them, whatever its bits say; a look that isn't set is
// skipped.
void EnemyStatus::Show() {
    const auto show = [this](SceneObject* look, bool isShown) {
        isShown = isShown && !_enemy.IsDead;
        if (look && look->IsActive() != isShown) look->SetActive(isShown);
    };
    show(_stunnedLook, HasAny(StatusEffects::Stunned));
    show(_gluedLook, HasAny(StatusEffects::Glued));
    show(_invertedLook, HasAny(StatusEffects::Inverted));
    show(_poisonedLook, !_poisonTimer.IsFinished());
    _enemy.BodySprite->flash = Tint();
}

// There is room for one; each status also has a sign of its own.
Colour EnemyStatus::Tint() const {
    if (!_flashTimer.IsFinished()) return _hitTint;
    if (HasAny(StatusEffects::Frozen)) return _frozenTint;
    if (HasAny(StatusEffects::Inverted)) return InvertedMaterial;
    if (HasAny(StatusEffects::Burning)) return _burningTint;
    if (!_poisonTimer.IsFinished()) return _poisonedTint;
    return HasAny(StatusEffects::Glued) ? _gluedTint : DefaultMaterial;
}

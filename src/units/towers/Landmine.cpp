#include "units/towers/Landmine.h"
#include "base/Random.h"
#include "battle/board/Cell.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGPhysics.h"
#include "combat/RPGTrigger.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/UnitValues.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/towers/FireEntity.h"
#include "units/towers/Minefield.h"

void Landmine::Describe(Description& mine) {
    LobbedBullet::Describe(mine);
    mine.Required<&Landmine::_rpgCollider, &Landmine::_range, &Landmine::_sprite, &Landmine::_alertVFX>();
    mine.Fields<&Landmine::_flyingOrder, &Landmine::_buriedOrder, &Landmine::_explosionSFX, &Landmine::_fuseSeconds,
                &Landmine::_stunSeconds>();
}

void Landmine::OnWake() {
    BulletBase::OnWake();
    _range->EnteredTarget.Add<&Landmine::OnEnemyEnterRange>(this);
}

void Landmine::SetRadius(float radius) { _rpgCollider->SetCollisionRadius(radius); }

static float FullSize() { return 1 + UnitValues::RangeBonus(UnitEntityLandmine::HeroId); }

void Landmine::Shoot(Vector targetPoint) {
    _state = State::Flying;
    _range->SetEnabled(false);
    _sprite->order = _flyingOrder;
    Lob(targetPoint, FullSize());
}

KeptMine Landmine::Record() const {
    const Cell* cell = UnitCommon ? UnitCommon->PlacableItem->MyCell.Get() : nullptr;
    return {.place = TargetPoint,
            .radius = _rpgCollider->GetCollisionRadius(),
            .damage = Damage,
            .burnChance = _burnChance,
            .stunChance = _stunChance,
            .row = cell ? cell->Row : -1,
            .column = cell ? cell->Column : -1};
}

void Landmine::Lie(const KeptMine& kept) {
    Damage = kept.damage;
    TargetPoint = kept.place;
    SetRadius(kept.radius);
    SetBurnChance(kept.burnChance);
    SetStunChance(kept.stunChance);
    SetSize(FullSize());
    OnReach();
}

void Landmine::OnReach() {
    _sprite->order = _buriedOrder;
    _range->SetEnabled(true);
    _state = State::Armed;
    if (RPGPhysics::GetOverlappingEnemies(*_rpgCollider).empty()) _alertVFX->Play();
    else Explode();
}

void Landmine::OnEnemyEnterRange() {
    if (_state == State::Armed && !_fuse.IsRunning()) _fuse = AfterReal(_fuseSeconds, [this] { Explode(); });
}

void Landmine::Explode() {
    if (std::exchange(_state, State::Spent) != State::Armed) return;
    OnExplodeEvent();
    OnExplodeEvent = {};
    _alertVFX->Stop();
    Tween::ShakePosition(*_visual, {0.07f, 0.07f}, 0.2f, 12, false).Then(this, [this] { Blast(); });
}

void Landmine::Blast() {
    _range->SetEnabled(false);
    Vanish();
    SendAreaHit(*hitbox, DrawHit(1));
    Afflict();
    Emit(_explosionSFX);
    ReturnToPoolAfter(2);
}

// A blast may set fire or stun, never both.
void Landmine::Afflict() const {
    const bool burns = Random::Value() < _burnChance / 100;
    if (!burns && Random::Value() >= _stunChance / 100) return;
    const auto targets = RPGPhysics::GetOverlappingEnemies(*_rpgCollider);
    for (const HittableTarget& target : Living(targets)) {
        EnemyEntity* enemy = target.EnemyEntity;
        if (!enemy) continue;
        if (burns) FireEntity::Ignite(*enemy, Damage);
        else if (!enemy->IsBurning()) enemy->Stun(_stunSeconds);
    }
}

void UnitEntityLandmine::Describe(Description& unit) {
    using Tower = UnitEntityLandmine;
    UnitBase::Describe(unit);
    unit.Required<&Tower::_minePool, &Tower::_spawnPoint, &Tower::LockHolder, &Tower::_muzzleVfx>();
    unit.Fields<&Tower::MaxActiveMine, &Tower::BlastRadius, &Tower::_minefield>();
}

void UnitEntityLandmine::OnReadyFill() {
    if (IsLocked()) return;
    auto* mine = Launch<Landmine>(*_minePool, _spawnPoint->WorldPosition(), HitsTold::First);
    if (!mine) return;
    mine->SetRadius(BlastRadius);
    mine->SetBurnChance(BurnChance);
    mine->SetStunChance(StunChance);
    const Vector share{Random::Value(), Random::Value()};
    mine->Shoot(EnemyManager::Instance()->TargetPosition->WorldPosition() + _minefield.At(share));
    _muzzleVfx->Play();
    OnActivate(mine);
    Own(*mine);
}

void UnitEntityLandmine::Own(Landmine& mine) {
    mine.SetOnExplodeCallback({this, [this] { OnExplode(); }});
    SetActiveMineCount(ActiveMineCount + 1);
}

void UnitEntityLandmine::SetActiveMineCount(int count) {
    ActiveMineCount = std::max(count, 0);
    CanFill = !IsLocked();
    LockHolder->SetActive(IsLocked());
}

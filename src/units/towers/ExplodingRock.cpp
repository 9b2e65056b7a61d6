#include "units/towers/ExplodingRock.h"
#include "combat/Boundary.h"
#include "combat/Hitbox.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"

constexpr float PieceRange = 20;     // units
constexpr float PieceGrace = 0.05f;  // seconds until an edge can break it

void UnitEntityExplodingRock::Describe(Description& unit) {
    using Tower = UnitEntityExplodingRock;
    UnitBase::Describe(unit);
    unit.Required<&Tower::_explodingRockPool, &Tower::_rockPiecesPool, &Tower::_spawnPoint>();
    unit.Fields<&Tower::piecesCount, &Tower::pieceMoveSpeed, &Tower::_pieceDamageShare>();
}

void UnitEntityExplodingRock::OnReadyFill() {
    if (!FindTarget()) return;
    auto* rock = Launch<ExplodingRock>(*_explodingRockPool, _spawnPoint->WorldPosition(), HitsTold::None);
    if (!rock) return;
    rock->AssignTarget(*TargettedEnemy);
    rock->Shoot(TargettedEnemy->WorldPosition() + Vector{0, 1},
                {this, [this](Vector place) { RockPiecesMove(place); }});
    OnActivate(nullptr);
}

void UnitEntityExplodingRock::RockPiecesMove(Vector spawnPoint) {
    for (int i = 0; i < piecesCount; ++i) {
        auto* piece = Launch<ExplodingRockPieces>(*_rockPiecesPool, spawnPoint);
        if (!piece) return;
        piece->Damage *= _pieceDamageShare;
        piece->Move(Turned({1}, 360.f * static_cast<float>(i) / static_cast<float>(piecesCount)), pieceMoveSpeed);
    }
}

void ExplodingRock::Describe(Description& rock) {
    LobbedBullet::Describe(rock);
    rock.Required<&ExplodingRock::_breakVfx>();
    rock.Fields<&ExplodingRock::_explosionSFX>();
}

void ExplodingRock::Shoot(Vector targetPoint, Callback<Vector> onReached) {
    _onReached = std::move(onReached);
    if (IsCritical()) Damage = CriticalDamage();
    Lob(targetPoint, 1 + UnitValues::RangeBonus(HeroId));
}

void ExplodingRock::OnLand() {
    if (TryAbsorbTarget({.damage = Damage})) return ReturnToPool();
    _breakVfx->Play();
    _onReached(TargetPoint);
    AfterReal(0.1f, [this] { Explode(); });
}

void ExplodingRock::Explode() {
    Vanish();
    SendAreaHit(*hitbox, DrawHit(1));
    Emit(_explosionSFX);
    ReturnToPoolAfter(1.5f);
}

void ExplodingRockPieces::Describe(Description& piece) {
    BulletBase::Describe(piece);
    piece.Required<&ExplodingRockPieces::visualHolder, &ExplodingRockPieces::_breakVfx>();
}

void ExplodingRockPieces::OnWake() {
    BulletBase::OnWake();
    EndWithEachWave();
}

void ExplodingRockPieces::Move(Vector direction, float speed) {
    _velocity = direction * speed;
    _flown = 0;
    visualHolder->SetActive(true);
    ShowTrail();
}

void ExplodingRockPieces::OnFrame() {
    if (!visualHolder->IsActive()) return;
    _flown += Time::Step();
    Object().SetWorldPosition(WorldPosition() + _velocity * Time::Step());
    if (_flown * _velocity.Length() >= PieceRange) ReturnToPool();
    else if (_flown >= PieceGrace && Boundary::Met(WorldPosition(), _velocity)) Break();
}

void ExplodingRockPieces::Break() {
    visualHolder->SetActive(false);
    HideTrail();
    _breakVfx->Play();
    ReturnToPoolAfter(1.5f);
}

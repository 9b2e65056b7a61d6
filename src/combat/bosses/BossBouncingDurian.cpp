#include "combat/bosses/BossBouncingDurian.h"
#include "battle/WallManager.h"
#include "combat/bosses/BossMoves.h"
#include "combat/bosses/FieldMark.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "physics/Collider.h"
#include "toolkit/EZMath.h"

constexpr float TumbleSpin = 160, ChargeSpin = 1800;  // degrees a second
constexpr float LeastBounceShare = 0.2f;  // of its speed along each axis, so that it never slides along an edge
constexpr float SpinUpSeconds = 0.65f, LastRealSeconds = 0.5f;  // before it crashes down
constexpr float ReboundImpulse = 20, ReboundSeconds = 2;

void BossBouncingDurian::Describe(Description& durian) {
    using Durian = BossBouncingDurian;
    EnemyAttackSystemBase::Describe(durian);
    durian.Required<&Durian::_visualHolder, &Durian::_chargeParticle, &Durian::_crashParticle, &Durian::_crashMark>();
    durian.Fields<&Durian::_wallBounceForce, &Durian::_attackForce, &Durian::_minTimeBetweenHits,
                  &Durian::_lowestTumble, &Durian::_chargeSfx, &Durian::_bounceSfx>();
    durian.Operations<&Durian::OnInitialize>();
}

void BossBouncingDurian::OnWake() {
    EnemyAttackSystemBase::OnWake();
    _rigidbody = Get<Body>();
    _collider = Get<Collider>();
    _collider->OnTouchBegin.Add<&BossBouncingDurian::OnTouch>(this);
}

void BossBouncingDurian::OnInitialize() {
    Stop();
    _visualHolder->rotation = {};
    _timeTillLastHit = _minTimeBetweenHits;
}

void BossBouncingDurian::Stop() {
    _charge.Stop();
    _isAttacking = false;
    _rigidbody->velocity = {};
    _collider->SetEnabled(false);
    _chargeParticle->Stop();
    _crashMark->Hide();
}

void BossBouncingDurian::Attack() {
    _enemyEntity->LeaveRoad();
    _collider->SetEnabled(true);
    InitialBounce();
}

static float RandomSide() { return static_cast<float>(EZMath::RandomSign()); }

void BossBouncingDurian::InitialBounce() {
    _rigidbody->velocity = Vector{RandomSide(), Random::Value()}.Normalized() * _wallBounceForce;
    _spin = TumbleSpin;
}

void BossBouncingDurian::OnFrame() {
    const bool isMoving = _collider->IsEnabled() && !_enemyEntity->IsHeld();
    _rigidbody->SetEnabled(isMoving);
    if (!isMoving) return;
    _visualHolder->rotation = Rotation::AboutZ(_spin * Time::Step()) * _visualHolder->rotation;
    const Vector place = WorldPosition();
    Object().SetWorldPosition({std::clamp(place.x, -4.2f, 4.2f), std::clamp(place.y, 2.f, 16.f)});
    if (_isAttacking) return;

    if (place.y < _lowestTumble && _rebound.IsFinished()) InitialBounce();
    _timeTillLastHit -= Time::Step();
    if (_timeTillLastHit <= 0) _charge = AttackPlayer();
}

Routine BossBouncingDurian::AttackPlayer() {
    _isAttacking = true;
    _timeTillLastHit = _minTimeBetweenHits;
    _rigidbody->velocity = {};
    _spin = ChargeSpin;
    _chargeParticle->Play();
    _crashMark->Show({WorldPosition().x, EnemyManager::Instance()->TargetPosition->WorldPosition().y});
    Emit(_chargeSfx);
    co_await BossMoves::Rest(_enemyEntity, SpinUpSeconds);
    co_await RealSeconds(LastRealSeconds);
    _rigidbody->velocity = {0, -_attackForce};
    co_await BossMoves::Rest(_enemyEntity, 3);
    HitWall();  // something has carried it past the wall's edge
}

void BossBouncingDurian::OnTouch(Collider& other) {
    if (other.Object().tag != Name("Boundary")) return;
    if (other.Get<Wall>()) {
        if (_rigidbody->velocity.y < 0) HitWall();
    } else if (!_isAttacking) {
        _rigidbody->velocity = WallBounceDirection(other);
        _spin = RandomSide() * TumbleSpin;
        Emit(_bounceSfx);
    }
}

void BossBouncingDurian::HitWall() {
    _charge.Stop();
    _isAttacking = false;
    _timeTillLastHit = _minTimeBetweenHits;
    _chargeParticle->Stop();
    _crashParticle->Play();
    _crashMark->Hide();
    _spin = RandomSide() * TumbleSpin;
    _rigidbody->velocity = {RandomSide() * _wallBounceForce, 0};
    _rigidbody->Push({0, ReboundImpulse});
    _rebound.Start(ReboundSeconds);
    StrikeWall(WorldPosition(), false);
}

// Mirrored at the edge, with a little scatter.
Vector BossBouncingDurian::WallBounceDirection(const Collider& edge) const {
    Vector away = (WorldPosition() - edge.ClosestPoint(WorldPosition())).Normalized();
    if (away == Vector{}) away = (WorldPosition() - edge.WorldPosition()).Normalized();
    const Vector heading = _rigidbody->velocity.Normalized();
    const Vector mirrored = heading - away * (2 * std::min(Dot(heading, away), 0.f));
    const auto scattered = [](float part) {
        part += Random::Between(-0.1f, 0.1f);
        return std::copysign(std::max(std::abs(part), LeastBounceShare), part);
    };
    return Vector{scattered(mirrored.x), scattered(mirrored.y)}.Normalized() * _wallBounceForce;
}

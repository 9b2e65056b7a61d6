#include "combat/bosses/BossAttackSystems.h"
#include "base/Random.h"
#include "battle/WallManager.h"
#include "combat/HittableTarget.h"
#include "combat/bosses/BossMoves.h"
#include "combat/bosses/FieldMark.h"
#include "combat/bosses/JumpBullet.h"
#include "combat/bosses/MinionCaller.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/EzPool.h"

constexpr float SecondsBetweenShots = 0.1f;  // real ones
constexpr float LeapHeight = 2;
constexpr float BeamGrowthSeconds = 0.3f;
constexpr float WallReach = 4.3f;         // to both sides of its middle
constexpr float WallTopBelowLine = 0.7f;  // the stones begin so far below the line where enemies stop

static Vector WallMiddle() { return EnemyManager::Instance()->TargetPosition->WorldPosition(); }

// Volleys

void BossMultiShootAttackSystem::Describe(Description& system) {
    using System = BossMultiShootAttackSystem;
    EnemyAttackSystemBase::Describe(system);
    system.Required<&System::_bulletPool, &System::_bulletSpawnPoint, &System::muzzleVfx>();
    system.Fields<&System::_bulletCount, &System::_shootSfx>();
    system.Operations<&System::SetCanShoot>();
}

void BossMultiShootAttackSystem::Attack() {
    if (!MayStrike() || !CanShoot) return;
    for (int i = 0; i < _bulletCount; ++i) AfterReal(SecondsBetweenShots * static_cast<float>(i), [this] { Shoot(); });
}

void BossMultiShootAttackSystem::Shoot() {
    if (!CanShoot) return;
    muzzleVfx->Play();
    Emit(_shootSfx);
    _enemyEntity->AnimPlayAttack();
    JumpBullet::Throw(*_bulletPool, _bulletSpawnPoint->WorldPosition(),
                      WallMiddle() + Vector{Random::Between(-WallReach, WallReach), -WallTopBelowLine},
                      {this, [this](EnemyBullet& bullet) { OnBulletHit(bullet); }});
}

void BossMultiShootAttackSystem::OnBulletHit(EnemyBullet& bullet) {
    StrikeWall(bullet.WorldPosition(), _enemyEntity->HasStatus(StatusEffects::Inverted));
}

// The patrol

void BossMovingSummonerAttackSystem::Describe(Description& system) {
    using System = BossMovingSummonerAttackSystem;
    EnemyAttackSystemBase::Describe(system);
    system.Required<&System::_spawnPosition, &System::enemyToSpawn>();
    system.Fields<&System::_moveRange, &System::_moveSpeed>();
}

void BossMovingSummonerAttackSystem::Attack() {
    _enemyEntity->LeaveRoad();
    _enemyEntity->AnimPlayWalk();
    _patrol = Patrol();
    _spawning = KeepSpawning();
}

void BossMovingSummonerAttackSystem::OnDeath(EnemyEntity&) {
    _patrol.Stop();
    _spawning.Stop();
}

Routine BossMovingSummonerAttackSystem::Patrol() {
    for (;; co_await NextFrame()) {
        co_await MoveLeft();
        co_await MoveRight();
    }
}

Routine BossMovingSummonerAttackSystem::MoveTo(float x) const {
    return BossMoves::Glide(_enemyEntity, {x, WorldPosition().y}, std::abs(x - WorldPosition().x) / _moveSpeed, Linear);
}

Routine BossMovingSummonerAttackSystem::KeepSpawning() {
    for (;; co_await GameSeconds(AttackDelay)) SpawnEnemy();
}

void BossMovingSummonerAttackSystem::SpawnEnemy() const {
    _enemyEntity->AnimPlayAttack();
    Get<MinionCaller>()->Call(enemyToSpawn, _spawnPosition->WorldPosition());
}

// Leaps

void BossSplittingSummonerAttackSystem::Describe(Description& system) {
    using System = BossSplittingSummonerAttackSystem;
    EnemyAttackSystemBase::Describe(system);
    system.Required<&System::_visual, &System::_healthbar, &System::_shadow, &System::_landingMark, &System::_guardVfx,
                    &System::_landVfx>();
    system.Fields<&System::_delayToJump, &System::moveDuration, &System::_jumpSfx, &System::_landSfx>();
    system.Operations<&System::Jump>();
}

void BossSplittingSummonerAttackSystem::Jump() {
    if (!_leap.IsRunning()) _leap = Leap();
}

Routine BossSplittingSummonerAttackSystem::Leap() {
    _initialHealthbarPosition = _healthbar->position;
    _initialShadowPosition = _shadow->position;
    const Vector from = WorldPosition(), to = BossMoves::PlaceAcross(from, 9);
    _enemyEntity->LeaveRoad();
    _enemyEntity->HittableTarget->IsInvulnurable = true;
    _guardVfx->Play();
    _landingMark->Show(to + _initialShadowPosition);
    co_await RealSeconds(_delayToJump);

    Emit(_jumpSfx);
    for (float passed = 0; passed < moveDuration; passed += Time::Step()) {
        const float progress = passed / moveDuration;
        Object().SetWorldPosition(Mixed(from, to, InOutQuad.At(progress)));
        ShowHeight(4 * progress * (1 - progress));
        co_await NextFrame();
    }
    Object().SetWorldPosition(to);
    Land();
    _landVfx->Play();
    Emit(_landSfx);
}

// The shadow is a part of the figure, but stays on the ground.
void BossSplittingSummonerAttackSystem::ShowHeight(float share) const {
    const float size = Mixed(1.f, 1.25f, share), shadowSize = Mixed(1.f, 0.5f, share) / size;
    _visual->position = {0, LeapHeight * share};
    _visual->scale = {size, size, 1};
    _healthbar->position = _initialHealthbarPosition + Vector{0, (LeapHeight + 0.5f) * share};
    _shadow->position = (_initialShadowPosition - _visual->position) / size;
    _shadow->scale = {shadowSize, shadowSize, 1};
}

void BossSplittingSummonerAttackSystem::Land() const {
    ShowHeight(0);
    _guardVfx->Stop();
    _landingMark->Hide();
    _enemyEntity->HittableTarget->IsInvulnurable = false;
}

void BossSplittingSummonerAttackSystem::OnDeath(EnemyEntity&) {
    if (!_leap.IsRunning()) return;
    _leap.Stop();
    Land();
}

// The beam

void BossFlyingLaserBirdAttackSystem::Describe(Description& system) {
    using System = BossFlyingLaserBirdAttackSystem;
    EnemyAttackSystemBase::Describe(system);
    system.Required<&System::_muzzle, &System::_lineRend, &System::_muzzleVFX, &System::_hitVFX>();
    system.Fields<&System::_damageFreq, &System::_beamSeconds, &System::_flightSeconds, &System::_laserSfx>();
}

void BossFlyingLaserBirdAttackSystem::Attack() {
    _enemyEntity->LeaveRoad();
    _cycle = BurnAndFly();
}

void BossFlyingLaserBirdAttackSystem::OnDeath(EnemyEntity&) {
    _cycle.Stop();
    ShowBeam(0);
}

Routine BossFlyingLaserBirdAttackSystem::BurnAndFly() {
    for (;; co_await NextFrame()) {
        co_await ShootLaser();
        co_await MoveToRandomPosition();
    }
}

Routine BossFlyingLaserBirdAttackSystem::ShootLaser() {
    _enemyEntity->AnimPlayAttack();
    _muzzleVFX->Play();
    Emit(_laserSfx);
    float nextTick = BeamGrowthSeconds;
    for (float passed = Time::Step(); passed < _beamSeconds; passed += Time::Step()) {
        ShowBeam(std::min(passed / BeamGrowthSeconds, 1.f));
        if (passed >= nextTick && Time::Step() > 0) {
            nextTick += _damageFreq;
            _hitVFX->Object().SetWorldPosition(BeamEnd());
            _hitVFX->Play();
            if (auto* wall = WallManager::Instance()) wall->OnTakeDamage(Damage, BeamEnd());
        }
        co_await NextFrame();
    }
    ShowBeam(0);
}

Routine BossFlyingLaserBirdAttackSystem::MoveToRandomPosition() const {
    _enemyEntity->AnimPlayWalk();
    return BossMoves::Glide(_enemyEntity, BossMoves::PlaceAcross(WorldPosition(), 7), _flightSeconds, InOutQuad);
}

Vector BossFlyingLaserBirdAttackSystem::BeamEnd() const {
    return {_muzzle->WorldPosition().x, WallMiddle().y - WallTopBelowLine};
}

void BossFlyingLaserBirdAttackSystem::ShowBeam(float reach) const {
    const Vector start = _muzzle->WorldPosition();
    for (LineRenderer& layer : Living(_lineRend)) {
        layer.SetEnabled(reach > 0);
        layer.points = {start, Mixed(start, BeamEnd(), reach)};
    }
    if (reach > 0) return;
    _muzzleVFX->Stop();
    _hitVFX->Stop();
}

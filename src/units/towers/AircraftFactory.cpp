#include "units/towers/AircraftFactory.h"
#include "animation/Animator.h"
#include "battle/GameManager.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBullet.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/RunValues.h"
#include "skills/UnitValues.h"
#include "units/towers/Molotov.h"

constexpr float ShortestRingInterval = 0.05f;  // seconds
constexpr int MostRingsAFrame = 4;

static std::string_view IdlePose(bool isSuperShip) { return isSuperShip ? "idle2" : "idle1"; }

void UnitEntityAircraftFactory::Describe(Description& unit) {
    using Tower = UnitEntityAircraftFactory;
    UnitBase::Describe(unit);
    unit.Required<&Tower::_aircraftPool, &Tower::_spawnPoint>();
    unit.Fields<&Tower::_moreBulletsLevel, &Tower::_secondPlaneLevel, &Tower::_superShipLevel>();
}

void UnitEntityAircraftFactory::OnFillComplete() {
    UnitBase::OnFillComplete();
    if (!IsFighting()) return;
    UnitCommon->UpdateStageInMap(true);
    SpawnBullet();
    if (UnitCommon->MetaLevel() >= _secondPlaneLevel) SpawnBullet();
}

void UnitEntityAircraftFactory::SpawnBullet() {
    auto* plane = Launch<Aircraft>(*_aircraftPool, _spawnPoint->WorldPosition(), HitsTold::None);
    if (!plane) return;
    plane->Init(BuildsSuperShips(), UnitCommon->MetaLevel() >= _moreBulletsLevel);
    OnActivate(plane);
}

// The plane

void Aircraft::Describe(Description& plane) {
    BulletBase::Describe(plane);
    plane.Required<&Aircraft::bulletPool, &Aircraft::_figure>();
    plane.Fields<&Aircraft::orbitDuration, &Aircraft::orbitAngularSpeed, &Aircraft::flySpeed, &Aircraft::minOrbitRadius,
                 &Aircraft::orbitTransitionDuration, &Aircraft::shootInterval, &Aircraft::baseBulletCount,
                 &Aircraft::level5BulletAdd, &Aircraft::level15DamageAdd, &Aircraft::rotationOffset,
                 &Aircraft::rotationFollowSpeed, &Aircraft::_shootSFX>();
}

void Aircraft::OnWake() {
    BulletBase::OnWake();
    GameManager::OnGameStateChangeEvent.Add<&Aircraft::OnGameStateChanged>(this);
}

void Aircraft::OnGameStateChanged(GameState state) {
    if (state != GameState::Gameplay) ReturnToPool();
}

void Aircraft::Init(bool isHight, bool hasMoreBullets) {
    const RunValues& run = RunValues::Current();
    if (isHight) Damage += Damage * level15DamageAdd;
    ExtraCritChance = run.Aircraft_CriticalHitChance;
    _bulletCount = baseBulletCount + run.Aircraft_BulletCountAddValue;
    if (hasMoreBullets) _bulletCount += static_cast<int>(level5BulletAdd * static_cast<float>(baseBulletCount));
    _nowShootInterval = std::max(shootInterval - run.Aircraft_SpeedAddValue, ShortestRingInterval);
    // What lengthens fires lengthens its flight too, but by seconds: 50 % make half a second.
    _secondsLeft = orbitDuration + UnitValues::DurationBonus(UnitEntityMolotov::HeroId);
    _hasShotOnFirstOrbit = false;
    _figure->Play(IdlePose(isHight));
    if (!ChangeTarget()) ReturnToPool();
}

bool Aircraft::IsValidTarget(const EnemyEntity* enemy) {
    return enemy && !enemy->IsDead && enemy->Object().IsActiveInScene() && !enemy->HittableTarget->IsPaused();
}

bool Aircraft::ChangeTarget() {
    const auto& enemies = EnemyManager::Instance()->AliveEnemyList;
    const auto isOther = [this](const EnemyEntity* enemy) { return enemy != TargettedEnemy && IsValidTarget(enemy); };
    const auto count = static_cast<int>(std::ranges::count_if(enemies, isOther));
    if (count == 0) return false;
    auto drawn = std::ranges::find_if(enemies, isOther);
    for (int skips = Random::Below(count); skips > 0; --skips) drawn = std::find_if(drawn + 1, enemies.end(), isOther);
    TargettedEnemy = *drawn;
    _orbit.reset();
    return true;
}

void Aircraft::OnFrame() {
    if (_secondsLeft <= 0) return ReturnToPool();
    if (Time::Step() == 0) return;
    if (!IsValidTarget(TargettedEnemy) && !ChangeTarget()) return ReturnToPool();
    _secondsLeft -= Time::Step();

    const Vector way = (TargettedEnemy->WorldPosition() - WorldPosition()) * Vector{1, 1, 0};
    if (!_orbit && way.Length() > minOrbitRadius + flySpeed * Time::Step()) {
        Object().SetWorldPosition(Approach(way));
        return UpdateRotation(way);
    }
    if (!_orbit) Arrive(way);
    Circle(way);
}

// Where one step towards its target ends.
Vector Aircraft::Approach(Vector way) const {
    const float step = flySpeed * Time::Step(), room = way.Length() - minOrbitRadius;
    return WorldPosition() + way.Normalized() * (room > 0 ? std::min(step, room) : step);
}

void Aircraft::Arrive(Vector way) {
    _orbit = Orbit{.radius = std::max(minOrbitRadius, way.Length()), .angle = EZMath::Heading(-way)};
    if (!std::exchange(_hasShotOnFirstOrbit, true)) Shoot();
}

void Aircraft::Circle(Vector way) {
    Orbit& orbit = *_orbit;
    orbit.angle += orbitAngularSpeed * Time::Step();
    orbit.lapDegrees += orbitAngularSpeed * Time::Step();
    const float blend = orbit.seconds < orbitTransitionDuration ? orbit.seconds / orbitTransitionDuration : 1;
    const Vector onCircle = WorldPosition() + way + Turned({orbit.radius}, orbit.angle);
    Object().SetWorldPosition(Mixed(Approach(way), onCircle, blend));
    UpdateRotation(Mixed(way.Normalized(), Turned({0, 1}, orbit.angle), blend));
    orbit.seconds += Time::Step();

    orbit.ringTimer += Time::Step();
    for (int rings = 0; rings < MostRingsAFrame && orbit.ringTimer >= _nowShootInterval; ++rings) {
        orbit.ringTimer -= _nowShootInterval;
        Shoot();
    }
    if (orbit.lapDegrees < 360) return;
    orbit.lapDegrees = 0;
    ChangeTarget();
}

void Aircraft::UpdateRotation(Vector direction) {
    if (direction.SquaredLength() < 0.0001f) return;
    Object().rotation = Rotation::AboutZ(EZMath::TurnedTowards(
        Object().rotation.AngleZ(), EZMath::Heading(direction) + rotationOffset, rotationFollowSpeed * Time::Step()));
}

void Aircraft::Shoot() {
    const int count = std::max(_bulletCount, 1);
    for (int i = 0; i < count; ++i)
        AircraftBullet::Fire(*bulletPool, *this,
                             Turned(Object().Up(), 360.f * static_cast<float>(i) / static_cast<float>(count)));
    Emit(_shootSFX);
}

// Its bullets

void AircraftBullet::Describe(Description& bullet) {
    using Bullet = AircraftBullet;
    BulletBase::Describe(bullet);
    bullet.Fields<&Bullet::penetrateValue, &Bullet::ricochetValue, &Bullet::travelSpeed, &Bullet::aliveDuration,
                  &Bullet::canSplit, &Bullet::splitOnlyOnce, &Bullet::splitCount, &Bullet::splitAngle,
                  &Bullet::splitBulletPool, &Bullet::hitEffect>();
}

void AircraftBullet::OnWake() {
    BulletBase::OnWake();
    rpgBullet->OnDied.Add<&BulletBase::ReturnToPool>(this);
}

void AircraftBullet::Fire(EzPool& pool, const BulletBase& from, Vector direction) {
    auto* bullet = pool.GetPoolObject<AircraftBullet>();
    if (!bullet) return;
    bullet->Prepare(from.UnitCommon, from.Damage, from.WorldPosition());
    bullet->ExtraCritChance = from.ExtraCritChance;
    bullet->Shoot(direction);
}

void AircraftBullet::Shoot(Vector direction) {
    _hasSplit = false;
    _lastHitFrame = -1;
    rpgBullet->HitData = DrawHit(1);
    rpgBullet->TravelSpeed = rpgBullet->InitialSpeed = travelSpeed;
    rpgBullet->AliveDuration = aliveDuration;
    rpgBullet->SetPenetration(static_cast<float>(std::max(penetrateValue - 1, 0)));
    rpgBullet->SetRicochet(static_cast<float>(std::max(ricochetValue, 0)));
    ShowTrail();
    rpgBullet->StartJourney(direction);
}

void AircraftBullet::OnRPGBulletCollided(RPGBullet& bullet, HittableTarget& target) {
    if (_lastHitFrame == Time::Frame() && _lastHitTarget == &target) return;
    _lastHitFrame = Time::Frame();
    _lastHitTarget = target;
    if (hitEffect) hitEffect->Restart();
    if (UnitCommon) UnitCommon->OnHitEnemyEvent.Raise(target.EnemyEntity, this);
    BulletBase::OnRPGBulletCollided(bullet, target);
    TrySplit();
}

void AircraftBullet::TrySplit() {
    if (!canSplit || !splitBulletPool || (splitOnlyOnce && _hasSplit)) return;
    _hasSplit = true;
    const int gaps = std::max(splitCount - 1, 0);
    for (int i = 0; i <= gaps; ++i) {
        const float degrees = splitAngle * (static_cast<float>(i) - static_cast<float>(gaps) / 2);
        Fire(*splitBulletPool, *this, Turned(rpgBullet->TravelDirection, degrees));
    }
}

void AircraftFactorySpine::Describe(Description& figure) {
    figure.Required<&AircraftFactorySpine::_factory, &AircraftFactorySpine::_body>();
}
std::string_view AircraftFactorySpine::GetAnimationIdleName() const { return IdlePose(_factory->BuildsSuperShips()); }
void AircraftFactorySpine::UpdateSpineInMap() { _body->Play(GetAnimationIdleName()); }

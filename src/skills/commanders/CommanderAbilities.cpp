#include "skills/commanders/CommanderAbilities.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/RPGTrigger.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "render/Camera.h"
#include "render/Renderer.h"
#include "skills/commanders/GameplayCommanderManager.h"
#include "ui/Canvas.h"
#include "units/towers/FireEntity.h"
#include "units/towers/IceShatterEntity.h"

namespace {
using Stat = CommanderAbilityInfoType;

constexpr float barricadeGrowSeconds = 0.2f, dustSeconds = 3, beamInterval = 0.25f, craterSeconds = 6;
constexpr Vector meteorApproach{5, 8};

Vector AnywhereIn(Vector middle, Vector size) {
    return middle + Vector{Random::Between(-size.x / 2, size.x / 2), Random::Between(-size.y / 2, size.y / 2)};
}

bool Happens(float percent) { return Random::Value() < percent / 100; }

// The enemy that a hit has left alive.
EnemyEntity* Survivor(const HittableTarget& target) {
    return target.EnemyEntity && !target.EnemyEntity->IsDead ? target.EnemyEntity.Get() : nullptr;
}

void HitCritically(HittableTarget& target, const Hitbox& hitbox) {
    target.ReceiveHit({.damageType = DamageType::Critical, .damage = 2 * hitbox.HitData.damage});
}
}

// Barricade

void CommanderAbilityBarricade::Describe(Description& ability) {
    using Self = CommanderAbilityBarricade;
    CommanderAbilityEntity::Describe(ability);
    ability.Required<&Self::BarricadePrefabNew, &Self::BarricadeDestroyVFXPrefab>();
    ability.Fields<&Self::Duration, &Self::Scale, &Self::SpawnPosition, &Self::SpawnRange>();
}

void CommanderAbilityBarricade::SetupStat(CommanderStatList& statList) {
    SetStat(statList, Stat::Size, Scale);
    SetStat(statList, Stat::Duration, Duration);
    CommanderAbilityEntity::SetupStat(statList);
    if (!IsInBattle()) return;
    Scale = StatOr(statList, Stat::Size, Scale);
    Duration = StatOr(statList, Stat::Duration, Duration);
}

void CommanderAbilityBarricade::Release(Callback<> onFinished) {
    const Vector place = AnywhereIn(SpawnPosition, SpawnRange);
    const Ref<SceneObject> barricade = BarricadePrefabNew->Make(Object(), &place);
    ShowDust(place);
    barricade->scale = {};
    Tween::Scale(*barricade, Scale, barricadeGrowSeconds).Along(OutBack).Then(this, [barricade] {
        for (Movable* mover : barricade->GetAllInChildren<Movable>()) mover->StartMoving();
    });
    After(Duration, [this, barricade, onFinished] {
        if (barricade) {
            ShowDust(barricade->WorldPosition());
            Destroy(*barricade);
        }
        onFinished();
    });
}

void CommanderAbilityBarricade::ShowDust(Vector place) {
    DestroyAfter(BarricadeDestroyVFXPrefab->Make(Object(), &place), dustSeconds);
    CameraShake::Push({0, 0.08f});
}

void BarricadeFront::Describe(Description& front) {
    front.Required<&BarricadeFront::_trigger>();
    front.Fields<&BarricadeFront::_shove>();
}

void BarricadeFront::OnWake() { _trigger->EnteredTarget.Add<&BarricadeFront::OnEnter>(this); }

void BarricadeFront::OnEnter(HittableTarget& target) {
    if (EnemyEntity* enemy = Survivor(target); enemy && !enemy->HasLeftRoad()) enemy->PushBack(_shove);
}

// Laser

void LaserEntity::Describe(Description& beam) { beam.Required<&LaserEntity::Hitbox, &LaserEntity::_sparks>(); }

void LaserEntity::OnWake() { Hitbox->OnHitSuccess.Add<&LaserEntity::OnHitSuccess>(this); }

void LaserEntity::SetDamage(float dmg) { Hitbox->SetDamage(dmg); }

void LaserEntity::ActivateLaser() {
    if (Object().IsActive()) return;
    Object().SetActive(true);
    Burn();
}

Routine LaserEntity::Burn() {
    for (;;) {
        Hitbox->SendHit();
        co_await GameSeconds(beamInterval);
    }
}

void LaserEntity::OnHitSuccess(HittableTarget& target) {
    _sparks->Object().SetWorldPosition(target.WorldPosition());
    _sparks->Play();
    EnemyEntity* enemy = Survivor(target);
    if (!enemy) return;
    if (enemy->HasStatus(StatusEffects::Stunned) && Happens(StunnedCritChance)) {
        HitCritically(target, *Hitbox);
    } else if (enemy->HasStatus(StatusEffects::Frozen) && Happens(IceShatterChance)) {
        target.ReceiveHit({.damage = 2 * target.HealthRemaining()});
        SpawnIceShatter(*enemy);
    } else if (Happens(BurnChance)) {
        FireEntity::Ignite(*enemy, Hitbox->HitData.damage);
    }
}

void LaserEntity::SpawnIceShatter(const EnemyEntity& enemyEntity) const {
    IceShatterEntity* ice = StatusPoolManager::GetIceShatterEntity(nullptr, enemyEntity.WorldPosition());
    if (!ice) return;
    ice->KnockBack = 0;
    ice->Damage = Hitbox->HitData.damage;
    ice->DamagerUnit = nullptr;
    ice->Shatter(enemyEntity);
}

void CommanderAbilityLaser::Describe(Description& ability) {
    using Self = CommanderAbilityLaser;
    CommanderAbilityEntity::Describe(ability);
    ability.Fields<&Self::DamagePercent, &Self::Duration, &Self::_laserList, &Self::_maxAngle, &Self::_sound>();
}

void CommanderAbilityLaser::OnStart() { GameManager::OnWaveEndEvent.Add<&CommanderAbilityLaser::DeactivateAll>(this); }

void CommanderAbilityLaser::SetupStat(CommanderStatList& statList) {
    const float damage = ShareOfDeckDamage(DamagePercent);
    SetStat(statList, Stat::Duration, Duration);
    SetStat(statList, Stat::Damage, damage);
    CommanderAbilityEntity::SetupStat(statList);
    if (!IsInBattle()) return;
    Damage = StatOr(statList, Stat::Damage, damage);
    Duration = StatOr(statList, Stat::Duration, Duration);
    for (LaserEntity& beam : Living(_laserList)) {
        beam.SetDamage(Damage);
        beam.StunnedCritChance = StunnedCritChance;
        beam.BurnChance = BurnChance;
        beam.IceShatterChance = IceShatterChance;
    }
}

void CommanderAbilityLaser::Release(Callback<> onFinished) {
    const SceneObject& eye = GameplayCommanderManager::Instance()->GetEyeRectTransform();
    Object().SetWorldPosition(Camera::Main()->ToWorld(Canvas::ScreenPlaceOf(eye)));
    Object().SetWorldRotation(eye.WorldRotation());
    Emit(_sound);
    const float angles[]{0, -_maxAngle, _maxAngle};
    for (size_t place = 0; place < _laserList.size(); ++place) {
        SceneObject& beam = _laserList[place]->Object();
        Tweens::KillAll(beam);
        beam.rotation = {};
        _laserList[place]->ActivateLaser();
        if (place < std::size(angles))
            Tween::TurnBy(beam, angles[place], Duration / 2).Along(Linear).Times(2).BackAndForth();
    }
    After(Duration, [this, onFinished] {
        DeactivateAll();
        onFinished();
    });
}

void CommanderAbilityLaser::DeactivateAll() {
    for (LaserEntity& beam : Living(_laserList)) beam.DeactivateLaser();
}

// Meteor shower

void MeteorEntity::Describe(Description& meteor) {
    using Self = MeteorEntity;
    meteor.Required<&Self::_rock, &Self::_explosionParticle, &Self::_trailParticle, &Self::_hitBox>();
    meteor.Fields<&Self::_speed, &Self::_impactSound>();
}

void MeteorEntity::OnWake() { _hitBox->OnHitSuccess.Add<&MeteorEntity::OnHitSuccess>(this); }

void MeteorEntity::SetDamage(float dmg) { _hitBox->SetDamage(dmg); }

void MeteorEntity::DropAtPosition(Vector targetPosition) {
    Object().SetWorldPosition(targetPosition + meteorApproach);
    _trailParticle->Play();
    Tween::MoveAtSpeed(Object(), targetPosition, _speed).Then(this, [this] { Explode(); });
}

void MeteorEntity::Explode() {
    _trailParticle->Stop();
    _rock->SetActive(false);
    _explosionParticle->SetActive(true);
    _hitBox->SendHit();
    Emit(_impactSound);
    CameraShake::Push({-0.05f, -0.1f}, 0.25f);
    DestroyAfter(Object(), craterSeconds);
}

void MeteorEntity::OnHitSuccess(HittableTarget& target) {
    EnemyEntity* enemy = Survivor(target);
    if (!enemy) return;
    if (enemy->HasStatus(StatusEffects::Frozen) && Happens(FrozenCritChance)) HitCritically(target, *_hitBox);
    else if (Happens(BurnChance)) FireEntity::Ignite(*enemy, _hitBox->HitData.damage);
}

void CommanderAbilityMeteorShower::Describe(Description& ability) {
    using Self = CommanderAbilityMeteorShower;
    CommanderAbilityEntity::Describe(ability);
    ability.Required<&Self::MeteorEntityPrefab>();
    ability.Fields<&Self::MeteorCount, &Self::DamagePercent, &Self::SpawnDelay, &Self::Radius, &Self::SpawnPosition,
                   &Self::SpawnRange>();
}

void CommanderAbilityMeteorShower::SetupStat(CommanderStatList& statList) {
    const float damage = ShareOfDeckDamage(DamagePercent);
    SetStat(statList, Stat::Count, static_cast<float>(MeteorCount));
    SetStat(statList, Stat::Damage, damage);
    CommanderAbilityEntity::SetupStat(statList);
    if (!IsInBattle()) return;
    Damage = StatOr(statList, Stat::Damage, damage);
    MeteorCount = static_cast<int>(std::ceil(StatOr(statList, Stat::Count, static_cast<float>(MeteorCount))));
}

void CommanderAbilityMeteorShower::Release(Callback<> onFinished) {
    _targets = EnemyManager::Instance()->AliveEnemyList;
    for (int meteor = 0; meteor < MeteorCount; ++meteor)
        After(SpawnDelay * static_cast<float>(meteor), [this] { SpawnMeteor(); });
    After(SpawnDelay * static_cast<float>(MeteorCount), [onFinished] { onFinished(); });
}

void CommanderAbilityMeteorShower::SpawnMeteor() {
    std::erase(_targets, nullptr);
    Vector place;
    if (_targets.empty()) {
        place = AnywhereIn(SpawnPosition, SpawnRange);
    } else {
        const auto target = _targets.begin() + Random::Below(static_cast<int>(_targets.size()));
        place = (*target)->WorldPosition();
        _targets.erase(target);
    }
    MeteorEntity& meteor = MeteorEntityPrefab.MakeAt(place, Object());
    meteor.SetDamage(Damage);
    meteor.Object().scale = {Radius, Radius, Radius};
    meteor.FrozenCritChance = FrozenEnemyCritChance;
    meteor.BurnChance = BurnChance;
    meteor.DropAtPosition({place.x, place.y});
}

#include "units/towers/EnergyStorageTurret.h"
#include "animation/Animator.h"
#include "battle/board/Ball.h"
#include "combat/Hitbox.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/RunValues.h"
#include "skills/UnitValues.h"
#include "skills/abilities/MarkerAbilities.h"
#include "toolkit/EZMath.h"
#include "units/data/UnitData.h"

using StorageTurret = UnitEntityEneryStirageTurret;

void EnergyStorageTurretFill::Describe(Description& fill) {
    fill.Fields<&EnergyStorageTurretFill::ScaleAddValue, &EnergyStorageTurretFill::DamageAddValue,
                &EnergyStorageTurretFill::FillValue>();
}
void EnergyStorageTurretFillData::Describe(Description& data) {
    data.Fields<&EnergyStorageTurretFillData::EnergyStorageTurretFills, &EnergyStorageTurretFillData::FillTimes>();
}
EnergyStorageTurretFill EnergyStorageTurretFillData::GetFillData(int index) const {
    if (EnergyStorageTurretFills.empty()) return {};
    const int last = static_cast<int>(EnergyStorageTurretFills.size()) - 1;
    return EnergyStorageTurretFills[static_cast<size_t>(std::clamp(index, 0, last))];
}

// The rocket

void Rocket::Describe(Description& rocket) {
    BulletBase::Describe(rocket);
    rocket.Required<&Rocket::_visual, &Rocket::_hitEffect, &Rocket::FillImage, &Rocket::_trailEffect>();
    rocket.Fields<&Rocket::jumpDuration, &Rocket::arcHeight, &Rocket::rotateSpeed, &Rocket::angleOffset,
                  &Rocket::_explosionSFX, &Rocket::_storeSFX>();
}

void Rocket::Init() {
    _damageAddValue = 1;
    _defaultScale = 1 + UnitValues::RangeBonus(HeroId);
    SetSize(_defaultScale);
    FillImage->fill = 0;
    _hitEffect->SetActive(false);
    _visual->SetActive(true);
    _visual->rotation = {};
    _visual->scale = {};
    _pulse = Tween::Scale(*_visual, 1, 0.25f).Along(OutBack);
}

void Rocket::UpdateValue(const EnergyStorageTurretFill& data, float attributeAddScale) {
    SetSize(_defaultScale * (1 + data.ScaleAddValue) * (1 + attributeAddScale));
    _damageAddValue = data.DamageAddValue;
    FillImage->fill = data.FillValue;
    Emit(_storeSFX);
    _pulse.Complete();
    _pulse = Sequence(*_visual)
                 .Append(Tween::Scale(*_visual, 1.2f, 0.12f))
                 .Append(Tween::Scale(*_visual, 1, 0.13f).Along(InQuad))
                 .Play()
                 .InRealTime();
}

void Rocket::Shoot(Vector targetPoint) {
    TargetPoint = targetPoint;
    Damage *= _damageAddValue;
    _trailEffect->Restart();
    _lastPlace = WorldPosition();
    const Vector top = Mixed(_lastPlace, targetPoint, 0.5f) + Vector{0, arcHeight};
    moveTween = Tween::Path(Object(), {top, targetPoint}, jumpDuration).Along(Linear).InRealTime();
    moveTween.OnStep(this, [this](float) { FaceItsWay(); }).Then(this, [this] { Explode(true); });
}

void Rocket::FaceItsWay() {
    const Vector way = WorldPosition() - _lastPlace;
    if (way.SquaredLength() <= 0.0001f) return;
    _lastPlace = WorldPosition();
    _visual->rotation = Rotation::AboutZ(EZMath::TurnedTowards(
        _visual->rotation.AngleZ(), EZMath::Heading(way) + angleOffset, rotateSpeed * Time::RealStep()));
}

void Rocket::KillAnimation() {
    _pulse.Kill();
    moveTween.Kill();
    _trailEffect->Stop();
}

void Rocket::Explode(bool isShoot) {
    KillAnimation();
    if (TryAbsorbTarget({.damage = Damage})) return ReturnToPool();
    ReachedEnd(TargetPoint);
    _visual->SetActive(false);
    _hitEffect->SetActive(isShoot);
    SendAreaHit(*hitbox, DrawHit(1));
    Emit(_explosionSFX);
    ReturnToPoolAfter(2);
}

void FireAreaEntity::Describe(Description& fire) {
    TickingArea::Describe(fire);
    fire.Required<&FireAreaEntity::_embers>();
}
void FireAreaEntity::OnAppear() {
    _embers->scale = {};
    Tween::Scale(*_embers, 1, 0.25f).Along(OutBack);
}
void FireAreaEntity::OnFade() { Tween::Scale(*_embers, 0, 0.25f).Along(InBack); }

// The turret

void StorageTurret::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Required<&StorageTurret::_bulletPool, &StorageTurret::poisonPool, &StorageTurret::_spawnPoint,
                  &StorageTurret::_fillData>();
    unit.Fields<&StorageTurret::_fires>();
}

float StorageTurret::FillTimes() const { return _fillData->FillTimes + RunValues::Current().EnergyStorage_FillTimes; }

float StorageTurret::GetAttributeAddScaleValue() const {
    for (const Template<BaseAbilityEntity>& ability : UnitData()->AbilityEntities) {
        const auto* marker = ability ? ability->Get<Ability_EnergyStorageScaleAdd>() : nullptr;
        if (marker && marker->UnlockLevel <= UnitCommon->MetaLevel()) return marker->AddScaleValue;
    }
    return 0;
}

void StorageTurret::OnFillComplete() {
    if (!IsFighting()) return;
    SetFillAmount(1);
    UnitCommon->UpdateStageInMap(true);
    SpawnBullet();
    _fillFull = true;
}

void StorageTurret::SpawnBullet() {
    ClearCurrentBullet();
    _currentBullet = Launch<Rocket>(*_bulletPool, _spawnPoint->WorldPosition(), HitsTold::First);
    if (!_currentBullet) return;
    _currentBullet->ReachedEnd = {this, [this](Vector place) { OnBulletReachedEnd(place); }};
    _currentBullet->ExtraCritChance = RunValues::Current().EnergyStorage_CriticalHitChance;
    _currentBullet->Init();
    if (RunValues::Current().EnergyStorage_FillCount > 0) LoadRocket();
}

void StorageTurret::LoadRocket() {
    const int step = _bulletFillTimes + RunValues::Current().EnergyStorage_FillCount - 1;
    _currentBullet->UpdateValue(_fillData->GetFillData(step), GetAttributeAddScaleValue());
}

void StorageTurret::OnPassthrough(Ball& ball) {
    if (!_fillFull) return UnitBase::OnPassthrough(ball);
    _bulletFillTimes += static_cast<int>(std::floor(ball.GetFillAmount()));
    if (_currentBullet) LoadRocket();
}

void StorageTurret::OnFixedStep() {
    if (!_fillFull) return;
    _currentTime += Time::Step();
    if (!Time::HasCome(FillTimes(), _currentTime)) return;
    _currentTime = 0;
    UnitCommon->UpdateStageInMap(false);
    ShowFull();
    CompletedFill.Raise();
    _fillFull = false;
    _bulletFillTimes = 0;
    Shoot();
}

// Without a target what it stored is lost, but it stays full: the next ball loads another rocket.
void StorageTurret::Shoot() {
    if (!FindTarget() || !_currentBullet) return ClearCurrentBullet();
    Rocket& rocket = *std::exchange(_currentBullet, nullptr);
    rocket.AssignTarget(*TargettedEnemy);
    rocket.Shoot(TargettedEnemy->WorldPosition());
    OnActivate(&rocket);
}

void StorageTurret::ClearCurrentBullet() {
    if (Rocket* rocket = std::exchange(_currentBullet, nullptr)) rocket->ReturnToPool();
}

bool StorageTurret::LeavesFire() const {
    for (const Template<BaseAbilityEntity>& ability : UnitData()->AbilityEntities)
        if (ability && ability->Get<Ability_EnergyStorageFireEntity>())
            return ability->UnlockLevel <= UnitCommon->MetaLevel();
    return false;
}

void StorageTurret::OnBulletReachedEnd(Vector place) {
    if (!LeavesFire()) return;
    if (auto* fire = Launch<FireAreaEntity>(*poisonPool, place + AreaOffset)) fire->StartPoison(_fires);
}

// What it stored, and for how long, carries over into the next rocket.
void StorageTurret::OnWaveEnd() {
    UnitBase::OnWaveEnd();
    if (Rocket* rocket = std::exchange(_currentBullet, nullptr)) rocket->Explode(false);
    _fillFull = false;
    UnitCommon->UpdateStageInMap(false);
}

// Its pools go with it, so the rocket has nowhere to return to.
void StorageTurret::OnDestroy() {
    UnitBase::OnDestroy();
    if (_currentBullet) Destroy(_currentBullet->Object());
}

void EnergyStorageTurretSpine::Describe(Description& figure) {
    figure.Required<&EnergyStorageTurretSpine::_body, &EnergyStorageTurretSpine::_rocket>();
}
void EnergyStorageTurretSpine::Show(std::string_view pose, bool hasRocket) {
    _rocket->SetActive(hasRocket);
    _body->Play(pose);
}

#include "units/towers/Rebounder.h"
#include "skills/UnitValues.h"
#include "units/data/UnitData.h"

void UnitEntityRebounder::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Required<&UnitEntityRebounder::_rotatingBlade, &UnitEntityRebounder::_spawnPoint>();
    unit.Fields<&UnitEntityRebounder::bladeCount>();
}

void UnitEntityRebounder::OnReadyFill() {
    for (int i = 0; i < bladeCount; ++i) {
        auto* blade = Launch<Rebounder>(*_rotatingBlade, _spawnPoint->WorldPosition());
        if (!blade) break;
        blade->SetSize(1 + UnitValues::RangeBonus(UnitData()->ConfigId));
        blade->SetPhase(2 * Pi * static_cast<float>(i) / static_cast<float>(bladeCount));
        blade->IncreaseRotationSpeedByPercentage(RotationSpeedIncreasePercent);
        blade->Move(_spawnPoint->WorldPosition());
    }
    OnActivate(nullptr);
}

void Rebounder::Describe(Description& blade) {
    BulletBase::Describe(blade);
    blade.Required<&Rebounder::_holder>();
    blade.Fields<&Rebounder::_rotationSpeed, &Rebounder::_offsetSpeed, &Rebounder::_startRadius,
                 &Rebounder::_lifeSeconds>();
}

void Rebounder::OnWake() {
    BulletBase::OnWake();
    EndWithEachWave();
}

void Rebounder::Move(Vector center) {
    _center = center;
    _age = 0;
    _holder->scale = {};
    Tween::Scale(*_holder, 1, 1).Along(OutBack.By(3));
}

void Rebounder::OnFrame() {
    if (_age >= _lifeSeconds) return ReturnToPool();
    const float degrees = (_age * GetRotationSpeed() + _phaseOffset) / RadiansPerDegree;
    _age += Time::Step();
    Object().SetWorldPosition(_center + Turned({_startRadius + _age * _offsetSpeed}, degrees));
    _holder->rotation = Rotation::AboutZ(degrees + 180);
}

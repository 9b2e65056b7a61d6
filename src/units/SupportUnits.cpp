#include "units/SupportUnits.h"
#include "battle/CoinManager.h"
#include "battle/WallManager.h"
#include "battle/board/GridManager.h"
#include "render/Renderer.h"

void SupportUnit::OnReadyFill() {
    if (!IsReady()) return;
    OnActivate(nullptr);
    Give();
}

void MarchentUnitEntity::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&MarchentUnitEntity::_coinAmount>();
}
void MarchentUnitEntity::Give() {
    if (auto* coins = CoinManager::Instance()) coins->FlyCoin(&Object(), static_cast<float>(_coinAmount), 3, 50, 1);
}

void BallBoostUnitEntity::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&BallBoostUnitEntity::_boostDuration, &BallBoostUnitEntity::_boostFillSpriteRenderer>();
}
void BallBoostUnitEntity::OnStart() {
    if (auto* board = GridManager::Instance())
        board->OnBallBoostStateChangeEvent.Add<&BallBoostUnitEntity::OnBallBoostStateChange>(this);
}
void BallBoostUnitEntity::BoostAllBalls() {
    _boostTween.Kill();
    CanFill = false;
    _boostFillSpriteRenderer->fill = 1;
    _boostTween =
        Tween::To<&SpriteRenderer::fill>(*_boostFillSpriteRenderer, 0, _boostDuration).Along(Linear).Then(this, [this] {
            CanFill = true;
            ShowCharge();
        });
    GridManager::Instance()->BoostAllBalls(_boostDuration);
}

void MedicUnitEntity::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&MedicUnitEntity::_hpPercentage, &MedicUnitEntity::_heartIcon, &MedicUnitEntity::_heartStartPosition>();
}
void MedicUnitEntity::Give() {
    if (WallManager::Instance()) RestoreHP();
}
void MedicUnitEntity::RestoreHP() {
    Tweens::CompleteAll(*_heartIcon);  // one that still flies heals now
    Tweens::KillAll(*_heartIcon);
    _heartIcon->SetWorldPosition(_heartStartPosition->WorldPosition());
    _heartIcon->scale = {};
    _heartIcon->SetActive(true);
    Tween::Scale(*_heartIcon, 1, 0.2f).Along(OutBack);
    Tween::Move(*_heartIcon, WallManager::Instance()->HeartIconTransform()->WorldPosition(), 1)
        .Along(InBack.By(2))
        .Then(this, [this] { DeliverHeart(); });
}
void MedicUnitEntity::DeliverHeart() {
    Tween::Scale(*_heartIcon, 0, 0.2f).Along(InBack).Then(this, [this] { _heartIcon->SetActive(false); });
    auto* wall = WallManager::Instance();
    wall->AddHealth(wall->MaxHealth() * _hpPercentage);
}

#include "units/UnitBase.h"
#include "base/Numbers.h"
#include "battle/GameManager.h"
#include "battle/board/Ball.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "combat/feedback/PopText.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "save/documents/CloudStatsData.h"
#include "skills/UnitValues.h"
#include "toolkit/Chance.h"
#include "units/BulletBase.h"
#include "units/MergableItem.h"
#include "units/NeighborConnectionSystem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/UnitTail.h"
#include "units/data/TierData.h"
#include "units/data/UnitData.h"

void UnitBase::Describe(Description& unit) {
    unit.Fields<&UnitBase::UnitCommon, &UnitBase::CompletedFill, &UnitBase::Activated>();
}

// It hears of the waves from now on, wherever it came from; while it is still on offer it doesn't care.
void UnitBase::OnWake() {
    _freezeTimer.Finished.Add<&UnitBase::StopFreeze>(this);
    GameManager::OnWaveStartEvent.Add<&UnitBase::HearWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&UnitBase::HearWaveEnd>(this);
    UnitCommon->PlacableItem->OnPlaceEvent.Add<&UnitBase::OnPlaceOnCell>(this);
    if (MergableItem* mergable = UnitCommon->MergableItem) mergable->OnMergeEvent.Add<&UnitBase::OnMerge>(this);
}
void UnitBase::OnDestroy() { RemoveAllBuff(); }

void UnitBase::HearWaveStart(int waveIndex) {
    if (UnitCommon->PlacableItem->IsPurchased) OnWaveStart(waveIndex);
}
void UnitBase::HearWaveEnd() {
    if (UnitCommon->PlacableItem->IsPurchased) OnWaveEnd();
}

UnitData* UnitBase::UnitData() const { return UnitCommon->UnitData; }
float UnitBase::FillCount() const { return static_cast<float>(UnitData()->FillCount() - ReducedFillCount()); }
int UnitBase::ReducedFillCount() const {
    return static_cast<int>(
        std::floor(UnitValues::FillReduction(UnitData()->ConfigId) * static_cast<float>(UnitData()->FillCount())));
}
bool UnitBase::IsReady() const { return IsNearly(FillCount(), _currentFillCount); }

float UnitBase::Damage() const { return GetDamage(UnitCommon->MergeLevel()); }
float UnitBase::GetDamage(int mergeLevel) const {
    return _baseDamage * UnitCommon->tierData->DamageMultiplier(mergeLevel) *
           UnitValues::GetDamageMultiplier(UnitCommon) * UnitCommon->DamageDebuffMultiplier();
}
float UnitBase::CriticalDamage() const { return Damage() * (1 + UnitValues::GetCriticalDamage(nullptr) / 100); }

void UnitBase::InitializePriceAndDamage(bool isOffline) {
    UnitCommon->PlacableItem->Price = UnitData()->Price();
    const auto* roster = UnitDataManager::Instance();
    _currentUpgradeLevel = isOffline || !roster ? 1 : roster->GetUnitLevelNo(*UnitData());
    if (const UnitStatInfo* strength = UnitData()->GetStat(StatType::Strength))
        _baseDamage = strength->GetDamageValue(_currentUpgradeLevel, UnitData()->ConfigId);
}

void UnitBase::AddTailInDirection(Direction direction) {
    if (UnitTail* tail = UnitCommon->AddTailInDirection(direction))
        tail->OnPassthroughEvent.Add<&UnitBase::OnPassthrough>(this);
}
void UnitBase::OnMerge(int, PlacableItem& other) {
    if (!other.Get<UnitBase>()) return;
    for (const Direction direction : other.Get<class UnitCommon>()->GetTailDirections()) AddTailInDirection(direction);
}

// The charge

void UnitBase::OnPassthrough(Ball& ball) {
    if (!CanFill || _isFrozen) return;
    if (!IsFighting()) return SetFillAmount(1);

    const bool isDoubled = UnitValues::CheckDoubleDeparturet(UnitData()->ConfigId);
    CountPass();
    if (!IsReady()) {
        const float gain =
            UnitCommon->IsInstaShootActive ? FillCount() : ball.GetFillAmount() * (isDoubled ? 2.0f : 1.0f);
        _currentFillCount = std::min(_currentFillCount + gain, FillCount());
    }
    if (IsReady()) OnFillComplete();
    else ShowCharge();
    if (isDoubled && UnitCommon->popTextDoubleDeparturet) UnitCommon->popTextDoubleDeparturet->ShowPopText();
}

void UnitBase::CountPass() const {
    if (const auto* roster = UnitDataManager::Instance())
        CloudStatsData::AddStatIntGame(
            roster->GetStatEnmuByConfigIdAndStatType(UnitData()->ConfigId, UnitStatType::Trigger), 1);
    CloudStatsData::AddStatIntGame(StatEnum::AllHeroTrigger, 1);
}

bool UnitBase::IsFighting() {
    if (GameManager::Instance()) return GameManager::IsInState(GameState::Gameplay);
    const GridManager* board = GridManager::Instance();
    return !board || !board->IsBeingArranged;
}

void UnitBase::ShowFull() {
    _currentFillCount = FillCount();
    SetFillAmount(1);
    Tweens::CompleteAll(Object());
    Tween::PunchScale(Object(), {0.3f, 0.3f, 0.3f}, 0.3f, 3);
}

void UnitBase::OnFillComplete() {
    ShowFull();
    OnReadyFill();
    CompletedFill.Raise();
}

void UnitBase::OnActivate(Component* projectile) {
    ResetFill();
    Emit(UnitCommon->AudioFillComplete);
    _delayedActivationFillTween.Kill();
    _delayedActivationFillTween = After(0.7f, [this] { ShowCharge(); });
    CheckDoubleShoot();
    Activated.Raise();
    UnitCommon->OnShootEvent.Raise(projectile);
}

// Some shots have an echo, an echo has none. After one that found nobody, or came when the wave was over, the next shot
// has none either.
void UnitBase::CheckDoubleShoot() {
    if (!UnitData()->ConfigInfo().EchoShot || std::exchange(_isDoubleShootActive, false)) return;
    _isDoubleShootActive = UnitValues::RollDoubleShot(UnitCommon);
    if (!_isDoubleShootActive) return;
    AfterReal(0.3f, [this] {
        if (IsFighting()) OnReadyFill();
    });
}

void UnitBase::SetFillAmount(float range) {
    SpriteRenderer& bar = *UnitCommon->FillImage;
    Tweens::CompleteAll(bar);
    Tween::To<&SpriteRenderer::fill>(bar, range, 0.2f);
    bar.colour = range < 1 ? UnitCommon->ChargingColour : UnitCommon->FullColour;
}
void UnitBase::ShowCharge() {
    if (!UnitCommon->IsInstaShootActive) SetFillAmount(FillCount() > 0 ? _currentFillCount / FillCount() : 1);
}
void UnitBase::ResetFill() {
    _currentFillCount = 0;
    SetFillAmount(1);
}

void UnitBase::OnWaveStart(int) {
    _currentFillCount = 0;
    SetFillAmount(0);
}
void UnitBase::OnWaveEnd() {
    _currentFillCount = 0;
    After(1, [this] { SetFillAmount(1); });
}

void UnitBase::Freeze(float duration) {
    if (std::exchange(_isFrozen, true)) return;
    _freezeTimer.Start(duration);
    if (UnitCommon->iceHitVfx) UnitCommon->iceHitVfx->Play();
    if (UnitCommon->freezeVisual) UnitCommon->freezeVisual->SetActive(true);
    for (UnitTail& tail : Living(UnitCommon->ActiveTrailList)) tail.Freeze();
}
void UnitBase::StopFreeze() {
    _isFrozen = false;
    if (UnitCommon->freezeVisual) UnitCommon->freezeVisual->SetActive(false);
    if (UnitCommon->iceBreakVfx) UnitCommon->iceBreakVfx->Play();
    for (UnitTail& tail : Living(UnitCommon->ActiveTrailList)) tail.Unfreeze();
}

// Shots

bool UnitBase::FindTarget() {
    auto* enemies = EnemyManager::Instance();
    TargettedEnemy = enemies ? enemies->GetEnemy(UnitData()->TargetType()) : nullptr;
    return TargettedEnemy;
}

void UnitBase::Launch(BulletBase& bullet, Vector place, HitsTold hitsTold) {
    if (hitsTold == HitsTold::All) bullet.OnHitSuccess.Add<&UnitBase::OnHitSuccess>(this);
    if (hitsTold == HitsTold::First) bullet.OnHitSuccess.Add<&UnitBase::OnHitSuccessOneShot>(this);
    bullet.ReturningToPool.Add<&UnitBase::OnBulletReturningToPool>(this);
    bullet.Prepare(UnitCommon, Damage(), place);
}

void UnitBase::OnHitSuccess(BulletBase& bullet, EnemyEntity* enemyEntity) {
    UnitCommon->OnHitEnemyEvent.Raise(enemyEntity, &bullet);
}
void UnitBase::OnHitSuccessOneShot(BulletBase& bullet, EnemyEntity* enemyEntity) {
    bullet.OnHitSuccess.Remove<&UnitBase::OnHitSuccessOneShot>(this);
    OnHitSuccess(bullet, enemyEntity);
}
void UnitBase::OnBulletReturningToPool(BulletBase& bullet) {
    bullet.OnHitSuccess.Remove<&UnitBase::OnHitSuccess>(this);
    bullet.OnHitSuccess.Remove<&UnitBase::OnHitSuccessOneShot>(this);
    bullet.ReturningToPool.Remove<&UnitBase::OnBulletReturningToPool>(this);
}

// Neighbours

std::vector<Ref<class UnitCommon>> UnitBase::GetCurrentNeighbouringUnits() const {
    std::vector<Ref<class UnitCommon>> units;
    const Cell* cell = UnitCommon->PlacableItem->MyCell;
    if (!cell) return units;
    for (const Cell& neighbour : Living(cell->NeighborCells))
        if (const CellBlock* block = neighbour.CellBlock)
            if (auto* unit = block->Get<class UnitCommon>()) units.emplace_back(unit);
    return units;
}

void UnitBase::ApplyBuffToNeighbouringUnits(const UniqueKey& stat, float value) {
    RemoveAllBuff();
    Tween& pending = _pendingBuffs[stat.UniqueId()];
    pending.Kill();
    pending = After(0.3f, [this, key = Ref(stat), value, neighbours = GetCurrentNeighbouringUnits()] {
        ApplyBuffToNeighbours(*key, value, neighbours);
    });
}

void UnitBase::ApplyBuffToNeighbours(const UniqueKey& stat, float value,
                                     const std::vector<Ref<class UnitCommon>>& neighbours) {
    for (class UnitCommon& unit : Living(neighbours)) {
        if (!unit.UnitData->ConfigInfo().ReceiveSupportBuff) continue;
        _previousNeighbourBuffInfo.push_back({unit, stat, value});
        unit.AddStat(stat, value);
        if (UnitCommon->NeighborConnectionSystem) UnitCommon->NeighborConnectionSystem->AddConnection(unit.UnitBase);
    }
}

void UnitBase::RemoveAllBuff() {
    for (const NeighbourUnitBuffInfo& buff : std::exchange(_previousNeighbourBuffInfo, {})) {
        if (buff.unitCommon) buff.unitCommon->DeductStat(*buff.statKey, buff.statValue);
        if (UnitCommon->NeighborConnectionSystem)
            UnitCommon->NeighborConnectionSystem->RemoveConnection(buff.unitCommon ? buff.unitCommon->UnitBase.Get()
                                                                                   : nullptr);
    }
}

#include "units/UnitCommon.h"
#include "battle/GameManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "combat/feedback/PopText.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "skills/abilities/UnitAbilityHandler.h"
#include "units/MergableItem.h"
#include "units/NeighborConnectionSystem.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitDPS.h"
#include "units/UnitStatBoost.h"
#include "units/UnitTail.h"
#include "units/data/TierData.h"
#include "units/data/UnitData.h"

void UnitCommon::Describe(Description& unit) {
    unit.Fields<&UnitCommon::PlacableItem, &UnitCommon::MergableItem, &UnitCommon::unitStatBoost,
                &UnitCommon::FillImage, &UnitCommon::BGImage, &UnitCommon::IconImage, &UnitCommon::ChargingColour,
                &UnitCommon::FullColour, &UnitCommon::UnitSpineBase, &UnitCommon::UnitAbilityHandler,
                &UnitCommon::UnitDPS, &UnitCommon::freezeVisual, &UnitCommon::iceHitVfx, &UnitCommon::iceBreakVfx,
                &UnitCommon::NeighborConnectionSystem, &UnitCommon::InactiveTrailList, &UnitCommon::tierData,
                &UnitCommon::UnitData, &UnitCommon::AudioFillComplete, &UnitCommon::InstaShotVFX,
                &UnitCommon::popTextInvoker, &UnitCommon::popTextDoubleDeparturet, &UnitCommon::ResistIcon,
                &UnitCommon::WeakIcon>();
    unit.Operations<&UnitCommon::OnPlace, &UnitCommon::OnLevelChange>();
}

void UnitCommon::OnWake() { UnitBase = Get<class UnitBase>(); }

void UnitCommon::OnStart() {
    GameManager::OnWaveStartEvent.Add<&UnitCommon::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&UnitCommon::OnWaveEnd>(this);
    if (UnitData && !UnitData->IsSpecial()) {
        if (IconImage) IconImage->Object().SetActive(true);
        if (UnitSpineBase) {
            UnitSpineBase->Object().SetActive(true);
            const Cell* cell = PlacableItem ? PlacableItem->MyCell.Get() : nullptr;
            if (cell && cell->CellBlock == PlacableItem) UnitSpineBase->UpdateSpineInMap();
            else UnitSpineBase->UpdateSpineInGameShop();
        }
    }
    SetupResistWeaknessIcon();
}

void UnitCommon::OnWaveStart() {
    _instaShotTween.SetPaused(false);
    if (UnitDPS) UnitDPS->ShowDps(false);
}

void UnitCommon::OnWaveEnd() {
    _instaShotTween.SetPaused(true);
    if (UnitDPS) UnitDPS->ShowDps(true);
}

int UnitCommon::MergeLevel() const { return MergableItem ? MergableItem->Level() : 1; }
int UnitCommon::MetaLevel() const {
    const auto* roster = UnitDataManager::Instance();
    return roster ? roster->GetUnitLevelNo(*UnitData) : 0;
}
Colour UnitCommon::GetCurrentTierColor() const { return tierData->ColourOf(MergeLevel()); }

void UnitCommon::UpdateBackgroundColor() {
    const auto level = static_cast<size_t>(MergeLevel());
    if (!tierData || tierData->TierPlates.size() < level || tierData->TierTails.size() < level) return;
    if (BGImage) BGImage->sprite = tierData->TierPlates[level - 1];
    for (UnitTail& tail : Living(ActiveTrailList)) tail.SetTailSprite(tierData->TierTails[level - 1]);
}

UnitCommon::Marks UnitCommon::SetupResistWeaknessIcon() {
    const auto has = [this](const std::vector<int>& ids) {
        return UnitData && std::ranges::find(ids, UnitData->ConfigId) != ids.end();
    };
    Marks marks;
    if (GameManager::Instance()) {
        const UnitMatchUp matchUp = PlayerUnitUsageManager::GetCurrentMatchUp();
        marks.isWeakness = has(matchUp.weaknesses);
        marks.isShown = marks.isWeakness || has(matchUp.resisted);
    }
    if (WeakIcon) WeakIcon->SetActive(marks.isWeakness);
    if (ResistIcon) ResistIcon->SetActive(marks.isShown && !marks.isWeakness);
    return marks;
}

void UnitCommon::ActivateInstaShot(float duration) {
    IsInstaShootActive = true;
    UnitBase->ResetFill();
    if (InstaShotVFX) InstaShotVFX->Play();
    if (popTextInvoker) popTextInvoker->ShowPopText();

    _instaShotTween.Kill();
    _instaShotTween = After(duration, [this] {
        IsInstaShootActive = false;
        if (InstaShotVFX) InstaShotVFX->Stop();
    });
    _instaShotTween.SetPaused(GameManager::IsBetweenWaves());
}

void UnitCommon::UpdateStageInMap(bool isFilled) {
    if (UnitSpineBase) UnitSpineBase->UpdateStageInMapStage(isFilled);
}

void UnitCommon::OnPlace(Cell&) {
    if (UnitSpineBase) UnitSpineBase->UpdateSpineInMap();
}
void UnitCommon::OnLevelChange(int) { UpdateBackgroundColor(); }
void UnitCommon::OnGridUpdate() {
    for (UnitTail& tail : Living(ActiveTrailList)) tail.UpdateTailExtendState();
}

UnitTail* UnitCommon::AddTailInDirection(Direction direction) {
    const auto pointsThere = [direction](UnitTail* tail) { return tail && tail->TailDirection == direction; };
    if (direction == Direction::None || std::ranges::any_of(ActiveTrailList, pointsThere)) return nullptr;
    const auto spare = std::ranges::find_if(InactiveTrailList, pointsThere);
    if (spare == InactiveTrailList.end()) return nullptr;

    UnitTail& tail = **spare;
    InactiveTrailList.erase(spare);
    tail.Object().SetActive(true);
    tail.Object().position = {};
    tail.Object().rotation = {};
    tail.SetDirection(direction);
    ActiveTrailList.emplace_back(tail);
    UpdateBackgroundColor();
    return &tail;
}

std::vector<Direction> UnitCommon::GetTailDirections() const {
    std::vector<Direction> directions;
    for (const UnitTail& tail : Living(ActiveTrailList)) directions.push_back(tail.TailDirection);
    return directions;
}

void UnitCommon::AddStat(const UniqueKey& stat, float value) { unitStatBoost->AddStat(stat, value); }
void UnitCommon::DeductStat(const UniqueKey& stat, float value) { unitStatBoost->DeductStat(stat, value); }
void UnitCommon::UpdateStat(const UniqueKey& stat, float value) { unitStatBoost->UpdateStat(stat, value); }
float UnitCommon::GetStatValue(const UniqueKey& stat) const { return unitStatBoost->GetStatValue(stat); }

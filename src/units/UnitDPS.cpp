#include "units/UnitDPS.h"
#include "base/Numbers.h"
#include "battle/board/BallConfig.h"
#include "battle/board/Cell.h"
#include "battle/board/DPSManager.h"
#include "battle/board/GridManager.h"
#include "config/MasterConfig.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/UnitTail.h"
#include "units/data/UnitData.h"

constexpr Colour OutOfReach = Colour::Hex(0xFF6B6B);  // of a unit that no ball reaches

void UnitDPS::Describe(Description& readout) {
    readout.Fields<&UnitDPS::_unitCommon, &UnitDPS::_dpsHolder, &UnitDPS::_dpsText>();
}

void UnitDPS::OnStart() { _unitCommon->PlacableItem->OnPurchaseEvent.Add<&UnitDPS::OnPurchase>(this); }

float UnitDPS::CalculateDPS(float loopsPerSecond) {
    _loopsPerSecond = loopsPerSecond;
    _dps = GetDpsByMergeLevel(_unitCommon->MergeLevel());
    _dpsText->text = Text(FormatNumber(_dps, "F2"), " /", Translated("Time.Unit.s"));
    const bool isBeforeBalls = GridManager::Instance()->BallCount == 0;
    _dpsText->colour = _dps > 0 || isBeforeBalls ? White : OutOfReach;
    return _dps;
}

// Any ball that arrives where a tail is out counts, whatever its direction.
float UnitDPS::GetDpsByMergeLevel(int mergeLevel) const {
    float filledPerLoop = 0;
    for (const UnitTail& tail : Living(_unitCommon->ActiveTrailList))
        for (const BallPathInfo& step : DPSManager::Instance()->BallPathInfoList)
            if (tail.IsExtended && step.BallCell == tail.TailCell)
                filledPerLoop += BallConfig::Instance().GetFillValue(step.BounceValue);
    const float shotsPerSecond =
        filledPerLoop * _loopsPerSecond / static_cast<float>(_unitCommon->UnitData->FillCount());
    return shotsPerSecond * _unitCommon->UnitBase->GetDamage(mergeLevel) *
           static_cast<float>(GridManager::Instance()->BallCount);
}

bool UnitDPS::ShouldShowDPS() const {
    const MasterConfig& config = MasterConfig::Instance();
    return !_unitCommon->UnitData->IsSpecial() &&
           MasterConfig::IsChapterAndStageConditionMet(config.UnitDPSChapterIndex, config.UnitDPSStageIndex);
}
void UnitDPS::ShowDps(bool state) {
    _dpsHolder->SetActive(state && _unitCommon->PlacableItem->IsPurchased && ShouldShowDPS());
}
void UnitDPS::ShowDps() { _dpsHolder->SetActive(ShouldShowDPS()); }

#include "battle/DoubleSpeedManager.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/MasterConfig.h"
#include "services/GameEventManager.h"
#include "ui/Widgets.h"

void DoubleSpeedManager::Describe(Description& manager) {
    manager.Fields<&DoubleSpeedManager::_doubleSpeedButtonHolder, &DoubleSpeedManager::_doubleSpeedButton>();
}

void DoubleSpeedManager::OnStart() {
    const MasterConfig& config = MasterConfig::Instance();
    const auto* progress = LevelProgressManager::Instance();
    const bool isOffered =
        config.ShowDoubleSpeed && progress && progress->IncrementalStageIndex >= config.DoubleSpeedLevel;
    _doubleSpeedButtonHolder->SetActive(isOffered);
    if (!isOffered) return;
    _doubleSpeedButton->OnChangeEvent.Add<&DoubleSpeedManager::OnClickDoubleSpeedButton>(this);
    TimeManager::Instance()->OnDoubleSpeedEvent.Add<&DoubleSpeedManager::OnDoubleSpeedChangeEvent>(this);
    GameManager::OnWaveStartEvent.Add<&DoubleSpeedManager::OnWaveStart>(this);
    GameManager::OnWaveStartEvent.Add<&DoubleSpeedManager::AutoEnableDoubleSpeed>(this);
    GameManager::OnWaveEndEvent.Add<&DoubleSpeedManager::OnWaveEnd>(this);
    OnDoubleSpeedChangeEvent(TimeManager::Instance()->IsDoubleSpeed());
}

void DoubleSpeedManager::OnClickDoubleSpeedButton() { Want(!TimeManager::Instance()->IsDoubleSpeed()); }

void DoubleSpeedManager::Want(bool isWanted) {
    WasDoubleSpeedActivated = isWanted;
    TimeManager::Instance()->SetDoubleSpeedState(isWanted);
    GameEventManager::OnSpeedStateChange(isWanted);
}

// The first wave counts as a click.
void DoubleSpeedManager::AutoEnableDoubleSpeed() {
    if (!TimeManager::Instance()->IsDoubleSpeed()) Want(true);
    GameManager::OnWaveStartEvent.Remove<&DoubleSpeedManager::AutoEnableDoubleSpeed>(this);
}

void DoubleSpeedManager::OnWaveStart() {
    if (WasDoubleSpeedActivated) TimeManager::Instance()->SetDoubleSpeedState(true);
}

void DoubleSpeedManager::OnWaveEnd() {
    if (TimeManager::Instance()->IsDoubleSpeed()) TimeManager::Instance()->SetDoubleSpeedState(false);
}

void DoubleSpeedManager::OnDoubleSpeedChangeEvent(bool isOn) { _doubleSpeedButton->Set(isOn, false); }

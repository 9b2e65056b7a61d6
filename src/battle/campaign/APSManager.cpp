#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "roster/UnitPowerCalculator.h"
#include "shop/PackageTriggerSystem.h"
#include "store/Preferences.h"

constexpr const char* FailCountId = "qj_fail_count";

void APSManager::Describe(Description& manager) { manager.Fields<&APSManager::winPowerDamageMultiplier>(); }

void APSManager::OnStart() { FailCount = Preferences::GetInt(FailCountId); }

void APSManager::ForgetDefeats() { Preferences::Delete(FailCountId); }

void APSManager::OnGameEnd(bool isWin) {
    FailCount = isWin ? 0 : FailCount + 1;
    Preferences::SetInt(FailCountId, FailCount);
    if (!isWin) PackageTriggerSystem::Instance().OnConsecutiveDefeat(FailCount);
}

void APSManager::CalculateCurrentPower() {
    UnitPowerCalculator::Instance().CalculateCurrentPower();
    CurrentPower = UnitPowerCalculator::Instance().GetCurrentPower();
}

static const LevelData* LevelOfRun() {
    const auto* progress = LevelProgressManager::Instance();
    return progress ? progress->GetCurrentLevelData() : nullptr;
}

int APSManager::CalculateAPS() {
    const LevelData* level = LevelOfRun();
    if (level && level->GetConfig()) Log::Info("CSV: 读到配置: APS");
    return APS = level ? level->ValueOf(&LevelConfig::APS, &LevelData::APS) : 0;
}

float APSManager::RequiredPower() const {
    const LevelData* level = LevelOfRun();
    return level ? level->ValueOf(&LevelConfig::RequiredPower, &LevelData::RequiredPower) : 0;
}

void APSManager::Initialize() {
    CalculateCurrentPower();
    CalculateAPS();
    RemainingAttemptCount = APS - FailCount - 1;

    const auto* progress = LevelProgressManager::Instance();
    const bool isWeak = progress && progress->CurrentChapterIndex >= 4 && CurrentPower < RequiredPower();
    _extraDamageMultiplier = winPowerDamageMultiplier;
    _targetExtraDamageMultiplier = APS <= 1 ? 0.5f : isWeak ? 0.15f : 0.35f;
    if (FailCount < APS) return;
    _extraDamageMultiplier += static_cast<float>(FailCount - APS) * 0.5f;
    _targetExtraDamageMultiplier =
        std::clamp(static_cast<float>(FailCount) * 0.1f + _targetExtraDamageMultiplier, 0.2f, 0.5f);
}

void APSManager::OnWaveStart(int waveIndex) {
    const float share = waveIndex < 2 ? 0 : std::min(static_cast<float>(waveIndex - 1) / 7, 1.f);
    _currentExtraDamageMultiplier =
        _extraDamageMultiplier + (_targetExtraDamageMultiplier - _extraDamageMultiplier) * share;
}

float APSManager::GetExtraDamageMultiplier() {
    const APSManager* manager = Instance();
    return manager ? manager->_currentExtraDamageMultiplier : 1;
}

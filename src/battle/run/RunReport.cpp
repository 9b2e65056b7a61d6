#include "battle/run/RunReport.h"
#include "base/Numbers.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/board/DPSManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/shop/UIOptionPanel.h"
#include "config/MasterConfig.h"
#include "roster/UnitDataManager.h"
#include "services/GameEventManager.h"
#include "toolkit/studio/StudioHelper.h"
#include "units/data/UnitData.h"

template <class Wave> static Wave CurrentWave() {
    const CampaignPosition at = MasterConfig::CurrentPosition();
    const WaveManager& waves = *WaveManager::Instance();
    Wave wave{.level = at.ChapterIndex, .stage = at.StageIndex + 1, .wave = waves.CurrentWaveIndex + 1};
    wave.isLastWave = waves.IsLastWave();
    wave.attemptCount = (APSManager::Instance() ? APSManager::Instance()->FailCount : 0) + 1;
    return wave;
}

static void AddDeck(FinishedWave& wave) {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    for (const Ref<UnitData>& unit : roster.GetEquipedUnitDataList())
        wave.towers.push_back({GameEventManager::NameOf(unit->Title), 1});
}

void RunReport::OnGameStarted() { StudioHelper::OnGameStarted(CurrentWave<StartedWave>()); }

void RunReport::OnGameFinished(bool isWin) {
    auto wave = CurrentWave<FinishedWave>();
    wave.isWin = isWin;
    wave.rerollCount = GameManager::Instance()->UIOptionPanel->RerollCountCurrentWave();
    wave.damagePerSecond = DPSManager::Instance()->TotalDPS;
    wave.inGameCoinAmount = ToInt(std::ceil(CoinManager::Instance()->CurrentCoinAmount()));
    wave.inGameCoinSpend = ToInt(std::ceil(CoinManager::Instance()->TotalSpendOnCurrentWave));
    wave.commanderName = "none";
    AddDeck(wave);
    StudioHelper::OnGameFinished(wave);
}

#include "battle/run/RunReport.h"
#include "base/Numbers.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/board/DPSManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/shop/UIOptionPanel.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "services/GameEventManager.h"
#include "services/sdk/Properties.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SuperChestManager.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/commanders/GameplayCommanderManager.h"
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
        wave.towers.push_back({GameEventManager::NameOf(unit->Title), roster.GetUnitLevelNo(*unit)});
    wave.unlockedTowerCount = static_cast<int>(roster.GetUnlockedUnits().size());
}

static void AddCommander(FinishedWave& wave) {
    const CommanderData* commander = CommanderDataManager::GetSelectedCommanderData();
    wave.commanderName = commander ? GameEventManager::NameOf(commander->Name) : "none";
    if (commander) wave.commanderLevel = CommanderDataManager::GetCommanderLevel(commander->CommanderConfigId);
    if (const auto* inBattle = GameplayCommanderManager::Instance())
        wave.commanderUseCount = inBattle->TotalCommanderUseCount;
}

static std::string SkillSummary() {
    Node skills{.kind = Node::Kind::List}, summary;
    for (const auto& [id, stat] : SkillChoiceManager::Instance()->SkillStats()) {
        Node& skill = skills.Add({});
        SetProperty(skill, "skill_name", stat.SkillName);
        SetProperty(skill, "nbr_displays", stat.ShowCount);
        SetProperty(skill, "nbr_clicks", stat.SelectCount);
    }
    SetProperty(summary, "skills", skills);
    return ToJson(summary);
}

// Empty but in the wave that dropped one.
static std::string SuperChestSummary() {
    const SuperChestRecord chest = SuperChestManager::Instance().GetSuperChestSpawnConfigList();
    if (chest.ChestId == -1 || chest.WaveIndex != WaveManager::Instance()->CurrentWaveIndex || chest.SkillIds.empty())
        return {};
    Node skills{.kind = Node::Kind::List}, summary;
    for (const int id : chest.SkillIds)
        if (const auto* row = ConfigManager::FindRow<SkillConfigTable>(id))
            SetProperty(skills.Add({}), "skill_name", row->SkillName);
    SetProperty(summary, "cuper_chest_id", chest.ChestId);
    SetProperty(summary, "skills", skills);
    return ToJson(summary);
}

void RunReport::OnGameStarted() { StudioHelper::OnGameStarted(CurrentWave<StartedWave>()); }

void RunReport::OnGameFinished(bool isWin) {
    auto wave = CurrentWave<FinishedWave>();
    wave.isWin = isWin;
    wave.rerollCount = GameManager::Instance()->UIOptionPanel->RerollCountCurrentWave();
    wave.damagePerSecond = DPSManager::Instance()->TotalDPS;
    wave.inGameCoinAmount = ToInt(std::ceil(CoinManager::Instance()->CurrentCoinAmount()));
    wave.inGameCoinSpend = ToInt(std::ceil(CoinManager::Instance()->TotalSpendOnCurrentWave));
    wave.gameSkillInfo = SkillSummary();
    wave.superChestInfo = SuperChestSummary();
    AddDeck(wave);
    AddCommander(wave);
    StudioHelper::OnGameFinished(wave);
}

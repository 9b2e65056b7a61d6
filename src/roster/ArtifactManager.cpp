#include "roster/ArtifactManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "rewards/ResourceManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/RosterEvents.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/ArtifactData.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/WeightedDraw.h"
#include "toolkit/studio/StudioHelper.h"

namespace {
struct ArtifactLevelUpWeight {
    const ArtifactConfig* config = nullptr;
    int Weight = 0;
};
}

static ArtifactData& SavedArtifacts() { return NakamaManager::GetData<ArtifactData>(); }
static const std::vector<ArtifactConfig>& AllArtifacts() {
    return ConfigManager::GetConfig<ArtifactConfigTable>()->Rows();
}

static void ReportArtifactEvent(const std::string& name, Dictionary<std::string, int> values) {
    if (const auto* progress = LevelProgressManager::Instance()) {
        values["levelIndex"] = progress->CurrentChapterIndex;
        values["StageIndex"] = progress->CurrentStageIndex;
    }
    StudioHelper::LogEvent(name, ToNode(values));
}

bool ArtifactManager::Unlock() const {
    const auto* constants = ConfigManager::GetConfig<ArtifactConst>();
    return constants && PlayerLevelManager::IsFeatureOpen(FunctionUnlock::Artifact, constants->UnlockChapter);
}

int ArtifactManager::GetArtifactLevel(int artifactId) const {
    const ArtifactItemData* item = SavedArtifacts().ActiveItems.Find(artifactId);
    return item ? item->Level : 0;
}

int ArtifactManager::GetEquipId() const { return SavedArtifacts().EquipArtifactId; }

int ArtifactManager::EffectiveLevel(int artifactId) const {
    const int level = GetArtifactLevel(artifactId);
    return level > 0 && artifactId == GetEquipId() ? level + 1 : level;
}

int ArtifactManager::GetArtifactValue(int artifactId) const {
    return GetArtifactValueByLevel(artifactId, EffectiveLevel(artifactId));
}

std::pair<int, int> ArtifactManager::GetArtifactValues(int artifactId) const {
    return GetArtifactValueInConfig(artifactId, EffectiveLevel(artifactId));
}

int ArtifactManager::GetArtifactValueByLevel(int artifactId, int level) const {
    const ArtifactConfig* row = level > 0 ? ConfigManager::FindRow<ArtifactConfigTable>(artifactId) : nullptr;
    if (!row || row->Property.empty()) return 0;
    return row->Property[std::min(static_cast<size_t>(level), row->Property.size()) - 1];
}

std::pair<int, int> ArtifactManager::GetArtifactValueInConfig(int artifactId, int level) const {
    const ArtifactConfig* row = level > 0 ? ConfigManager::FindRow<ArtifactConfigTable>(artifactId) : nullptr;
    if (!row || row->Property.size() < 2) return {};
    const size_t end = std::min(2 * static_cast<size_t>(level), row->Property.size());
    return {row->Property[end - 2], row->Property[end - 1]};
}

bool ArtifactManager::CheckAllMaxLevel() const {
    return std::ranges::all_of(AllArtifacts(), [this](const ArtifactConfig& row) {
        return GetArtifactLevel(row.Id) >= std::max(row.MaxLevel, 1);
    });
}

int ArtifactManager::GetCostGold() const {
    const auto* costs = ConfigManager::GetConfig<ArtifactCostConfigTable>();
    const ArtifactCostConfig* row =
        costs->GetRowData(std::max(1, std::min(SavedArtifacts().ClickTimes, costs->GetRowCount() - 1)));
    return row ? row->CostGold : std::numeric_limits<int>::max();  // what has no price is not for free
}

bool ArtifactManager::CanResearch() const {
    return Unlock() && !CheckAllMaxLevel() &&
           ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold) >= GetCostGold();
}

const ArtifactConfig* ArtifactManager::FindLevelUpConfig() const {
    const ArtifactData& saved = SavedArtifacts();
    std::vector<ArtifactLevelUpWeight> candidates;
    const auto add = [&](const ArtifactConfig& row, int lastLevelTime) {
        candidates.push_back({&row, row.Weight + row.AddWeight * (saved.ClickTimes - lastLevelTime + 1)});
    };
    for (const auto& [id, item] : saved.ActiveItems) {
        const ArtifactConfig* row = ConfigManager::FindRow<ArtifactConfigTable>(id);
        if (row && item.Level < row->MaxLevel) add(*row, item.LastLevelTime);
    }
    for (const ArtifactConfig& row : AllArtifacts())
        if (!saved.ActiveItems.Has(row.Id)) add(row, 0);

    const ArtifactLevelUpWeight* drawn = WeightedDraw(candidates, &ArtifactLevelUpWeight::Weight);
    return drawn ? drawn->config : VNTExtension::GetRandom(candidates).config;
}

void ArtifactManager::ClickLevelUp() {
    if (!CanResearch()) return;
    const int id = FindLevelUpConfig()->Id;
    ResourceManager::SubtractResource(ResourceType::Coin_Gold, GetCostGold(),
                                      Transaction::PlacementType::artifact_levelup);
    SavedArtifacts().LevelUp(id);

    Dictionary<std::string, int> values;
    values["artifact_id"] = id;
    values["artifact_level"] = GetArtifactLevel(id);
    values["upgrades_number"] = SavedArtifacts().ClickTimes;
    ReportArtifactEvent("artifact_ResearchEvent", values);
    EventDispatcher::DispatchEvent(OnArtifactLevelUpEvent{id});
}

void ArtifactManager::EquipArtifact(int artifactId) {
    if (GetArtifactLevel(artifactId) <= 0 || artifactId == GetEquipId() || GetLeftTime() > 0) return;
    SavedArtifacts().EquipArtifact(artifactId);

    Dictionary<std::string, int> values;
    values["equipment_artifact_id"] = artifactId;
    values["equipment_artifact_level"] = GetArtifactLevel(artifactId);
    ReportArtifactEvent("artifact_EquipmentEvent", values);
    EventDispatcher::DispatchEvent(OnArtifactEquipEvent{artifactId});
}

long long ArtifactManager::GetLeftTime() const {
    const double passed = TimeFetcher::TimeSince(Date::FromUnix(SavedArtifacts().LastEquipTime));
    return ConfigManager::GetConfig<ArtifactConst>()->EquipCoolTime - static_cast<long long>(passed);
}

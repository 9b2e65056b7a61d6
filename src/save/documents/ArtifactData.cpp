#include "save/documents/ArtifactData.h"
#include "core/TimeFetcher.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "store/DataFolder.h"

constexpr const char* OldArtifactFile = "artifact_data.json";
constexpr int MostResearches = 100'000;  // far beyond all tables, and far from overflowing a weight

void ArtifactItemData::Describe(Description& item) {
    item.FieldNamed<&ArtifactItemData::Level>("ar__c");
    item.FieldNamed<&ArtifactItemData::LastLevelTime>("ar_c");
}

void ArtifactData::Describe(Description& artifacts) {
    artifacts.FieldNamed<&ArtifactData::ClickTimes>("ar_ct");
    artifacts.FieldNamed<&ArtifactData::LastEquipTime>("ar_et");
    artifacts.FieldNamed<&ArtifactData::EquipArtifactId>("ar_eq");
    artifacts.FieldNamed<&ArtifactData::ActiveItems>("ar_at");
}

// An older version of the game kept the same record in a file of its own.
void ArtifactData::InitFromDefaults() {
    std::string json;
    ArtifactData old;
    if (!DataFolder::Read(OldArtifactFile, json) || !ReadJson(old, json, OldArtifactFile)) return;
    if (old.ActiveItems.IsEmpty()) return;
    ClickTimes = old.ClickTimes;
    LastEquipTime = old.LastEquipTime;
    EquipArtifactId = old.EquipArtifactId;
    ActiveItems = old.ActiveItems;
    BringIntoRange();
}

void ArtifactData::BringIntoRange() {
    ClickTimes = std::clamp(ClickTimes, 0, MostResearches);
    LastEquipTime = std::max(LastEquipTime, 0LL);
    for (auto& [id, item] : ActiveItems) {
        item.Level = std::clamp(item.Level, 1, MostResearches);
        item.LastLevelTime = std::clamp(item.LastLevelTime, 0, ClickTimes);
    }
    if (!ActiveItems.Has(EquipArtifactId)) EquipArtifactId = 0;
}

void ArtifactData::LevelUp(int artifactId) {
    ArtifactItemData& item = ActiveItems[artifactId];
    ++item.Level;
    item.LastLevelTime = ClickTimes + 1;
    ClickTimes += 2;
    Save();
    NakamaManager::GetData<CloudStatsData>().AddStatInt(StatEnum::GetArtifact, 1, true);
}

void ArtifactData::EquipArtifact(int artifactId) {
    EquipArtifactId = artifactId;
    LastEquipTime = TimeFetcher::UnixTimeSeconds();
    Save();
}

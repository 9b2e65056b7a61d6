#include "save/documents/CloudUnitData.h"
#include "battle/campaign/SavedRun.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/UnitTables.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "save/documents/CloudStatsData.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "units/data/UnitData.h"

constexpr const char* OldUnitsKey = "UnitSaveDataKey";
constexpr int HighestStoredUnitLevel = 9999;

namespace {
struct UnitSaveInfo {
    static void Describe(Description& old) {
        old.Fields<&UnitSaveInfo::uniqueId, &UnitSaveInfo::unitCardAmount, &UnitSaveInfo::level>();
    }
    int uniqueId = 0, unitCardAmount = 0, level = 0;
};
}

static const UnitData* RosterUnit(int configId) {
    const auto* roster = UnitDataManager::Instance();
    return roster ? roster->GetUnitData(configId) : nullptr;
}

static bool IsMythicUnit(int configId) {
    const UnitData* unit = RosterUnit(configId);
    return unit && unit->rarityType == RarityType::Mythic;
}

static bool IsOpenInChapter(const HeroConfig& hero, int chapterIndex) {
    return hero.UnlockType == HeroConfig::ByChapter && hero.UnlockChapterIndex <= chapterIndex;
}

// A run that was left unfinished belongs to the old levels and chapters.
static void ClearCachedBattleResumeData() { SavedRun::Delete(); }

void CloudUnitDataConfig::Describe(Description& unit) {
    unit.FieldNamed<&CloudUnitDataConfig::Level>("unit_lv");
    unit.FieldNamed<&CloudUnitDataConfig::Unlock>("unit_uk");
    unit.FieldNamed<&CloudUnitDataConfig::CardNumber>("unit_c_num");
}

void CloudUnitData::Describe(Description& units) {
    units.FieldNamed<&CloudUnitData::CloudUnitDataConfigList>("ut_d");
    units.FieldNamed<&CloudUnitData::LevelChange>("ut_lc");
    units.Fields<&CloudUnitData::PreviousChapterIndex, &CloudUnitData::CurrentChapterIndex>();
}

void CloudUnitData::BringIntoRange() {
    PreviousChapterIndex = 0;
    CurrentChapterIndex = 0;
    for (auto& [id, unit] : CloudUnitDataConfigList) {
        unit.Level = std::clamp(unit.Level, 1, HighestStoredUnitLevel);
        unit.CardNumber = std::max(unit.CardNumber, 0);
    }
}

void CloudUnitData::UpdateLocalData() {
    if (!ConfigManager::GetConfig<HeroConfigTable>()) return;
    InitHeroConfig();
    if (!NakamaManager::IsLoggedIn() && SaveStore::Exists(OldUnitsKey)) TakeOldUnits();
}

void CloudUnitData::InitHeroConfig() {
    for (const HeroConfig& hero : ConfigManager::GetConfig<HeroConfigTable>()->Rows())
        FindOrAdd(hero.Id, IsOpenInChapter(hero, 0));
}

void CloudUnitData::TakeOldUnits() {
    const auto oldUnits = SaveStore::Load<std::vector<UnitSaveInfo>>(OldUnitsKey);
    if (!oldUnits.empty()) {
        const int chapterIndex = NakamaManager::GetData<CloudChapterData>().ChapterIndex;
        CloudUnitDataConfigList.Clear();
        for (const UnitSaveInfo& old : oldUnits)
            for (const HeroConfig& hero : ConfigManager::GetConfig<HeroConfigTable>()->Rows())
                if (hero.UniqueId == old.uniqueId)
                    CloudUnitDataConfigList[hero.Id] = {old.level, IsOpenInChapter(hero, chapterIndex),
                                                        old.unitCardAmount};
        BringIntoRange();
        NakamaManager::SaveNow(*this);
    }
    SaveStore::Delete(OldUnitsKey);
}

CloudUnitDataConfig* CloudUnitData::FindOrAdd(int configId, bool isUnlocked) {
    if (CloudUnitDataConfig* known = CloudUnitDataConfigList.Find(configId)) return known;
    const HeroConfig* hero = ConfigManager::FindRow<HeroConfigTable>(configId);
    if (!hero) return nullptr;
    CloudUnitDataConfig& added = CloudUnitDataConfigList[configId];
    added = {.Level = hero->StartingLevel, .Unlock = isUnlocked};
    return &added;
}

void CloudUnitData::ChangeUnitCard(int configId, int amount) {
    const bool isMythic = IsMythicUnit(configId);
    CloudUnitDataConfig* unit = FindOrAdd(configId, !isMythic);
    if (!unit) return;
    const bool unlocks = isMythic && !unit->Unlock && amount > 0;
    if (unlocks) {
        unit->Unlock = true;
        --amount;
    }
    unit->CardNumber = std::max(0, SaturatedSum(unit->CardNumber, amount));
    Save();
    if (unlocks) UnitDataManager::Instance()->QueueUnitUnlock(configId);
}

void CloudUnitData::UpgradeLevel(int configId) {
    CloudUnitDataConfig* record = CloudUnitDataConfigList.Find(configId);
    if (!record) return;
    const int oldLevel = record->Level++;
    Save();
    const UnitData* unit = RosterUnit(configId);
    if (!unit) return;

    auto& stats = NakamaManager::GetData<CloudStatsData>();
    stats.AddStatInt(StatEnum::HeroLevelUpAny, 1, true);
    const StatEnum ofRarity = StatOfRarity(StatEnum::HeroLevelUpGreen, unit->rarityType);
    if (ofRarity != StatEnum::None) stats.AddStatInt(ofRarity, 1, true);
    const int experience = GetPlayerLevelExpByUnitUpgrade(std::max(oldLevel, 1), unit->rarityType);
    NakamaManager::GetData<CloudPlayerLevelData>().AddExp(experience);
}

int CloudUnitData::GetPlayerLevelExpByUnitUpgrade(int unitLevel, RarityType rarity) {
    if (!PlayerLevelManager::IsPlayerLevelOpen()) return 0;
    const HeroLevelCostConfig* row = ConfigManager::FindRow<HeroLevelCostConfigTable>(unitLevel);
    const int* experience = row ? row->PlayerExp.Find(static_cast<int>(rarity)) : nullptr;
    return experience ? std::max(*experience, 0) : 0;
}

void CloudUnitData::UnlockUnit(int configId) {
    if (CloudUnitDataConfig* unit = FindOrAdd(configId, true)) unit->Unlock = true;
    Save();
}

void CloudUnitData::UnlockUnitDataList(const std::vector<Ref<UnitData>>& units) {
    for (const UnitData& unit : Living(units)) UnlockUnit(unit.ConfigId);
}

void CloudUnitData::CheckLevel() {
    if (LevelChange || !HasUnitLevelOverMax()) return;
    ConvertLevels();
    std::tie(PreviousChapterIndex, CurrentChapterIndex) =
        NakamaManager::GetData<CloudChapterData>().ConvertChapterIndexIfNeeded();
    LevelChange = true;
    ClearCachedBattleResumeData();
    Save();
}

bool CloudUnitData::HasUnitLevelOverMax() const {
    const auto* constants = ConfigManager::GetConfig<CommonConst>();
    if (!constants) return false;
    for (const auto& [id, unit] : CloudUnitDataConfigList)
        if (unit.Level > constants->UnitMaxLevelValue) return true;
    return false;
}

void CloudUnitData::ConvertLevels() {
    const auto* table = ConfigManager::GetConfig<HeroLevelConversionConfigTable>();
    if (!table || table->Rows().empty()) return;
    const int highest = std::ranges::max(table->Rows(), {}, &HeroLevelConversionConfig::Id).New;
    ClearLevelChangeRecords();
    for (auto& [id, unit] : CloudUnitDataConfigList) {
        if (!unit.Unlock || unit.Level < 2) continue;
        const HeroLevelConversionConfig* row = table->FindRow(unit.Level);
        const int newLevel = row ? row->New : highest;
        RecordLevelChange(id, unit.Level, newLevel);
        unit.Level = newLevel;
    }
}

void CloudUnitData::RecordLevelChange(int unitConfigId, int oldLevel, int newLevel) {
    _levelChangeRecords[unitConfigId] = {oldLevel, newLevel};
}

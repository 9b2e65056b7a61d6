#include "rewards/UnitRewardStorage.h"
#include "roster/UnitDataManager.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"
#include "units/data/UnitData.h"

constexpr const char* StockPreference = "unit_rewards";

namespace {
struct UnitRewardSave {
    static void Describe(Description& entry) { entry.Fields<&UnitRewardSave::configId, &UnitRewardSave::amount>(); }
    int configId = 0, amount = 0;
};

struct UnitRewardSaveList {
    static void Describe(Description& list) { list.Fields<&UnitRewardSaveList::items>(); }
    std::vector<UnitRewardSave> items;
};

UnitRewardSaveList Saved(const std::vector<UnitRewardData>& stock) {
    UnitRewardSaveList saved;
    for (const auto& [unit, amount] : stock)
        if (unit) saved.items.push_back({unit->ConfigId, amount});
    return saved;
}

std::vector<UnitRewardData> Resolved(const UnitRewardSaveList& saved) {
    std::vector<UnitRewardData> stock;
    for (const auto& [configId, amount] : saved.items)
        if (UnitData* unit = UnitRewardStorage::ResolveUnit(configId); unit && amount > 0)
            stock.push_back({unit, amount});
    return stock;
}
}

UnitData* UnitRewardStorage::ResolveUnit(int configId) { return UnitDataManager::Instance()->GetUnitData(configId); }

std::vector<UnitRewardData> UnitRewardStorage::Load() {
    return Resolved(DataFolder::ReadJson<UnitRewardSaveList>(FileName));
}

void UnitRewardStorage::Save(const std::vector<UnitRewardData>& stock) {
    DataFolder::Save(FileName, WriteJson(Saved(stock), JsonForm::Indented));
}

std::vector<UnitRewardData> UnitRewardStorage::LoadFromPreferences() {
    UnitRewardSaveList saved;
    const std::string json = Preferences::GetText(StockPreference);
    if (json.empty() || !ReadJson(saved, json, StockPreference)) return {};
    return Resolved(saved);
}

void UnitRewardStorage::SaveToPreferences(const std::vector<UnitRewardData>& stock) {
    Preferences::SetText(StockPreference, WriteJson(Saved(stock)));
    Preferences::Flush();
}

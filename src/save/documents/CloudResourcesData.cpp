#include "save/documents/CloudResourcesData.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "save/backend/NakamaManager.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"

constexpr const char* OldResourcesKey = "ResourceSaveDataKey";

namespace {
struct ResourceSaveData {
    static void Describe(Description& old) { old.Fields<&ResourceSaveData::uniqueKey, &ResourceSaveData::amount>(); }
    int uniqueKey = 0;  // of its item
    int amount = 0;
};
}

void CloudResourcesData::Describe(Description& resources) {
    resources.FieldNamed<&CloudResourcesData::ResourcesData>("rc_d");
}

void CloudResourcesData::BringIntoRange() {
    for (auto& [item, owned] : ResourcesData) owned = std::max(owned, 0);
}

void CloudResourcesData::UpdateLocalData() {
    const auto* items = ConfigManager::GetConfig<ItemConfigTable>();
    if (!items) return;
    for (const ItemConfig& item : items->Rows())
        if (!ResourcesData.Has(item.Id)) ResourcesData[item.Id] = 0;

    if (NakamaManager::IsLoggedIn() || !SaveStore::Exists(OldResourcesKey)) return;
    const auto old = SaveStore::Load<std::vector<ResourceSaveData>>(OldResourcesKey);
    for (const ResourceSaveData& resource : old)
        for (const ItemConfig& item : items->Rows())
            if (resource.uniqueKey == item.UniqueId)
                ResourcesData[item.Id] = std::max(ResourcesData[item.Id], resource.amount);
    if (!old.empty()) NakamaManager::SaveNow(*this);
    SaveStore::Delete(OldResourcesKey);
}

void CloudResourcesData::ChangeResourceAmount(int itemId, int amount) {
    CountUp(ResourcesData[itemId], amount);
    Save();
}

int CloudResourcesData::GetResourceAmount(int itemId) const {
    const int* owned = ResourcesData.Find(itemId);
    return owned ? *owned : 0;
}

#include "save/documents/CloudOfferPackData.h"
#include "save/backend/NakamaManager.h"
#include "store/SaveStore.h"

namespace {
struct OfferPackSaveInfo {
    static void Describe(Description& info) { info.Fields<&OfferPackSaveInfo::id, &OfferPackSaveInfo::isPurchased>(); }
    std::string id;
    bool isPurchased = false;
};
}

void CloudOfferPackData::Describe(Description& packs) { packs.Fields<&CloudOfferPackData::cloudOfferPackData>(); }

void CloudOfferPackData::UpdateLocalData(const std::vector<std::string>& ids) {
    constexpr const char* oldKey = "offer_pack_save_data";
    if (SaveStore::Exists(oldKey)) {
        for (const OfferPackSaveInfo& pack : SaveStore::Load<std::vector<OfferPackSaveInfo>>(oldKey))
            cloudOfferPackData[pack.id] |= pack.isPurchased;
        NakamaManager::SaveNow(*this);
        SaveStore::Delete(oldKey);
    }
    for (const std::string& id : ids) {
        if (cloudOfferPackData.Has(id)) continue;
        cloudOfferPackData[id] = false;
        Save();
    }
}

void CloudOfferPackData::UpdateData(const std::string& id) {
    if (IsPurchased(id)) return;
    cloudOfferPackData[id] = true;
    Save();
}

bool CloudOfferPackData::IsPurchased(const std::string& id) const {
    const bool* isPurchased = cloudOfferPackData.Find(id);
    return isPurchased && *isPurchased;
}

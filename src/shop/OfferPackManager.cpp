#include "shop/OfferPackManager.h"
#include "core/TimeFetcher.h"
#include "rewards/RewardManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudOfferPackData.h"
#include "shop/OfferPackData.h"

// Drawn anew, and without what would give nothing.
static std::vector<IRewardInfo> EntriesOf(const RewardPackData* pack) {
    std::vector<IRewardInfo> entries = pack ? pack->GetRewardInfos() : std::vector<IRewardInfo>{};
    std::erase_if(entries, [](const IRewardInfo& entry) { return !RewardManager::Grants(entry); });
    return entries;
}

void OfferPackManager::Describe(Description& manager) { manager.Required<&OfferPackManager::OfferPackDataContainer>(); }

void OfferPackManager::Init() {
    std::vector<std::string> ids;
    for (const OfferPackData& pack : Living(OfferPackDataContainer->OfferPackDataList)) ids.push_back(pack.id);
    NakamaManager::GetData<CloudOfferPackData>().UpdateLocalData(ids);
}

std::vector<Ref<OfferPackData>> OfferPackManager::ShopPacks() const {
    std::vector<Ref<OfferPackData>> packs;
    for (OfferPackData& pack : Living(OfferPackDataContainer->OfferPackDataList))
        if (pack.showInShop && pack.buttonPrefab && pack.AvailableCheck()) packs.emplace_back(pack);
    return packs;
}

bool OfferPackManager::PurchaseComplete(const OfferPackData& pack) {
    if (!pack.AvailableCheck()) return false;
    const std::vector<IRewardInfo> entries = EntriesOf(pack.rewardData);
    if (entries.empty()) {
        Log::Error("[OfferPackManager] RewardInfos is null or empty. OfferPackId: ", pack.id);
        return false;
    }
    RewardManager::AddOfferPackRewards(entries, pack.PlacementType);
    NakamaManager::GetData<CloudOfferPackData>().UpdateData(pack.id);
    if (const auto* vip = dynamic_cast<const VIPUserPackData*>(&pack))
        NakamaManager::GetData<CloudVIPUserOfferPackData>().SetPurchaseDate(TimeFetcher::UtcNow(), vip->saveKey);
    OnPackRewardShowEvent.Raise(entries);
    OnPurchaseCompleteEvent.Raise(pack.id);
    return true;
}

bool OfferPackManager::CollectReward(const VIPUserPackData& pack, SceneObject* from) {
    if (!pack.IsNextCollectable()) return false;
    const std::vector<IRewardInfo> entries = EntriesOf(pack.collectableReward);
    if (entries.empty()) return false;
    for (const IRewardInfo& entry : entries) RewardManager::AddReward(entry, from, pack.PlacementType);
    NakamaManager::GetData<CloudVIPUserOfferPackData>().SetNextDate(
        TimeFetcher::UtcNow().Plus(TimeFetcher::SecondsADay), pack.saveKey);
    return true;
}

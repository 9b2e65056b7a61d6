/*
 * Changes and reads the currency balances in the player's cloud documents. ResourceDatabase writes
 * a balance and raises OnResourceChangeEvent; ResourceManager wraps it with statistics and a
 * ResourceBookedEvent, both of which a direct call to ResourceDatabase skips. The two running
 * totals are kept apart from the balances, in Preferences.
 */
#include "rewards/ResourceManager.h"
#include "core/EventDispatcher.h"
#include "rewards/RewardEvents.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"
#include "store/Preferences.h"
#include "toolkit/Counters.h"
#include "toolkit/Texts.h"

void ResourceDatabase::ChangeResourceAmount(ResourceType resourceType, int amount) {
    NakamaManager::GetData<CloudResourcesData>().ChangeResourceAmount(static_cast<int>(resourceType), amount);
    // Raised after the write, so that listeners who read the balance get the new one.
    ResourceManager::OnResourceChangeEvent.Raise(resourceType);
}

void ResourceDatabase::DeductResourceAmount(ResourceType resourceType, int amount) {
    ChangeResourceAmount(resourceType, -amount);
}

int ResourceDatabase::GetResourceAmount(ResourceType resourceType) {
    if (resourceType == ResourceType::None) return 0;
    return NakamaManager::GetData<CloudResourcesData>().GetResourceAmount(static_cast<int>(resourceType));
}

static void Count(StatEnum stat, int amount) {
    NakamaManager::GetData<CloudStatsData>().AddStatInt(stat, static_cast<float>(amount), true);
}

static void Report(const ResourceBookedEvent& change) {
    // Dummy_Card changes its balance and raises the change event like the others, but isn't
    // dispatched as booked.
    if (change.type != ResourceType::Dummy_Card) EventDispatcher::DispatchEvent(change);
}

void ResourceManager::AddResource(ResourceType resourceType, int amount, Transaction::PlacementType placement) {
    if (resourceType == ResourceType::None) return;
    ResourceDatabase::ChangeResourceAmount(resourceType, amount);
    if (resourceType == ResourceType::Coin_Gold) Count(StatEnum::GoldGain, amount);
    if (resourceType == ResourceType::Gem_Purple) Count(StatEnum::DiamondGain, amount);
    Report({resourceType, amount, true, placement});
}

bool ResourceManager::SubtractResource(ResourceType resourceType, int amount, Transaction::PlacementType placement) {
    // A negative amount is refused because deducting it would add. None always has a balance of 0,
    // so a price of 0 in None passes as paid on the next line, while a higher one fails here.
    if (amount < 0 || GetRemainingAmount(resourceType) < amount) return false;
    if (resourceType == ResourceType::None) return true;
    if (resourceType == ResourceType::Coin_Gold) Count(StatEnum::GoldSpend, amount);
    if (resourceType == ResourceType::Gem_Purple) Count(StatEnum::DiamondSpend, amount);
    if (resourceType == ResourceType::Key_Small) Count(StatEnum::UseNormalKey, amount);
    if (resourceType == ResourceType::Key_Large) Count(StatEnum::UseGoldKey, amount);
    // A key is counted twice, under its own size and under any key.
    if (resourceType == ResourceType::Key_Small || resourceType == ResourceType::Key_Large)
        Count(StatEnum::UseAnyKey, amount);
    ResourceDatabase::DeductResourceAmount(resourceType, amount);
    // Comes after the deduction, since receivers of the event may rely on the balance being the
    // new one.
    Report({resourceType, amount, false, placement});
    return true;
}

int ResourceManager::GetRemainingAmount(ResourceType resourceType) {
    return ResourceDatabase::GetResourceAmount(resourceType);
}

std::string ResourceManager::GetItemName(ResourceType resourceType) {
    return Translated(Text("Reward.Name.", ToNode(resourceType).text));
}

static int AddToTotal(const char* key, int amount) {
    const int total = SaturatedSum(Preferences::GetInt(key), amount);
    Preferences::SetInt(key, total);
    return total;
}

// An amount of 0 reads the total without changing it.
int ResourceManager::GetAllAdd(int amount) { return AddToTotal("AllAdd", amount); }
int ResourceManager::GetAllReduce(int amount) { return AddToTotal("AllReduce", amount); }

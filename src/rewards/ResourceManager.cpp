#include "rewards/ResourceManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"

static void ChangeBalance(ResourceType type, int by) {
    NakamaManager::GetData<CloudResourcesData>().ChangeResourceAmount(static_cast<int>(type), by);
    ResourceManager::OnResourceChangeEvent.Raise(type);
}

static void Count(StatEnum stat, int amount) {
    NakamaManager::GetData<CloudStatsData>().AddStatInt(stat, static_cast<float>(amount), true);
}

void ResourceManager::AddResource(ResourceType resourceType, int amount, Transaction::PlacementType) {
    if (resourceType == ResourceType::None) return;
    ChangeBalance(resourceType, amount);
    if (resourceType == ResourceType::Coin_Gold) Count(StatEnum::GoldGain, amount);
    if (resourceType == ResourceType::Gem_Purple) Count(StatEnum::DiamondGain, amount);
}

void ResourceManager::SubtractResource(ResourceType resourceType, int amount, Transaction::PlacementType) {
    if (GetRemainingAmount(resourceType) < amount) return;
    if (resourceType == ResourceType::Coin_Gold) Count(StatEnum::GoldSpend, amount);
    if (resourceType == ResourceType::Gem_Purple) Count(StatEnum::DiamondSpend, amount);
    if (resourceType == ResourceType::Key_Small) Count(StatEnum::UseNormalKey, amount);
    if (resourceType == ResourceType::Key_Large) Count(StatEnum::UseGoldKey, amount);
    if (resourceType == ResourceType::Key_Small || resourceType == ResourceType::Key_Large)
        Count(StatEnum::UseAnyKey, amount);
    ChangeBalance(resourceType, -amount);
}

int ResourceManager::GetRemainingAmount(ResourceType resourceType) {
    return NakamaManager::GetData<CloudResourcesData>().GetResourceAmount(static_cast<int>(resourceType));
}

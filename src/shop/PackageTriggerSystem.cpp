#include "shop/PackageTriggerSystem.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "rewards/ResourceManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "shop/PackageSystemManager.h"
#include "units/data/UnitData.h"

namespace {
void Trigger(PackageTriggerEnum event, int param) { PackageSystemManager::Instance().TryTriggerByType(event, param); }

int LifetimeStat(StatEnum stat) { return NakamaManager::GetData<CloudStatsData>().GetStatInt(stat); }

int UnlockedUnitsOf(UserConditionType type) {
    const auto rarity =
        static_cast<RarityType>(static_cast<int>(type) - static_cast<int>(UserConditionType::CommonUnit));
    return static_cast<int>(UnitDataManager::Instance()->GetUnlockUnitByRarity(rarity).size());
}

std::optional<int> ComparedValue(UserConditionType type, int eventParam) {
    if (type >= UserConditionType::CommonUnit && type <= UserConditionType::MythicUnit) return UnlockedUnitsOf(type);
    switch (type) {
    case UserConditionType::ChapterIndex:
    case UserConditionType::LevelRestrictions: return LevelProgressManager::Instance()->CurrentChapterIndex;
    case UserConditionType::TotalCostDia: return LifetimeStat(StatEnum::DiamondSpend);
    case UserConditionType::TotalCostCoin: return LifetimeStat(StatEnum::GoldSpend);
    case UserConditionType::TotalGetDia: return LifetimeStat(StatEnum::DiamondGain);
    case UserConditionType::TotalGetCoin: return LifetimeStat(StatEnum::GoldGain);
    case UserConditionType::CurrentDia: return ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple);
    case UserConditionType::LoseNumber: return eventParam;
    default: return {};
    }
}

// From the first number on, and below the second if there is one.
bool IsRangeMatch(int value, const std::vector<int>& range) {
    return value >= range[0] && (range.size() < 2 || value < range[1]);
}

bool IsTriggerConditionMet(const PackageTriggerConfig& condition, int eventParam) {
    if (condition.TriggerParam.empty()) return false;
    if (condition.TriggerType == UserConditionType::HeroLevelUpID) return eventParam == condition.TriggerParam[0];
    const std::optional<int> value = ComparedValue(condition.TriggerType, eventParam);
    return value && IsRangeMatch(*value, condition.TriggerParam);
}
}

void PackageTriggerSystem::OnConsecutiveDefeat(int failCount) {
    Trigger(PackageTriggerEnum::ConsecutiveDefeats, failCount);
}

void PackageTriggerSystem::OnHeroLevelUp(const UnitData& unitData) {
    Trigger(PackageTriggerEnum::HeroLevelUp, unitData.ConfigId);
}

void PackageTriggerSystem::OnResourceShortage(ResourceType resourceType) {
    const int balance = ResourceManager::GetRemainingAmount(resourceType);
    if (resourceType == ResourceType::Gem_Purple) Trigger(PackageTriggerEnum::DiaShortage, balance);
    if (resourceType == ResourceType::Coin_Gold) Trigger(PackageTriggerEnum::CoinShortage, balance);
}

void PackageTriggerSystem::OnWinBattle() { Trigger(PackageTriggerEnum::WinBattle, 0); }

bool PackageTriggerSystem::AreAllTriggersMet(const PackageConfig& package, int eventParam) {
    return std::ranges::all_of(package.PackageTriggers, [eventParam](int id) {
        const auto* condition = ConfigManager::FindRow<PackageTriggerConfigTable>(id);
        return condition && IsTriggerConditionMet(*condition, eventParam);
    });
}

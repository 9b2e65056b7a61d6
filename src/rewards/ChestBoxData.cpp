#include "rewards/ChestBoxData.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ProgressTables.h"
#include "roster/ArtifactManager.h"
#include "roster/UnitDataManager.h"
#include "toolkit/Counters.h"
#include "toolkit/VNTExtension.h"
#include "units/data/UnitData.h"

void ChestBoxData::Describe(Description& chest) {
    chest.Fields<&ChestBoxData::type, &ChestBoxData::chestBoxName, &ChestBoxData::modelTemplate, &ChestBoxData::count,
                 &ChestBoxData::openAnimation, &ChestBoxData::rarityTypesForName, &ChestBoxData::rarityChanceData,
                 &ChestBoxData::specialRewardCountLimit, &ChestBoxData::specialRewardCount,
                 &ChestBoxData::specialCardType, &ChestBoxData::sGradeSuppliesCountLimit,
                 &ChestBoxData::sGradeSuppliesCount, &ChestBoxData::sGradeSuppliesCardType>();
}

static void Rearm(Save<int>& countdown, int limit) {
    countdown.DefaultValue = limit;
    if (const int left = countdown.Value(); left <= 0) countdown.SetValue(limit + left);
}

static void CountDown(Save<int>& countdown, int cards) { countdown.SetValue(SaturatedSum(countdown.Value(), -cards)); }

void ChestBoxData::SetupSpecialReward() {
    Rearm(specialRewardCount, specialRewardCountLimit);
    if (SGradeSupplies()) Rearm(sGradeSuppliesCount, sGradeSuppliesCountLimit);
}

// A promise that can't be kept yet waits: the button shows a lock beside it.
void ChestBoxData::UpdateSpecialReward(int amount) {
    if (CanHold(specialCardType)) CountDown(specialRewardCount, amount);
    if (SGradeSupplies() && CanHold(sGradeSuppliesCardType)) CountDown(sGradeSuppliesCount, amount);
}

std::vector<RarityType> ChestBoxData::CountOpening(int amount) {
    SetupSpecialReward();
    UpdateSpecialReward(amount);
    std::vector<RarityType> due;
    if (IsSpecialReward()) due.push_back(specialCardType);
    if (SGradeSupplies() && IsSGradeSupplies()) due.push_back(sGradeSuppliesCardType);
    SetupSpecialReward();
    return due;
}

// The two artifacts for chests have one value for the normal chest and one for all others.
static int ValueFor(ShopResourceType chest, std::pair<int, int> values) {
    return chest == ShopResourceType::NormalChestBox ? values.first : values.second;
}

static float MeanRarity(const RarityChanceData& pool) {
    int weights = 0, weighted = 0;
    for (const auto& [rarity, weight] : pool.chanceInfos) {
        weights += weight;
        weighted += weight * static_cast<int>(rarity);
    }
    return weights > 0 ? static_cast<float>(weighted) / static_cast<float>(weights) : 0;
}

static const RarityChanceData& PoolOr(int poolId, const RarityChanceData& otherwise) {
    const ChestpoolConfig* row = ConfigManager::GetConfig<ChestpoolConfigTable>()->GetRowData(poolId);
    return row ? row->Pool : otherwise;
}

// The artifact has one pool for all the dearer chests. A chest whose own pool is richer keeps that.
RarityChanceData ChestBoxData::Pool() const {
    const ArtifactConst& constants = *ConfigManager::GetConfig<ArtifactConst>();
    const RarityChanceData& own =
        constants.DefaultChestPoolBool ? PoolOr(constants.DefaultChestPoolId, rarityChanceData) : rarityChanceData;
    const std::pair<int, int> luckyPools = ArtifactManager::Instance().GetArtifactValues(Artifacts::ChestPool);
    if (luckyPools.first == 0 || luckyPools.second == 0) return own;
    const RarityChanceData& lucky = PoolOr(ValueFor(type, luckyPools), own);
    return MeanRarity(lucky) < MeanRarity(own) ? own : lucky;
}

int ChestBoxData::ExtraCards() const {
    return ValueFor(type, ArtifactManager::Instance().GetArtifactValues(Artifacts::ChestCards));
}

bool ChestBoxData::CanHold(RarityType rarity) {
    return !UnitDataManager::Instance()->GetUnlockUnitByRarity(rarity).empty();
}

std::vector<RarityType> ChestBoxData::RaritiesToName() const {
    std::vector<RarityType> rarities;
    std::ranges::copy_if(rarityTypesForName, std::back_inserter(rarities), CanHold);
    if (!rarities.empty()) return rarities;
    const RarityChanceData pool = Pool();
    for (const RarityChanceInfo& chance : pool.chanceInfos)
        if (CanHold(chance.rarityType)) rarities.push_back(chance.rarityType);
    return rarities;
}

// A draw that lacks the rarity trades one card of its lowest rarity for one of it.
static void MakeSureOf(RarityType rarity, std::vector<UnitRewardData>& drawn) {
    const auto rarityOf = [](const UnitRewardData& cards) { return cards.unitData->rarityType; };
    if (drawn.empty() || std::ranges::count(drawn, rarity, rarityOf) > 0) return;
    UnitData* unit = UnitDataManager::Instance()->FindUnlockUnitByRarity(rarity);
    if (!unit) return;
    const auto lowest = std::ranges::min_element(drawn, {}, rarityOf);
    --lowest->amount;
    if (lowest->amount == 0) drawn.erase(lowest);
    drawn.push_back({unit, 1});
}

std::vector<UnitRewardData> ChestBoxData::Draw(int cards, int units,
                                               const std::vector<RarityType>& sureRarities) const {
    RarityChanceData pool = Pool();
    pool.totalAmount = cards + ExtraCards();
    std::vector<UnitRewardData> drawn = UnitDataManager::Instance()->GetUnlockedUnitsByRarity(pool, units);
    for (const RarityType rarity : sureRarities) MakeSureOf(rarity, drawn);
    VNTExtension::Shuffle(drawn);
    return drawn;
}

/*
 * Deals out unit cards from a stored stock. GetRewardData gets the stock from CheckFill, which
 * merges in one drawn chest when it holds fewer cards than asked for, lets PickCards split it into
 * what is given and what is left, and stores the remainder. The steps in between work on copies,
 * so the store changes at that one save.
 */
#include "rewards/GameUnitRewadManager.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "rewards/UnitRewardStorage.h"
#include "roster/UnitDataManager.h"
#include "toolkit/Counters.h"
#include "toolkit/VNTExtension.h"
#include "units/data/UnitData.h"

constexpr int KindsOfRefill = 5;  // units that share the cards of one chest, at most

GameUnitRewadManager::Cards GameUnitRewadManager::GetRewardData(int count, int typeCount) {
    const auto [picked, remainder] = PickCards(CheckFill(count), typeCount, count);
    // From here on the picked cards exist only in the returned list, so a caller that drops it
    // loses them for the player.
    UnitRewardStorage::Save(remainder);
    return picked;
}

static GameUnitRewadManager::Cards DrawGameChest() {
    const int chestId = ConfigManager::GetConfig<CommonConst>()->GameChestConfigId;
    const ChestConfig* chest = ConfigManager::GetConfig<ChestConfigTable>()->GetRowData(chestId);
    const ChestpoolConfig* row =
        chest ? ConfigManager::GetConfig<ChestpoolConfigTable>()->GetRowData(chest->PoolID) : nullptr;
    // Without a chest row is null too, so this check covers both; the refill then adds nothing.
    if (!row) return {};
    // A copy, because the total is replaced by the chest's card number and the table's row must
    // keep its own.
    RarityChanceData pool = row->Pool;
    pool.totalAmount = chest->CardNum;
    return UnitDataManager::Instance()->GetUnlockedUnitsByRarity(pool, KindsOfRefill);
}

GameUnitRewadManager::Cards GameUnitRewadManager::CheckFill(int count) {
    const Cards stock = UnitRewardStorage::Load();
    // One chest is added at most, so the stock may still be short; PickCards then gives fewer
    // cards.
    return GetAllCount(stock) >= count ? stock : MergeLists(stock, DrawGameChest());
}

GameUnitRewadManager::Pick GameUnitRewadManager::PickCards(const Cards& source, int typeCount, int totalCount) {
    const auto isEmpty = [](const UnitRewardData& entry) { return entry.amount <= 0; };
    // Merging with an empty list folds repeated entries of a unit into one and drops those without
    // a unit, so that each index below stands for a different unit.
    Cards stock = MergeLists(source, {});
    std::erase_if(stock, isEmpty);
    if (totalCount <= 0 || typeCount <= 0 || stock.empty()) return {{}, stock};

    VNTExtension::Shuffle(stock);
    const size_t kinds = std::min(stock.size(), static_cast<size_t>(typeCount));
    Cards picked(stock.begin(), stock.begin() + static_cast<std::ptrdiff_t>(kinds));
    // The picked entries still hold their full amounts here, which caps the total at what these
    // units have.
    const int wanted = std::min(totalCount, GetAllCount(picked));
    // For 10 cards from stocks of 2, 9 and 9 the share is 3 and odd is 1, which asks for 4, 3 and
    // 3 but gets 2, 3 and 3. The loop below adds the 2 missing ones: 2, 4 and 4.
    const int share = wanted / static_cast<int>(kinds), odd = wanted % static_cast<int>(kinds);
    for (size_t i = 0; i < kinds; ++i) {
        picked[i].amount = std::min(stock[i].amount, share + (static_cast<int>(i) < odd ? 1 : 0));
        stock[i].amount -= picked[i].amount;
    }
    // Those that have cards to spare make up, in turn, for those that ran out.
    int missing = wanted - GetAllCount(picked);
    // This ends because wanted never exceeds what the picked units hold together: while cards are
    // missing, one of them has some left.
    for (size_t i = 0; missing > 0; i = (i + 1) % kinds) {
        if (isEmpty(stock[i])) continue;
        --stock[i].amount;
        ++picked[i].amount;
        --missing;
    }
    std::erase_if(stock, isEmpty);
    return {picked, stock};
}

int GameUnitRewadManager::GetAllCount(const Cards& cards) {
    int sum = 0;
    for (const UnitRewardData& entry : cards) CountUp(sum, entry.amount);
    return sum;
}

GameUnitRewadManager::Cards GameUnitRewadManager::MergeLists(const Cards& first, const Cards& second) {
    Cards merged;
    for (const Cards* cards : {&first, &second})
        for (const UnitRewardData& entry : *cards) {
            if (!entry.unitData) continue;
            const auto known = std::ranges::find(merged, entry.unitData.Get(),
                                                 [](const UnitRewardData& other) { return other.unitData.Get(); });
            if (known == merged.end()) merged.push_back(entry);
            else CountUp(known->amount, entry.amount);
        }
    return merged;
}

/*
 * Decides which units get the cards of a reward that gives just a rarity, an amount and a number
 * of kinds. One path deals a fixed total over several rarities and corrects the rounding with
 * Settle. The other, for chests, deals equal shares with DealEvenly and adds them up by unit. Of
 * these draws, GetUnitByChestPityRewards alone writes to the save; the others return a proposal
 * that the caller has to grant.
 */
#include "base/Numbers.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "rewards/RewardEvents.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudUnitData.h"
#include "toolkit/VNTExtension.h"
#include "units/data/UnitData.h"

using Units = UnitDataManager::Units;
using Draw = std::vector<UnitRewardData>;

constexpr float ShareOutsideDeck = 0.4f;  // of the kinds of one rarity, when the deck has that rarity too

// Works on its own copy, so the caller's order stays. It gives fewer than count when there aren't
// enough units, and none for a negative count.
static Units AnyOf(Units units, int count) {
    VNTExtension::Shuffle(units);
    units.resize(std::min(units.size(), static_cast<size_t>(std::max(count, 0))));
    return units;
}

static std::vector<RarityType> RaritiesOf(const Units& units) {
    std::vector<RarityType> rarities;
    for (const UnitData& unit : Living(units))
        if (std::ranges::count(rarities, unit.rarityType) == 0) rarities.push_back(unit.rarityType);
    return rarities;
}

// The draw must not be empty. Among equals the first one is taken.
static UnitRewardData& Largest(Draw& draw) { return *std::ranges::max_element(draw, {}, &UnitRewardData::amount); }

// Makes a draw add up: one entry gets what is missing, or gives what is too much. What it can't give comes from the
// largest of the others. Who is left without a card leaves the draw.
static void Settle(Draw& draw, UnitRewardData& first, int total) {
    // The total must not be negative: entries stop at zero, so the loop would never reach it. Five
    // cards for eight units start as shares of 1, which is three too many; the first entry and
    // then two others give up theirs, and five units with one card remain.
    int missing = total;
    for (const UnitRewardData& entry : draw) missing -= entry.amount;
    for (UnitRewardData* entry = &first; missing != 0; entry = &Largest(draw)) {
        const int change = std::max(missing, -entry->amount);
        entry->amount += change;
        missing -= change;
    }
    // This waits until the loop is done, because first and entry point into the vector and erasing
    // moves its elements.
    std::erase_if(draw, [](const UnitRewardData& entry) { return entry.amount == 0; });
}

// Equal shares for some of the candidates; what doesn't divide is not dealt. Answers who was picked.
static Units DealEvenly(const ChestUnitReward& entry, const Units& candidates, Dictionary<int, int>& cards) {
    const Units picked = AnyOf(candidates, entry.TypeCount);
    // Ten cards for three units make 3 each. Adding instead of assigning lets a unit collect from
    // several entries. The division can't meet a zero, as the loop doesn't run when nobody was
    // picked.
    for (const UnitData& unit : Living(picked)) cards[unit.ConfigId] += entry.Amount / static_cast<int>(picked.size());
    return picked;
}

Draw UnitDataManager::GetUnlockedUnitsByRarity(const RarityChanceData& chance, int unitCount) const {
    if (chance.totalAmount <= 0) return {};
    // Rarities are listed as they first appear, so shuffling the units puts them in random order.
    const std::vector<RarityType> rarities = RaritiesOf(VNTExtension::GetShuffle(GetUnlockedUnits()));
    const std::vector<RarityChanceInfo> cards = chance.GetChanceInfos(rarities);
    // Both lists are asked for with the same rarities, since the loop below reads them by the same
    // index.
    const std::vector<RarityChanceInfo> kinds = chance.GetChanceInfos(rarities, unitCount);

    Draw draw;
    for (size_t i = 0; i < cards.size(); ++i) {
        const Draw ofRarity = GetUnitRewardData(cards[i].rarityType, cards[i].value, kinds[i].value);
        // Once unitCount is reached the rest is left out; the shuffle makes it chance who that is.
        for (const UnitRewardData& entry : VNTExtension::GetShuffle(ofRarity))
            if (std::ssize(draw) < unitCount) draw.push_back(entry);
    }
    // The cards of units that were left out are missing from the sum, so the largest entry
    // receives them. An empty draw has no largest.
    if (!draw.empty()) Settle(draw, Largest(draw), chance.totalAmount);
    return draw;
}

// At least one card, for at least one unit, of a rarity that the player has.
Draw UnitDataManager::GetUnitRewardData(RarityType rarity, int amount, int count) const {
    Units inDeck, others;
    for (const Ref<UnitData>& unit : GetUnlockUnitByRarity(rarity)) {
        if (IsUnitEquiped(unit->ConfigId)) inDeck.push_back(unit);
        else others.push_back(unit);
    }
    // Five kinds mean two from outside the deck and three from it; a single kind rounds to none
    // from outside. If one group is empty the other supplies all, but a group that is merely too
    // small isn't made up for.
    int fromOthers = ToInt(RoundHalfEven(static_cast<float>(count) * ShareOutsideDeck));
    if (inDeck.empty()) fromOthers = count;
    else if (others.empty()) fromOthers = 0;
    Units picked = AnyOf(others, fromOthers);
    for (const Ref<UnitData>& unit : AnyOf(inDeck, count - fromOthers)) picked.push_back(unit);

    const int share = ToInt(RoundHalfEven(static_cast<float>(amount) / static_cast<float>(picked.size())));
    Draw draw;
    for (const Ref<UnitData>& unit : picked) draw.push_back({unit, share});
    // Ten cards for three units are 3 each, and the front one gets the fourth. One card for three
    // rounds to 0 each, so the front one gets it and the others drop out. Units from outside the
    // deck were picked first and thus stand in front.
    Settle(draw, draw.front(), amount);
    return draw;
}

Dictionary<int, int> UnitDataManager::GetUnitCards(std::vector<ChestUnitReward> pool,
                                                   const std::vector<ChestUnitReward>& chanceCards) const {
    for (const ChestUnitReward& entry : chanceCards)
        if (IsRandomBonusHit(entry.Chance)) pool.push_back(entry);
    Dictionary<int, int> cards;
    // Candidates are unlocked units, so a rarity of which the player has none deals nothing.
    for (const ChestUnitReward& entry : pool) DealEvenly(entry, GetUnlockUnitByRarity(entry.Rarity), cards);
    return cards;
}

bool UnitDataManager::IsRandomBonusHit(int chance) {
    return Random::Value() <= static_cast<float>(std::clamp(chance, 0, 100)) / 100;
}

ChestPityDraw UnitDataManager::GetUnitByChestPityRewards(int chestPityId, bool hitPityBonus) {
    const ChestPityConfig* chest = ConfigManager::GetConfig<ChestPityConfigTable>()->GetRowData(chestPityId);
    if (!chest) return {};
    ChestPityDraw draw{.cards = GetUnitCards(chest->BaseCardList, chest->ChanceCards)};
    auto& saved = NakamaManager::GetData<CloudUnitData>();
    if (hitPityBonus) {
        const ChestUnitReward& guaranteed = chest->GuaranteedCards;
        // Unlike the base cards, the guaranteed ones are drawn from locked units too, which is how
        // this chest can unlock one.
        for (const Ref<UnitData>& unit : DealEvenly(guaranteed, GetUnitByRarity(guaranteed.Rarity), draw.cards)) {
            if (IsUnlocked(unit->ConfigId)) continue;
            saved.UnlockUnit(unit->ConfigId);
            draw.newUnits.push_back(unit->ConfigId);
        }
    }
    // Base and guaranteed cards are already summed by unit here, so each unit is booked once.
    // Listeners are told after the last one.
    for (const auto& [id, amount] : draw.cards) {
        saved.ChangeUnitCard(id, amount);
        draw.total += amount;
    }
    OnUnitCardAddEvent.Raise();
    return draw;
}

ChestPityDraw UnitDataManager::GetUnitByChestPity(int chestPityId, bool hitPityBonus) {
    const ChestPityDraw draw = GetUnitByChestPityRewards(chestPityId, hitPityBonus);
    // By now everything is granted; the event merely carries the result, and an empty draw sends
    // none.
    if (draw.total > 0) EventDispatcher::DispatchEvent(ChestPityCardsEvent{draw.cards, draw.newUnits});
    return draw;
}

std::vector<RarityType> UnitDataManager::GetUnlockRarity() const { return RaritiesOf(GetUnlockedUnits()); }

UnitData* UnitDataManager::FindUnlockUnitByRarity(RarityType rarity) const {
    return VNTExtension::GetRandom(GetUnlockUnitByRarity(rarity));
}

#pragma once
#include "base/Dictionary.h"
#include "config/RewardCells.h"
#include "roster/UnitRewardData.h"
#include "toolkit/Singletons.h"

class UnitData;
struct RarityChanceData;
enum class StatEnum;
enum class UnitStatType { Trigger = 1, Damage, Kill };

StatEnum StatOfRarity(StatEnum ofCommon, RarityType rarity);  // the same statistic for that rarity, or None

// Of the upgrade from one level to the next.
struct UnitLevelCost {
    int gold = 0, cards = 0;
};

// What the chest with a guarantee has dealt.
struct ChestPityDraw {
    Dictionary<int, int> cards;  // by unit
    std::vector<int> newUnits;   // that it unlocked
    int total = 0;
};

// The roster: all kinds of units in the order in which they unlock, what the player has of them, and the five that he
// takes into battle. His progress lies in the save documents; nothing of it is kept here.
class UnitDataManager : public SingletonNonpersistent<UnitDataManager> {
public:
    using Units = std::vector<Ref<UnitData>>;
    static constexpr int DeckSize = 5;
    static void Describe(Description& manager);
    void Init();  // once the tables are loaded

    const Units& GetAllUnitDataList() const { return _allUnitDataList; }
    UnitData* GetUnitData(int configId) const;
    UnitData* GetUnitDataByUniqueId(int uniqueId) const;
    UnitData* GetUnitDataByUnknown(int id) const;  // either of the two
    Units GetUnitByRarity(RarityType rarity) const;
    Units GetUnlockedUnits() const;
    Units GetUnlockUnitByRarity(RarityType rarity) const;
    StatEnum GetStatEnmuByConfigIdAndStatType(int configId, UnitStatType type) const;  // of the unit's rarity

    // The deck, in slot order.
    std::vector<int> GetEquipedUnitKeyList() const;
    Units GetEquipedUnitDataList() const;
    bool IsUnitEquiped(int configId) const;
    void SetEquipedIdList(std::vector<int> ids);
    bool AddToDeck(const UnitData& unit);  // false when no slot is free, or it has one already
    void ReplaceInDeck(const UnitData& leaving, const UnitData& coming);

    // Locks.
    bool IsUnlocked(int configId) const;
    Units GetCurrentChapterUnlockUnitDatas(int chapterIndex) const;  // that completing it will unlock, shuffled
    Units UnlockUnitDataByChapter(int chapterIndex);                 // it was completed; answers the new ones
    // Units that a card has unlocked wait until the lobby can present them: see UnitUnlocksPendingEvent.
    void QueueUnitUnlock(int configId);
    void TryShowPendingUnlocks() const;
    Units TakePendingUnlocks();

    // Cards and levels. UnitUpgrade pays for the levels.
    int GetCardNumber(int configId) const;
    void AddUnitCard(const UnitData& unit, int amount);
    void AddUnitCard(int configId, int amount);
    void AddUnitCard(const std::vector<UnitRewardData>& rewards);
    void SubtractUnitCard(const UnitData& unit, int amount) { AddUnitCard(unit, -amount); }
    int GetUnitLevelNo(const UnitData& unit) const;
    int GetUnitUnlockAbilityCount(const UnitData& unit) const;
    void UpgradeUnitCard(UnitData& unit);  // nothing at the cap
    // None, and reported, at the cap or when the table doesn't say it: that level can't be left.
    static std::optional<UnitLevelCost> GetUnitLevelCost(int unitLevel, RarityType rarity);
    std::optional<UnitLevelCost> GetUnitLevelCost(const UnitData& unit) const;

    // Which units get the cards of a reward that names none (UnitCardDraws.cpp). Only the chest's draw also grants.
    std::vector<UnitRewardData> GetUnlockedUnitsByRarity(const RarityChanceData& chance, int unitCount) const;
    // Each of the chance cards joins the pool if its chance comes up.
    Dictionary<int, int> GetUnitCards(std::vector<ChestUnitReward> pool,
                                      const std::vector<ChestUnitReward>& chanceCards = {}) const;
    ChestPityDraw GetUnitByChestPityRewards(int chestPityId, bool hitPityBonus);
    ChestPityDraw GetUnitByChestPity(int chestPityId, bool hitPityBonus);  // also has them shown
    static bool IsRandomBonusHit(int chance);                              // in percent
    std::vector<RarityType> GetUnlockRarity() const;
    UnitData* FindUnlockUnitByRarity(RarityType rarity) const;  // any of them, or none

    Event<UnitData&> OnUpgradeEvent;  // for each level
    Event<> OnDeckChangeEvent;
    Event<> OnUnitCardAddEvent;  // a unit's cards have changed

    Ref<class PlacableDataContainer> UnitTemplateContainer;

private:
    void OnWake() override;
    template <class Test> Units Where(Test isWanted) const;
    std::vector<UnitRewardData> GetUnitRewardData(RarityType rarity, int amount, int count) const;

    Units _allUnitDataList;
    std::vector<int> _pendingUnlockUnitIds;
};

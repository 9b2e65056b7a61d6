/*
 * Keeps the list of all units and answers questions about it by joining it with the saved
 * documents. Waking fills the list from the container, and Init sorts it once the tables can be
 * read. Locks, cards, levels and the deck are read afresh from the save on each question, so there
 * is no second copy to keep in step. Changes go to the save first and are announced afterwards.
 * The one state of its own besides the list is the queue of unlocks that wait to be presented.
 */
#include "roster/UnitDataManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "core/EventDispatcher.h"
#include "roster/PlayerLevelManager.h"
#include "roster/RosterEvents.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudUnitData.h"
#include "save/documents/CloudUnitEquipData.h"
#include "services/GameEventManager.h"
#include "shop/PackageTriggerSystem.h"
#include "toolkit/StableSort.h"
#include "toolkit/VNTExtension.h"
#include "units/data/PlacableDataContainer.h"
#include "units/data/UnitData.h"

using Units = UnitDataManager::Units;

static CloudUnitData& SavedUnits() { return NakamaManager::GetData<CloudUnitData>(); }
// Answers a copy, with default values for a unit that has no record, so readers need no null
// check. Changing the copy doesn't reach the save; that goes through SavedUnits.
static CloudUnitDataConfig SavedUnit(int configId) {
    const CloudUnitDataConfig* unit = SavedUnits().GetUnitDataConfig(configId);
    return unit ? *unit : CloudUnitDataConfig{};
}

// Adds the rarity's number to the first statistic. StatEnum therefore has to list a statistic's
// rarities side by side, in the order of RarityType. The range check keeps an odd rarity from
// landing on a neighbouring statistic.
StatEnum StatOfRarity(StatEnum ofCommon, RarityType rarity) {
    if (rarity < RarityType::Common || rarity > RarityType::Mythic) return StatEnum::None;
    return static_cast<StatEnum>(static_cast<int>(ofCommon) + static_cast<int>(rarity));
}

void UnitDataManager::Describe(Description& manager) { manager.Fields<&UnitDataManager::UnitTemplateContainer>(); }

void UnitDataManager::OnWake() {
    SingletonNonpersistent::OnWake();
    if (UnitTemplateContainer) _allUnitDataList = UnitTemplateContainer->GetAllUnitDataList();
}

void UnitDataManager::Init() {
    // A stable sort keeps units of the same chapter in the container's order.
    StableSort(_allUnitDataList, [](const Ref<UnitData>& unit) { return unit->UnlockChapterIndex(); });
}

// Lookups

template <class Test>
Units UnitDataManager::Where(Test isWanted) const {
    Units units;
    for (UnitData& unit : Living(_allUnitDataList))
        if (isWanted(unit)) units.emplace_back(unit);
    return units;
}

UnitData* UnitDataManager::GetUnitData(int configId) const {
    for (UnitData& unit : Living(_allUnitDataList))
        if (unit.ConfigId == configId) return &unit;
    return nullptr;
}

UnitData* UnitDataManager::GetUnitDataByUniqueId(int uniqueId) const {
    for (UnitData& unit : Living(_allUnitDataList))
        if (unit.UniqueKey && unit.UniqueKey->UniqueId() == uniqueId) return &unit;
    return nullptr;
}

// A configuration id wins: if a number is one unit's configuration id and another's key id, the
// first unit is answered.
UnitData* UnitDataManager::GetUnitDataByUnknown(int id) const {
    UnitData* unit = GetUnitData(id);
    return unit ? unit : GetUnitDataByUniqueId(id);
}

Units UnitDataManager::GetUnitByRarity(RarityType rarity) const {
    return Where([rarity](const UnitData& unit) { return unit.rarityType == rarity; });
}

Units UnitDataManager::GetUnlockedUnits() const {
    return Where([this](const UnitData& unit) { return IsUnlocked(unit.ConfigId); });
}

Units UnitDataManager::GetUnlockUnitByRarity(RarityType rarity) const {
    return Where([&](const UnitData& unit) { return unit.rarityType == rarity && IsUnlocked(unit.ConfigId); });
}

StatEnum UnitDataManager::GetStatEnmuByConfigIdAndStatType(int configId, UnitStatType type) const {
    const UnitData* unit = GetUnitData(configId);
    if (!unit) return StatEnum::None;
    switch (type) {
    case UnitStatType::Trigger: return StatOfRarity(StatEnum::HeroTriggerGreen, unit->rarityType);
    case UnitStatType::Damage: return StatOfRarity(StatEnum::HeroDamageGreen, unit->rarityType);
    case UnitStatType::Kill: return StatOfRarity(StatEnum::HeroKillGreen, unit->rarityType);
    }
    return StatEnum::None;
}

// The deck

std::vector<int> UnitDataManager::GetEquipedUnitKeyList() const {
    return NakamaManager::GetData<CloudUnitEquipData>().GetEauipedUnitDataList();
}

Units UnitDataManager::GetEquipedUnitDataList() const {
    Units deck;
    // Saved ids that match no unit are skipped, so positions here can differ from those in
    // GetEquipedUnitKeyList.
    for (const int id : GetEquipedUnitKeyList())
        if (UnitData* unit = GetUnitData(id)) deck.emplace_back(unit);
    return deck;
}

bool UnitDataManager::IsUnitEquiped(int configId) const {
    return std::ranges::count(GetEquipedUnitKeyList(), configId) > 0;
}

void UnitDataManager::SetEquipedIdList(std::vector<int> ids) {
    NakamaManager::GetData<CloudUnitEquipData>().SaveEquipList(std::move(ids));
    // Raised after saving, so that listeners who read the deck find the new one.
    OnDeckChangeEvent.Raise();
}

bool UnitDataManager::AddToDeck(const UnitData& unit) {
    std::vector<int> ids;
    // Counts members that exist, not saved ids. With five saved ids of which one matches no unit,
    // there are four members; the new unit fits in, and the unmatched id is gone from the list
    // that is saved.
    for (const Ref<UnitData>& member : GetEquipedUnitDataList()) ids.push_back(member->ConfigId);
    if (std::ssize(ids) >= DeckSize || IsUnitEquiped(unit.ConfigId)) return false;
    ids.push_back(unit.ConfigId);
    SetEquipedIdList(std::move(ids));
    return true;
}

void UnitDataManager::ReplaceInDeck(const UnitData& leaving, const UnitData& coming) {
    // Without this the newcomer would stand in two slots.
    if (IsUnitEquiped(coming.ConfigId)) return;
    std::vector<int> ids = GetEquipedUnitKeyList();
    // Replacing in place keeps the slot. If the leaving unit isn't in the deck, the same list is
    // saved again and the event is still raised.
    std::ranges::replace(ids, leaving.ConfigId, coming.ConfigId);
    SetEquipedIdList(std::move(ids));
}

// Locks

bool UnitDataManager::IsUnlocked(int configId) const { return SavedUnit(configId).Unlock; }

static bool WaitsForChapter(const UnitData& unit) {
    return unit.ConfigInfo().UnlockType == HeroConfig::ByChapter && !SavedUnit(unit.ConfigId).Unlock;
}

// A preview that unlocks nothing. It takes this chapter alone, whereas UnlockUnitDataByChapter
// also takes earlier ones.
Units UnitDataManager::GetCurrentChapterUnlockUnitDatas(int chapterIndex) const {
    return VNTExtension::GetShuffle(Where([chapterIndex](const UnitData& unit) {
        return WaitsForChapter(unit) && unit.UnlockChapterIndex() == chapterIndex;
    }));
}

Units UnitDataManager::UnlockUnitDataByChapter(int chapterIndex) {
    // The list is made before unlocking, as afterwards none of these units would pass the test.
    // Completing chapter 5 also catches a unit of chapter 3 that is still locked.
    const Units units = Where([chapterIndex](const UnitData& unit) {
        return WaitsForChapter(unit) && unit.UnlockChapterIndex() <= chapterIndex;
    });
    SavedUnits().UnlockUnitDataList(units);
    return units;
}

void UnitDataManager::QueueUnitUnlock(int configId) {
    // An id that already waits isn't queued twice, but the event goes out again.
    if (std::ranges::count(_pendingUnlockUnitIds, configId) == 0) _pendingUnlockUnitIds.push_back(configId);
    TryShowPendingUnlocks();
}

// The event names no units and leaves the queue as it is; they wait until somebody calls
// TakePendingUnlocks.
void UnitDataManager::TryShowPendingUnlocks() const {
    if (!_pendingUnlockUnitIds.empty()) EventDispatcher::DispatchEvent(UnitUnlocksPendingEvent{});
}

Units UnitDataManager::TakePendingUnlocks() {
    Units units;
    // The queue is emptied as it is read, so an unlock is handed out once. Ids without a unit are
    // dropped.
    for (const int id : std::exchange(_pendingUnlockUnitIds, {}))
        if (UnitData* unit = GetUnitData(id)) units.emplace_back(unit);
    return units;
}

// Cards and levels

int UnitDataManager::GetCardNumber(int configId) const { return SavedUnit(configId).CardNumber; }
int UnitDataManager::GetUnitLevelNo(const UnitData& unit) const { return SavedUnit(unit.ConfigId).Level; }

int UnitDataManager::GetUnitUnlockAbilityCount(const UnitData& unit) const {
    return unit.UnlockedAbilityCount(GetUnitLevelNo(unit));
}

// A negative amount takes cards away, which is how SubtractUnitCard works; the event is raised
// then too.
void UnitDataManager::AddUnitCard(const UnitData& unit, int amount) {
    SavedUnits().ChangeUnitCard(unit.ConfigId, amount);
    OnUnitCardAddEvent.Raise();
}

void UnitDataManager::AddUnitCard(int configId, int amount) {
    if (const UnitData* unit = GetUnitData(configId)) AddUnitCard(*unit, amount);
}

void UnitDataManager::AddUnitCard(const std::vector<UnitRewardData>& rewards) {
    // All entries are booked before the single event, so listeners don't see half a reward.
    for (const auto& [unit, amount] : rewards) SavedUnits().ChangeUnitCard(unit->ConfigId, amount);
    OnUnitCardAddEvent.Raise();
}

void UnitDataManager::UpgradeUnitCard(UnitData& unit) {
    // The cap can depend on the player's level, so a unit that stops here may go on later.
    if (GetUnitLevelNo(unit) >= PlayerLevelManager::GetMaxUnitLevel()) return;
    // The new level has to be saved first: the report below reads it back, and the listeners after
    // it may do so as well.
    SavedUnits().UpgradeLevel(unit.ConfigId);
    GameEventManager::OnUnitUpgrade(unit, GetUnitLevelNo(unit));
    OnUpgradeEvent.Raise(unit);
    PackageTriggerSystem::Instance().OnHeroLevelUp(unit);
}

// The highest row id, or -1 for a table without rows.
static int GetMaxAvailableHeroLevelCostConfigLevel(const HeroLevelCostConfigTable& table) {
    int highest = -1;
    for (const HeroLevelCostConfig& row : table.Rows()) highest = std::max(highest, row.Id);
    return highest;
}

// Logs the reason and answers an empty optional, so that each failed check below is one return
// statement.
template <class... Parts>
static std::nullopt_t NoPrice(const Parts&... why) {
    Log::Error(why...);
    return std::nullopt;
}

std::optional<UnitLevelCost> UnitDataManager::GetUnitLevelCost(int unitLevel, RarityType rarity) {
    const int cap = PlayerLevelManager::GetMaxUnitLevel();
    if (unitLevel >= cap) return NoPrice("Unit level ", unitLevel, " is >= max level ", cap, ".");
    const auto* table = ConfigManager::GetConfig<HeroLevelCostConfigTable>();
    if (!table) return NoPrice("HeroLevelCostConfigTable is not loaded.");
    const int highest = GetMaxAvailableHeroLevelCostConfigLevel(*table);
    if (highest < 0) return NoPrice("HeroLevelCostConfigTable has no rows.");
    // Beyond the end of the table its last row sets the price. With a cap of 60 and rows up to 40,
    // leaving level 50 costs what row 40 says. A gap inside the table isn't bridged and gives no
    // price.
    const int level = std::min(unitLevel, highest);
    const HeroLevelCostConfig* row = table->FindRow(level);
    if (!row) return NoPrice("HeroLevelCostConfig missing for clamped level ", level, ".");

    const int* gold = row->GoldCost.Find(static_cast<int>(rarity));
    const int* cards = row->CardCost.Find(static_cast<int>(rarity));
    // Both costs must be listed for the rarity, as half a price would make the other part free. If
    // both are missing, the log names the gold.
    if (gold && cards) return UnitLevelCost{*gold, *cards};
    return NoPrice(gold ? "CardCost" : "GoldCost", " missing for rarity ", ToNode(rarity).text, " at level ", level,
                   ".");
}

std::optional<UnitLevelCost> UnitDataManager::GetUnitLevelCost(const UnitData& unit) const {
    return GetUnitLevelCost(GetUnitLevelNo(unit), unit.rarityType);
}

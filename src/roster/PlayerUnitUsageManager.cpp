/*
 * Counts how often units are placed and what damage they deal, and draws from this the units that
 * a chapter's enemies resist or are weak against. Waking loads both stored records; placements and
 * damage then gather in memory until a wave starts or ends, which saves them. The first request
 * for a chapter's match-up draws it, removes overlaps, stores it and keeps it for later requests.
 * Records and draws use key ids, and GetCurrentMatchUp translates them into configuration ids at
 * the end.
 */
#include "roster/PlayerUnitUsageManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/level/LevelData.h"
#include "roster/UnitDataManager.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/StableSort.h"
#include "toolkit/VNTExtension.h"
#include "units/data/UnitData.h"

// Stored data is found by these two names; renaming one would leave what players have saved under
// it unread.
constexpr const char* UsageKey = "Player_Unit_Usage_Data_Save_Key";
constexpr const char* MatchUpKey = "Chapter_Unit_Match_Up_Info_Save_Key";
constexpr int EquallyLikelyUnits = 6;  // at the head of a ranking

static bool Lists(const std::vector<int>& ids, int id) { return std::ranges::count(ids, id) > 0; }

static std::vector<int> KeyIdsOf(const UnitDataManager::Units& units) {
    std::vector<int> ids;
    for (const UnitData& unit : Living(units)) ids.push_back(unit.UniqueKey->UniqueId());
    return ids;
}

// Ids that no unit answers to are dropped, so the result can be shorter than the input.
static std::vector<int> ConfigIdsOf(const std::vector<int>& keyIds) {
    std::vector<int> ids;
    for (const int keyId : keyIds)
        if (const UnitData* unit = UnitDataManager::Instance()->GetUnitDataByUniqueId(keyId))
            ids.push_back(unit->ConfigId);
    return ids;
}

// The deck is compared by configuration id, yet the answer holds key ids, as the draws need them.
static std::vector<int> UnlockedOutsideDeck() {
    const UnitDataManager& roster = *UnitDataManager::Instance();
    UnitDataManager::Units units = roster.GetUnlockedUnits();
    std::erase_if(units, [&](const Ref<UnitData>& unit) { return roster.IsUnitEquiped(unit->ConfigId); });
    return KeyIdsOf(units);
}

void UnitUsageAndDamageInfo::Describe(Description& usage) {
    usage.Fields<&UnitUsageAndDamageInfo::usageCount, &UnitUsageAndDamageInfo::damageCount>();
}
void PlayerUnitUsageSavaData::Describe(Description& usage) {
    usage.Fields<&PlayerUnitUsageSavaData::playerUnitUsageDatas>();
}
void ChapterUnitMatchUpInfo::Describe(Description& matchUp) {
    matchUp.Fields<&ChapterUnitMatchUpInfo::chapterNo, &ChapterUnitMatchUpInfo::resistanceUnitInfos,
                   &ChapterUnitMatchUpInfo::weaknessUnitInfos>();
}
void PlayerUnitUsageManager::Describe(Description& manager) { manager.Fields<&PlayerUnitUsageManager::ignoredUnits>(); }

void PlayerUnitUsageManager::OnWake() {
    SingletonNonpersistent::OnWake();
    Load();
}

void PlayerUnitUsageManager::Load() {
    _usage = SaveStore::Load<PlayerUnitUsageSavaData>(UsageKey);
    // A unit may have been recorded before it was put on the ignored list. Its record has to go
    // here, because DrawFromRecords ranks whatever is recorded and doesn't ask IsIgnored.
    for (const UniqueKey& key : Living(ignoredUnits)) _usage.playerUnitUsageDatas.Remove(key.UniqueId());
    _chapterUnitMatchUpInfo = SaveStore::Load<std::optional<ChapterUnitMatchUpInfo>>(MatchUpKey);
}

void PlayerUnitUsageManager::Save() const { SaveStore::Save(UsageKey, _usage); }

bool PlayerUnitUsageManager::IsIgnored(int uniqueId) const {
    return std::ranges::any_of(ignoredUnits, [=](const Ref<UniqueKey>& key) { return key->UniqueId() == uniqueId; });
}

void PlayerUnitUsageManager::OnPlaceUnit(const UnitData& unit) {
    const int id = unit.UniqueKey->UniqueId();
    if (IsIgnored(id)) return;
    // This stays in memory until the next wave starts or ends.
    CountUp(_usage.playerUnitUsageDatas[id].usageCount);
}

void PlayerUnitUsageManager::OnWaveEnd(const Dictionary<int, float>& waveDamage) {
    for (const Ref<UnitData>& unit : UnitDataManager::Instance()->GetEquipedUnitDataList()) {
        const int id = unit->UniqueKey->UniqueId();
        const float* damage = waveDamage.Find(unit->ConfigId);
        // Damage arrives by configuration id but is recorded by key id. A unit without damage gets
        // no record here, since having a record is what admits a unit to the ranking.
        if (damage && *damage > 0 && !IsIgnored(id)) _usage.playerUnitUsageDatas[id].damageCount += *damage;
    }
    Save();
}

UnitMatchUp PlayerUnitUsageManager::GetCurrentMatchUp() {
    const auto* progress = LevelProgressManager::Instance();
    if (!Instance() || !progress || progress->LoopCount <= 0) return {};
    const ChapterData& chapter = *progress->GetCurrentChapterData();
    const ChapterUnitMatchUpInfo& stored = Instance()->GetChapterUnitMatchUpInfo(
        progress->CurrentChapterIndex, chapter.GetResistanceCount(), chapter.GetWeaknessCount());
    return {ConfigIdsOf(stored.resistanceUnitInfos), ConfigIdsOf(stored.weaknessUnitInfos)};
}

const ChapterUnitMatchUpInfo& PlayerUnitUsageManager::GetChapterUnitMatchUpInfo(int chapterIndex, int resistanceCount,
                                                                                int weaknessCount) {
    // The chapter alone decides whether the stored draw is used. The counts matter just when a new
    // one is drawn, so asking again with other counts gives the same units.
    if (_chapterUnitMatchUpInfo && _chapterUnitMatchUpInfo->chapterNo == chapterIndex) return *_chapterUnitMatchUpInfo;
    ChapterUnitMatchUpInfo matchUp{chapterIndex, GetResistanceUnitIds(resistanceCount),
                                   GetWeaknessUnitIds(weaknessCount)};
    // Both lists are drawn independently and may share units, so this has to happen before they
    // are stored.
    RefactorWeaknessUnits(matchUp.resistanceUnitInfos, matchUp.weaknessUnitInfos);
    // Saving comes before the move, which leaves matchUp without its lists.
    SaveStore::Save(MatchUpKey, matchUp);
    _chapterUnitMatchUpInfo = std::move(matchUp);
    return *_chapterUnitMatchUpInfo;
}

std::vector<int> PlayerUnitUsageManager::GetResistanceUnitIds(int count) const {
    if (!_usage.playerUnitUsageDatas.IsEmpty()) return DrawFromRecords(count, true);
    // Until something is recorded, the deck stands in for the favourites; for the weaknesses it is
    // the unlocked units outside it.
    return DrawFrom(KeyIdsOf(UnitDataManager::Instance()->GetEquipedUnitDataList()), count);
}

std::vector<int> PlayerUnitUsageManager::GetWeaknessUnitIds(int count) const {
    if (!_usage.playerUnitUsageDatas.IsEmpty()) return DrawFromRecords(count, false);
    return DrawFrom(UnlockedOutsideDeck(), count);
}

static void KeepFirst(std::vector<int>& ids, int count) {
    // A negative count has to become 0 before the cast, or it would turn into a huge size and keep
    // everything. The smaller size wins, so that resize can't pad the list with zeros.
    ids.resize(std::min(ids.size(), static_cast<size_t>(std::max(count, 0))));
}

// Ranks the recorded units by placements, shuffles the first six and cuts the list to count. With
// eight records, a count of 2 gives any two of the first six, while a count of 7 gives all six and
// the seventh. Units without a record can't be drawn, and damage plays no part.
std::vector<int> PlayerUnitUsageManager::DrawFromRecords(int count, bool mostUsedFirst) const {
    const auto& records = _usage.playerUnitUsageDatas;
    std::vector<int> ranking;
    for (const auto& [id, usage] : records) ranking.push_back(id);
    StableSort(ranking, [&](int id) {
        const long long uses = records.Find(id)->usageCount;
        // Negating turns the rising order into a falling one; the wider type keeps that from
        // overflowing.
        return mostUsedFirst ? -uses : uses;
    });

    std::vector<int> head = ranking;
    KeepFirst(head, EquallyLikelyUnits);
    // The shuffled head goes back over the same places, so those behind it keep their rank.
    std::ranges::copy(VNTExtension::GetShuffle(head), ranking.begin());
    KeepFirst(ranking, count);
    return ranking;
}

// An ignored unit that is drawn is not replaced.
std::vector<int> PlayerUnitUsageManager::DrawFrom(std::vector<int> ids, int count) const {
    VNTExtension::Shuffle(ids);
    KeepFirst(ids, count);
    std::erase_if(ids, [this](int id) { return IsIgnored(id); });
    return ids;
}

// No unit is both; one from outside the deck takes its place among the weaknesses.
void PlayerUnitUsageManager::RefactorWeaknessUnits(const std::vector<int>& resistance,
                                                   std::vector<int>& weakness) const {
    // Taken before the removal, as it is the size to fill up to again.
    const size_t wanted = weakness.size();
    if (std::erase_if(weakness, [&](int id) { return Lists(resistance, id); }) == 0) return;
    // With resistances 7 and 9 and weaknesses 4 and 7, unit 7 leaves, 4 stays and one unit from
    // outside the deck joins. If too few qualify, the list stays shorter.
    for (const int id : VNTExtension::GetShuffle(UnlockedOutsideDeck()))
        if (weakness.size() < wanted && !Lists(weakness, id) && !Lists(resistance, id) && !IsIgnored(id))
            weakness.push_back(id);
}
